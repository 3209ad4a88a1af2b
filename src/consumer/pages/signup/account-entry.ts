import type { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { parseJson } from '../../../base/texts';
import { dataUrlOf } from '../../../platform/base64';
import { pictureAt, toJpeg } from '../../../platform/jpeg';
import type { ICustomer } from '../../interfaces/customer';
import type { IPayoutEmail } from '../../interfaces/payout-email';
import type { ITokenRefusal, ITokenReply } from '../../interfaces/token-reply';
import type { IUser } from '../../interfaces/user';
import { type IDeviceFacts, RegistrationRecords, accountIn } from '../../services/account/registration-records';
import { SavedAddresses } from '../../services/account/saved-addresses';
import { SavedCards } from '../../services/account/saved-cards';
import { UserSync } from '../../services/account/user-sync';
import { AppData } from '../../services/backend/app-data';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { DeviceInfo } from '../../services/device/device-info';
import { AWSService } from '../../services/photos/aws.service';
import { PROFILE_PHOTO } from '../../services/photos/photo.service';
import { UserService } from '../../services/state/user.service';

/** Who signs up or logs in. */
export interface IPerson {
  email: string;
  password: string;
  firstName: string;
  lastName: string;
  /** Only for who comes with Facebook. */
  socialId?: string;
  picture?: string;
}

type LogInResult =
  | { status: 'OK' }
  /** The reason is a key, or the server's own words for the user. */
  | { status: 'REFUSED'; reason: string };

type RegisterResult = LogInResult | { status: 'EMAIL_EXISTS' };

const TAKEN = ['email_exists', 'account_registered_with_email'];

/** Registers people and logs them in. The user record changes only once the server has given account and token. */
@Injectable()
export class AccountEntry {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly records = inject(RegistrationRecords);
  private readonly appData = inject(AppData);
  private readonly userSync = inject(UserSync);
  private readonly savedCards = inject(SavedCards);
  private readonly savedAddresses = inject(SavedAddresses);
  private readonly srvAWS = inject(AWSService);
  private readonly facts: IDeviceFacts = {};

  constructor() {
    // Nobody waits for the device: who registers sends what has arrived.
    const device = inject(DeviceInfo);
    const keep = (facts: IDeviceFacts) => Object.assign(this.facts, facts);
    void device.getDeviceInfo().then((model) => keep({ device: model }));
    void device.getAppInfo().then((app) => keep({ app }));
    void device.getSerialNumber().then((serialNumber) => keep({ serialNumber }));
  }

  async register(person: IPerson): Promise<RegisterResult> {
    const { email, password, firstName, lastName, socialId = '' } = person;
    const known = { email, password, firstName, lastName, socialId, isSocialAccount: Boolean(socialId) };
    const record = { ...this.records.create(this.facts), ...known };
    const reply = await answerTo(this.srvGW.sendUserInfo(record));
    if (!reply) return refused();

    const customer = accountIn(reply);
    if (customer) return this.enter(person, async () => ({ ...customer, firstName, lastName }));
    const code = reply.status === 'error' ? reply.data.code : '';
    if (TAKEN.includes(code)) return { status: 'EMAIL_EXISTS' };
    return refused(code === 'invalid_email' ? 'ENTER_VALID_EMAIL' : undefined);
  }

  async logIn(person: IPerson): Promise<LogInResult> {
    return this.enter(person, async (token) => {
      const { status, data } = await firstValueFrom(this.srvGW.getMyDetails(token));
      if (status !== 'ok') throw new Error('No customer');
      return data;
    });
  }

  private async enter(person: IPerson, load: (token: string) => Promise<ICustomer>): Promise<LogInResult> {
    try {
      const token = await this.srvGW.auth(true, person.email, null, person.password);
      await this.setUserValues(person, await load(token.access_token), token);
      return { status: 'OK' };
    } catch (failure) {
      const refusal = (failure as HttpErrorResponse).error as Partial<ITokenRefusal> | null | undefined;
      return refused(refusal?.error_description);
    }
  }

  private async setUserValues(person: IPerson, customer: ICustomer, token: ITokenReply): Promise<void> {
    const user = this.srvUser.get();
    Object.assign(user, {
      id: customer.id,
      key: customer.key,
      city: customer.city,
      region: customer.region,
      timezone: customer.timezone,
      zipCode: customer.zipCode,
      latitude: customer.latitude,
      longitude: customer.longitude,
      countryName: customer.country,
      countryIsoCode: customer.countryISO || user.countryIsoCode,
      email: person.email,
      firstName: customer.firstName,
      lastName: customer.lastName,
      thumbUrl: customer.thumbUrl,
      isSocialAccount: customer.isSocialAccount,
      isGovernmentIdVerified: customer.isGovernmentIdVerified,
      governmentIdPhotos: customer.governmentIdPhotos,
      isEmailVerified: customer.isEmailVerified,
      isPhoneVerified: customer.isPhoneVerified,
      phone: customer.phone,
      accessToken: token.access_token,
      refreshToken: token.refresh_token,
      expires_in: token.expires_in,
      loggedOut: false,
      oauthpassword: person.password,
      timezoneOffset: -new Date().getTimezoneOffset(),
      paymentEmails: parseJson<IPayoutEmail[]>(customer.paymentEmails) ?? [],
    } satisfies Partial<IUser>);
    // Without storage the log-in lasts until the app is closed.
    await this.srvUser.save();
    this.srvGW.setHeaders(token.access_token);
    void this.appData.getUserAppSettingsFromServer();
    void this.userSync.updateUserInfo();
    if (person.picture && !customer.thumbUrl) void this.copyPicture(person.picture, user);
    await this.afterUserRegistration();
  }

  private async afterUserRegistration(): Promise<void> {
    await this.savedCards.getAllCards();
    await this.savedAddresses.getAllAddresses();
  }

  /** Never the address itself: it holds the Facebook id, the account's password, and others are sent the photo's. */
  private async copyPicture(url: string, user: IUser): Promise<void> {
    const copy = pictureAt(url).then((picture) => toJpeg(picture, PROFILE_PHOTO));
    const photo = await copy.then(dataUrlOf).catch(() => undefined);
    const thumbUrl = photo && (await this.srvAWS.uploadSingleImageFile(photo));
    if (!thumbUrl || user.thumbUrl) return; // the user was faster
    user.thumbUrl = thumbUrl;
    await this.srvUser.save();
    this.srvGW.updateUser(user.id!, { thumbUrl }).subscribe({ error: () => undefined });
  }
}

function refused(reason = 'GENERAL_ERROR'): LogInResult {
  return { status: 'REFUSED', reason };
}
