import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { BusinessService } from '../../../biz/providers/business.service';
import { Modals } from '../../../navigation/modals';
import { RootNav } from '../../../navigation/root-nav';
import { startSandbox } from '../../../testing/sandbox';
import { HostSession } from '../account/host-session';
import { AlertService } from '../dialogs/alert.service';
import { ShareService } from '../dialogs/share.service';
import { ToastService } from '../dialogs/toast.service';
import { UserService } from '../state/user.service';
import { HostActions } from './host-actions';

describe('HostActions', () => {
  let sandbox: Awaited<ReturnType<typeof startSandbox>>;
  let actions: HostActions;
  let srvBiz: BusinessService;
  let srvUser: UserService;
  const open = vi.fn();
  const toast = vi.fn();
  const share = vi.fn();
  const confirmAlert = vi.fn();
  const tell = vi.fn();
  const push = vi.fn();

  beforeAll(async () => {
    sandbox = await startSandbox();
  });
  afterAll(() => sandbox.stop());

  beforeEach(async () => {
    localStorage.clear();
    vi.resetAllMocks();
    await sandbox.control('POST', '/reset', { seed: 'full' });
    TestBed.configureTestingModule({
      providers: [
        sandbox.provideHttp(),
        { provide: Modals, useValue: { open } },
        { provide: RootNav, useValue: { stack: { push } } },
        { provide: AlertService, useValue: { confirmAlert, tell } },
        { provide: ToastService, useValue: { say: toast } },
        { provide: ShareService, useValue: { share } },
        { provide: TranslateService, useValue: { instant: () => '{dayName} at {kitchenName}' } },
      ],
    });
    actions = TestBed.inject(HostActions);
    srvBiz = TestBed.inject(BusinessService);
    srvUser = TestBed.inject(UserService);
    const account = { id: 1002, email: 'host@example.com', oauthpassword: 'home-cooked', serialNumber: 'serial' };
    Object.assign(srvUser.get(), account);
    await TestBed.inject(HostSession).initBiz();
  });

  const askForCard = async () => {
    const kitchen = srvBiz.getAll()[0];
    await actions.addCardModal(srvUser.get(), kitchen);
    const { cashOnDeliveryActive } = await sandbox.control<{ cashOnDeliveryActive: boolean }>(
      'GET',
      '/state/kitchens/101',
    );
    expect([kitchen.cashOnDeliveryActive, srvBiz.get().cashOnDeliveryActive]).toEqual([
      cashOnDeliveryActive,
      cashOnDeliveryActive,
    ]);
    return cashOnDeliveryActive;
  };

  it('asks no host who has a card', async () => {
    srvUser.get().paymentCards.bizCards = [{ id: 1 } as never];
    expect(await askForCard()).toBe(true);
    expect(open).not.toHaveBeenCalled();
  });

  it('remembers that the host has added a card', async () => {
    open.mockResolvedValue({ status: 'OK', card: {} });
    expect(await askForCard()).toBe(true);
    expect(srvUser.get().config.isCodPopupShown).toBe(true);
  });

  it.each([{ status: 'CANCELLED' }, undefined])('turns cash off for a host who leaves with %o', async (answer) => {
    open.mockResolvedValue(answer);
    expect(await askForCard()).toBe(false);
    expect(toast).toHaveBeenCalledExactlyOnceWith('CASH_ON_DELIVERY_IS_OFF');
    expect(srvUser.get().config.isCodPopupShown).not.toBe(true);
  });

  it('tells a host whose cash the server leaves on', async () => {
    open.mockResolvedValue(undefined);
    await sandbox.control('POST', '/rules', { method: 'PUT', path: '/api/businesses/*', code: 'not_found' });
    expect(await askForCard()).toBe(true);
    expect(toast).not.toHaveBeenCalled();
    expect(tell).toHaveBeenCalledExactlyOnceWith('CASH_ON_DELIVERY_STILL_ON');
  });

  it('leads from a blocked kitchen to the support, if the host wants that', async () => {
    const kitchen = srvBiz.get();
    confirmAlert.mockRejectedValueOnce('cancel').mockResolvedValueOnce('okay');
    actions.offerSupportFor(kitchen);
    await Promise.resolve();
    expect(push).not.toHaveBeenCalled();
    actions.offerSupportFor(kitchen);
    await vi.waitFor(() => expect(push).toHaveBeenCalledExactlyOnceWith('ContactSupportPage', { kitchen }));
  });

  it('shares a kitchen with the day and its name', () => {
    vi.useFakeTimers({ now: new Date(2026, 0, 2) });
    actions.shareKitchenAsOwner(srvBiz.get());
    vi.useRealTimers();
    const { shareUrl } = srvBiz.get();
    expect(share).toHaveBeenCalledWith("Friday at Omar's Home Kitchen", 'Kitchnest', '', shareUrl);
  });
});
