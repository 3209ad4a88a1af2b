import { Injectable, inject } from '@angular/core';
import { StorageService } from '../state/storage.service';

const TAKEN_AT = 'geolastlocationTaken';
const FIX = 'lastFix';

export const FRESH_MINUTES = 120;

interface IStoredFix {
  latitude: number;
  longitude: number;
  /** Milliseconds. */
  takenAt: number;
}

/** Where the device last measured that it is: to measure costs time and battery, and can fail. */
@Injectable({ providedIn: 'root' })
export class LastFix {
  private readonly srvStorage = inject(StorageService);

  /** The position, if it was measured no more than so many whole minutes ago. */
  async find(minutes: number): Promise<Omit<IStoredFix, 'takenAt'> | undefined> {
    const fix = await this.srvStorage.getItem<IStoredFix>(FIX).catch(() => undefined);
    return fix && minutesSince(fix.takenAt) <= minutes ? fix : undefined;
  }

  keep({ latitude, longitude }: Omit<IStoredFix, 'takenAt'>): void {
    const fix: IStoredFix = { latitude, longitude, takenAt: Date.now() };
    this.srvStorage.setItem(FIX, fix).catch(() => undefined);
  }

  /** Whether this is an iPhone that has measured its position lately. */
  async isFresh(): Promise<boolean> {
    return (await this.minutesAgo()) <= FRESH_MINUTES;
  }

  /** Whole minutes since an iPhone measured its position; Infinity if it never did. */
  async minutesAgo(): Promise<number> {
    const taken = await this.srvStorage.getItem<string>(TAKEN_AT).catch(() => undefined);
    return taken ? minutesSince(new Date(taken).getTime()) : Infinity;
  }

  taken(): void {
    this.srvStorage.setItem(TAKEN_AT, new Date()).catch(() => undefined);
  }
}

const minutesSince = (time: number) => Math.floor((Date.now() - time) / 60_000);
