import { Injectable, inject } from '@angular/core';
import { SharedContent } from '../../../app/shared-content';
import { asyncLoop } from '../../../base/async-loop';
import { Accounts } from '../account/accounts';
import { AppLanguage } from '../account/app-language';
import { GuestRegistration } from '../account/guest-registration';
import { HostSession } from '../account/host-session';
import { SavedLists } from '../account/saved-lists';
import { SignIn } from '../account/sign-in';
import { UserSync } from '../account/user-sync';
import { AppData } from '../backend/app-data';
import { AppVersion } from '../device/app-version';
import { DeviceInfo } from '../device/device-info';
import { LocationAccess } from '../device/location-access';
import { Maps } from '../device/maps';
import { NotificationAccess } from '../device/notification-access';
import { PerformanceMonitor } from '../device/performance-monitor';
import { PermissionChecks } from '../device/permission-checks';
import * as phoneFormate from '../device/phone-numbers';
import { SoftKeyboard } from '../device/soft-keyboard';
import { Openers } from '../dialogs/openers';
import { Prompts } from '../dialogs/prompts';
import { WebPages } from '../dialogs/web-pages';
import { HostActions } from '../kitchens/host-actions';
import { Kitchens } from '../kitchens/kitchens';
import { Categories } from '../menus/categories';
import { Menus } from '../menus/menus';
import { Texts } from '../menus/texts';
import { HostOrders } from '../orders/host-orders';
import { OrderCompletion } from '../orders/order-completion';
import * as qrcode from '../orders/reservation-qr';
import { MediaUploads } from '../photos/media-uploads';
import { Photos } from '../photos/photos';
import { Badges } from './badges';
import { Emitters } from './emitters';
import { Hints } from './hints';
import { Markers } from './markers';
import { StartUpProgress } from './start-up-progress';
import { Tabs } from './tabs';
import { Tasks } from './tasks';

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
