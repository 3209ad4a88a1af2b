import { Injectable, inject } from '@angular/core';
import { Permissions } from '../../../platform/permissions';
import { Profile } from '../../../platform/profile';
import { SharedService } from '../state/shared.service';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';
import { LastFix } from './last-fix';
import { SystemSettings } from './system-settings';

const TAKEN_AT = 'lastlocationTaken';
const HOUR = 3_600_000;

/** The user's permission to use the position. */
@Injectable({ providedIn: 'root' })
export class LocationAccess {
  private readonly srvUser = inject(UserService);
  private readonly srvStorage = inject(StorageService);
  private readonly diagnostic = inject(Permissions);
  private readonly settings = inject(SystemSettings);
  private readonly srvShared = inject(SharedService);
  private readonly lastFix = inject(LastFix);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /**
   * Leads the user to the system's question, or to its settings if that was asked before. "OK" after the settings does
   * not tell what the user chose there: the record's flags do. There is no answer if they cannot be opened. Without
   * `applyForce` nobody is asked while the last position is fresh.
   */
  async askLocationPermission(applyForce = false): Promise<'OK' | 'ERROR'> {
    const { hasPermission, alreadyRequested } = this.srvUser.get().permissions.location;
    if (hasPermission) return 'OK';
    if (alreadyRequested) {
      await this.settings.visit();
      return 'OK';
    }
    if (!applyForce && (await this.lastFix.isFresh())) return 'OK';
    return this.requestLocationPermission();
  }

  async requestLocationPermission(): Promise<'OK' | 'ERROR'> {
    if (this.isMobileWeb) return 'ERROR';
    const answer = await this.diagnostic.request('location').catch(() => 'ERROR');
    const hasPermission = answer === 'authorized';

    const user = this.srvUser.get();
    Object.assign(user.permissions.location, { hasPermission, alreadyRequested: true });
    this.srvShared.showLocationOffToast = !hasPermission;
    if (hasPermission) this.lastLocationTaken();
    await this.srvUser.save();
    return hasPermission ? 'OK' : 'ERROR';
  }

  lastLocationTaken(): void {
    this.srvStorage.setItem(TAKEN_AT, Date.now()).catch(() => undefined);
  }

  /** Whole hours since the user last allowed it; rejects with "ERROR" if that never happened. */
  async getLastLocationTakenTime(): Promise<number> {
    const taken = await this.srvStorage.getItem<number>(TAKEN_AT).catch(() => Promise.reject('ERROR'));
    return Math.abs(Math.round((taken - Date.now()) / HOUR));
  }
}
