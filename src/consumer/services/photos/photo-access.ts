/*
 * Finds out whether the phone's photos may be read and, if not, leads the user through the
 * system's question and then the settings. The status is read first; from there iOS and Android
 * take separate paths, which meet again in a fresh check after a visit to the settings. Callers
 * get 'OK' or 'ERROR', with a failed status read or request turned into 'ERROR' instead of an
 * exception.
 */
import { Injectable, inject } from '@angular/core';
import { type PermissionAnswer, Permissions } from '../../../platform/permissions';
import { Profile } from '../../../platform/profile';
import { PermissionChecks } from '../device/permission-checks';
import { SystemSettings } from '../device/system-settings';
import { AlertService, isYes } from '../dialogs/alert.service';

/** The user's permission to see the photos of the phone. */
@Injectable({ providedIn: 'root' })
export class PhotoAccess {
  private readonly diagnostic = inject(Permissions);
  private readonly checks = inject(PermissionChecks);
  private readonly settings = inject(SystemSettings);
  private readonly srvAlert = inject(AlertService);
  private readonly profile = inject(Profile);

  /** Asks the user if need be. A plain browser's file picker needs no permission. */
  async checkCameraRollPermissions(): Promise<'OK' | 'ERROR'> {
    if (this.profile.isMobileWeb) return 'OK';
    const status = await this.checks.getCameraRollAuthorizationStatus().catch(() => 'ERROR');
    if (status === 'authorized') return 'OK';
    if (status === 'ERROR') return 'ERROR';
    // On iOS an earlier refusal shows in the status. On Android it is the answer to a request that
    // tells whether asking still helps, so the status is not passed on.
    return this.profile.isIos ? this.askOnIos(status === 'denied') : this.askOnAndroid();
  }

  requestForExternalStorage(): Promise<PermissionAnswer | 'ERROR'> {
    return this.checks.requestCameraRollAuthorization().catch(() => 'ERROR');
  }

  private async askOnIos(wasDenied: boolean): Promise<'OK' | 'ERROR'> {
    if (!wasDenied) return (await this.requestForExternalStorage()) === 'authorized' ? 'OK' : 'ERROR';
    if (!(await this.isSettingsWanted())) return 'ERROR';
    await this.settings.visit();
    // Starts over instead of assuming a yes: a user who comes back without granting access meets
    // the alert again, until they grant it or decline.
    return this.checkCameraRollPermissions();
  }

  private async askOnAndroid(): Promise<'OK' | 'ERROR'> {
    const answer = await this.requestForExternalStorage();
    if (answer === 'authorized') return 'OK';
    // A plain 'denied' ends here without the alert; the settings are offered for 'denied_always'
    // alone.
    if (answer !== 'denied_always' || !(await this.isSettingsWanted())) return 'ERROR';
    await this.diagnostic.openSettings().catch(() => new Promise(() => undefined));
    return (await this.requestForExternalStorage()) === 'authorized' ? this.checkCameraRollPermissions() : 'ERROR';
  }

  private isSettingsWanted(): Promise<boolean> {
    return isYes(this.srvAlert.confirmAlert('NO_CAMERA_ROLL_PERMISSION'));
  }
}
