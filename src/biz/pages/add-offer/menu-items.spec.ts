/*
 * Checks how typed items become entries of a menu, how they are removed, and what is written when
 * the menu is saved. The toast and the confirmation are mocks, so a test can read the reported key
 * or answer for the host. The kitchen's lowest price is 0.5, which shows up in the emptied form.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { Kitchens } from '../../../consumer/services/kitchens/kitchens';
import { MenuItems } from './menu-items';

describe('MenuItems', () => {
  const show = vi.fn();
  const confirmAlert = vi.fn();
  let items: MenuItems;

  beforeEach(() => {
    show.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        MenuItems,
        { provide: Kitchens, useValue: { ActiveKitchenCurrency: { minValue: 0.5 } } },
        { provide: AlertService, useValue: { confirmAlert } },
        { provide: ToastService, useValue: { show } },
      ],
    });
    items = TestBed.inject(MenuItems);
  });

  // The faults are looked for in the order title, quantity, price, and the first one found is
  // reported. A quantity of 0 counts as missing, just like text that is no number.
  it.each([
    [{ title: '', serving: '', price: '' }, 'TITLE_REQUIRED'],
    [{ title: 'Plate', serving: '0', price: '' }, 'QUANTITY_REQUIRED'],
    [{ title: 'Plate', serving: 'two', price: 1 }, 'QUANTITY_REQUIRED'],
    [{ title: 'Plate', serving: 1, price: '' }, 'PRICE_REQUIRED'],
  ])('keep what is typed until it is whole: %j', (typed, message) => {
    items.frmVariation = typed;
    items.addVariationItem();
    expect(show.mock.calls[0][0]).toMatchObject({ message });
    expect([items.frmVariation, items.lstVariations]).toEqual([typed, []]);
  });

  it('are added in front and removed once the host agrees', async () => {
    for (const title of ['Plate', 'Box']) {
      // Typed text turns into numbers, and a price of 0 is accepted.
      items.frmVariation = { title, serving: '2', price: '0' };
      items.addVariationItem();
    }
    const box = { title: 'Box', serving: 2, price: 0 };
    expect(items.lstVariations).toEqual([box, { ...box, title: 'Plate' }]);
    expect(items.frmVariation).toEqual({ title: '', serving: 1, price: 0.5 });
    // A rejected confirmation means no, so the first attempt removes nothing.
    confirmAlert.mockRejectedValueOnce('cancel').mockResolvedValueOnce(undefined);
    await items.removeVariationItem(1);
    expect(items.lstVariations).toHaveLength(2);
    await items.removeVariationItem(1);
    expect(items.lstVariations).toEqual([box]);
  });

  it('give way to the menu as one item, however often it is saved', () => {
    items.toggleVariationCheck();
    // Called twice to show that saving does not add the whole menu to the list itself; otherwise
    // the second record would hold two items. The price stays the text it was given as.
    const record = () => JSON.parse(items.convertToVariations('Okra', '12'));
    record();
    expect(record()).toEqual({ variations: [{ title: 'Okra', serving: 1, price: '12' }] });
  });
});
