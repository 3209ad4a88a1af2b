/*
 * Checks how the hours for ordering and for delivery depend on each other when they are chosen in
 * an alert. The page is built as a plain object with mocked services. A case queues one answer
 * with choose, calls a method of the page and then reads the menu that the method changed.
 */
import { ElementRef, Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { HourWheel } from '../../consumer/services/dialogs/hour-wheel';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { HostMenus } from '../../consumer/services/menus/host-menus';
import { Overlays } from '../../navigation/overlays';
import { SelectMenuItemsPage } from './select-menu-items.page';

describe('SelectMenuItemsPage', () => {
  const alert = vi.fn();
  const say = vi.fn();
  let page: SelectMenuItemsPage;

  beforeEach(() => {
    // The mocks are shared by the cases, so calls and queued answers of one must not reach the
    // next.
    vi.resetAllMocks();
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        provide(ElementRef, {}),
        provide(Overlays, { alert }),
        provide(ToastService, { say }),
        provide(AlertService, {}),
        provide(HourWheel, {}),
        provide(HostMenus, {}),
      ],
    });
    // The page's fields call inject, which works only in an injection context. ngOnInit isn't run,
    // so no menus are requested.
    page = runInInjectionContext(TestBed.inject(Injector), () => new SelectMenuItemsPage());
  });

  /** Taps the row with this label, if there is one, and a button. */
  const choose = (label: string | undefined, role: string) =>
    alert.mockImplementationOnce(async ({ inputs }: { inputs: { label: string; value: unknown }[] }) => {
      // The page wraps its labels in direction marks, so the search does the same. An unknown
      // label gives undefined, like OK with nothing ticked.
      return { role, data: { values: inputs.find((row) => row.label === `\u2066${label}\u2069`)?.value } };
    });
  const menu = (orderBeforeTime = '11', deliveryStartsAfter = '12') =>
    ({ orderBeforeTime, deliveryStartsAfter }) as IHostOffer;

  // Orders until 13 move delivery to 14. After 23 comes ALL_DAY, which has no entry after it and
  // so stands for both. Cancelling leaves 11 and 12.
  it.each([
    ['1:00 PM', 'accept', ['13', '14']],
    ['11:00 PM', 'accept', ['23', 'ALL_DAY']],
    ['ALL_DAY', 'accept', ['ALL_DAY', 'ALL_DAY']],
    ['1:00 PM', 'cancel', ['11', '12']],
    [undefined, 'accept', ['11', '12']],
  ])('takes orders until %s (%s), and delivers from the hour after', async (label, role, hours) => {
    const chosen = menu();
    choose(label, role);
    await page.openOrderBeforeAlert(chosen);
    expect([chosen.orderBeforeTime, chosen.deliveryStartsAfter]).toEqual(hours);
  });

  // With orders until 11, delivery from 10 is refused, while 11 itself is accepted. ALL_DAY on
  // either side passes.
  it.each([
    ['11', '10:00 AM', '12'],
    ['11', '11:00 AM', '11'],
    ['11', 'ALL_DAY', 'ALL_DAY'],
    ['ALL_DAY', '1:00 AM', '01'],
  ])('with orders until %s, asked to deliver from %s, delivers from %s', async (orderBefore, label, hour) => {
    const chosen = menu(orderBefore);
    choose(label, 'accept');
    await page.openDeliveryAfterAlert(chosen);
    expect(chosen.deliveryStartsAfter).toBe(hour);
    // 12 is the hour the menu starts with, so finding it unchanged marks the refused case; the
    // others must show no message.
    const refusals = hour === '12' ? [['DELIVERY_AFTER_INVALID']] : [];
    expect(say.mock.calls).toEqual(refusals);
  });
});
