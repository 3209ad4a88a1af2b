import { Injectable, inject } from '@angular/core';
import { Permissions } from '../../../platform/permissions';
import { type Fix, Position } from '../../../platform/position';
import { Profile } from '../../../platform/profile';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { LastFix } from './last-fix';

/** Coordinates are null on a new device for which the server has not yet told a position. */
export interface IPosition {
  coords: Omit<Fix['coords'], 'latitude' | 'longitude'> & { latitude: number | null; longitude: number | null };
  timestamp: number;
}

const LONGEST_WAIT = 5000;

/** Where the user is: measured, or the position that the server told. Never asks for the permission. */
@Injectable({ providedIn: 'root' })
export class LocationService {
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly lastFix = inject(LastFix);
  private readonly device = inject(Position);
  private readonly diagnostic = inject(Permissions);
  private readonly profile = inject(Profile);
  private position?: IPosition;

  /**
   * Rejects only if an iPhone fails to measure. With `shoulTakeLocation` it does that even if the last position is
   * fresh.
   */
  async getCurrentLocation(
    options: PositionOptions = { enableHighAccuracy: true },
    shoulTakeLocation = false,
  ): Promise<IPosition> {
    this.position = positionAt(0, 0);
    this.position = await this.find(options, shoulTakeLocation);
    return this.position;
  }

  /** What the latest request has answered. */
  getPosition(): IPosition | undefined {
    return this.position;
  }

  getUserApiLocation(): IPosition {
    const { latitude, longitude } = this.srvUser.get();
    return positionAt(latitude, longitude);
  }

  private async find(options: PositionOptions, shoulTakeLocation: boolean): Promise<IPosition> {
    if (this.profile.isMobileWeb) return this.findInBrowser();
    if (!this.srvUser.get().permissions.location.hasPermission) return this.getUserApiLocation();
    if (this.profile.isAndroid) return this.findOnAndroid(options);
    if (!shoulTakeLocation && (await this.lastFix.isFresh())) return this.getUserApiLocation();

    const fix = await this.device.take({ ...options, enableHighAccuracy: true });
    this.lastFix.taken();
    return fix;
  }

  private findInBrowser(): Promise<IPosition> {
    // Many leave the browser's question unanswered.
    return this.device.take({ timeout: LONGEST_WAIT }).then(
      ({ coords }) => positionAt(coords.latitude, coords.longitude),
      () => this.getUserApiLocation(),
    );
  }

  private async findOnAndroid(options: PositionOptions): Promise<IPosition> {
    try {
      if (await this.diagnostic.isLocationOn()) return await this.device.take({ ...options, timeout: LONGEST_WAIT });
      this.offerLocationSettings();
    } catch {
      // Not worth a word: the server knows roughly where the user is.
    }
    return this.getUserApiLocation();
  }

  private offerLocationSettings(): void {
    const buttons = { CancelText: 'CONTINUE', ContinueText: 'SETTINGS' };
    this.srvAlert.confirmAlert('LOCATION_OFF_ERROR_DESC', false, buttons).then(
      () => setTimeout(() => this.diagnostic.openLocationSettings().catch(() => undefined), 100),
      () => undefined,
    );
  }
}

function positionAt(latitude: number | null, longitude: number | null): IPosition {
  const coords = { latitude, longitude, accuracy: 0, altitude: 0, altitudeAccuracy: 0, heading: 0, speed: 0 };
  return { coords, timestamp: Date.now() };
}
