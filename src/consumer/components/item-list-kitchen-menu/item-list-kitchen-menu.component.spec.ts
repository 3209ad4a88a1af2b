/*
 * Checks when a row explains its edit button: the hint must be wanted, the menu must be one of
 * today's and the device must not be Android. The first case meets all three conditions, and each
 * other case breaks exactly one of them.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import '../../../theme/icons';
import { Profile } from '../../../platform/profile';
import { PopoverService } from '../../services/dialogs/popover.service';
import { ItemListKitchenMenuComponent } from './item-list-kitchen-menu.component';

describe('ItemListKitchenMenuComponent', () => {
  const today = { isAndroid: false, isShowToolTip: true, isTodayMenuItem: true };

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    { ...today, isExplained: true },
    { ...today, isAndroid: true, isExplained: false },
    { ...today, isShowToolTip: false, isExplained: false },
    { ...today, isTodayMenuItem: false, isExplained: false },
  ])('points at the edit button: %o', ({ isAndroid, isShowToolTip, isTodayMenuItem, isExplained }) => {
    const showPopover = vi.fn();
    // The row reads `isAndroid` while it is constructed, so the profile has to be provided before
    // that.
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: Profile, useValue: { isAndroid } },
        { provide: PopoverService, useValue: { showPopover } },
      ],
    });
    const row = TestBed.createComponent(ItemListKitchenMenuComponent);
    row.componentRef.setInput('menu', { isTodayMenuItem, slots: '' });
    row.componentRef.setInput('business', {});
    row.componentRef.setInput('isShowToolTip', isShowToolTip);
    row.detectChanges();
    // The row starts its timer during the first change detection and waits 400 ms, so the clock
    // moves on only afterwards.
    vi.advanceTimersByTime(400);

    // Without translations the label is the key itself. Comparing the whole list also proves that
    // the popover opens just once.
    const anchors = showPopover.mock.calls.map(([anchor]) => anchor.getAttribute('aria-label'));
    expect(anchors).toEqual(isExplained ? ['EDIT'] : []);
  });
});
