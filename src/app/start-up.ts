import type { HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { BusinessService } from '../biz/providers/business.service';
import type { IPageAction } from '../consumer/interfaces/page-action';
import type { ITokenReply } from '../consumer/interfaces/token-reply';
import type { IUser } from '../consumer/interfaces/user';
import { AppLanguage } from '../consumer/services/account/app-language';
import { GuestRegistration } from '../consumer/services/account/guest-registration';
import { HostSession } from '../consumer/services/account/host-session';
import { LogInChanges } from '../consumer/services/account/log-in-changes';
import { Restarts } from '../consumer/services/account/restarts';
import { SavedCards } from '../consumer/services/account/saved-cards';
import { Constants } from '../consumer/services/backend/constants';
import { CurrencyService, currenciesToObj } from '../consumer/services/backend/currency.service';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { HostApi } from '../consumer/services/backend/host-api';
import { Maps } from '../consumer/services/device/maps';
import { ScriptInjectorService } from '../consumer/services/device/script-injector.service';
import { SoftKeyboard } from '../consumer/services/device/soft-keyboard';
import { AlertService } from '../consumer/services/dialogs/alert.service';
import { Menus } from '../consumer/services/menus/menus';
import { NearbyDishes } from '../consumer/services/menus/nearby-dishes';
import { AWSService } from '../consumer/services/photos/aws.service';
import { Markers } from '../consumer/services/state/markers';
import { SharedService } from '../consumer/services/state/shared.service';
import { StartUpProgress } from '../consumer/services/state/start-up-progress';
import { UserService } from '../consumer/services/state/user.service';
import { Languages, languageFor } from '../languages/languages';
import { fetchPages } from '../navigation/pages';
import { RootNav } from '../navigation/root-nav';
import { Device } from '../platform/device';
import { ErrorReports } from '../platform/error-reports';
import { SplashScreen } from '../platform/splash-screen';
import { StatusBar } from '../platform/status-bar';
import { DeepLinks } from './deep-links';
import { PermissionProbe } from './permission-probe';
import { PushSetUp } from './push-set-up';
import { RunTimeEvents } from './run-time-events';

/** The page that each first page shows in its first tab. Without it there would be an empty screen. */
const HOME_TABS = { EntryPointPage: [], KitchenTabsPage: ['OffersList'], TabsPage: ['OffersPage'] } as const;
/** Before the currencies are asked for again. */
const FIRST_PAUSE = 2000;

/**
 * Takes the app from its launch to the first page, and again after a log-out, a change of mode or language and a retry.
 * Only local reads and the token request stand between the two; all else runs beside the first page.
 */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly injector = inject(Injector);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly inititalizing = inject(StartUpProgress);
  private readonly logInChanges = inject(LogInChanges);
  private readonly menus = inject(Menus);
  private readonly nearbyDishes = inject(NearbyDishes);
  private readonly savedCards = inject(SavedCards);
  private readonly srvAlert = inject(AlertService);
  private readonly srvBizApi = inject(HostApi);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvCurrencies = inject(CurrencyService);
  private readonly aws = inject(AWSService);
  private readonly srvScriptInjector = inject(ScriptInjectorService);
  private readonly appLanguage = inject(AppLanguage);
  private readonly registration = inject(GuestRegistration);
  private readonly restarts = inject(Restarts);
  private readonly hostSession = inject(HostSession);
  private readonly maps = inject(Maps);
  private readonly markers = inject(Markers);
  private readonly languages = inject(Languages);
  private readonly errorReports = inject(ErrorReports);
  private readonly rootNav = inject(RootNav);
  private readonly device = inject(Device);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly statusBar = inject(StatusBar);
  private readonly splashScreen = inject(SplashScreen);
  private readonly links = inject(DeepLinks);
  private readonly probe = inject(PermissionProbe);
  private readonly push = inject(PushSetUp);
  private readonly events = inject(RunTimeEvents);
  private progressPage = Promise.resolve();
  private link = Promise.resolve();
  /** Something other than the server failed, such as fetching the app's own code: browsers do not ask for it again. */
  private isBroken = false;
  private wasRefused = false;

  /** Once, when the app is opened. */
  launch(): void {
    try {
      this.setPreDefaults();
    } catch (error) {
      void this.initTranslate('en').then(() => this.srvAlert.tell('APP_LAUNCH_ERROR_1'));
      throw error;
    }
    this.statusBar.followPages();
    // A host's log-in must find these two done.
    this.srvBizApi.init();
    this.srvBusiness.initDefaultBiz();
    this.srvScriptInjector.init();
    this.srvShared.$PageActions.subscribe((message) => this.follow(message));
    this.events.startUpWanted.subscribe(() => this.startAgain());
    this.srvUser.replaced.subscribe(() => void this.restarts.followOtherTab());

    this.progressPage = this.showProgressPage();
    void this.firstRun();
    this.aws.init();
  }

  private setPreDefaults(): void {
    Constants.ENV.isDevEnv = this.device.mode() === 'dev';
  }

  private follow({ action }: IPageAction): void {
    if (action === 'TRY_AGAIN_INITIALIZATION') this.startAgain();
    if (action === 'ACTIVE_KITCHEN_CHANGED') void this.savedCards.getAllBizCards();
    if (action !== 'CUSTOMER_LOGGED_OUT') return;
    this.events.release();
    this.push.release();
    void this.loadUser();
  }

  private startAgain(): void {
    if (this.isBroken) location.reload();
    else void this.loadUser();
  }

  private async showProgressPage(): Promise<void> {
    await this.rootNav.stack.setRoot('InitializingPage');
    this.splashScreen.hide();
  }

  private async firstRun(): Promise<void> {
    const address =
      SANDBOX && /[?&](as|open)=/.test(location.search)
        ? import('../workbench/open-by-address').then(({ OpenByAddress }) => this.injector.get(OpenByAddress))
        : undefined;
    await this.loadUser(address?.then((it) => it.signIn()));
    await (await address)?.openPage();
  }

  private async loadUser(signedIn = Promise.resolve()): Promise<void> {
    this.inititalizing.begin();
    try {
      await this.inititalizing.step(signedIn);
      await this.inititalizing.step(this.srvUser.load());
      void this.fetchNextPage();
      // Where a link leads can depend on who the user is.
      this.link = this.links.branchInit(false);
      const language = await this.inititalizing.step(this.chosenLanguage());
      this.srvUser.get().localization = language;
      await this.inititalizing.step(this.initTranslate(language));
      await this.continueLoadingUser();
    } catch (error) {
      this.isBroken = true;
      await this.stop();
      throw error;
    }
  }

  private async chosenLanguage(): Promise<string> {
    return (await this.appLanguage.getAppLanguage()) || (await this.appLanguage.getCurrentDeviceLang());
  }

  /** Offers to try again, as soon as there is a page to do so. */
  private async stop(): Promise<void> {
    await this.inititalizing.step(this.progressPage);
    this.inititalizing.stop();
  }

  /** Without the dictionary of the language the app speaks English. */
  private async initTranslate(language: string): Promise<void> {
    await this.languages.use(languageFor(language).code).catch(() => this.languages.use('en'));
  }

  private async continueLoadingUser(): Promise<void> {
    this.inititalizing.start();
    if (!this.srvUser.isValidUser() && !(await this.createNewUser())) return;
    await this.authenticate();
  }

  private async createNewUser(): Promise<boolean> {
    const result = await this.inititalizing.step(this.registration.createNewUser());
    if (result === 'success') {
      await this.inititalizing.step(this.probe._checkPermission());
      return true;
    }
    this.inititalizing.progress(`Create New User Error: ${JSON.stringify(result)}`);
    this.errorReports.sentryLog('App Component New User Reg Error', 'Registation Error');
    await this.stop();
    return false;
  }

  private async authenticate(): Promise<void> {
    const user = this.srvUser.get();
    this.inititalizing.progress('Authenticating');
    try {
      const { access_token } = await this.inititalizing.step(this.logIn());
      this.inititalizing.progress('Authentication Success');
      user.accessToken = access_token;
      this.srvGW.setHeaders(access_token);
    } catch (error) {
      return this.logInFailed(error as HttpErrorResponse);
    }
    this.wasRefused = false;
    if (user.firstName === 'GUEST_') user.firstName = `Guest_${user.id}`;
    this.srvUser.save();

    const permissionsChecked = this.probe.checkPermissions();
    const firstPage = this.showNextPage(permissionsChecked);
    void this.inititalizing.step(permissionsChecked).then(() => this.probe.afterAuth(firstPage));
    void this.loadCurrencies();
    await firstPage;
  }

  /** If the account is refused, a change of e-mail address or password whose answer was lost may hold. */
  private async logIn(): Promise<ITokenReply> {
    const user = this.srvUser.get();
    const ask = ({ email, serialNumber, oauthpassword }: IUser) =>
      this.srvGW.auth(this.srvUser.isRegistered(), email, serialNumber, oauthpassword);
    try {
      return await ask(user);
    } catch (failure) {
      if (!isRefusal(failure as HttpErrorResponse)) throw failure;
      for (const logIn of await this.logInChanges.possibleLogIns()) {
        const reply = await ask({ ...user, ...logIn }).catch(unlessRefused);
        if (reply) {
          Object.assign(user, logIn);
          return reply;
        }
      }
      throw failure;
    }
  }

  /** An account whose password was changed elsewhere is refused for ever: the second time a guest takes its place. */
  private async logInFailed(failure: HttpErrorResponse): Promise<void> {
    const isRefused = isRefusal(failure);
    const isLost = isRefused && this.wasRefused;
    this.wasRefused = isRefused && !isLost;
    if (isLost) {
      await this.inititalizing.step(this.srvAlert.tell('LOG_IN_NOT_ACCEPTED'));
      return this.restarts.logout();
    }
    if (/timeout/i.test(failure.message)) this.srvAlert.tell('AUTHORIZATION_ERROR');
    return this.stop();
  }

  private async showNextPage(permissionsChecked: Promise<void>): Promise<void> {
    this.inititalizing.progress('Open Tabs');
    void this.startHostSession();
    const page = await this.inititalizing.step(this.nextPage());
    if (page === 'TabsPage') this.nearbyDishes.askEarly(permissionsChecked);
    await this.inititalizing.step(fetchPages(page, ...HOME_TABS[page]));
    const params = page === 'TabsPage' ? { pageParams: this.menus.checkNearbyMenus() } : {};
    const standing = this.rootNav.stack.setRoot(page, params);
    this.events.subscribeEvents(); // the user may leave the app while the page still comes in
    await this.inititalizing.step(standing);
    void this.maps.injectScripts();
    void this.afterNextPageLoaded();
  }

  /** Its code comes while the server answers. A failure tells when the page is to be shown. */
  private async fetchNextPage(): Promise<void> {
    const page = await this.nextPage();
    await fetchPages(page, ...HOME_TABS[page]).catch(() => undefined);
  }

  /** `EntryPointPage` until a first choice was made there. */
  private nextPage(): Promise<keyof typeof HOME_TABS> {
    return this.markers.getCategoriesFirstTime().then(
      () => (this.srvUser.get().isHostModeOn ? 'KitchenTabsPage' : 'TabsPage'),
      () => 'EntryPointPage',
    );
  }

  private async afterNextPageLoaded(): Promise<void> {
    this.keyboard.adapt();
    await this.inititalizing.step(this.link);
    await this.inititalizing.step(this.links.branchInit(false)); // one that came meanwhile
    await this.inititalizing.step(this.links.checkSharedContent());
    await this.push.setupPush();
  }

  /** Asks until the table is there: service charges and payouts are counted with its rates. */
  private async loadCurrencies(pause = FIRST_PAUSE): Promise<void> {
    const result = await this.srvCurrencies.getAllCurrencies();
    if (result.status !== 'OK') {
      // Ever more seldom: a server in trouble has many to answer.
      if (!Constants.allCurrencies.length) setTimeout(() => void this.loadCurrencies(2 * pause), pause);
      return;
    }
    Constants.allCurrencies = result.data;
    Constants.allCurrenciesObj = currenciesToObj(result.data);
  }

  /** Fails quietly: most customers have no kitchen. */
  private async startHostSession(): Promise<void> {
    await this.inititalizing.step(this.srvBusiness.init());
    if (this.srvUser.isRegistered()) await this.hostSession.initBiz().catch(() => undefined);
  }
}

function isRefusal({ error }: HttpErrorResponse): boolean {
  return error?.error === 'invalid_grant';
}

/** Without an answer, nobody knows yet that the account is lost. */
function unlessRefused(failure: HttpErrorResponse): undefined {
  if (!isRefusal(failure)) throw failure;
}
