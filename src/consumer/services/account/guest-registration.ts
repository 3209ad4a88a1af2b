import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { newGUID } from '../../../base/new-guid';
import type { IApiResponse } from '../../interfaces/api-response';
import type { ICustomer, ICustomerSignup } from '../../interfaces/customer';
import type { IUser, IUserDevice } from '../../interfaces/user';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { DeviceInfo, SHARED_SERIAL_NUMBER } from '../device/device-info';
import { AlertService } from '../dialogs/alert.service';
import { SharedService } from '../state/shared.service';
import { StartUpProgress } from '../state/start-up-progress';
import { UserService } from '../state/user.service';
import { RegistrationRecords, accountIn } from './registration-records';

/** "success", the reply that refused the guest, or "Error " and the code of what failed. */
type RegistrationResult = string | IApiResponse<unknown>;

/** Registers a silent guest account, so that nobody has to sign up to look around. */
@Injectable({ providedIn: 'root' })
export class GuestRegistration {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly device = inject(DeviceInfo);
  private readonly records = inject(RegistrationRecords);
  private readonly srvShared = inject(SharedService);
  private readonly inititalizing = inject(StartUpProgress);

  async createNewUser(): Promise<RegistrationResult> {
    this.inititalizing.progress('Create New User');
    const device = await this.inititalizing.step(this.device.getDeviceInfo());
    const app = await this.inititalizing.step(this.device.getAppInfo());
    this.inititalizing.progress('Collect App Info');
    const serialNumber = await this.inititalizing.step(this.device.getSerialNumber());
    if (serialNumber !== SHARED_SERIAL_NUMBER) this.inititalizing.progress('Collect Device Info');

    return this.regUserAndAuth({
      ...this.records.create({ device, app, serialNumber }),
      firstName: 'GUEST_',
      password: newGUID(),
      isPhoneVerified: false,
    });
  }

  private async regUserAndAuth(guest: ICustomerSignup): Promise<RegistrationResult> {
    this.inititalizing.progress('Register New User');
    const reply = await this.inititalizing.step(
      firstValueFrom(this.srvGW.sendUserInfo(guest)).catch(({ code }: { code?: string }) => `Error ${code ?? ''}`),
    );
    const customer = typeof reply === 'string' ? undefined : accountIn(reply);
    if (!customer) return this.fail(reply);
    this.inititalizing.progress('Register New User Success');
    await this.mergeCustomerInfo(guest, customer);
    return 'success';
  }

  private fail(result: RegistrationResult): RegistrationResult {
    this.srvAlert.tell('GUEST_REGISTRATION_ERROR');
    this.srvShared.$PageActions.next({ action: 'INITIALIZATION_STOP' });
    return result;
  }

  private async mergeCustomerInfo(guest: ICustomerSignup, customer: ICustomer): Promise<void> {
    const user = this.srvUser.get();
    // `localization` stays: the user, or else the device, has chosen it before.
    Object.assign(user, {
      id: customer.id,
      key: customer.key,
      latitude: customer.latitude,
      longitude: customer.longitude,
      city: customer.city,
      region: customer.region,
      zipCode: customer.zipCode,
      countryName: customer.country,
      countryIsoCode: customer.countryISO,
      isSocialAccount: guest.isSocialAccount,
      countryCode: '',
      firstName: guest.firstName,
      lastName: '',
      thumbUrl: '',
      localThumb: '',
      phoneNumber: '',
      loggedOut: false,
      authUserName: '',
      serialNumber: guest.serialNumber,
      oauthpassword: guest.password,
      timezone: guest.timezone,
      timezoneOffset: guest.timezoneOffset,
      state: guest.state,
    } satisfies Partial<IUser>);
    Object.assign(user.device, {
      token: '',
      channel: guest.deviceChannel,
      model: guest.deviceModel,
      udid: guest.deviceUuid,
      osVersion: guest.osVersion,
      appVersion: guest.appVersion,
      appVersionCode: guest.appVersionCode,
    } satisfies Partial<IUserDevice>);
    // Without storage the guest lasts until the app is closed.
    await this.srvUser.save();
    this.inititalizing.progress('New User Saved');
  }
}
