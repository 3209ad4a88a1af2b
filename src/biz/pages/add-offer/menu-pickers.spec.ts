/*
 * Checks the pickers that change a menu through pages, alerts and address lookups. Dialogs,
 * navigation and geocoding are mocks whose answers a test queues in the order they will be asked
 * for, while EditedMenu and BusinessService are real. The results are read from the menu's
 * offerData and option rows, so the tests show what an answer, a late reply or a cancelled page
 * leaves behind.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { ICategory } from '../../../consumer/interfaces/category';
import { GoogleService } from '../../../consumer/services/device/google.service';
import { Maps } from '../../../consumer/services/device/maps';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { Prompts } from '../../../consumer/services/dialogs/prompts';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { Categories } from '../../../consumer/services/menus/categories';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { BusinessService } from '../../providers/business.service';
import { EditedMenu } from './edited-menu';
import { MenuPickers } from './menu-pickers';

const address = (address1: string) => ({ status: 'OK', data: { address1, address2: 'Center' } });

describe('MenuPickers', () => {
  const open = vi.fn();
  const push = vi.fn();
  const confirmAlert = vi.fn();
  const tell = vi.fn();
  const geocode = vi.fn();
  const takeInputInAlert = vi.fn();
  let menu: EditedMenu;
  let pickers: MenuPickers;

  beforeEach(() => {
    // The pickup switch goes back after a delay, which the tests skip by moving the clock.
    vi.useFakeTimers();
    for (const mock of [open, push, confirmAlert, geocode, takeInputInAlert]) mock.mockReset();
    // Set apart from the other mocks because it needs an answer after its reset.
    tell.mockReset().mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        EditedMenu,
        MenuPickers,
        { provide: Modals, useValue: { open } },
        { provide: NavStack, useValue: { push } },
        { provide: AlertService, useValue: { tell, confirmAlert } },
        { provide: ToastService, useValue: { say: vi.fn() } },
        { provide: Prompts, useValue: { takeInputInAlert } },
        { provide: Maps, useValue: { injectScripts: async () => 'google' } },
        { provide: GoogleService, useValue: { geocode } },
        { provide: LoadingService, useValue: { showLoading: vi.fn(), hideLoading: vi.fn() } },
      ],
    });
    // A kitchen without pickup, at a place other than the one chosen later, and with room for 10.
    const kitchen = { pickupActive: false, latitude: 1, longitude: 1, seatingCapacity: 10 };
    // Filled in before EditedMenu is created, so that the menu finds these values from the start.
    Object.assign(TestBed.inject(BusinessService).get(), kitchen);
    menu = TestBed.inject(EditedMenu);
    pickers = TestBed.inject(MenuPickers);
  });
  afterEach(() => vi.useRealTimers());

  it('switch pickup back off where the kitchen has none, until its settings say otherwise', async () => {
    confirmAlert.mockResolvedValue(undefined);
    // The switch stays on for the moment and goes back once the time has passed.
    pickers.onShipableChnage(true);
    expect(menu.offerData.isShipable).toBe(true);
    await vi.advanceTimersByTimeAsync(400);
    expect(menu.offerData.isShipable).toBe(false);

    const [page, params] = push.mock.calls[0];
    expect([page, params.business]).toEqual(['ModifyKitchenProfilePage', menu.business]);
    // Stands for the host turning pickup on in the kitchen's settings; the callback then finds it
    // active and switches the menu on, delivery included.
    menu.business.pickupActive = true;
    params.callback('OK');
    expect(menu.offerData).toMatchObject({ isShipable: true, isDeliverable: true });
    pickers.onShipableChnage(false);
    // Pickup is active by now, so switching on holds and no second confirmation is asked for.
    pickers.onShipableChnage(true);
    await vi.advanceTimersByTimeAsync(400);
    expect([menu.offerData.isShipable, confirmAlert.mock.calls.length]).toEqual([true, 1]);
  });

  it('keep the address of the chosen place, however late that of the kitchen comes', async () => {
    let answerForKitchen!: (reply: object) => void;
    // The kitchen's lookup is the first to ask and gets a reply that the test holds back; the
    // chosen place is answered at once.
    geocode.mockReturnValueOnce(new Promise((resolve) => (answerForKitchen = resolve)));
    geocode.mockResolvedValueOnce(address('Park St'));
    const kitchen = pickers.getAddressLocation();
    open.mockResolvedValue({ latitude: 2, longitude: 2 });
    await pickers.selectMenuLocation();
    // The older reply arrives last and must not replace Park St.
    answerForKitchen(address('Home St'));
    await kitchen;
    expect(menu.offerData).toMatchObject({ latitude: 2, isRemoteLocation: true });
    expect(menu.offerData.remoteAddress).toContain('Park St');
    expect(menu.optionOf('menu_location')).toMatchObject({ isAdded: true, defaultValue: 'Park St Center' });

    // A cancelled page answers with a word in place of a location, and the chosen place stays.
    open.mockResolvedValue('CANCELLED');
    await pickers.selectMenuLocation();
    expect(menu.offerData.latitude).toBe(2);
  });

  it('name the chosen categories, be they the kitchen’s or others', async () => {
    menu.business.categories = [{ id: 2, title: 'Thai' } as ICategory];
    TestBed.inject(Categories).lstCategories = [{ id: 7, title: 'Vegan' } as ICategory];
    // 7 is found in the common list and 2 in the kitchen's own. 9 is in neither and gets no name;
    // the others keep the order in which they were chosen.
    open.mockResolvedValue([{ id: 7 }, { id: 2 }, { id: 9 }]);
    await pickers.openCategories();
    expect(pickers.getCategoriesNames()).toBe('Vegan, Thai');
  });

  it('ask again for seats until there is room for them', async () => {
    // 12 seats are more than the 10 there are, so the host is told once and asked again; the
    // second answer is stored as the number 0.
    takeInputInAlert.mockResolvedValueOnce('12').mockResolvedValueOnce('0');
    await pickers.takeMinSeats();
    expect([tell.mock.calls.length, menu.offerData.minSeatsAllowed]).toEqual([1, 0]);
    // Text that is no number leaves the stored value as it was.
    takeInputInAlert.mockResolvedValueOnce('none');
    await pickers.takeMinSeats();
    expect(menu.offerData.minSeatsAllowed).toBe(0);
  });
});
