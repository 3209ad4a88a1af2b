import type { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, defer, firstValueFrom, switchMap } from 'rxjs';
import { logObjectProps } from '../../../base/log';
import { AuthService } from '../../../biz/providers/auth.service';
import { BusinessService } from '../../../biz/providers/business.service';
import type { IApiResponse } from '../../interfaces/api-response';
import type { IBusiness } from '../../interfaces/business';
import type { ICategory } from '../../interfaces/category';
import { EActivateKitchenStates as States } from '../../interfaces/enums';
import type { IManager } from '../../interfaces/manager';
import { type Reply, path } from '../backend/backend-client';
import { Constants } from '../backend/constants';
import { HostApi } from '../backend/host-api';
import { DeviceInfo } from '../device/device-info';
import { Badges } from '../state/badges';
import { BusinessManagerService } from '../state/business-manager.service';
import { Markers } from '../state/markers';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';

/** How a start of the host's side ended. */
type Start = 'OK' | 'NO_HOST' | 'FAILED';

const NO_HOST = 'Shared Service: No Existing Business With Customers Creds';

type Report = (state: States) => void;

/** The data of a reply, or what went wrong as JSON text. */
type Answer<Data> = { data: Data; problem?: undefined } | { data?: undefined; problem: string };

interface IHostAccount {
  BUSINESS_ACTIVATE_AFTERS_USERS: number;
  /** Of a menu. */
  lastOfferCompletedId: number | null;
  info?: { manager?: IManager; businesses?: IHostKitchen[] };
}

interface IOrderCounts {
  pendingOrders: number;
  deliveryOrders: number;
  pickupOrders: number;
}

interface IHostKitchen extends IOrderCounts {
  business: IBusiness;
  categories: ICategory[];
}

/** The customer as a host: logged in with the same account, with their kitchens and the one they work in. */
@Injectable({ providedIn: 'root' })
export class HostSession {
  private readonly srvBizApi = inject(HostApi);
  private readonly srvBizAuth = inject(AuthService);
  private readonly srvBiz = inject(BusinessService);
  private readonly srvBizManager = inject(BusinessManagerService);
  private readonly srvUser = inject(UserService);
  private readonly deviceInfo = inject(DeviceInfo);
  private readonly badges = inject(Badges);
  private readonly srvShared = inject(SharedService);
  private readonly markers = inject(Markers);
  private lastStart: Promise<Start> = Promise.resolve('FAILED');

  /**
   * Logs in, loads the kitchens and makes the one active that the server holds as active. Rejects for a customer without a
   * kitchen: catch it.
   */
  async initBiz(): Promise<void> {
    this.lastStart = this.start();
    const result = await this.lastStart;
    if (result !== 'OK') throw new Error(result === 'NO_HOST' ? NO_HOST : result);
  }

  /**
   * Whether the account has a kitchen, which is the active one then. Waits for the log-in that is under way and repeats
   * one that failed, once for all who wait. Rejects if the server doesn't tell.
   */
  async hasKitchen(): Promise<boolean> {
    if (!this.srvUser.isRegistered()) return false;
    const last = this.lastStart;
    if ((await last) === 'FAILED' && last === this.lastStart) this.lastStart = this.start();
    if ((await this.lastStart) === 'FAILED') throw new Error('The host could not log in');
    return this.srvBiz.getAll().length > 0;
  }

  /** A request that goes out once the host is logged in: see `hasKitchen`. */
  afterLogIn<Data>(request: () => Reply<Data>): Reply<Data> {
    return defer(() => this.hasKitchen()).pipe(switchMap(request));
  }

  /** Answers "OK" or why there is no host's token; the last one stays then. "BLOCKED" only comes if that is asked. */
  async bizAuth(email: string | null, password: string | null, checkActiveStatus = false): Promise<string> {
    const reply = await this.unlessLoggedOut(this.srvBizAuth.authenticate(email, password)).catch(() => undefined);
    if (!reply) return NO_HOST;
    if (checkActiveStatus && reply['as:is_active'] !== 'True') return 'BLOCKED';
    this.srvBizApi.setHeaders2(reply.access_token);
    return 'OK';
  }

