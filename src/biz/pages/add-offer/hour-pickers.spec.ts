/*
 * Drives the hour pickers on a real menu, with the wheel and the page opener replaced by mocks.
 * The clock stands at 14:35 unless a case moves it, so that offered rows, labels and slots come
 * out as fixed values. A test queues what the host answers, calls a picker, then reads the rows it
 * offered or the state it left in the menu.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { IHourOption } from '../../../consumer/interfaces/hour-option';
import type { IHostOffer } from '../../../consumer/interfaces/offer';
import { HourWheel } from '../../../consumer/services/dialogs/hour-wheel';
import { Modals } from '../../../navigation/modals';
import { EditedMenu } from './edited-menu';
import { HourPickers } from './hour-pickers';

describe('HourPickers', () => {
  const choose = vi.fn();
  const open = vi.fn();
  let menu: EditedMenu;
  let pickers: HourPickers;

  beforeEach(() => {
    // The pickers read the local clock, so the zone is fixed too: in UTC the hour in a date string
    // is also the hour on the wheel.
    vi.stubEnv('TZ', 'UTC');
    vi.useFakeTimers({ now: new Date('2026-12-23T14:35:00Z') });
    choose.mockReset();
    open.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        EditedMenu,
        HourPickers,
        { provide: HourWheel, useValue: { choose } },
        { provide: Modals, useValue: { open } },
      ],
    });
    menu = TestBed.inject(EditedMenu);
    pickers = TestBed.inject(HourPickers);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  // At 23:10 the next full hour is 00, which all rows pass, so the list begins again at 01 AM.
  // Midnight ends a day and cannot start one, hence 11 PM as the last row.
  it.each([
    ['07:20', '08 AM', '11 PM'],
    ['14:35', '03 PM', '11 PM'],
    ['23:10', '01 AM', '11 PM'],
  ])('offer at %s starts from %s to %s', async (now, first, last) => {
    vi.setSystemTime(new Date(`2026-12-23T${now}:00Z`));
    await pickers.selectDineInStart();
    const rows: IHourOption[] = choose.mock.calls[0][1];
    expect([rows[0].formattedTime, rows.at(-1)!.formattedTime]).toEqual([first, last]);
  });

  it('end two hours after the start, or at another hour after it', async () => {
    // Index 0 is 1 AM, so index 21 is 10 PM, and two rows further lies midnight at 23.
    const { hours } = menu.hours;
    choose.mockResolvedValueOnce(hours[21]);
    await pickers.selectDineInStart();
    expect(menu.hours.dineInTime).toEqual({ start: hours[21], end: hours[23] });
    choose.mockResolvedValueOnce(hours[22]);
    await pickers.selectDineInEnd();
    // Unlike a start, an end may be midnight: after 22 there remain 23 and 24.
    expect(choose.mock.lastCall![1]).toEqual(hours.slice(22));
    expect(menu.hours.dineInTime.end).toBe(hours[22]);
  });

  it('begin two hours from now, and say so', () => {
    // 14 plus 2 makes 16, and the end at 18 becomes a minute before it.
    pickers.setDineInTime();
    expect(menu.optionOf('dineInTime')?.defaultValue).toBe('04 PM');
    expect(menu.hours.offerSlots).toMatchObject([{ time: 16, dineInEnd: '2026-12-23T17:59:00.000Z' }]);
  });

  it('hand the slots over to be changed, and take what comes back', async () => {
    const slots = '[{"id":4,"dineInStart":"2026-12-20T17:00:00.000","dineInEnd":"2026-12-20T18:59:00.000"}]';
    menu.edit({ id: 7, startDate: '2026-12-20T17:00:00.000', slots } as IHostOffer);
    // Closed without an answer, so the slots and their label stay.
    open.mockResolvedValueOnce(undefined);
    await pickers.selectSlots();
    expect(open).toHaveBeenCalledWith('MenuSlotsPage', { menuSlots: menu.hours.offerSlots, isMenuSlotsEditing: true });
    expect(menu.optionOf('dineInTime')?.defaultValue).toBe('05 PM');

    open.mockResolvedValueOnce([{ ...menu.hours.offerSlots[0], time: '09' }]);
    await pickers.selectSlots();
    expect(menu.optionOf('dineInTime')?.defaultValue).toBe('09 AM');
    // No slot is left to take a label from, so the row keeps its last one.
    open.mockResolvedValueOnce([{ ...menu.hours.offerSlots[0], isDeleted: true }]);
    await pickers.selectSlots();
    expect([menu.hours.offerSlots, menu.optionOf('dineInTime')?.defaultValue]).toEqual([[], '09 AM']);
  });
});
