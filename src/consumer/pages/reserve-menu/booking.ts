import { Injectable } from '@angular/core';
import { type Dayjs, dayjs, fromServer } from '../../../base/dates';
import type { ICurrency } from '../../interfaces/currency';
import { EOrderActionType } from '../../interfaces/enums';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IMenuSlot, IOffer } from '../../interfaces/offer';
import type { IPaymentCard } from '../../interfaces/payment-card';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import type { IBooking } from '../../services/backend/order-bodies';
import { Constants } from '../../services/backend/constants';
import { orderLine } from '../../services/orders/order-line';
import { hoursOf, timeAt } from './booking-hours';

/** How long a guest who picks up or eats there may take. */
const HOURS_AT_KITCHEN = 2;

/** What the customer has chosen for this order, and what that costs. */
@Injectable()
export class Booking {
  readonly minOrderQuantity = 1;
  readonly maxOrderQuantity = 10;

  /** The record of the pages beneath, which show it too: choices are not written there. */
  menu!: IOffer;
  orderActionType: EOrderActionType = EOrderActionType.Reservation;
  isAvailForLater = false;

  /** The quantity of a pickup, or seats. */
  reserveSeats = 1;
  minReserveSeats = 1;
  maxReserveSeats = 1;
  deliveryQuantity = 1;

  /** Both the same for a delivery. */
  menuTimeSlots?: { start: string; end: string };
  selectedTime = '';
  slotId: number | null = null;

  paymentMethod: IBooking['paymentMethod'] = 'credit_card';
  selectedCard?: IPaymentCard;
  shippingAddress?: ISavedAddress;
  extraNotes = '';

  open(menu: IOffer, orderActionType: EOrderActionType, isAvailForLater: boolean): void {
    Object.assign(this, { menu, orderActionType, isAvailForLater });
    if (menu.cashOnDeliveryActive) this.paymentMethod = 'cash';
    this.countSeats(menu.offerSlots?.[0], menu.offerSlots?.length === 1);
  }

  get isDelivery(): boolean {
    return this.orderActionType === EOrderActionType.Delivery;
  }

  get isPickup(): boolean {
    return this.orderActionType === EOrderActionType.Pickup;
  }

  /** When the menu is served: today, or its next day. */
  get day(): Dayjs {
    const { nextAvailableOn } = this.menu;
    return this.isAvailForLater && nextAvailableOn ? dayjs(nextAvailableOn) : dayjs();
  }

  chooseHour(hour: IHourOption): void {
    const start = timeAt(hour, this.day);
    const end = this.isDelivery ? start : start.add(HOURS_AT_KITCHEN, 'hour');
    this.menuTimeSlots = { start: start.toISOString(), end: end.toISOString() };
    this.selectedTime = hour.formattedTime;
  }

  /** Forgets an hour that has begun since it was chosen, and can't be chosen any more. Answers whether it did. */
  dropPastHour(): boolean {
    const { menu, menuTimeSlots, orderActionType, day } = this;
    if (!menuTimeSlots || orderActionType === EOrderActionType.Reservation) return false;
    const start = fromServer(menuTimeSlots.start);
    if (hoursOf(menu, orderActionType, day).some((hour) => timeAt(hour, day).isSame(start))) return false;
    this.menuTimeSlots = undefined;
    this.selectedTime = '';
    return true;
  }

  /** For guests who eat at the kitchen. False if the slot has no seat left. */
  chooseSlot(slot: IMenuSlot): boolean {
    if (this.seatsLeft(slot) === 0) return false;
    this.countSeats(slot, true);
    this.menuTimeSlots = { start: slot.dineInStart, end: slot.dineInEnd };
    this.selectedTime = fromServer(slot.dineInStart).format('hh A');
    this.slotId = slot.id ?? null;
    return true;
  }

  get selectedCurrency(): ICurrency | undefined {
    const { allCurrencies } = Constants;
    return allCurrencies.find(({ currencyCode }) => currencyCode === this.menu.businessCurrency) ?? allCurrencies[0];
  }

  /** Takes over, also for the pages beneath, that the host has taken the menu off today. Answers whether that is so. */
  updateDay({ isAvailableNow, nextAvailableOn }: IOffer): boolean {
    if (this.menu.isAvailableNow !== 2 || ![0, 1].includes(isAvailableNow)) return false;
    Object.assign(this.menu, { isAvailableNow, nextAvailableOn });
    return true;
  }

