import { Injectable } from '@angular/core';

/** The user's permission to use the position. */
@Injectable({ providedIn: 'root' })
export class LocationAccess {
  /** Leads the user to the system's question, or to its settings. "OK" after those tells nothing: read the flags. */
  askLocationPermission!: (applyForce?: boolean) => Promise<'OK' | 'ERROR'>;
  /** Whole hours since the user last allowed it; rejects with "ERROR" if that never happened. */
  getLastLocationTakenTime!: () => Promise<number>;
}
