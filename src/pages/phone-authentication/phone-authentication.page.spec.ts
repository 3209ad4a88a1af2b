/*
 * Checks what becomes of a second code request on the phone number page, depending on whether the
 * first code verifies the number before the answer arrives. The requests stay pending until a test
 * answers them, so each test decides the order of events itself.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { CountriesService } from '../../consumer/services/backend/countries.service';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { SoftKeyboard } from '../../consumer/services/device/soft-keyboard';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { UserService } from '../../consumer/services/state/user.service';
import { Modals } from '../../navigation/modals';
import { PROVEN, PhoneCodes } from '../../platform/phone-codes';
import { PhoneAuthenticationPage } from './phone-authentication.page';

const say = vi.fn();
const updateUser = vi.fn(() => of({ status: 'ok' }));
/**
 * Resolves the latest request only: each new one overwrites it, so a test has to answer one before
 * it starts the next.
 */
let answer: (id?: unknown) => void;

/** Where the code is typed in. */
async function openCodeStep(user: object): Promise<PhoneAuthenticationPage> {
  // The mocks are shared by the tests, and the counts expected below must begin at zero.
  vi.clearAllMocks();
  const request = () => new Promise((resolve) => (answer = resolve));
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CountriesService, useValue: {} },
      { provide: GullwingApiService, useValue: { updateUser } },
      { provide: SoftKeyboard, useValue: { leave: () => undefined } },
      { provide: ToastService, useValue: { say } },
      { provide: UserService, useValue: { get: () => user, save: () => undefined } },
      { provide: Modals, useValue: {} },
      { provide: PhoneCodes, useValue: { request, verify: async () => undefined } },
    ],
  });
  TestBed.overrideComponent(PhoneAuthenticationPage, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(PhoneAuthenticationPage).componentInstance;
  page['country'] = { d: '1' } as never;
  page['userNumber'] = '5035550199';
  // Runs up to the pending request before it returns, so the answer below already belongs to it.
  const sent = page['sendCode']();
  answer('id-1');
  await sent;
  return page;
}

// Each late answer would take another branch if it still counted: an id shows the success toast,
// none shows an error, and PROVEN accepts the number a second time, with a second update.
it.each([
  ['sent', 'id-2'],
  ['not sent', undefined],
  ['not needed', PROVEN],
])('says nothing of another code that was %s, once the first one has verified the number', async (_, late) => {
  const user = { id: 7, isPhoneVerified: false, phone: '' };
  const page = await openCodeStep(user);
  const resent = page['resendCode']();
  await page['verifyCode']();
  answer(late);
  await resent;
  expect(user).toEqual({ id: 7, isPhoneVerified: true, phone: '+15035550199' });
  expect(say).not.toHaveBeenCalled();
  expect(updateUser).toHaveBeenCalledOnce();
});

// What silences an answer is a verification during this visit, not the flag that the user's record
// brought along.
it('sends another code for a number that was verified before', async () => {
  const page = await openCodeStep({ id: 7, isPhoneVerified: true, phone: '+15035550199' });
  const resent = page['resendCode']();
  answer('id-2');
  await resent;
  expect(page['isResendingCode']).toBe(false);
  expect(say).toHaveBeenCalledExactlyOnceWith('CODE_SEND_SUCCESSFULLY');
});
