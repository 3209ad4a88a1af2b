/*
 * Checks the cart's rules through its public methods, the events it sends and what it hands to
 * storage. Every test starts with menus 1 and 2 of kitchen 101 already added, so the first two
 * events are `ITEM_ADDED` and later checks slice them off.
 */
import { TestBed } from '@angular/core/testing';
import type { IOffer } from '../../interfaces/offer';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { StorageService } from '../state/storage.service';
import { CartManagerService } from './cart-manager.service';

/**
 * Only "Small" is chosen, with a quantity of 2, so each menu adds 2 to the count and holds one
 * variation once it is in the cart.
 */
const menu = (id: number, businessId = 101) => {
  const variations = [
    { title: 'Small', price: 5, qty: 2, inCart: true },
    { title: 'Large', price: 9, qty: 1, inCart: false },
  ];
  return { id, businessId, variations } as IOffer;
};

describe('CartManagerService', () => {
  const alerts = { tell: vi.fn(), confirmAlert: vi.fn() };
  const storage = { setItem: vi.fn().mockResolvedValue(undefined), getItem: vi.fn() };
  const toasts = { say: vi.fn() };
  let cart: CartManagerService;
  let events: string[];
  const held = () => cart.getCurrentOrder().offers.map(({ id }) => id);

  beforeEach(async () => {
    // Forgets calls but keeps implementations: `setItem` must go on returning a promise, because
    // the cart attaches a `catch` to it.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        { provide: AlertService, useValue: alerts },
        { provide: StorageService, useValue: storage },
        { provide: ToastService, useValue: toasts },
      ],
    });
    cart = TestBed.inject(CartManagerService);
    events = [];
    cart.$CartAction.subscribe(({ action }) => events.push(action));
    await cart.addToCart(menu(1));
    await cart.addToCart(menu(2));
  });

  it('holds each menu once, the newest first, with what was chosen of it', async () => {
    await cart.addToCart(menu(1));
    expect(alerts.tell).toHaveBeenCalledWith('CART_MENU_ALREADY_ADDED');
    expect(held()).toEqual([2, 1]);
    expect(events).toEqual(['ITEM_ADDED', 'ITEM_ADDED']);
    // Two menus with 2 of "Small" each; the refused second adding of menu 1 does not count.
    expect(await cart.getOrderItemsCount()).toBe(4);
    expect(storage.setItem).toHaveBeenLastCalledWith('CART_ITEMS', { 101: cart.getCurrentOrder() });
  });

  it('changes to another kitchen only if the customer agrees', async () => {
    // The customer declines the first time and agrees the second.
    alerts.confirmAlert.mockRejectedValueOnce('cancel').mockResolvedValueOnce('continue');
    const callback = vi.fn();
    await cart.addToCart(menu(3, 102), false, callback);
    expect(callback).toHaveBeenCalledWith('CANCELLED');
    expect(held()).toEqual([2, 1]);
    await cart.addToCart(menu(3, 102));
    expect(held()).toEqual([3]);
    // Declining sends no event. Agreeing empties the cart before the new menu is announced.
    expect(events.slice(2)).toEqual(['CART_CLEARED', 'ITEM_ADDED']);
  });

  it('drops what is no longer chosen of a menu, and the menu itself', () => {
    // The newest stands first, so the second entry is menu 1, which was added first.
    const [, first] = cart.getCurrentOrder().offers;
    cart.updateItem({ ...first, variations: first.variations.map((variation) => ({ ...variation, inCart: false })) });
    // A menu with nothing chosen keeps its entry with an empty list; it leaves the cart only
    // through `removeItem`.
    expect(cart.getCurrentOrder().offers.map(({ variations }) => variations.length)).toEqual([1, 0]);
    // An unknown id and a kitchen without an order are both passed over without an event.
    cart.updateItem({ ...first, id: 9 });
    cart.removeItem({ ...first, businessId: 102 });
    expect(events.slice(2)).toEqual(['ITEM_UPDATED']);

    cart.removeItem(first);
    // Removing the last menu also clears the cart, which follows as an event of its own but
    // without a second toast.
    cart.removeItem(cart.getCurrentOrder().offers[0], true);
    expect(events.slice(3)).toEqual(['ITEM_REMOVED', 'ITEM_REMOVED', 'CART_CLEARED']);
    expect(toasts.say.mock.calls).toEqual([['Removed']]);
    expect(cart.isOfferInCart(menu(1))).toBe(false);
  });

  it('keeps the cart in memory where nothing else is stored', async () => {
    // Three loads in turn: nothing stored, a failed read and a stored empty cart. The first two
    // keep what is in memory, the failed read also writes it back, and only the third replaces it.
    storage.getItem.mockResolvedValueOnce(null).mockRejectedValueOnce('ITEM_NOT_FOUND').mockResolvedValueOnce({});
    await cart.loadFromStorage();
    expect(held()).toEqual([2, 1]);
    await cart.loadFromStorage();
    expect(storage.setItem).toHaveBeenLastCalledWith('CART_ITEMS', { 101: cart.getCurrentOrder() });
    await cart.loadFromStorage();
    expect(held()).toEqual([]);
  });
});
