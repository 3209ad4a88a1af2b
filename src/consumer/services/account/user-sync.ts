import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { ICustomerUpdate } from '../../interfaces/customer-update';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { DeviceInfo } from '../device/device-info';
import { LocationService } from '../device/location.service';
import { UserService } from '../state/user.service';

type Field = keyof ICustomerUpdate;

/** Keeps the server's record of the customer and of this device up to date. */
@Injectable({ providedIn: 'root' })
export class UserSync {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvLocation = inject(LocationService);
  private readonly device = inject(DeviceInfo);

  constructor() {
    this.srvGW.userUpdated.subscribe(({ id, data }) => this.remember(id, data));
  }

  /**
   * Sends position and time zone, and of name, photo, language and quiet hours what differs from what last arrived from
   * here: the account may have changed on another phone.
   */
  updateUserInfo(): Promise<void> {
    return this.updateUserOnServer(() => {
      const sent = this.sentProfile();
      const changes = Object.entries(this.profile()).filter(([field, value]) => sent[field as Field] !== value);
      return {
        ...Object.fromEntries(changes),
        timezoneOffset: -new Date().getTimezoneOffset(),
        timezone: this.device.getTimezone(),
      };
    });
  }

  /** Uncalled: */
  updateUserLocation(): Promise<void> {
    return this.updateUserOnServer();
  }

  /**
   * Registers the device for the customer's pushes; under an empty id it gets none. Rejects if the server does not take
   * it.
   */
  async updateUserDevice(deviceToken?: string): Promise<void> {
    const { serialNumber, device } = this.srvUser.get(); // before a log-out that goes on meanwhile
    const { version, versionCode } = await this.device.getAppInfo();
    const request = this.srvGW.updateUserDevice(serialNumber ?? '', {
      deviceToken: deviceToken ?? device.token,
      appVersion: version,
      appVersionCode: versionCode,
      osVersion: device.osVersion,
      voipToken: device.voipToken,
      deviceModel: device.model,
      deviceChannel: device.channel,
      deviceUuid: device.udid,
    });
    const { status } = await firstValueFrom(request);
    if (status !== 'ok') throw new Error('The server did not take the device');
  }

  private profile() {
    const { firstName, thumbUrl, localization, config } = this.srvUser.get();
    return {
      firstName,
      thumbUrl,
      localization,
      isDoNotDisturbModeActive: config.doNotDisturb,
      doNotDisturbFrom: this.srvUser.getDndFrom().toUtcString(),
      doNotDisturbTo: this.srvUser.getDndTo().toUtcString(),
    };
  }

  /** Nothing of an account that was here before. */
  private sentProfile(): ICustomerUpdate {
    const { id, sentProfile } = this.srvUser.get();
    return sentProfile?.id === id ? { ...sentProfile } : { id };
  }

  private remember(id: number, data: ICustomerUpdate): void {
    const user = this.srvUser.get();
    if (user.id !== id) return;
    const profile = this.profile();
    const arrived = Object.entries(data).filter(([field]) => field in profile);
    user.sentProfile = { ...this.sentProfile(), ...Object.fromEntries(arrived) };
    this.srvUser.save();
  }

  /** Sends nothing without a position. Never rejects. */
  private async updateUserOnServer(profile: () => ICustomerUpdate = () => ({})): Promise<void> {
    try {
      const { latitude, longitude } = (await this.srvLocation.getCurrentLocation()).coords;
      if (!this.srvUser.isValidUser()) return; // logged out meanwhile
      await firstValueFrom(this.srvGW.updateUser(this.srvUser.get().id!, { latitude, longitude, ...profile() }));
    } catch {
      // The next start or resume sends it again.
    }
  }
}
