/*
 * Checks the text that tells when an order is due, against a clock fixed at noon on 31 March 2026.
 * The first test covers the wording for today, tomorrow, other days and no time at all. The second
 * moves the clock and changes the order in place on one living component.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../../base/dates';
import type { IHostOrder } from '../../interfaces/order';
import { OrderDueComponent } from './order-due.component';

/**
 * The blanks at the end matter: the template joins day and hour without one.
 */
const TEXTS: Record<string, string> = { Today: 'Hoy ', TOMORROW_AT: 'Mañana a las ' };

/** How the server sends a local time. */
const sent = (time: string) => dayjs(time).utc().format('YYYY-MM-DDTHH:mm:ss.SSS');

beforeEach(() => {
  // Only `Date` is faked, so real timers still run. The time has no offset and counts as local, as
  // do those in the table, which keeps the results the same in any time zone.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-31T12:00') });
  TestBed.configureTestingModule({
    providers: [{ provide: TranslateService, useValue: { instant: (key: string) => TEXTS[key] } }],
  });
});
afterEach(() => void vi.useRealTimers());

// Minutes are dropped, so 19:30 reads 7 PM. Half past midnight today still reads "Hoy", though it
// is past by noon: the day decides, not the hour.
it.each([
  ['pickup', '2026-03-31T19:30', 'Hoy 7 PM'],
  ['delivery', '2026-03-31T00:30', 'Hoy 12 AM'],
  ['pickup', '2026-04-01T23:30', 'Mañana a las 11 PM'],
  ['', '2026-04-01T00:30', 'Mañana a las 12 AM'],
  ['delivery', '2020-03-05T20:00', 'Mar 05, 2020 - 8 PM'],
  ['delivery', '', ''],
])('tells when a %s for %s is due: "%s"', (orderActionType, time, text) => {
  const due = TestBed.createComponent(OrderDueComponent);
  // Only a delivery reads `deliveryHour`; a pickup and an empty type both fall back to
  // `dineInStart`.
  const field = orderActionType === 'delivery' ? 'deliveryHour' : 'dineInStart';
  // An empty time is passed on as it is, since `sent('')` would make it the text "Invalid Date".
  due.componentRef.setInput('order', { orderActionType, [field]: time && sent(time) });
  due.detectChanges();
  expect((due.nativeElement as HTMLElement).textContent).toBe(text);
});

it('follows the clock past midnight, and an order that changes in place', () => {
  const due = TestBed.createComponent(OrderDueComponent);
  const order = { orderActionType: 'pickup', dineInStart: sent('2026-04-01T19:30') } as IHostOrder;
  due.componentRef.setInput('order', order);
  const text = () => (due.changeDetectorRef.detectChanges(), (due.nativeElement as HTMLElement).textContent);
  expect(text()).toBe('Mañana a las 7 PM');
  // The order's time is the same as before, so the new wording can only come from asking for
  // today's date again.
  vi.setSystemTime(new Date('2026-04-01T00:00'));
  expect(text()).toBe('Hoy 7 PM');
  // The input still holds the same object. The change shows because the component copies the field
  // into its signal at each check.
  order.dineInStart = sent('2026-04-01T20:30');
  expect(text()).toBe('Hoy 8 PM');
});
