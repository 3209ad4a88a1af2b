import { Injectable, inject } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { EMPTY, fromEvent, map } from 'rxjs';
import { Profile } from './profile';
import { webStorage } from './web-storage';

interface PreferencesPlugin {
  get(options: { key: string }): Promise<{ value: string | null }>;
  set(options: { key: string; value: string }): Promise<void>;
  remove(options: { key: string }): Promise<void>;
  clear(): Promise<void>;
}

// The package's own code would add its version for browsers, which prefixes the keys.
const preferences = registerPlugin<PreferencesPlugin>('Preferences');

/** Texts that outlive the app. A phone may empty the web view's storage when it runs out of space, so it has its own. */
@Injectable({ providedIn: 'root' })
export class KeyValueStore {
  private readonly native = inject(Profile).kind === 'device';
  /** The keys that other tabs of a browser change; null: all of them. */
  readonly changedElsewhere = this.native
    ? EMPTY
    : fromEvent<StorageEvent>(window, 'storage').pipe(map(({ key }) => key));

  async get(key: string): Promise<string | null> {
    return this.native ? (await preferences.get({ key })).value : webStorage.getItem(key);
  }

  async set(key: string, value: string): Promise<void> {
    if (this.native) await preferences.set({ key, value });
    else if (!webStorage.setItem(key, value)) throw new Error('The browser stores nothing');
  }

  async remove(key: string): Promise<void> {
    if (!this.native) return webStorage.removeItem(key);
    if ((await this.get(key)) === null) throw 'ITEM_NOT_FOUND';
    await preferences.remove({ key });
  }

  async clear(): Promise<void> {
    if (this.native) await preferences.clear();
  }
}
