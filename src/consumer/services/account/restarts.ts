import { Injectable, inject } from '@angular/core';
import { firstValueFrom, race, timer } from 'rxjs';
import { BusinessService } from '../../../biz/providers/business.service';
import { type LanguageCode, Languages } from '../../../languages/languages';
import { Modals } from '../../../navigation/modals';
import { Openings } from '../../../navigation/openings';
import type { ParamsOf } from '../../../navigation/pages';
import { RootNav } from '../../../navigation/root-nav';
import { DocumentStore } from '../../../platform/document-store/document-store';
import { Files } from '../../../platform/files';
import { PhoneCodes } from '../../../platform/phone-codes';
import { SocialLogin } from '../../../platform/social-login';
import { HostApi } from '../backend/host-api';
import { Badges } from '../state/badges';
import { BusinessManagerService } from '../state/business-manager.service';
import { SharedService } from '../state/shared.service';
import { StartUpProgress } from '../state/start-up-progress';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';
import { AppLanguage } from './app-language';
import { HostSession } from './host-session';
import { UserSync } from './user-sync';

/** How long another tab may take to store the next guest. */
const PATIENCE = 5000;

type SwitchingText = 'SWITCHING_TO_HOST_MODE' | 'SWITCHING_TO_GUEST_MODE' | 'SWITCHING_TO_HOME_CHEF';

/** What ends in a new start-up: a change of mode, of language, of account. The progress page comes first. */
@Injectable({ providedIn: 'root' })
export class Restarts {
  private readonly srvShared = inject(SharedService);
  private readonly inititalizing = inject(StartUpProgress);
  private readonly language = inject(AppLanguage);
  private readonly badges = inject(Badges);
  private readonly srvUser = inject(UserService);
  private readonly srvStorage = inject(StorageService);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvBizManager = inject(BusinessManagerService);
  private readonly srvBizApi = inject(HostApi);
  private readonly hostSession = inject(HostSession);
  private readonly userSync = inject(UserSync);
  private readonly documents = inject(DocumentStore);
  private readonly languages = inject(Languages);
  private readonly files = inject(Files);
  private readonly socialLogin = inject(SocialLogin);
  private readonly phoneCodes = inject(PhoneCodes);
  private readonly rootNav = inject(RootNav);
  private readonly modals = inject(Modals);
  private readonly openings = inject(Openings);

  /** Between customer and host mode. */
  async switchMode(isHostModeOn: boolean, switchingText: SwitchingText): Promise<void> {
    await this.once(async () => {
      const user = this.srvUser.get();
      user.isHostModeOn = isHostModeOn;
      // The next start goes by the record in hand; what cannot be stored lasts until the app is closed.
      await this.srvUser.save();
      await this.leavePages({ swtiching: { isSwitching: true, switchingText } });
      this.inititalizing.tryAgain();
    });
  }

  async changeLanguage(code: LanguageCode): Promise<void> {
    await this.once(async () => {
      await this.language.setAppLanguage(code);
      await this.leavePages();
      this.inititalizing.tryAgain();
    });
  }

  /** Leaves nothing of the account on the device but its language. */
  async logout(): Promise<void> {
    await this.once(async () => {
      this.userSync.updateUserDevice('').catch(() => undefined);
      if (this.srvBizApi.isAuthorized) this.hostSession.updateBizDevice('');
      this.socialLogin.logOut().catch(() => undefined);
      this.phoneCodes.signOut().catch(() => undefined);
      await this.leaveAccount();
      await Promise.all([this.srvStorage.clearAll(), this.files.clear().catch(() => undefined)]);
      await this.language.setAppLanguage(this.languages.current);
      this.srvUser.reset();
      this.srvShared.$PageActions.next({ action: 'CUSTOMER_LOGGED_OUT' });
    });
  }

  /** Goes on with the account that another tab of the browser has stored. */
  async followOtherTab(): Promise<void> {
    await this.once(async () => {
      await this.leaveAccount();
      this.srvUser.letGo();
      // After a log-out the other tab registers the next guest, unless it was closed.
      if (!(await this.srvUser.isReplaced())) await firstValueFrom(race(this.srvUser.replaced, timer(PATIENCE)));
      this.srvShared.$PageActions.next({ action: 'CUSTOMER_LOGGED_OUT' });
    });
  }

  /** Whoever taps twice wants one restart. */
  private async once(restart: () => Promise<void>): Promise<void> {
    await this.openings.once(Restarts, restart);
  }

  private async leaveAccount(): Promise<void> {
    await this.leavePages();
    this.srvShared.$PageActions.next({ action: 'PREPARE_CUSTOMER_LOG_OUT' });
    this.srvBizManager.clearMemory();
    this.srvBusiness.unload();
    this.srvBizApi.clearHeaders();
    this.documents.close();
    this.srvShared.showLocationOffToast = false;
    this.srvShared.showNotificationOffToast = false;
    this.srvShared.showInAppChatNoti = true;
    this.badges.resetBadges();
  }

  private async leavePages(params?: ParamsOf<'InitializingPage'>): Promise<void> {
    this.modals.closeAll();
    await this.rootNav.stack.setRoot('InitializingPage', params);
  }
}