  async kitchenCheckAndAuth(): Promise<'OK' | 'ERROR'> {
    return this.srvBizApi.isAuthorized || (await this.logIn()) === 'OK' ? 'OK' : 'ERROR';
  }

  /** Loads the host's kitchens and account. Answers "OK" or what went wrong. */
  async fetchBusinesses(): Promise<string> {
    const { data: account, problem } = await this.loadAccount();
    if (!account) return problem;

    const { manager, businesses = [] } = account.info ?? {};
    Constants.BUSINESS_ACTIVATE_AFTERS_USERS = account.BUSINESS_ACTIVATE_AFTERS_USERS;
    const { lastOfferCompletedId } = account;
    if (lastOfferCompletedId) await this.markers.rememberCompleted('LAST_COMPLETED_MENU', lastOfferCompletedId);

    for (const { business, categories, ...counts } of businesses) {
      const selected = business.id === manager?.activeBusinessId;
      await this.save({ ...withoutSecrets(business), ...counts, categories, selected });
    }
    // A kitchen that the server no longer names stays in the list, but is not the active one.
    const active = businesses.find(({ business }) => business.id === manager?.activeBusinessId);
    await this.srvBiz.setOthersAsUnselected(active?.business.id ?? -1);
    if (manager) await this.srvBiz.setManager(withoutSecrets(manager)).catch(() => undefined);
    this.showOrderCounts(businesses);
    return 'OK';
  }

  /** Loads how many orders wait in each kitchen. Answers "OK" or what went wrong. */
  async updatePendingOrders(): Promise<string> {
    if (!this.srvBizApi.isAuthorized) return NO_HOST; // notices come to customers, too
    const { data: account, problem } = await this.loadAccount();
    if (!account) return problem;

    const businesses = account.info?.businesses ?? [];
    for (const { business, pendingOrders, deliveryOrders, pickupOrders } of businesses) {
      await this.save({ id: business.id, pendingOrders, deliveryOrders, pickupOrders });
    }
    this.showOrderCounts(businesses);
    return 'OK';
  }

  /** Registers the device for the host's pushes; under an empty id it gets none. */
  updateBizDevice(deviceToken = this.srvUser.get().device.token): void {
    const { device, serialNumber } = this.srvUser.get();
    const registration = {
      deviceToken,
      appVersion: device.appVersion,
      appVersionCode: device.appVersionCode,
      osVersion: device.osVersion,
      voipToken: device.voipToken,
      deviceModel: device.model,
      deviceChannel: device.channel,
      deviceUuid: device.udid,
      // Not those of the log-in: by them the server tells when repeated dishes are served.
      utcOffset: -new Date().getTimezoneOffset(),
      timezone: this.deviceInfo.getTimezone(),
    };
    logObjectProps(registration, 'Host device');
    this.srvBizApi.put(path`business/devices/${serialNumber ?? ''}`, registration).subscribe({
      error: () => console.warn('The device gets no pushes for the host'),
    });
  }

  /** Switches to another kitchen of the host and reports each step. Rejects if the kitchen before stays active. */
  async setActiveKitchen(biz: IBusiness, report: Report = () => undefined): Promise<void> {
    const previous = { ...this.srvBiz.get() };
    biz.isLoading = true;
    const state = await this.switchTo(biz, report);
    if (state === States.COMPLETED) return;

    report(state);
    // The server has switched already, but the host cannot go on there.
    if (state === States.BIZ_AUTH_FAILED && previous.id !== -1) await this.switchTo(previous);
    biz.isLoading = false;
    throw new Error(state);
  }

  /** Answers "OK" or what went wrong. */
  async updateActiveBusiness(id: number): Promise<string> {
    const request = this.srvBizApi.post('business/managers/update-active-business', { businessId: id });
    return (await this.outcomeOf(request)).problem ?? 'OK';
  }

