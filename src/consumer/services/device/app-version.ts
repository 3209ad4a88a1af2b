import { Injectable, inject } from '@angular/core';
import { Profile } from '../../../platform/profile';
import { Constants } from '../backend/constants';
import { Openers } from '../dialogs/openers';
import { DeviceInfo } from './device-info';

@Injectable({ providedIn: 'root' })
export class AppVersion {
  private readonly profile = inject(Profile);
  private readonly device = inject(DeviceInfo);
  private readonly openers = inject(Openers);

  /** Tells the user if the store has a newer app. */
  async checkIfNewVersionAvail(): Promise<void> {
    if (this.profile.isMobileWeb) return;
    const { version } = await this.device.getAppInfo();
    const { android, ios } = storeVersions(Constants.AppSettings.UPDATED_VERSIONS);
    const latest = this.profile.isIos ? ios : android;
    if (latest && isNewer(latest, version)) await this.openers.openUpdateModal();
  }
}

/** The setting is JSON text, which may itself hold the JSON text of the record. */
function storeVersions(setting: unknown): { android?: string; ios?: string } {
  try {
    const versions = JSON.parse(String(setting));
    return (typeof versions === 'string' ? JSON.parse(versions) : versions) ?? {};
  } catch {
    return {};
  }
}

/** Compares as numbers from dot to dot: 1.10.0 is newer than 1.9.2. */
export function isNewer(version: string, installed: string): boolean {
  const [numbers, others] = [version, installed].map((text) => text.split('.').map((part) => parseInt(part, 10) || 0));
  const index = numbers.findIndex((number, position) => number !== (others[position] ?? 0));
  return index >= 0 && numbers[index] > (others[index] ?? 0);
}
