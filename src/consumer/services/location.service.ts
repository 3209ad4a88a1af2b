import { Injectable } from '@angular/core';

/** Coordinates are null on a new device for which the server has not yet told a position. */
export interface IPosition {
  coords: { latitude: number | null; longitude: number | null };
  timestamp: number;
}

@Injectable({ providedIn: 'root' })
export class LocationService {
  /** Rejects if there is no position. `shoulTakeLocation`: on iOS, measure even if the last position is fresh. */
  getCurrentLocation!: (options?: PositionOptions, shoulTakeLocation?: boolean) => Promise<IPosition>;
}
