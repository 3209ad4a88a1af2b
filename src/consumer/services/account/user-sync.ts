import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { ICustomerUpdate } from '../../interfaces/customer-update';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { DeviceInfo } from '../device/device-info';
import { LocationService } from '../device/location.service';
import { UserService } from '../state/user.service';

/** Keeps the server's record of the customer and of this device up to date. */
@Injectable({ providedIn: 'root' })
export class UserSync {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvLocation = inject(LocationService);
  private readonly device = inject(DeviceInfo);

  /** Sends profile, position and quiet hours. */
  updateUserInfo(): Promise<void> {
    return this.updateUserOnServer(() => {
      const { firstName, thumbUrl, localization, config } = this.srvUser.get();
      return {
        firstName,
        thumbUrl,
        localization,
        isDoNotDisturbModeActive: config.doNotDisturb,
        doNotDisturbFrom: this.srvUser.getDndFrom().toUtcString(),
        doNotDisturbTo: this.srvUser.getDndTo().toUtcString(),
        timezoneOffset: -new Date().getTimezoneOffset(),
        timezone: this.device.getTimezone(),
      };
    });
  }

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
