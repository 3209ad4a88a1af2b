import { Injectable } from '@angular/core';

export interface IPosition {
  coords: { latitude: number; longitude: number };
  timestamp: number;
}

@Injectable({ providedIn: 'root' })
export class LocationService {
  /** Rejects if there is no position. */
  getCurrentLocation!: () => Promise<IPosition>;
}
