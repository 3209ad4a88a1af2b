import { Injectable, inject } from '@angular/core';
import { Permissions } from '../../../platform/permissions';
import { type Fix, Position } from '../../../platform/position';
import { Profile } from '../../../platform/profile';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { FRESH_MINUTES, LastFix } from './last-fix';

/** Coordinates are null on a new device for which the server has not yet told a position. */
export interface IPosition {
  coords: Omit<Fix['coords'], 'latitude' | 'longitude'> & { latitude: number | null; longitude: number | null };
  timestamp: number;
}

const LONGEST_WAIT = 5000;
/** Whole minutes: nobody gets far in less than two. */
const A_MOMENT = 1;
/** A browser's `GeolocationPositionError.PERMISSION_DENIED`. */
const DENIED = 1;

/** Where the user is: measured, now or lately, or what the server guesses. Never asks for the permission. */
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
   * Rejects only if an iPhone fails to measure. With `shoulTakeLocation` the position is measured even if the last one
   * is fresh.
   */
  async getCurrentLocation(
    options: PositionOptions = { enableHighAccuracy: true },
    shoulTakeLocation = false,
  ): Promise<IPosition> {
    this.position = positionAt(0, 0);
    this.position = await this.find(options, shoulTakeLocation);
    return this.position;
  }

  /** Uncalled: what the latest request has answered. */
  getPosition(): IPosition | undefined {
    return this.position;
  }

  /** What the server guesses. */
  getUserApiLocation(): IPosition {
    const { latitude, longitude } = this.srvUser.get();
    return positionAt(latitude, longitude);
  }

  /** For when the position cannot be measured. The server's guess can be another city. */
  async getLastLocation(): Promise<IPosition> {
    return (await this.measuredWithin(FRESH_MINUTES)) ?? this.getUserApiLocation();
  }

  private async find(options: PositionOptions, shoulTakeLocation: boolean): Promise<IPosition> {
    const { isMobileWeb, isAndroid, isIos } = this.profile;
    if (!isMobileWeb && !this.srvUser.get().permissions.location.hasPermission) return this.getUserApiLocation();

    const last = shoulTakeLocation ? undefined : await this.measuredWithin(isIos ? FRESH_MINUTES : A_MOMENT);
    if (last) return last;
    if (isMobileWeb) return this.findInBrowser();
    if (isAndroid) return this.findOnAndroid(options);

    const fix = await this.measure({ ...options, enableHighAccuracy: true });
    this.lastFix.taken();
    return fix;
  }

  private async measuredWithin(minutes: number): Promise<IPosition | undefined> {
    const fix = await this.lastFix.find(minutes);
    return fix && positionAt(fix.latitude, fix.longitude);
  }

  private async measure(options: PositionOptions): Promise<Fix> {
    const fix = await this.device.take(options);
    this.lastFix.keep(fix.coords);
    return fix;
  }

  private findInBrowser(): Promise<IPosition> {
    // Many leave the browser's question unanswered.
    return this.measure({ timeout: LONGEST_WAIT }).then(
      ({ coords }) => positionAt(coords.latitude, coords.longitude),
      ({ code }) => (code === DENIED ? this.getUserApiLocation() : this.getLastLocation()),
    );
  }

  private async findOnAndroid(options: PositionOptions): Promise<IPosition> {
    try {
      if (await this.diagnostic.isLocationOn()) return await this.measure({ ...options, timeout: LONGEST_WAIT });
      this.offerLocationSettings();
    } catch {
      // Not worth a word: it is known roughly where the user is.
    }
    return this.getLastLocation();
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
