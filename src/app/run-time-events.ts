import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Subject, Subscription } from 'rxjs';
import { Accounts } from '../consumer/services/account/accounts';
import { UserSync } from '../consumer/services/account/user-sync';
import { AppData } from '../consumer/services/backend/app-data';
import { Badges } from '../consumer/services/state/badges';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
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
  private readonly badges = inject(Badges);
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
  private lastNetworkStep: Promise<void> = Promise.resolve();

  /** Releases what an earlier run of the start-up listened to. */
  subscribeEvents(): void {
    this.release();
    this.$phone = new Subscription();
    this.$phone.add(
      this.keyboard.changes.subscribe((isOpen) => (isOpen ? this.keyboardOpened() : this.keyboardClosed())),
    );
    this.$phone.add(this.appState.resume.subscribe(() => this.resumed()));
    // In the background the app does not care about the network.
    this.$phone.add(this.appState.pause.subscribe(() => this.$network.unsubscribe()));
    this.$phone.add(this.links.arrivals.subscribe(() => void this.links.branchInit(true)));
    this.subscribeNetworkConnection();
    if (!this.network.online) this.networkChanged(false); // lost while the first page came up
  }

  release(): void {
    this.$phone.unsubscribe();
    this.$network.unsubscribe();
  }

  private subscribeNetworkConnection(): void {
    this.$network.unsubscribe();
    this.$network = this.network.changes.subscribe((online) => this.networkChanged(online));
  }

  /** One after the other: the network may be back before the page that tells of its loss stands. */
  private networkChanged(online: boolean): void {
    const step = () => (online ? this.connected() : this.disconnected());
    this.lastNetworkStep = this.lastNetworkStep.then(step, step);
  }

  private keyboardOpened(): void {
    this.body.classList.add('keyboard-opened');
    this.srvShared.$PageActions.next({ action: 'KEYBOARD_OPENED' });
  }

  private keyboardClosed(): void {
    this.body.classList.remove('keyboard-opened');
    this.srvShared.$PageActions.next({ action: 'KEYBOARD_CLOSED' });
  }

  private resumed(): void {
    this.subscribeNetworkConnection();
    // It may have come back while the user was away, for instance to switch it on.
    if (this.network.online) this.networkChanged(true);
    setTimeout(() => this.keyboardClosed(), 400);
    void this.refresh();
  }

  private async refresh(): Promise<void> {
    await this.probe.checkPermissions();
    await this.srvUser.save();
    this.srvShared.$PageActions.next({ action: 'RESUMED' });
    void this.links.branchInit(true);
    void this.appData.checkIdentity();

    await this.userSync.updateUserInfo();
    void this.badges.clearBadges();
    void this.push.setupPush();
    if (this.accounts.isAccountVerified(false)) return;
    await this.appData.checkEmailVerification();
    if (this.accounts.isAccountVerified(false)) this.srvShared.$PageActions.next({ action: 'EMAIL_VERIFIED' });
  }

  private async disconnected(): Promise<void> {
    if (!(await this.rootNav.isOpen('NoNetworkPage'))) await this.rootNav.open('NoNetworkPage');
  }

  private async connected(): Promise<void> {
    const isBack = await this.rootNav.close('NoNetworkPage').catch(() => false);
    if (isBack && (await this.rootNav.stack.isOnTop('InitializingPage'))) this.startUpWanted.next();
  }
}
