import { Injectable, inject } from '@angular/core';
import { Accounts } from './shared/accounts';
import { AppData } from './shared/app-data';
import { AppLanguage } from './shared/app-language';
import { AppVersion } from './shared/app-version';
import { asyncLoop } from './shared/async-loop';
import { Badges } from './shared/badges';
import { Categories } from './shared/categories';
import { DeviceInfo } from './shared/device-info';
import { Emitters } from './shared/emitters';
import { GuestRegistration } from './shared/guest-registration';
import { Hints } from './shared/hints';
import { HostActions } from './shared/host-actions';
import { HostOrders } from './shared/host-orders';
import { HostSession } from './shared/host-session';
import { Kitchens } from './shared/kitchens';
import { LocationAccess } from './shared/location-access';
import { Maps } from './shared/maps';
import { Markers } from './shared/markers';
import { MediaUploads } from './shared/media-uploads';
import { Menus } from './shared/menus';
import { NotificationAccess } from './shared/notification-access';
import { Openers } from './shared/openers';
import { OrderCompletion } from './shared/order-completion';
import { PerformanceMonitor } from './shared/performance-monitor';
import { PermissionChecks } from './shared/permission-checks';
import * as phoneFormate from './shared/phone-numbers';
import { Photos } from './shared/photos';
import { Prompts } from './shared/prompts';
import * as qrcode from './shared/reservation-qr';
import { SavedLists } from './shared/saved-lists';
import { SharedContent } from './shared/shared-content';
import { SignIn } from './shared/sign-in';
import { SoftKeyboard } from './shared/soft-keyboard';
import { StartUpProgress } from './shared/start-up-progress';
import { Tabs } from './shared/tabs';
import { Tasks } from './shared/tasks';
import { Texts } from './shared/texts';
import { UserSync } from './shared/user-sync';
import { WebPages } from './shared/web-pages';

/** What pages share. A service that needs one of these concerns injects that class itself. */
@Injectable({ providedIn: 'root' })
export class SharedService {
  private readonly emitters = inject(Emitters);
  private readonly hints = inject(Hints);

  readonly $TabsAction = this.emitters.$TabsAction;
  readonly $PageActions = this.emitters.$PageActions;
  readonly $PushAction = this.emitters.$PushAction;
  readonly $CountUpdate = this.emitters.$CountUpdate;
  readonly $bizVerfication = this.emitters.$bizVerfication;
  readonly $changeToGuest = this.emitters.$changeToGuest;
  readonly $hostMode = this.emitters.$hostMode;
  readonly $tabsBack = this.emitters.$tabsBack;
  readonly $CustomerOrderUpdatePushEvent = this.emitters.$CustomerOrderUpdatePushEvent;

  readonly accounts = inject(Accounts);
  readonly appData = inject(AppData);
  readonly appVersion = inject(AppVersion);
  readonly asyncLoop = asyncLoop;
  readonly badges = inject(Badges);
  readonly categories = inject(Categories);
  readonly completion = inject(OrderCompletion);
  readonly device = inject(DeviceInfo);
  readonly guests = inject(GuestRegistration);
  readonly hostActions = inject(HostActions);
  readonly hostSession = inject(HostSession);
  readonly inititalizing = inject(StartUpProgress);
  readonly keyboard = inject(SoftKeyboard);
  /** What a host does with orders. */
  readonly kitchen = inject(HostOrders);
  readonly kitchens = inject(Kitchens);
  readonly language = inject(AppLanguage);
  readonly links = inject(SharedContent);
  readonly location = inject(LocationAccess);
  readonly maps = inject(Maps);
  readonly markers = inject(Markers);
  readonly media = inject(MediaUploads);
  readonly menus = inject(Menus);
  readonly notifications = inject(NotificationAccess);
  readonly openers = inject(Openers);
  readonly performance = inject(PerformanceMonitor);
  readonly permissions = inject(PermissionChecks);
  readonly phoneFormate = phoneFormate;
  readonly photos = inject(Photos);
  readonly prompts = inject(Prompts);
  readonly qrcode = qrcode;
  readonly savedLists = inject(SavedLists);
  readonly signIn = inject(SignIn);
  readonly tabs = inject(Tabs);
  readonly tasks = inject(Tasks);
  readonly texts = inject(Texts);
  readonly userSync = inject(UserSync);
  readonly webPages = inject(WebPages);

  /** A chat push shows a banner; the open conversation switches that off. */
  showInAppChatNoti = true;

  /** The home feed may hint that the location is off. */
  get showLocationOffToast(): boolean {
    return this.hints.showLocationOffToast;
  }

  set showLocationOffToast(isOff: boolean) {
    this.hints.showLocationOffToast = isOff;
  }

  /** The More page may hint that notifications are off. */
  get showNotificationOffToast(): boolean {
    return this.hints.showNotificationOffToast;
  }

  set showNotificationOffToast(areOff: boolean) {
    this.hints.showNotificationOffToast = areOff;
  }
}
