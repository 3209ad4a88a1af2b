import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ErrorReports } from '../../../platform/error-reports';
import type { IPlace } from '../../interfaces/place';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import type { ICheckout } from '../../services/backend/order-bodies';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';

type Deliverer = Pick<IPlace, 'pickupActive' | 'deliveryActive'>;

/** How the cart's menus get from their kitchen to the customer, and what that costs. */
@Injectable()
export class CartDelivery {
  /** Undefined until the server has sent it. */
  business?: IPlace;
  shipType: ICheckout['shipType'] = 'delivery';
  selectedAddress?: ISavedAddress;

  private readonly srvGW = inject(GullwingApiService);
  private readonly reports = inject(ErrorReports);
  private deliveryQuote?: { fee: number };
  private kitchenRequest?: Promise<unknown>;
  private quoteRequest?: Promise<unknown>;

  get isUpdatingKitchen(): boolean {
    return Boolean(this.kitchenRequest);
  }

  get isUpdatingDeliveryQuote(): boolean {
    return Boolean(this.quoteRequest);
  }

  /** Cents; undefined as long as the courier has not named a price. */
  get deliveryFee(): number | undefined {
    if (this.shipType !== 'delivery') return 0;
    return this.isByCourier ? this.deliveryQuote?.fee : this.business?.deliveryFee;
  }

  async getBusiness(key: string): Promise<void> {
    const request = (this.kitchenRequest = firstValueFrom(this.srvGW.getBusinessByKey(key)));
    const reply = await request.catch(() => undefined);
    if (this.kitchenRequest !== request) return; // the cart has changed again, or the page has gone
    this.kitchenRequest = undefined;
    if (reply?.status === 'ok') {
      this.business = reply.data;
      this.shipType = shipTypeOf(reply.data);
    }
    await this.getDeliveryQuote();
  }

  async changeAddress(address: ISavedAddress): Promise<void> {
    this.selectedAddress = address;
    this.deliveryQuote = undefined;
    await this.getDeliveryQuote();
  }

  /** Couriers are asked what the way to this address costs. */
  async getDeliveryQuote(): Promise<void> {
    const { business, selectedAddress } = this;
    if (!business || !selectedAddress || !this.isByCourier) return;
    const request = (this.quoteRequest = firstValueFrom(this.srvGW.getDeliveryQuote(business, selectedAddress)));
    const reply = await request.catch((failure: unknown) => ({ status: 'failed' as const, failure }));
    if (this.quoteRequest !== request) return;
    this.quoteRequest = undefined;
    if (reply.status === 'ok') this.deliveryQuote = reply.data;
    else this.reports.sentryLog('SHOPPING_CART_DELIVERY_QUOTE_ERROR', reply);
  }

  /** For an empty cart. */
  clear(): void {
    this.cancel();
    this.business = this.deliveryQuote = undefined;
    this.shipType = 'delivery';
  }

  /** Answers that are still to come change nothing any more. */
  cancel(): void {
    this.kitchenRequest = this.quoteRequest = undefined;
  }

  private get isByCourier(): boolean {
    return this.business?.deliveryActive === true && this.business.deliveryHandler === 'kitchnest';
  }
}

function shipTypeOf({ pickupActive, deliveryActive }: Deliverer): ICheckout['shipType'] {
  if (deliveryActive) return 'delivery';
  return pickupActive ? 'pickup' : '';
}
