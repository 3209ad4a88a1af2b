import { Injectable, inject } from '@angular/core';
import type { IAppData } from '../../interfaces/app-data';
import type { IUser } from '../../interfaces/user';
import { Badges } from '../state/badges';
import { Markers } from '../state/markers';
import { StartUpProgress } from '../state/start-up-progress';
import { UserService } from '../state/user.service';
import { AppSettings } from './app-settings';
import { answerTo } from './backend-client';
import { Constants } from './constants';
import { GullwingApiService } from './gullwing-api.service';

/** What the server tells the app after every log-in: settings, counts, the state of the account. */
@Injectable({ providedIn: 'root' })
export class AppData {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly badges = inject(Badges);
  private readonly markers = inject(Markers);
  private readonly inititalizing = inject(StartUpProgress);

  /** Whether the server has answered; if not, the default settings hold and nothing else changes. */
  async getUserAppSettingsFromServer(): Promise<boolean> {
    if (!this.srvUser.isValidUser()) return false;
    this.inititalizing.progress('Get User App Settings');
    const { id } = this.srvUser.get();
    const data = await this.request();
    if (this.srvUser.get().id !== id) return false; // the answer is about the account before
    if (!data) {
      Constants.AppSettings = new AppSettings();
      return false;
    }
    if (data.lastCompleteOrder) void this.markers.rememberCompleted('LAST_COMPLETED_ORDER', data.lastCompleteOrder);
    this.inititalizing.progress('Get User App Setting Success');
    Constants.AppSettings = readSettings(data);
    Constants.STRIPEKEY = data.stripeKey;
    this.badges.objBadgeCounts.alert = data.alertsCount;
    this.badges.updateBadges();
    const { isEmailVerified, isPhoneVerified, isGovernmentIdVerified, isActive } = data;
    this.updateUser({ isEmailVerified, isPhoneVerified, isGovernmentIdVerified, isActive });
    return true;
  }

  /** Reloads whether the account is verified and active. Answers whether that is known now; never rejects. */
  async checkEmailVerification(): Promise<boolean> {
    if (!this.srvUser.isValidUser()) return false;
    const { id } = this.srvUser.get();
    const data = await this.request();
    if (!data || this.srvUser.get().id !== id) return false;
    const { isEmailVerified, isPhoneVerified, isActive } = data;
    this.updateUser({ isEmailVerified, isPhoneVerified, isActive });
    return true;
  }

  /** Asks whether the photos of the customer's ID were accepted, as long as nobody has decided. Never rejects. */
  async checkIdentity(): Promise<void> {
    const { id, governmentIdPhotos, isGovernmentIdVerified } = this.srvUser.get();
    if (!governmentIdPhotos || isGovernmentIdVerified) return;
    const data = await this.request();
    if (data && this.srvUser.get().id === id) this.updateUser({ isGovernmentIdVerified: data.isGovernmentIdVerified });
  }

  /** Nothing if the server gives no answer or refuses: its flags are missing then, which would block the account. */
  private async request(): Promise<IAppData | undefined> {
    const reply = await answerTo(this.srvGW.getAppSettings());
    return reply?.status === 'ok' ? reply.data : undefined;
  }

  private updateUser(flags: Partial<IUser>): void {
    const user = Object.assign(this.srvUser.get(), flags);
    // Others can be handed in.
    if (user.isGovernmentIdVerified === false) Object.assign(user, { governmentIdPhotos: null, selfie: null });
    this.srvUser.save();
  }
}

function readSettings({ appSettings }: IAppData): AppSettings {
  const settings = new AppSettings(appSettings);
  const cents = parseInt(String(settings.ORDER_SERVICE_CHARGES_IN_CENTS), 10);
  // The booking page expects currency units under this name.
  if (!Number.isNaN(cents)) settings.ORDER_SERVICE_CHARGES_IN_CENTS = String(cents / 100);
  return settings;
}
