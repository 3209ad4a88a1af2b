import { Injectable, inject } from '@angular/core';
import { LocationService } from './location.service';
import { Maps } from './maps';

/** The way from where the user is to a place, in a navigation app. */
@Injectable({ providedIn: 'root' })
export class Directions {
  private readonly srvLocation = inject(LocationService);
  private readonly maps = inject(Maps);

  /** Does nothing if the user cannot be found. */
  async leadTo(place: { latitude: number; longitude: number }, destinationName: string): Promise<void> {
    const position = await this.srvLocation.getCurrentLocation().catch(() => undefined);
    const { latitude = null, longitude = null } = position?.coords ?? {};
    if (latitude === null || longitude === null) return;
    await this.maps.getDirections(place, { start: [latitude, longitude], destinationName });
  }
}
