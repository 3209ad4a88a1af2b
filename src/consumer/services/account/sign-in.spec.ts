import { TestBed } from '@angular/core/testing';
import { Modals } from '../../../navigation/modals';
import { OrderSignals } from '../orders/order-signals';
import { BusinessManagerService } from '../state/business-manager.service';
import { SharedService } from '../state/shared.service';
import { HostSession } from './host-session';
import { SignIn } from './sign-in';

/**
 * Not cleared between tests, which is why they look only at the last call.
 */
const open = vi.fn();
const initBiz = vi.fn();
let steps: string[];

beforeEach(() => {
  // Fake timers let the last test look at the steps both before and after the delayed 'SHOW_TABS'.
  vi.useFakeTimers();
  steps = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: Modals, useValue: { open } },
      { provide: OrderSignals, useValue: { addUserToFirestore: () => steps.push('signal document') } },
      { provide: BusinessManagerService, useValue: { clearMemory: () => steps.push('kitchens forgotten') } },
      { provide: HostSession, useValue: { initBiz } },
    ],
  });
  TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => steps.push(action));
  TestBed.inject(SharedService).$TabsAction.subscribe(({ action }) => steps.push(action));
});
afterEach(() => vi.useRealTimers());

async function signIn(answer: string | undefined, type = 'CUSTOMER') {
  open.mockResolvedValue(answer);
  // Entries with a status in front come from this callback, bare action names from
  // `SharedService`.
  await TestBed.inject(SignIn).openVerificationModal(
    type,
    ({ status, action }) => steps.push(`${status} ${action}`),
    true,
  );
}

it('reports the customer at once and the host side when it is ready', async () => {
  initBiz.mockResolvedValue(undefined);
  await signIn('OK', 'BUSINESS');

  expect(open).toHaveBeenLastCalledWith('SignupPage', { type: 'Business', goToLogin: true });
  expect(steps).toEqual([
    'signal document',
    'CUSTOMER_LOGGED_IN',
    'SUCCESS CUSTOMER_LOGGED_IN',
    'kitchens forgotten',
    'SUCCESS MANAGER_AUTHORIZED',
  ]);
});

it('keeps the customer signed in when the host side fails', async () => {
  // Only the host side fails here, so the error names 'MANAGER_AUTHORIZED', and
  // 'ALL_AUTHS_COMPLETED' still follows.
  initBiz.mockRejectedValue(undefined);
  await signIn('OK');
  expect(steps.slice(-2)).toEqual(['ERROR MANAGER_AUTHORIZED', 'ALL_AUTHS_COMPLETED']);
});

it.each([undefined, 'ERROR'])('drops what the guest wanted when the page closes with %s', async (answer) => {
  await signIn(answer);
  expect(open).toHaveBeenLastCalledWith('SignupPage', { type: 'CUST', goToLogin: true });
  expect(steps).toEqual(['REJECT undefined']);
  // The tabs come back only after a delay of at most 100 ms; until then the rejection is the only
  // step.
  vi.advanceTimersByTime(100);
  expect(steps.at(-1)).toBe('SHOW_TABS');
});
