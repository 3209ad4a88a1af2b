import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../../base/dates';
import type { IHostOrder } from '../../interfaces/order';
import { OrderDueComponent } from './order-due.component';

const TEXTS: Record<string, string> = { Today: 'Hoy ', TOMORROW_AT: 'Mañana a las ' };

/** Half past an hour of the local day. */
const at = (day: number, hour: number) =>
  dayjs().startOf('day').add(day, 'day').hour(hour).minute(30).utc().format('YYYY-MM-DDTHH:mm:ss.SSS');

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [{ provide: TranslateService, useValue: { instant: (key: string) => TEXTS[key] } }],
  });
});

it.each([
  ['pickup', at(0, 19), 'Hoy 7 PM'],
  ['delivery', at(0, 0), 'Hoy 12 AM'],
  ['pickup', at(1, 23), 'Mañana a las 11 PM'],
  ['', at(1, 0), 'Mañana a las 12 AM'],
  ['delivery', '2020-03-05T20:00:00.000', dayjs.utc('2020-03-05T20:00').local().format('[Mar 05, 2020 - ]h A')],
  ['delivery', '', ''],
])('tells when a %s for %s is due: "%s"', (orderActionType, time, text) => {
  const due = TestBed.createComponent(OrderDueComponent);
  const isDelivery = orderActionType === 'delivery';
  due.componentRef.setInput('order', { orderActionType, [isDelivery ? 'deliveryHour' : 'dineInStart']: time });
  due.detectChanges();
  expect((due.nativeElement as HTMLElement).textContent).toBe(text);
});

it('follows the clock past midnight, and an order that changes in place', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const due = TestBed.createComponent(OrderDueComponent);
  const order = { orderActionType: 'pickup', dineInStart: at(1, 19) } as IHostOrder;
  due.componentRef.setInput('order', order);
  const text = () => (due.changeDetectorRef.detectChanges(), (due.nativeElement as HTMLElement).textContent);
  expect(text()).toBe('Mañana a las 7 PM');
  vi.setSystemTime(dayjs().startOf('day').add(1, 'day').toDate());
  expect(text()).toBe('Hoy 7 PM');
  order.dineInStart = at(0, 20);
  expect(text()).toBe('Hoy 8 PM');
});
