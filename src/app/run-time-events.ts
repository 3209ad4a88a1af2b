import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Subject, Subscription } from 'rxjs';
import { SharedService } from '../consumer/services/shared.service';
import { Accounts } from '../consumer/services/shared/accounts';
import { AppData } from '../consumer/services/shared/app-data';
import { UserSync } from '../consumer/services/shared/user-sync';
import { UserService } from '../consumer/services/user.service';
import { RootNav } from '../navigation/root-nav';
import { AppState } from '../platform/app-state';
import { Keyboard } from '../platform/keyboard';
import { Network } from '../platform/network';
import { DeepLinks } from './deep-links';
import { PermissionProbe } from './permission-probe';
import { PushSetUp } from './push-set-up';

/** Follows the phone while the app runs: keyboard, return to the app, loss of the network. */
@Injectable({ providedIn: 'root' })
export class RunTimeEvents {
  /** The network is back while the app had not got past its progress page. */
  readonly startUpWanted = new Subject<void>();

  private readonly body = inject(DOCUMENT).body;
  private readonly srvShared = inject(SharedService);
  private readonly srvUser = inject(UserService);
  private readonly accounts = inject(Accounts);
  private readonly appData = inject(AppData);
  private readonly userSync = inject(UserSync);
  private readonly probe = inject(PermissionProbe);
  private readonly links = inject(DeepLinks);
  private readonly push = inject(PushSetUp);
  private readonly rootNav = inject(RootNav);
  private readonly appState = inject(AppState);
  private readonly keyboard = inject(Keyboard);
  private readonly network = inject(Network);

  private $phone = new Subscription();
  private $network = Subscription.EMPTY;

  /** Releases what an earlier run of the start-up listened to. */
  listen(): void {
    this.release();
    this.$phone = new Subscription();
    this.$phone.add(
      this.keyboard.changes.subscribe((isOpen) => (isOpen ? this.keyboardOpened() : this.keyboardClosed())),
    );
    this.$phone.add(this.appState.resume.subscribe(() => this.resumed()));
    // In the background the app does not care about the network.
    this.$phone.add(this.appState.pause.subscribe(() => this.$network.unsubscribe()));
    this.listenToNetwork();
  }

  release(): void {
    this.$phone.unsubscribe();
    this.$network.unsubscribe();
  }

  private listenToNetwork(): void {
    this.$network.unsubscribe();
    this.$network = this.network.changes.subscribe((online) => void (online ? this.connected() : this.disconnected()));
  }

  private keyboardOpened(): void {
    this.body.classList.add('keyboard-opened');
    this.srvShared.$PageActions.next({ action: 'KEYBOARD_OPENED' });
  }

  private keyboardClosed(): void {
    this.showAsClosed();
  }

  private showAsClosed(): void {
    this.body.classList.remove('keyboard-opened');
    this.srvShared.$PageActions.next({ action: 'KEYBOARD_CLOSED' });
  }

  private resumed(): void {
    this.listenToNetwork();
    setTimeout(() => this.showAsClosed(), 400);
    void this.refresh();
  }

  private async refresh(): Promise<void> {
    await this.probe.checkPermissions();
    const user = this.srvUser.get();
    await this.srvUser.set(user).catch(() => undefined);
    this.srvShared.$PageActions.next({ action: 'RESUMED' });
    void this.links.branchInit(true);

    await this.userSync.updateUserInfo();
    void this.srvShared.badges.clearBadges();
    void this.push.setupPush();
    if (this.accounts.isAccountVerified(false)) return;
    await this.appData.checkEmailVerification();
    if (user.isEmailVerified) this.srvShared.$PageActions.next({ action: 'EMAIL_VERIFIED' });
  }

  private async disconnected(): Promise<void> {
    if (await this.rootNav.stack.isOnTop('NoNetworkPage')) return;
    await this.rootNav.stack.push('NoNetworkPage');
  }

  private async connected(): Promise<void> {
    if (!(await this.rootNav.stack.isOnTop('NoNetworkPage'))) return;
    await this.rootNav.stack.pop().catch(() => undefined);
    if (await this.rootNav.stack.isOnTop('InitializingPage')) this.startUpWanted.next();
  }
}
