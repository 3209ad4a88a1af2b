import { Injectable, inject } from '@angular/core';
import { parseJson } from '../../../base/texts';
import { SecureStore } from '../../../platform/secure-store';
import type { IUser } from '../../interfaces/user';
import { type Reply, answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { SECRETS, UserService } from '../state/user.service';

type LogInChange = Partial<Pick<IUser, 'email' | 'oauthpassword'>>;

type ChangeResult =
  | { status: 'OK' }
  | { status: 'REFUSED'; code: string }
  /** Nobody knows whether the server has made the change, or will. */
  | { status: 'UNANSWERED' };

/**
 * Changes the e-mail address or the password, with which the app logs in by itself. Once the server has taken the new one
 * it refuses the old one, and the app may be closed at any moment. The order keeps everybody from being locked out:
 *
 * 1. The change is kept in the secure store. A start that is refused tries what is kept: see `possibleLogIns`.
 * 2. The server is asked for it. If it refuses, the change is forgotten.
 * 3. If no answer comes, the server is asked what holds. Unless it has the change, that stays kept: it may arrive late.
 * 4. What the server has taken goes into the user record.
 * 5. The record is saved. If that fails, the change is still kept.
 * 6. Only then are older changes of its kind forgotten.
 */
@Injectable({ providedIn: 'root' })
export class LogInChanges {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly secureStore = inject(SecureStore);

  changeEmail(email: string): Promise<ChangeResult> {
    return this.change(
      { email },
      () => this.srvGW.updateEmail({ email }),
      async () => {
        const reply = await answerTo(this.srvGW.getMyDetails());
        return reply?.status === 'ok' && reply.data.email?.toLowerCase() === email.toLowerCase();
      },
    );
  }

  changePassword(password: string): Promise<ChangeResult> {
    const user = this.srvUser.get();
    const request = () => this.srvGW.changePassword(password);
    return this.change({ oauthpassword: password }, request, () => this.srvGW.accepts(user.email, password));
  }

  /** With what else the account may log in, if it is refused: any of the changes may hold, each without the others. */
  async possibleLogIns(): Promise<LogInChange[]> {
    const states = [this.srvUser.get(), ...(await this.keptChanges())];
    const emails = new Set(states.flatMap(({ email }) => email ?? []));
    const passwords = new Set(states.flatMap(({ oauthpassword }) => oauthpassword ?? []));
    return [...emails].flatMap((email) => [...passwords].map((oauthpassword) => ({ email, oauthpassword }))).slice(1);
  }

  private async change(
    change: LogInChange,
    request: () => Reply,
    holds: () => Promise<boolean>,
  ): Promise<ChangeResult> {
    const user = this.srvUser.get(); // another tab may log out before the answer comes
    const settle = await this.keepUnanswered(change);
    const reply = await answerTo(request());
    if (reply?.status === 'error') {
      await settle(false);
      return { status: 'REFUSED', code: reply.data.code };
    }
    if (!reply && !(await holds())) return { status: 'UNANSWERED' };
    Object.assign(user, change);
    await this.srvUser.save();
    await settle(true);
    return { status: 'OK' };
  }

  /** Gives the function to call with the answer, if one comes. */
  private async keepUnanswered(change: LogInChange): Promise<(isTaken: boolean) => Promise<void>> {
    const user = this.srvUser.get();
    const keep = (changes: LogInChange[]) =>
      this.secureStore.set(SECRETS.logInChanges, JSON.stringify(changes)).catch(() => undefined);
    const isOfSameKind = (other: LogInChange) => 'email' in other === 'email' in change;
    const isSame = (other: LogInChange) => JSON.stringify(other) === JSON.stringify(change);
    await keep([change, ...(await this.keptChanges())]);
    return async (isTaken) => {
      if (this.srvUser.get() !== user) return; // the log-out has forgotten its secrets
      const changes = await this.keptChanges(); // another one may have begun meanwhile
      const own = changes.findIndex(isSame);
      if (own < 0) return;
      // What was taken stays: another tab may store the former address over the new one.
      await keep(changes.filter((other, i) => (isTaken ? i <= own || !isOfSameKind(other) : i !== own)));
    };
  }

  /** The newest first. Earlier versions kept a single one. */
  private async keptChanges(): Promise<LogInChange[]> {
    const kept = await this.secureStore.get(SECRETS.logInChanges).catch(() => undefined);
    return [parseJson<LogInChange | LogInChange[]>(kept) ?? []].flat();
  }
}
