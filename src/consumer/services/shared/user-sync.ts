import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GullwingApiService } from '../gullwing-api.service';
import { LocationService } from '../location.service';
import { UserService } from '../user.service';
import { DeviceInfo } from './device-info';

/** Keeps the server's record of the customer and of this device up to date. */
@Injectable({ providedIn: 'root' })
export class UserSync {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvLocation = inject(LocationService);
  private readonly device = inject(DeviceInfo);

  /** Sends profile, position and quiet hours; nothing without a position. Never rejects. */
  async updateUserInfo(): Promise<void> {
    try {
      const { latitude, longitude } = (await this.srvLocation.getCurrentLocation()).coords;
      const { id, firstName, thumbUrl, localization, config } = this.srvUser.get();
      if (!id) return;
      const request = this.srvGW.updateUser(id, {
        firstName,
        thumbUrl,
        localization,
        latitude,
        longitude,
        isDoNotDisturbModeActive: config.doNotDisturb,
        doNotDisturbFrom: this.srvUser.getDndFrom().toUtcString(),
        doNotDisturbTo: this.srvUser.getDndTo().toUtcString(),
        timezoneOffset: -new Date().getTimezoneOffset(),
        timezone: this.device.getTimezone(),
      });
      await firstValueFrom(request);
    } catch {
      // The next start or resume sends it again.
    }
  }

  /** Registers the device for the customer's pushes. Rejects if the server does not take it. */
  async updateUserDevice(): Promise<void> {
    const { version, versionCode } = await this.device.getAppInfo();
    const { serialNumber, device } = this.srvUser.get();
    const request = this.srvGW.updateUserDevice(serialNumber ?? '', {
      deviceToken: device.token,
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
}
