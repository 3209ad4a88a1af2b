/*
 * Takes one page through four choices in a row: the address that is already the default, a
 * declined question, a refusal by the server and a success. The services around it are stubs, but
 * PayoutEmails is the real one, so the test also covers when the flags in the user's list change.
 * The order of the steps matters, since the one-time answers of the mocks are used up call by call
 * and all steps share the same user.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { GullwingApiService } from '../../../consumer/services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { UserService } from '../../../consumer/services/state/user.service';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import '../../../theme/icons';
import { PayoutEmailsLsPage } from './payout-emails-ls.page';

it('changes the default address once the host is sure and the server has it, then closes for who asked', async () => {
  // The stub of UserService hands out this very object, so changes to its entries show up in the
  // assertions below.
  const user = {
    id: 1,
    paymentEmails: [
      { email: 'a@example.com', isDefault: true },
      { email: 'b@example.com', isDefault: false },
    ],
  };
  // The first question is answered by a rejection, which stands for a host who declines; all later
  // ones resolve to yes. Choosing the default address uses up no answer, because selectEmail
  // returns before it asks.
  const confirmAlert = vi.fn().mockRejectedValueOnce('no').mockResolvedValue('yes');
  const updateUser = vi.fn((_id: number, _change: object) => of({ status: 'ok' }));
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      provide(UserService, { get: () => user, save: async () => undefined }),
      provide(GullwingApiService, { updateUser }),
      provide(AlertService, { confirmAlert }),
      provide(ToastService, { say: () => undefined }),
      provide(LoadingService, { cover: (step: () => unknown) => step() }),
      provide(GoogleAnalyticsService, { trackView: () => undefined }),
      provide(Modals, {}),
    ],
  });
  const fixture = TestBed.createComponent(PayoutEmailsLsPage);
  // The page closes through the ion-modal around it, so its element is put into one whose dismiss
  // is a mock.
  const modal = Object.assign(document.createElement('ion-modal'), { dismiss: vi.fn() });
  modal.append(fixture.nativeElement);
  const page = fixture.componentInstance;
  // Without this the last step would change the default but leave the page open, and dismiss would
  // not be called.
  page.isCloseOnSelect = true;

  await page.selectEmail(user.paymentEmails[0]);
  expect(confirmAlert).not.toHaveBeenCalled();
  await page.selectEmail(user.paymentEmails[1]); // declined
  expect(updateUser).not.toHaveBeenCalled();
  // Holds for one call. The third choice meets this error, the fourth falls back to the ok that
  // updateUser gives by default.
  updateUser.mockReturnValueOnce(of({ status: 'error' }));
  await page.selectEmail(user.paymentEmails[1]); // refused
  // After a refusal the old default still stands and the page is still open.
  expect(user.paymentEmails[0].isDefault).toBe(true);
  expect(modal.dismiss).not.toHaveBeenCalled();

  await page.selectEmail(user.paymentEmails[1]);
  // Both flags have moved, from [true, false] to [false, true], so one default address is left.
  expect(user.paymentEmails.map(({ isDefault }) => isDefault)).toEqual([false, true]);
  expect(modal.dismiss).toHaveBeenCalledOnce();
});
