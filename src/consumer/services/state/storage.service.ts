import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '../../../platform/key-value-store';
import { webStorage } from '../../../platform/web-storage';

/** Values with a JSON form, kept on the device. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly store = inject(KeyValueStore);

  /** Rejects with "ITEM_NOT_FOUND" if there is none. */
  async getItem<T>(key: string): Promise<T> {
    const text = await this.store.get(key);
    if (text === null) throw 'ITEM_NOT_FOUND';
    return JSON.parse(text);
  }

  /** Resolves with the value once it is written; rejects with "NATIVE_WRITE_FAILED". */
  async setItem<T>(key: string, value: T): Promise<T> {
    const text = JSON.stringify(value ?? null);
    try {
      await this.store.set(key, text);
    } catch {
      throw 'NATIVE_WRITE_FAILED';
    }
    return value;
  }

  /** On a phone, rejects with "ITEM_NOT_FOUND" if there is no such value. */
  removeItem(key: string): Promise<void> {
    return this.store.remove(key);
  }

  /** Empties this storage and the web view's; the latter also when the phone fails to empty its own. */
  async clearAll(): Promise<void> {
    await this.store.clear().catch(() => undefined);
    webStorage.clear();
  }
}
