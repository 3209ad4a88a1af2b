import { Injectable, inject } from '@angular/core';
import { Profile } from './profile';

/** A position as the device measures it. */
export interface Fix {
  coords: {
    latitude: number;
    longitude: number;
    accuracy: number;
    altitude: number | null;
    altitudeAccuracy?: number | null;
    heading: number | null;
    speed: number | null;
  };
  timestamp: number;
}

/** Where the device is. */
@Injectable({ providedIn: 'root' })
export class Position {
  private readonly onDevice = inject(Profile).kind === 'device';

  /** Asks the user first if nobody did. */
  async take(options: PositionOptions = {}): Promise<Fix> {
    if (this.onDevice) {
      const { Geolocation } = await import('@capacitor/geolocation');
      return Geolocation.getCurrentPosition(options);
    }
    return new Promise((resolve, reject) => {
      navigator.geolocation.getCurrentPosition(resolve, reject, options);
      // A browser does not count the time in which it waits for the user's permission.
      if (options.timeout) setTimeout(() => reject(new Error('No position in time')), options.timeout);
    });
  }
}
