/*
 * Checks that a reminder is scheduled only if the cart holds something. One order object is shared
 * with the stubbed cart, so pushing into it fills the cart between the two calls.
 */
import { TestBed } from '@angular/core/testing';
import { LocalNotifications } from '../../../platform/local-notifications';
import { CartManagerService } from './cart-manager.service';
import { CartReminder } from './cart-reminder';

it('reminds of a cart after half a minute, but not of an empty one', async () => {
  // With the clock frozen at zero, half a minute ahead is exactly `new Date(30_000)`.
  vi.useFakeTimers({ now: 0 });
  const schedule = vi.fn();
  const order = { offers: [] as unknown[] };
  TestBed.configureTestingModule({
    providers: [
      { provide: LocalNotifications, useValue: { schedule } },
      { provide: CartManagerService, useValue: { getCurrentOrder: () => order } },
    ],
  });
  const reminder = TestBed.inject(CartReminder);
  await reminder.scheduleNotification();
  expect(schedule).not.toHaveBeenCalled();
  order.offers.push({});
  await reminder.scheduleNotification();
  expect(schedule.mock.calls).toEqual([[expect.objectContaining({ id: 1, at: new Date(30_000) })]]);
  vi.useRealTimers();
});
