import { Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BusinessService } from '../../biz/providers/business.service';
import { Restarts } from '../../consumer/services/account/restarts';
import type { IVerificationResult } from '../../consumer/services/account/sign-in';
import { SignIn } from '../../consumer/services/account/sign-in';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { HostActions } from '../../consumer/services/kitchens/host-actions';
import { Markers } from '../../consumer/services/state/markers';
import { Tasks } from '../../consumer/services/state/tasks';
import { UserService } from '../../consumer/services/state/user.service';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';
import { EntryPointPage } from './entry-point.page';

const CANCELLED = 'CANCELLED';

describe('EntryPointPage', () => {
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  /** Taps the home cook's button as a guest who answers each page that opens in this way. */
  const becomeHomeCook = async (answers: {
    signIn: IVerificationResult[];
    PhoneAuthenticationPage?: unknown;
    ModifyKitchenProfilePage?: unknown;
    canSave?: boolean;
  }) => {
    const road: string[] = [];
    const active = { id: -1 };
    let isRegistered = false;
    const openVerificationModal = async (_type: string, callback: (result: IVerificationResult) => void) => {
      road.push('SignupPage');
      isRegistered = answers.signIn.some(({ status }) => status !== 'REJECT');
      answers.signIn.forEach(callback);
    };
    const open = async (page: 'PhoneAuthenticationPage' | 'ModifyKitchenProfilePage') => {
      road.push(page);
      if (page === 'ModifyKitchenProfilePage' && answers[page] !== CANCELLED) active.id = 7;
      return answers[page];
    };
    const switchMode = async (isHostModeOn: boolean) => {
      road.push(isHostModeOn ? 'host mode' : 'customer mode');
      if (answers.canSave === false) throw new Error('Storage is full');
    };
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(UserService, { get: () => ({ isPhoneVerified: false }), isRegistered: () => isRegistered }),
        provide(BusinessService, { get: () => active }),
        provide(SignIn, { openVerificationModal }),
        provide(HostActions, { addCardModal: async () => road.push('card') }),
        provide(Markers, { setCategoriesFirstTime: async () => undefined }),
        provide(Modals, { open }),
        provide(Restarts, { switchMode }),
        ...[GoogleAnalyticsService, NavStack, Tasks].map((token) => provide(token)),
      ],
    });
    const page = runInInjectionContext(TestBed.inject(Injector), () => new EntryPointPage());
    page['onAction']('');
    await settled();
    return { road, isBusy: page['isBusy'] };
  };

  const SIGNED_IN: IVerificationResult = { status: 'SUCCESS', action: 'CUSTOMER_LOGGED_IN' };
  const HOST: IVerificationResult[] = [SIGNED_IN, { status: 'SUCCESS', action: 'MANAGER_AUTHORIZED' }];
  const NO_HOST: IVerificationResult[] = [SIGNED_IN, { status: 'ERROR', action: 'MANAGER_AUTHORIZED' }];
  const created = (cashOnDeliveryActive: boolean) => ({ status: 'OK', business: { cashOnDeliveryActive } });

  it('takes an account that has a kitchen straight to host mode', async () => {
    expect((await becomeHomeCook({ signIn: HOST })).road).toEqual(['SignupPage', 'host mode']);
  });

  it.each([
    { cash: true, end: ['card', 'host mode'] },
    { cash: false, end: ['host mode'] },
  ])('gathers what a new host needs, cash on delivery: $cash', async ({ cash, end }) => {
    const { road, isBusy } = await becomeHomeCook({
      signIn: NO_HOST,
      PhoneAuthenticationPage: 'OK',
      ModifyKitchenProfilePage: created(cash),
    });
    expect(road).toEqual(['SignupPage', 'PhoneAuthenticationPage', 'ModifyKitchenProfilePage', ...end]);
    expect(isBusy).toBe(true);
  });

  it.each([
    { left: 'the sign-up', answers: { signIn: [{ status: 'REJECT' }] as IVerificationResult[] } },
    { left: 'the phone check', answers: { signIn: NO_HOST, PhoneAuthenticationPage: 'CANCEL' } },
    {
      left: 'the kitchen wizard',
      answers: { signIn: NO_HOST, PhoneAuthenticationPage: 'OK', ModifyKitchenProfilePage: CANCELLED },
    },
    { left: 'host mode, which cannot be saved', answers: { signIn: HOST, canSave: false } },
  ])('offers both roads again after $left', async ({ answers }) => {
    expect((await becomeHomeCook(answers)).isBusy).toBe(false);
  });
});
