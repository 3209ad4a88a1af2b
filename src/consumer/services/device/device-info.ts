import { Injectable, inject } from '@angular/core';
import { Device, type DeviceModel } from '../../../platform/device';
import { Profile } from '../../../platform/profile';
import { TIME_ZONES } from './time-zones';

/** Of all devices that cannot give an id of their own, every browser among them. */
export const SHARED_SERIAL_NUMBER = 'abcdefghijklmnopqrstuvwxyz1234567890';

/** The same for every browser. */
const BROWSER: DeviceModel = {
  deviceUsername: '',
  platform: 'web',
  osVersion: '1.0.0',
  uuid: 'browser',
  model: 'chrome',
  serial: 'chrome',
  name: 'Unknown',
};

/** What the backend is told about the device. */
@Injectable({ providedIn: 'root' })
export class DeviceInfo {
  private readonly device = inject(Device);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** The name of the local time zone. */
  getTimezone(): string {
    return timeZoneIn(String(new Date()));
  }

  async getDeviceInfo(): Promise<DeviceModel> {
    return this.isMobileWeb ? BROWSER : this.device.model();
  }

  async getAppInfo(): Promise<{ version: string; versionCode: string }> {
    return this.device.app().catch(() => ({ version: '0.0.1', versionCode: '0.0.1' }));
  }

  /** Rejects where the device has none. */
  getDeviceUDID(): Promise<string> {
    return this.device.id();
  }

  /** What accounts and kitchens are registered with. */
  async getSerialNumber(): Promise<string> {
    return (await this.getDeviceUDID().catch(() => '')) || SHARED_SERIAL_NUMBER;
  }
}

/** The name in "Tue Dec 22 2026 10:00:00 GMT-0800 (PST)". */
export function timeZoneIn(date: string): string {
  const zone = /\((.*)\)/.exec(date)?.[1] ?? '';
  return Object.hasOwn(TIME_ZONES, zone) ? TIME_ZONES[zone] : zone;
}
