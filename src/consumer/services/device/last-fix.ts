import { Injectable, inject } from '@angular/core';
import { StorageService } from '../state/storage.service';

const TAKEN_AT = 'geolastlocationTaken';

export const FRESH_MINUTES = 120;

/** When an iPhone last measured its position: that costs time and battery. */
@Injectable({ providedIn: 'root' })
export class LastFix {
  private readonly srvStorage = inject(StorageService);

  async isFresh(): Promise<boolean> {
    return (await this.minutesAgo()) <= FRESH_MINUTES;
  }

  /** Whole minutes; Infinity if it never did. */
  async minutesAgo(): Promise<number> {
    const taken = await this.srvStorage.getItem<string>(TAKEN_AT).catch(() => undefined);
    return taken ? Math.floor((Date.now() - new Date(taken).getTime()) / 60_000) : Infinity;
  }

  taken(): void {
    this.srvStorage.setItem(TAKEN_AT, new Date()).catch(() => undefined);
  }
}
