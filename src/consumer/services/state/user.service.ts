import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { KeyValueStore } from '../../../platform/key-value-store';
import { Profile } from '../../../platform/profile';
import { SecureStore } from '../../../platform/secure-store';
import { emptyUser, guestDefaults } from '../../interfaces/default-user';
import { CollectType } from '../../interfaces/enums';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import type { ITimeOfDay, IUser } from '../../interfaces/user';
import { StorageService } from './storage.service';

const USER = 'USER';
/** The names under which the secure store keeps what goes with the account. */
export const SECRETS = { password: 'account-password', logInChanges: 'log-in-change' } as const;
const NO_SECRETS = { accessToken: null, refreshToken: null, oauthpassword: null };

/** What was stored. Not an `IUser`: put back into the held record, it would wipe the secrets there. */
type StoredUser = Omit<IUser, keyof typeof NO_SECRETS>;

/** Owns the record of this device's customer: everyone changes that one in place, then saves it with `set`. */
@Injectable({ providedIn: 'root' })
export class UserService {
  /** The record holds the account of this run; cleared, `load` reads it from storage again. */
  isUserLoaded = false;

  /** Another tab of the browser has signed in or logged out. */
  readonly replaced = new Subject<void>();

  private readonly srvStorage = inject(StorageService);
  private readonly secureStore = inject(SecureStore);
  private readonly hasTabs = inject(Profile).kind !== 'device';
  private user = emptyUser();
  /** Records of accounts that logged out. An answer that comes late may still want to save one. */
  private readonly former = new WeakSet<IUser>();
  /** The password that is known to lie in the secure store. */
  private keptPassword: string | null = null;
  /** The account that storage holds as far as this tab knows; null: none. */
  private storedId?: number | null;

  constructor() {
    inject(KeyValueStore).changedElsewhere.subscribe((key) => {
      if (key === null || key === USER) void this.followOtherTab();
    });
  }

  /**
   * Fills the record from storage; without a usable account there, it gets the defaults. Rejects, and touches nothing,
   * if the secure store cannot tell the account's password.
   */
  async load(): Promise<void> {
    if (this.isUserLoaded) return;
    const stored = await this.stored();
    if (!stored) return this.beginAnew();
    this.storedId = stored.id;

    const { accessToken, refreshToken, oauthpassword, ...user } = stored;
    this.keptPassword = await this.secureStore.get(SECRETS.password);
    const password = oauthpassword || this.keptPassword;
    if (!password) {
      // Nobody can log in to this account any more: as after a log-out, the next one must not find its data.
      await this.srvStorage.clearAll();
      if (user.localization) await this.srvStorage.setItem('appLanguage', user.localization).catch(() => undefined);
      return this.beginAnew();
    }

    if (user.isGovernmentIdVerified === false) Object.assign(user, { governmentIdPhotos: null, selfie: null });
    this.takeOver({ ...user, oauthpassword: password });
    this.user.collectType ||= CollectType.PICKUP;
    this.isUserLoaded = true;
    // Earlier versions stored the secrets in the clear.
    if (oauthpassword || accessToken || refreshToken) await this.set(this.user).catch(() => undefined);
  }

  get(): IUser {
    return this.user;
  }

  /** Rejects if the record cannot be stored, and if it would undo what another tab did. */
  async set(user: IUser): Promise<StoredUser> {
    if (!this.former.has(user)) this.takeOver(user);
    if (await this.isReplaced()) throw new Error('Another tab has changed the account');
    // The record in hand is the newest from now on, also when it cannot be stored.
    this.isUserLoaded ||= this.isValidUser();
    // First, so that an account is never stored without its password.
    await this.keepPassword();
    this.storedId = this.isValidUser() ? this.user.id : null;
    return this.srvStorage.setItem(USER, { ...this.user, ...NO_SECRETS });
  }

  /** `set` where nobody can help it: the record in memory stays the newest, and goes out with the next save. */
  async save(): Promise<void> {
    await this.set(this.user).catch(() => undefined);
  }

  setDefaultUser(): void {
    Object.assign(this.user, guestDefaults());
  }

  /** Uncalled: */
  getEmptyUser(): IUser {
    return emptyUser();
  }

