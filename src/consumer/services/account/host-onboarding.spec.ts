import { TestBed } from '@angular/core/testing';
import { Modals } from '../../../navigation/modals';
import { AlertService } from '../dialogs/alert.service';
import { HostActions } from '../kitchens/host-actions';
import { Badges } from '../state/badges';
import { UserService } from '../state/user.service';
import { HostOnboarding } from './host-onboarding';
import { HostSession } from './host-session';
import { type IVerificationResult, SignIn } from './sign-in';

const SIGNED_IN: IVerificationResult = { status: 'SUCCESS', action: 'CUSTOMER_LOGGED_IN' };
const HOST: IVerificationResult[] = [SIGNED_IN, { status: 'SUCCESS', action: 'MANAGER_AUTHORIZED' }];
const NO_HOST: IVerificationResult[] = [SIGNED_IN, { status: 'ERROR', action: 'MANAGER_AUTHORIZED' }];
const LEFT: IVerificationResult[] = [{ status: 'REJECT' }];
const kitchen = (cashOnDeliveryActive: boolean) => ({ status: 'OK', business: { cashOnDeliveryActive } });

describe('HostOnboarding', () => {
  /** Goes the road as a user who answers each page that opens in this way. Without a `signIn` there is an account. */
  const becomeHost = async (answers: {
    signIn?: IVerificationResult[];
    hasKitchen?: boolean | Error;
    PhoneAuthenticationPage?: unknown;
    ModifyKitchenProfilePage?: unknown;
    asksForCard?: boolean;
  }) => {
    const road: string[] = [];
    const openVerificationModal = async (_type: string, callback: (result: IVerificationResult) => void) => {
      road.push('SignupPage');
      answers.signIn!.forEach(callback);
    };
    const open = async (page: 'PhoneAuthenticationPage' | 'ModifyKitchenProfilePage') => {
      road.push(page);
      return answers[page];
    };
    const hasKitchen = async () => {
      if (answers.hasKitchen instanceof Error) throw answers.hasKitchen;
      return answers.hasKitchen;
    };
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(UserService, { get: () => ({ isPhoneVerified: false }), isRegistered: () => !answers.signIn }),
        provide(HostSession, { hasKitchen, initBiz: async () => undefined }),
        provide(SignIn, { openVerificationModal }),
        provide(HostActions, { addCardModal: async () => road.push('card') }),
        provide(AlertService, { tell: async (message: string) => road.push(message) }),
        provide(Badges, { clearBadges: async () => undefined }),
        provide(Modals, { open }),
      ],
    });
    road.push(String(await TestBed.inject(HostOnboarding).becomeHost({ asksForCard: answers.asksForCard })));
    return road;
  };

  it.each([
    ['a host', { hasKitchen: true }, ['HAS_KITCHEN']],
    ['a guest who signs in as a host', { signIn: HOST, hasKitchen: true }, ['SignupPage', 'HAS_KITCHEN']],
    // The host's log-in failed with the sign-in, and went well the second time.
    ['a host with a bad connection', { signIn: NO_HOST, hasKitchen: true }, ['SignupPage', 'HAS_KITCHEN']],
    ['a host whom the server does not answer', { hasKitchen: new Error('Offline') }, ['GENERAL_ERROR', 'undefined']],
  ])('asks %s for no second kitchen', async (_, answers, road) => {
    expect(await becomeHost(answers)).toEqual(road);
  });

  it.each([
    { cash: true, asksForCard: undefined, end: ['card', 'NEW_KITCHEN'] },
    { cash: true, asksForCard: false, end: ['NEW_KITCHEN'] },
    { cash: false, asksForCard: undefined, end: ['NEW_KITCHEN'] },
  ])('gathers what a new host needs, cash on delivery: $cash', async ({ cash, asksForCard, end }) => {
    const road = await becomeHost({
      signIn: NO_HOST,
      hasKitchen: false,
      PhoneAuthenticationPage: 'OK',
      ModifyKitchenProfilePage: kitchen(cash),
      asksForCard,
    });
    expect(road).toEqual(['SignupPage', 'PhoneAuthenticationPage', 'ModifyKitchenProfilePage', ...end]);
  });

  it.each([
    ['SignupPage', { signIn: LEFT }],
    ['PhoneAuthenticationPage', { hasKitchen: false, PhoneAuthenticationPage: 'CANCEL' }],
    [
      'ModifyKitchenProfilePage',
      { hasKitchen: false, PhoneAuthenticationPage: 'OK', ModifyKitchenProfilePage: 'CANCELLED' },
    ],
  ])('ends where the user leaves %s', async (page, answers) => {
    expect((await becomeHost(answers)).slice(-2)).toEqual([page, 'undefined']);
  });
});
