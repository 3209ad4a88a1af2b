/*
 * Answers questions about the account from the current user record, read anew with each call, and
 * checks the form of e-mail addresses.
 */
import { Injectable, inject } from '@angular/core';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';

/**
 * Either pieces joined by single dots, or nearly anything in quotes.
 */
const NAME = /([^\s<>()[\]\\.,;:@"]+(\.[^\s<>()[\]\\.,;:@"]+)*|".+")/;
/**
 * Knows lower-case letters only, so the address must be lowered before the test.
 */
const DOMAIN = /(\[\d{1,3}(\.\d{1,3}){3}\]|([a-z\d-]+\.)+[a-z]{2,})/;
const ADDRESS = new RegExp(`^${NAME.source}@${DOMAIN.source}$`);

@Injectable({ providedIn: 'root' })
export class Accounts {
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);

  /** Whether the e-mail address is verified, which the user is told to do if not. */
  isAccountVerified(showAlert = true): boolean | null {
    const { isEmailVerified } = this.srvUser.get();
    if (!isEmailVerified && showAlert) this.srvAlert.tell('UNVERIFIED_EMAIL');
    return isEmailVerified;
  }

  isAccountBlocked(): boolean {
    // A null counts as blocked, too.
    return this.srvUser.get().isActive !== true;
  }

  ValidateEmail(address: string): boolean {
    return ADDRESS.test(String(address).toLowerCase());
  }
}