  private async start(): Promise<Start> {
    const { email, oauthpassword } = this.srvUser.get();
    try {
      const { access_token } = await this.unlessLoggedOut(this.srvBizAuth.authenticate(email, oauthpassword));
      this.srvBizApi.setHeaders2(access_token);
    } catch (failure) {
      return (failure as HttpErrorResponse).error?.error === 'invalid_grant' ? 'NO_HOST' : 'FAILED';
    }
    if ((await this.fetchBusinesses()) !== 'OK') return 'FAILED';
    await this.setDefaultKitchen();
    return 'OK';
  }

  private async setDefaultKitchen(): Promise<void> {
    const kitchen = this.srvBiz.getAll().find(({ selected }) => selected);
    if (!kitchen || kitchen.id === this.srvBiz.get().id) return;
    await this.activate(kitchen);
    this.srvShared.$PageActions.next({ action: 'ACTIVE_KITCHEN_CHANGED' });
  }

  private async switchTo(biz: IBusiness, report: Report = () => undefined): Promise<States> {
    if ((await this.updateActiveBusiness(biz.id)) !== 'OK') return States.ACTIVE_KITCHEN_UPDATE_FAILED;
    report(States.ACTIVE_KITCHEN_UPDATED);
    if ((await this.logIn()) !== 'OK') return States.BIZ_AUTH_FAILED;
    Object.assign(biz, { selected: true, isLoading: false });
    report(States.BIZ_AUTH);
    await this.activate(biz);
    // The host's account names the location that new menus carry: now one of this kitchen.
    await this.fetchBusinesses();
    report(States.COMPLETED);
    this.srvShared.$PageActions.next({ action: 'ACTIVE_KITCHEN_CHANGED' });
    return States.COMPLETED;
  }

  private async activate(kitchen: IBusiness): Promise<void> {
    await this.srvBiz.set(kitchen);
    this.updateBizDevice();
    await this.srvBiz.setOthersAsUnselected(kitchen.id);
  }

  private logIn(): Promise<string> {
    const { email, oauthpassword } = this.srvUser.get();
    return this.bizAuth(email, oauthpassword);
  }

  private loadAccount(): Promise<Answer<IHostAccount>> {
    return this.outcomeOf(this.srvBizApi.get<IHostAccount>('businesses/check-status'));
  }

  private async outcomeOf<Data>(request: Observable<IApiResponse<Data>>): Promise<Answer<Data>> {
    try {
      const reply = await this.unlessLoggedOut(firstValueFrom(request));
      return reply.status === 'ok' ? { data: reply.data } : { problem: JSON.stringify(reply) };
    } catch (failure) {
      return { problem: JSON.stringify(failure) };
    }
  }

  /** An answer that comes after a log-out must not bring the host back for the next guest of this device. */
  private async unlessLoggedOut<T>(answer: Promise<T>): Promise<T> {
    const { id } = this.srvUser.get();
    const value = await answer;
    if (this.srvUser.get().id !== id) throw new Error('Logged out');
    return value;
  }

  private async save(kitchen: Partial<IBusiness> & { id: number }): Promise<void> {
    const isActive = kitchen.id === this.srvBiz.get().id;
    await (isActive ? this.srvBiz.set(kitchen) : this.srvBizManager.update(kitchen));
  }

  private showOrderCounts(kitchens: IOrderCounts[]): void {
    const sum = (count: keyof IOrderCounts) => kitchens.reduce((total, kitchen) => total + kitchen[count], 0);
    Object.assign(this.badges.objBadgeCounts, {
      pendingOrders: sum('pendingOrders'),
      deliveryOrderes: sum('deliveryOrders'),
      pickupOrders: sum('pickupOrders'),
    });
    this.badges.updateBadges();
  }
}

/** The id of a social account is its password. */
function withoutSecrets<Account extends object>(account: Account): Account {
  return Object.fromEntries(
    Object.entries(account).filter(([field]) => !/password|token|socialId/i.test(field)),
  ) as Account;
}