  /** Uncalled: takes over the account of the app's first versions, if their record is still there. Saves nothing. */
  async integrateOldUser(): Promise<void> {
    const old = await this.srvStorage.getItem<unknown>('user').catch(() => undefined);
    if (!isRecord(old)) return;
    const { fromOldUser } = await import('./old-user');
    this.takeOver(fromOldUser(old, this.user));
  }

  /** Starts a new record and forgets the password. */
  reset(): void {
    this.letGo();
    void this.forgetSecrets();
  }

  /** Starts a new record, and leaves what is stored alone. */
  letGo(): void {
    this.former.add(this.user);
    this.user = emptyUser();
    this.isUserLoaded = false;
    this.keptPassword = null;
    this.storedId = null;
  }

  /** Whether storage holds another account than this tab put or found there; if so, `replaced` tells it, too. */
  async isReplaced(): Promise<boolean> {
    const { storedId } = this;
    if (!this.hasTabs || storedId === undefined) return false;
    const isReplaced = ((await this.stored())?.id ?? null) !== storedId;
    if (isReplaced) this.replaced.next();
    return isReplaced;
  }

  /** There is an account on this device, be it a guest's. */
  isValidUser(): boolean {
    return isAccountId(this.user.id);
  }

  isRegistered(): boolean {
    return Boolean(this.user.email) && this.user.loggedOut !== true;
  }

  getDefaultAddress(): ISavedAddress | undefined {
    return this.user.shippingAddress.addresses.find((address) => address.isDefault);
  }

  getDefaultPaymentMethod(): IPaymentCard | undefined {
    return this.user.paymentCards.cards.find((card) => card.isDefault);
  }

  getDndFrom() {
    return this.clockTime(this.user.config.doNotDisturbFrom);
  }

  getDndTo() {
    return this.clockTime(this.user.config.doNotDisturbTo);
  }

  /** 7 becomes "07". */
  convertToTens(n: number): string {
    return String(n).padStart(2, '0');
  }

  /** The next guest must not be logged in with the password of the account before. */
  private async beginAnew(): Promise<void> {
    this.setDefaultUser();
    this.keptPassword = null;
    this.storedId = null;
    await this.forgetSecrets();
  }

  private async forgetSecrets(): Promise<void> {
    const remove = (name: string) => this.secureStore.remove(name).catch(() => undefined);
    await Promise.all(Object.values(SECRETS).map(remove));
  }

  /** The stored record, if it is that of an account. */
  private async stored(): Promise<Partial<IUser> | undefined> {
    const stored = await this.srvStorage.getItem<Partial<IUser> | null>(USER).catch(() => null);
    return isRecord(stored) && isAccountId(stored.id) ? stored : undefined;
  }

  /** Copies the fields that the held record has as well. */
  private takeOver(user: Partial<IUser>): void {
    const known = Object.entries(user).filter(([field]) => Object.hasOwn(this.user, field));
    Object.assign(this.user, Object.fromEntries(known));
  }

  /** A save from here would undo what another tab has saved. Secrets are not stored, and each tab has its mode. */
  private async followOtherTab(): Promise<void> {
    if (await this.isReplaced()) return;
    const stored = await this.stored();
    if (!stored || !this.isUserLoaded) return;
    const { accessToken, refreshToken, oauthpassword, isHostModeOn } = this.user;
    this.takeOver({ ...stored, accessToken, refreshToken, oauthpassword, isHostModeOn });
  }

  private async keepPassword(): Promise<void> {
    const password = this.user.oauthpassword;
    if (!password || password === this.keptPassword) return;
    await this.secureStore.set(SECRETS.password, password);
    this.keptPassword = password;
  }

  /** A time of day as "HH:mm", local and in UTC: the latter moves with daylight-saving time. */
  private clockTime(dndValues: ITimeOfDay | null) {
    const text = (hour: number, minute: number) => `${this.convertToTens(hour)}:${this.convertToTens(minute)}`;
    return {
      dndValues,
      toString: () => (dndValues ? text(dndValues.hour, dndValues.minute) : '00:00'),
      toUtcString: () => {
        if (!dndValues) return '00:00';
        const today = new Date();
        today.setHours(dndValues.hour, dndValues.minute, 0);
        return text(today.getUTCHours(), today.getUTCMinutes());
      },
    };
  }
}

function isAccountId(id: unknown): boolean {
  return Boolean(id) && id !== -1;
}

function isRecord(stored: unknown): stored is Record<string, unknown> {
  return typeof stored === 'object' && stored !== null && !Array.isArray(stored);
}
