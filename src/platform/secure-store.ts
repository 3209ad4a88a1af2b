import { Injectable, inject } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { Profile } from './profile';

interface SecretStore {
  /** null if there is none. Rejects if the store cannot tell. */
  get(name: string): Promise<string | null>;
  set(name: string, secret: string): Promise<void>;
  remove(name: string): Promise<void>;
}

/** Secrets that outlive the app, encrypted by the device. */
@Injectable({ providedIn: 'root' })
export class SecureStore implements SecretStore {
  private readonly store: SecretStore = inject(Profile).kind === 'device' ? new DeviceKeychain() : new BrowserVault();

  get(name: string): Promise<string | null> {
    return this.store.get(name);
  }

  set(name: string, secret: string): Promise<void> {
    return this.store.set(name, secret);
  }

  remove(name: string): Promise<void> {
    return this.store.remove(name);
  }
}

interface SecureStoragePlugin {
  /** Both reject if there is no such key. */
  get(options: { key: string }): Promise<{ value: string }>;
  remove(options: { key: string }): Promise<unknown>;
  keys(): Promise<{ value: string[] }>;
  set(options: { key: string; value: string }): Promise<unknown>;
}

// The package's own code would add its version for browsers, which encrypts nothing.
const keychain = registerPlugin<SecureStoragePlugin>('SecureStoragePlugin');

/** The phone's keychain or keystore. */
class DeviceKeychain implements SecretStore {
  async get(key: string): Promise<string | null> {
    try {
      return (await keychain.get({ key })).value;
    } catch (error) {
      // An Android that cannot read a secret says that there is none, too.
      if ((await keychain.keys()).value.includes(key)) throw error;
      return null;
    }
  }

  async set(key: string, value: string): Promise<void> {
    await keychain.set({ key, value });
  }

  async remove(key: string): Promise<void> {
    await keychain.remove({ key }).catch(() => undefined);
  }
}

interface Sealed {
  key: CryptoKey;
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** An IndexedDB whose entries are encrypted, each with a key that scripts can use but never read. */
class BrowserVault implements SecretStore {
  private database?: Promise<IDBDatabase>;

  async get(name: string): Promise<string | null> {
    const sealed = await this.run<Sealed | undefined>('readonly', (secrets) => secrets.get(name));
    if (!sealed) return null;
    const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, sealed.key, sealed.data);
    return new TextDecoder().decode(text);
  }

  async set(name: string, secret: string): Promise<void> {
    // Browsers encrypt for https and for this machine only. From elsewhere, the secret lasts as long as the page.
    if (!isSecureContext) return;
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(secret));
    const sealed: Sealed = { key, iv, data };
    await this.run('readwrite', (secrets) => secrets.put(sealed, name));
  }

  async remove(name: string): Promise<void> {
    await this.run('readwrite', (secrets) => secrets.delete(name));
  }

  private async run<T>(mode: IDBTransactionMode, ask: (secrets: IDBObjectStore) => IDBRequest): Promise<T> {
    this.database ??= openDatabase();
    try {
      return await answer(ask((await this.database).transaction('secrets', mode).objectStore('secrets')));
    } catch (error) {
      this.database = undefined; // for the next attempt
      throw error;
    }
  }
}

function openDatabase(): Promise<IDBDatabase> {
  const request = indexedDB.open('kitchnest', 1);
  request.onupgradeneeded = () => request.result.createObjectStore('secrets');
  return answer(request);
}

function answer<T>(request: IDBRequest): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