  /** Takes over what the menu costs by now. Answers whether that is another price than the customer has seen. */
  updatePrice({ offerPrice, discountedPrice, deliveryFee, businessCurrency }: IOffer): boolean {
    const seen = this.price;
    Object.assign(this.menu, { offerPrice, discountedPrice, deliveryFee, businessCurrency });
    return this.price !== seen;
  }

  /** In the menu's currency. Those who pay in cash pay none. */
  get serviceCharges(): number {
    const dollars = Number(Constants.AppSettings.ORDER_SERVICE_CHARGES_IN_CENTS) || 0;
    return Math.round(dollars * 100 * (this.selectedCurrency?.currentExchangeRate ?? 1)) / 100;
  }

  get deliveryFee(): number {
    return (this.menu.deliveryFee || 0) / 100;
  }

  get totalAmount(): number {
    return this.paymentMethod === 'cash' ? this.cashTotal : this.cashTotal + this.serviceCharges;
  }

  /** Uncalled: */
  totalAmountForCash(): string {
    return this.cashTotal.toFixed(2);
  }

  /** Uncalled: */
  totalAmountForCard(): string {
    return (this.cashTotal + this.serviceCharges).toFixed(2);
  }

  /** The key of the text that asks for what the customer has not chosen yet. */
  get missingChoice(): string | undefined {
    if (this.paymentMethod === 'credit_card' && !this.selectedCard) return 'SELECT_PAYMENT_METHOD';
    if (!this.menuTimeSlots) return this.isDelivery ? 'PLEASE_SELECT_DELIVERY_TIME' : 'PLEASE_SELECT_TIME_SLOT';
    if (this.isDelivery && !this.shippingAddress) return 'PLEASE_SELECT_DELIVERY_ADDRESS';
    return undefined;
  }

  /** All that the customer has chosen, to compare with another order of the menu. */
  get choice(): string {
    const { orderActionType, menuTimeSlots, paymentMethod, selectedCard, extraNotes } = this;
    const amount = this.isDelivery ? [this.deliveryQuantity, this.shippingAddress?.id] : [this.reserveSeats];
    const card = paymentMethod === 'credit_card' && selectedCard?.id;
    return JSON.stringify([orderActionType, menuTimeSlots?.start, ...amount, paymentMethod, card, extraNotes.trim()]);
  }

  /** To be sent once nothing is missing. A delivery is ordered from where it goes. */
  request(position: IBooking['latlng']): IBooking {
    const { menu, isDelivery, paymentMethod, orderActionType, shippingAddress } = this;
    const { start, end } = this.menuTimeSlots!;
    return {
      latlng: isDelivery ? shippingAddress! : position,
      orderDescription: this.extraNotes,
      paymentMethod,
      reservedSeats: isDelivery ? 0 : this.reserveSeats,
      cardId: this.selectedCard?.id ?? null,
      items: [{ ...orderLine(menu, menu.variations ?? []), offerStatus: orderActionType }],
      dineInStart: start,
      dineInEnd: end,
      slotId: this.slotId,
      deliveryQuantity: isDelivery ? this.deliveryQuantity : 1,
      deliveryFee: isDelivery ? menu.deliveryFee || 0 : 0,
      orderActionType,
      deliveryHour: isDelivery ? start : '',
      addressId: isDelivery ? shippingAddress!.id : 0,
      serviceCharges: paymentMethod === 'credit_card' ? this.serviceCharges : null,
    };
  }

  /** To compare: the server sends amounts as numbers or as texts. */
  private get price(): string {
    const { discountedPrice, businessCurrency } = this.menu;
    return String([Number(discountedPrice), this.isDelivery && this.deliveryFee, businessCurrency]);
  }

  private get cashTotal(): number {
    const price = Number(this.menu.discountedPrice);
    return this.isDelivery ? price * this.deliveryQuantity + this.deliveryFee : price * this.reserveSeats;
  }

  /** Fewer seats than the menu's smallest order can still be had if there is no other slot. */
  private countSeats(slot: IMenuSlot | undefined, isOnlyChoice: boolean): void {
    const left = this.seatsLeft(slot);
    const least = Math.max(1, this.menu.minSeatsAllowed || 1);
    this.reserveSeats = isOnlyChoice ? Math.min(least, left) : least;
    this.minReserveSeats = this.reserveSeats < least ? 1 : least;
    this.maxReserveSeats = this.reserveSeats > left ? this.menu.seatingCapacity : left;
  }

  private seatsLeft(slot?: IMenuSlot): number {
    return Math.max(0, this.menu.seatingCapacity - (slot?.reservedSeats ?? 0));
  }
}
