/*
 * Builds the record with which a guest or a customer signs up, and reads the account out of the
 * server's reply. `create` joins the facts passed in with the language and time zone it looks up
 * itself; personal fields start out empty. `accountIn` works on the reply alone and shares no
 * state with it.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { DeviceModel } from '../../../platform/device';
import { webStorage } from '../../../platform/web-storage';
import type { IApiResponse } from '../../interfaces/api-response';
import type { ICustomer, ICustomerSignup } from '../../interfaces/customer';
import { DeviceInfo } from '../device/device-info';

/** What the device has told about itself so far. */
export interface IDeviceFacts {
  device?: DeviceModel;
  app?: { version: string; versionCode: string };
  serialNumber?: string;
}

/**
 * An "ok" reply with a code outside this list counts as no new account.
 */
const REGISTERED = ['customer_create_success', 'account_registered_with_email'];

/** What registers a guest or a customer, with all that the app knows by itself. */
@Injectable({ providedIn: 'root' })
export class RegistrationRecords {
  private readonly translate = inject(TranslateService);
  private readonly deviceInfo = inject(DeviceInfo);

  /**
   * Facts that are still missing become empty strings. The sign of the time zone offset is turned,
   * since JavaScript counts the minutes from local time to UTC: two hours ahead of UTC gives -120
   * there and 120 here.
   */
  create({ device, app, serialNumber = '' }: IDeviceFacts): ICustomerSignup {
    return {
      email: '',
      firstName: '',
      lastName: '',
      password: '',
      localization: this.browserLanguage(),
      timezone: this.deviceInfo.getTimezone(),
      timezoneOffset: -new Date().getTimezoneOffset(),
      latitude: 0,
      longitude: 0,
      country: '',
      countryISO: '',
      region: '',
      city: '',
      zipCode: '',
      state: '',
      deviceModel: device?.model ?? '',
      deviceUuid: device?.uuid ?? '',
      deviceChannel: device?.platform ?? '',
      osVersion: device?.osVersion ?? '',
      appVersion: app?.version ?? '',
      appVersionCode: app?.versionCode ?? '',
      serialNumber,
      deviceToken: '',
      source: webStorage.getItem('installedFromQr') ? 'qrcode' : 'default',
      isSocialAccount: false,
      socialId: '',
      isPhoneVerified: null,
      phone: '',
    };
  }

  private browserLanguage(): string {
    // Falls back to English if the browser names no language; plain "zh" is sent as "zh-hans".
    const language = this.translate.getBrowserLang() ?? 'en';
    return language === 'zh' ? 'zh-hans' : language;
  }
}

/** The new account; undefined if the server made none. */
export function accountIn(reply: IApiResponse<{ code: string; result: ICustomer }>): ICustomer | undefined {
  return reply.status === 'ok' && REGISTERED.includes(reply.data?.code) ? reply.data.result : undefined;
}
