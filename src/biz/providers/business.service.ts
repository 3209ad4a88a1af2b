import { Injectable, inject } from '@angular/core';
import type { IBusiness } from '../../consumer/interfaces/business';
import type { IManager } from '../../consumer/interfaces/manager';
import { BusinessManagerService } from '../../consumer/services/state/business-manager.service';
import { SharedService } from '../../consumer/services/state/shared.service';
import { StorageService } from '../../consumer/services/state/storage.service';

/** The kitchen that the host works in and the host's own account. Change the kitchen in place, then save it with `set`. */
@Injectable({ providedIn: 'root' })
export class BusinessService {
  private readonly srvStorage = inject(StorageService);
  private readonly srvBizManager = inject(BusinessManagerService);

  private readonly business: IBusiness = {
    ...resetValues(),
    cashOnDeliveryActive: false,
    businessRules: '[]',
    seatingCapacity: null,
    dineInPhotos: '[]',
    dineInPhotosParsed: [],
    pendingOrders: 0,
    deliveryOrders: 0,
    pickupOrders: 0,
    selected: false,
    isLoading: false,
  };
  private manager = noManager();

  constructor() {
    // The next guest of this device must not get the last host's account: `loadManager` would store it again.
    inject(SharedService).$PageActions.subscribe(({ action }) => {
      if (action === 'CUSTOMER_LOGGED_OUT') this.manager = noManager();
    });
  }

  /** Its id is -1 while no kitchen is active. */
  get(): IBusiness {
    return this.business;
  }

  /** Takes over the fields that are given and saves the kitchen in the host's list. */
  async set(business: Partial<IBusiness>): Promise<void> {
    if (business.id === -1) throw new Error('No kitchen');
    Object.assign(this.business, business);
    await this.srvBizManager.update(this.business);
  }

  /** Copies of the host's kitchens. */
  getAll(): IBusiness[] {
    return this.srvBizManager.getAll();
  }

  async remove(): Promise<void> {
    await this.srvBizManager.remove(this.business.id);
    this.unload();
  }

  /** No kitchen is active any more. */
  unload(): void {
    Object.assign(this.business, resetValues());
  }

  /** At the start, before the host's kitchens are loaded. */
  initDefaultBiz(): void {
    this.unload();
  }

  async setOthersAsUnselected(id: number): Promise<void> {
    for (const kitchen of this.getAll().filter((kitchen) => kitchen.selected && kitchen.id !== id)) {
      await this.srvBizManager.update({ id: kitchen.id, selected: false });
    }
  }

  getManager(): IManager {
    return this.manager;
  }

  async setManager(manager: Partial<IManager>): Promise<void> {
    Object.assign(this.manager, manager);
    await this.srvStorage.setItem('MANAGER', this.manager);
  }

  async loadManager(): Promise<'OK' | 'ERROR'> {
    try {
      this.manager = await this.srvStorage.getItem<IManager>('MANAGER');
      return 'OK';
    } catch (failure) {
      if (failure !== 'ITEM_NOT_FOUND') return 'ERROR';
    }
    return this.setManager({}).then(
      () => 'OK',
      () => 'ERROR',
    );
  }

  /** Loads the stored kitchens; whether the host's account could be loaded is not waited for. */
  init(): Promise<'OK' | 'ERROR'> {
    void this.loadManager();
    return this.srvBizManager.load();
  }
}

/** Brings a page's own list of the host's kitchens up to date. They are matched by id and never leave it. */
export function updateKitchens(shown: IBusiness[], stored: IBusiness[]): void {
  for (const kitchen of stored) {
    const known = shown.find(({ id }) => id === kitchen.id);
    if (known) Object.assign(known, kitchen);
    else shown.push(kitchen);
  }
}

/** What a kitchen loses when it stops being the active one. */
function resetValues() {
  return {
    id: -1,
    key: '',
    accountKey: '',
    customerId: -1,
    isOwner: true,
    businessName: '',
    businessDescription: '',
    businessEmail: '',
    businessPhone: '',
    landLinePhone: '',
    firstName: '',
    lastName: '',
    address1: '',
    address2: '',
    city: '',
    state: '',
    region: '',
    zipCode: '',
    country: '',
    countryISO: '',
    latitude: 0,
    longitude: 0,
    timezone: '',
    timezoneOffset: null,
    localization: '',
    businessCurrency: '',
    profileCover: '',
    profileThumb: '',
    shareUrl: '',
    webAddress: '',
    marketingUrl: '',
    appointmentUrl: '',
    businessBanner: '',
    businessQRcode: '',
    qrCodeSheetUrl: '',
    emailVerificationCode: '',
    ip: '',
    stripeId: null,
    dateAdded: '',
    dateUpdated: '',
    isActive: false,
    isDeleted: false,
    isEmailVerified: false,
    isVerified: false,
    isYelpVerified: false,
    closedForOrders: false,
    gwRating: 0,
    googlePlaceId: -1,
    googleRating: 0,
    yelpId: null,
    yelpRating: 0,
    subscribersCount: 0,
    categories: [],
    pickupActive: true,
    deliveryActive: true,
    deliveryHandler: 'self',
    deliveryFee: null,
    deliveryRadius: 1,
    workingHours: null,
    gender: 'any',
  } satisfies Partial<IBusiness>;
}

function noManager(): IManager {
  return {
    id: null,
    activeBusinessId: null,
    locationId: null,
    email: null,
    firstName: null,
    lastName: null,
    phone: null,
    thumb: null,
    address1: null,
    address2: null,
    city: null,
    state: null,
    zipCode: null,
    parlavoId: null,
    isRoot: null,
    isSocialAccount: null,
    isLoggedOut: null,
    stripeCustomerId: null,
    billingActivationNotifiedAt: null,
    dateAdded: null,
    dateUpdated: null,
  };
}
