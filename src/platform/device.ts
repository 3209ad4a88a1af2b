import { Injectable, inject, isDevMode } from '@angular/core';
import { App } from '@capacitor/app';
import { Device as Plugin } from '@capacitor/device';
import { Profile } from './profile';

export interface DeviceModel {
  /** What its user calls the phone. */
  deviceUsername?: string;
  platform: string;
  osVersion: string;
  uuid: string;
  model: string;
  serial: string;
  /** The maker. */
  name: string;
}

/** The phone and the app on it. */
@Injectable({ providedIn: 'root' })
export class Device {
  private readonly profile = inject(Profile);
  private readonly isReal = this.profile.kind === 'device';

  /** The phone's own id. Browsers have none: rejects. */
  async id(): Promise<string> {
    if (!this.isReal) throw new Error('A browser has no device id');
    return (await Plugin.getId()).identifier;
  }

  async model(): Promise<DeviceModel> {
    if (!this.isReal) {
      return {
        platform: this.profile.isIos ? 'ios' : 'android',
        osVersion: '1.0.0',
        uuid: 'browser',
        model: 'Emulated',
        serial: 'unknown',
        name: 'Unknown',
      };
    }
    const { name: deviceUsername, platform, osVersion, model, manufacturer: name } = await Plugin.getInfo();
    const uuid = await this.id().catch(() => '');
    // Phones keep their serial number to themselves.
    return { deviceUsername, platform, osVersion, uuid, model, serial: 'unknown', name };
  }

  /** Rejects in a browser. */
  async app(): Promise<{ version: string; versionCode: string }> {
    const { version, build } = await App.getInfo();
    return { version, versionCode: build };
  }

  /** What the user prefers, such as "es-MX". */
  async locale(): Promise<string> {
    return this.isReal ? (await Plugin.getLanguageTag()).value : navigator.language;
  }

  mode(): 'dev' | 'production' {
    return isDevMode() ? 'dev' : 'production';
  }
}
