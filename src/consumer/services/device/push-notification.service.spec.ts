import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Push, type PushNotification } from '../../../platform/push';
import { type IPushEvent, PushNotificationService } from './push-notification.service';

describe('PushNotificationService', () => {
  it.each([
    { payload: 'type=order,orderId=12', parsed: { type: 'order', orderId: '12' } },
    { payload: 'new { type = chat , convId = 7 }', parsed: { type: 'chat', convId: '7' } },
    {
      payload: 'type=chat,username=Ana Newman-Renew,thumbUrl=https://cdn.example/1.jpg?w=80',
      parsed: { type: 'chat', username: 'Ana Newman-Renew', thumbUrl: 'https://cdn.example/1.jpg?w=80' },
    },
    { payload: { type: 'review', orderId: 3 }, parsed: { type: 'review', orderId: 3 } },
    { payload: '', parsed: undefined },
  ])('reads the payload $payload', ({ payload, parsed }) => {
    const notifications = new Subject<PushNotification>();
    TestBed.configureTestingModule({
      providers: [{ provide: Push, useValue: { notifications, registrations: new Subject() } }],
    });
    const received: IPushEvent[] = [];
    TestBed.inject(PushNotificationService).onPushReceived.subscribe((event) => received.push(event));

    const additionalData = { PUSH_PAYLOAD: payload, foreground: true, coldstart: false };
    notifications.next({ message: 'Hello', additionalData });

    const event = { isForeground: true, isColdStart: false, payload: { ...parsed, msg: 'Hello' } };
    expect(received).toEqual(parsed ? [event] : []);
  });
});
