import { Injectable, inject } from '@angular/core';
import { parseJson } from '../../../base/texts';
import type { IPayoutEmail } from '../../interfaces/payout-email';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { ToastService } from '../dialogs/toast.service';
import { UserService } from '../state/user.service';

/** The PayPal accounts that a host can be paid out to. They belong to the customer's profile. */
@Injectable({ providedIn: 'root' })
export class PayoutEmails {
  private readonly srvUser = inject(UserService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvToast = inject(ToastService);

  get list(): readonly IPayoutEmail[] {
    return this.srvUser.get().paymentEmails;
  }

  /** Where payouts go; empty if there is no such address. */
  get defaultEmail(): string {
    return this.list.find(({ isDefault }) => isDefault)?.email ?? '';
  }

  /** The host may have changed them on another phone. */
  async refresh(): Promise<void> {
    const user = this.srvUser.get();
    const { paymentEmails: before } = user;
    const reply = await answerTo(this.srvGW.getMyDetails());
    if (reply?.status !== 'ok' || user.paymentEmails !== before) return; // what was saved meanwhile is newer
    user.paymentEmails = parseJson<IPayoutEmail[]>(reply.data.paymentEmails) ?? [];
    await this.srvUser.save();
  }

  /** From now on payouts go there. Answers whether the address was saved; the user has been told if not. */
  add(email: string): Promise<boolean> {
    return this.save([...this.list, { email, isDefault: true }], email);
  }

  /** Answers as `add` does. */
  makeDefault({ email }: IPayoutEmail): Promise<boolean> {
    return this.save(this.list, email);
  }

  /** Without the default address payouts go to the first one that is left. */
  async remove({ email }: IPayoutEmail): Promise<void> {
    const left = this.list.filter((entry) => entry.email !== email);
    await this.save(left, email === this.defaultEmail ? left[0]?.email : this.defaultEmail);
  }

  /** Nothing changes on the device unless the profile takes the list: `refresh` brings the list of the profile. */
  private async save(entries: readonly IPayoutEmail[], defaultEmail: string): Promise<boolean> {
    const user = this.srvUser.get();
    const paymentEmails = entries
      .filter(({ email }) => email)
      .map(({ email }) => ({ email, isDefault: email === defaultEmail }));
    const request = this.srvGW.updateUser(user.id!, { paymentEmails: JSON.stringify(paymentEmails) });
    const reply = await answerTo(request);
    if (reply?.status !== 'ok') {
      this.srvToast.say('GENERIC_API_ERROR');
      return false;
    }
    user.paymentEmails = paymentEmails;
    await this.srvUser.save();
    return true;
  }
}
