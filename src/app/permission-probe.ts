/*
 * Brings the user's record in line with the phone and the server. checkPermissions asks the phone
 * what it allows and saves the answer. afterAuth goes to the server: first for the position, then
 * for the settings, and only with these does it look at the version and at a block of the account.
 * What is missing or fails leaves the earlier values in place.
 */
import { Injectable, inject } from '@angular/core';
import type { IPermissionState } from '../consumer/interfaces/user';
import { Accounts } from '../consumer/services/account/accounts';
import { AppData } from '../consumer/services/backend/app-data';
import { answerTo } from '../consumer/services/backend/backend-client';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { AppVersion } from '../consumer/services/device/app-version';
import { FRESH_MINUTES, LastFix } from '../consumer/services/device/last-fix';
import { SharedService } from '../consumer/services/state/shared.service';
import { StartUpProgress } from '../consumer/services/state/start-up-progress';
import { UserService } from '../consumer/services/state/user.service';
import { RootNav } from '../navigation/root-nav';
import { type PermissionStatus, Permissions } from '../platform/permissions';
import { Profile } from '../platform/profile';
import { PushSetUp } from './push-set-up';

/** What is checked beside the first page: permissions, position, settings, version, account. */
@Injectable({ providedIn: 'root' })
export class PermissionProbe {
  private readonly permissions = inject(Permissions);
  private readonly profile = inject(Profile);
  private readonly srvUser = inject(UserService);
  private readonly lastFix = inject(LastFix);
  private readonly srvShared = inject(SharedService);
  private readonly inititalizing = inject(StartUpProgress);
  private readonly srvGW = inject(GullwingApiService);
  private readonly appData = inject(AppData);
  private readonly appVersion = inject(AppVersion);
  private readonly accounts = inject(Accounts);
  private readonly rootNav = inject(RootNav);
  private readonly pushSetUp = inject(PushSetUp);

  /** Not needed while the last precise position is fresh. */
  async checkPermissions(): Promise<void> {
    if (this.profile.isMobileWeb) return;
    if ((await this.lastFix.minutesAgo()) < FRESH_MINUTES) return;
    await this._checkPermission();
    await this.srvUser.save();
  }

  /** Writes into the record in memory only. */
  async _checkPermission(): Promise<void> {
    if (this.profile.isMobileWeb) return;
    const { permissions } = this.srvUser.get();

    const location = await this.status('location');
    // Without an answer, the noted state and the hint stay as they were.
    if (location) {
      note(permissions.location, location);
      this.srvShared.showLocationOffToast = location !== 'authorized';
    }
    // Notifications are asked about on iOS only; elsewhere their state and hint are left alone.
    if (!this.profile.isIos) return;

    const notification = await this.status('notifications');
    if (!notification) return;
    note(permissions.notification, notification);
    this.srvShared.showNotificationOffToast = notification !== 'authorized';
    if (notification !== 'authorized') this.pushSetUp.setPushInitListener();
  }

  /** `firstPage`: a blocked account's page must come after it. */
  async afterAuth(firstPage: Promise<void>): Promise<void> {
    await this.getUserLocationFromServer();
    // Without the settings the run ends: neither the version nor the block is looked at.
    if (!(await this.inititalizing.step(this.appData.getUserAppSettingsFromServer()))) return;
    // Not awaited, so a slow version check does not hold up the page of a blocked account.
    void this.appVersion.checkIfNewVersionAvail();
    if (!this.accounts.isAccountBlocked()) return;
    // A first page that failed counts as done here, or its error would keep the blocked account's
    // page away. Without the wait, the first page could arrive later and take that page's place.
    await this.inititalizing.step(firstPage.catch(() => undefined));
    await this.rootNav.stack.setRoot('AccountBlockedPage');
  }

  private async getUserLocationFromServer(): Promise<void> {
    this.inititalizing.progress('Get User Location');
    const user = this.srvUser.get();
    const reply = await this.inititalizing.step(answerTo(this.srvGW.getGeolocation()));
    // No reply, or a status other than 'ok' below, keeps the position and country already in the
    // record.
    if (!reply) return;
    this.inititalizing.progress(`Get User Location: ${reply.status}`);
    if (reply.status !== 'ok') return;

    const { latitude, longitude, country_code, country_name } = reply.data;
    // The country goes by different names: country_code in the reply is countryIsoCode in the
    // record and countryIso in the update sent to the server.
    Object.assign(user, { latitude, longitude, countryIsoCode: country_code, countryName: country_name });
    this.srvUser.save();
    // Nothing waits for this update. The empty handler is needed because RxJS throws an error that
    // no subscriber handles as an uncaught one.
    this.srvGW.updateUser(user.id!, { country: country_name, countryIso: country_code }).subscribe({
      error: () => undefined,
    });
  }

  /** A query that fails says nothing. */
  private status(permission: 'location' | 'notifications'): Promise<PermissionStatus | undefined> {
    // Turns a rejection into undefined, on which both callers change nothing. So a failed location
    // query does not stop the one for notifications.
    return this.permissions.status(permission).catch(() => undefined);
  }
}

/**
 * 'denied' gives hasPermission false and alreadyRequested true, while 'not_determined' gives false
 * for both. Any status but 'authorized' counts as not permitted.
 */
function note(state: IPermissionState, status: PermissionStatus): void {
  state.hasPermission = status === 'authorized';
  state.alreadyRequested = status !== 'not_determined';
}
