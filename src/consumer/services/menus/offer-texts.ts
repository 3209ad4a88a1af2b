import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { dayjs, fromServer } from '../../../base/dates';
import { capitalize, cut, supplant } from '../../../base/texts';
import type { IOffer } from '../../interfaces/offer';
import { Constants } from '../backend/constants';
import { Prices } from '../backend/prices';
import { Texts } from './texts';

/** A menu counts as started, and customers are told, this long before its start. */
export const MINUTES_AHEAD = 20;

/** How many dishes one reservation stands for, and how many of them are paid. */
const BUNDLES: Record<string, { dishes: number; paid: number } | undefined> = {
  BUY_ONE_GET_ONE_FREE: { dishes: 2, paid: 1 },
  BUY_TWO_GET_ONE_FREE: { dishes: 3, paid: 2 },
  BUY_ONE_GET_TWO_FREE: { dishes: 3, paid: 1 },
};

/** What the app says of a menu: how long it takes, what it costs, whose it is. */
@Injectable({ providedIn: 'root' })
export class OfferTexts {
  private readonly translate = inject(TranslateService);
  private readonly texts = inject(Texts);
  private readonly prices = inject(Prices);

  /** Uncalled: minutes in words, cut to whole hours from the first hour on. */
  getTimeString(value?: number | null): string {
    const { TEXT_min, TEXT_mins, TEXT_hr, TEXT_hrs } = Constants.translations;
    const minutes = value || 0;
    if (minutes <= 0) return `0 ${TEXT_min}`;
    if (minutes < 60) return `${minutes} ${TEXT_mins}`;
    const hours = Math.floor(minutes / 60);
    return `${hours} ${hours < 2 ? TEXT_hr : TEXT_hrs}`;
  }

  /** Minutes until the menu ends; a service ends some days from now. */
  calculateOfferETA({ endDate }: IOffer, isService = false): number {
    const end = isService ? dayjs().add(Constants.AppSettings.getServiceExpireInDays(), 'day') : fromServer(endDate);
    return end.diff(dayjs(), 'minute', true) - 1;
  }

  /** Minutes until the menu starts. */
  getDealStartsInTime({ startDate }: IOffer): number {
    return minutesUntil(startDate);
  }

  isOfferValid({ endDate }: IOffer): boolean {
    return Boolean(endDate) && dayjs().isBefore(fromServer(endDate));
  }

  /** Uncalled: */
  isStarted(offer: IOffer): boolean {
    const startsIn = this.getDealStartsInTime(offer);
    if (fromServer(offer.startDate).isSame(dayjs(), 'day')) return startsIn < MINUTES_AHEAD;
    if (startsIn >= 0) return false;
    return !offer.nextRepeatDate || minutesUntil(offer.nextRepeatDate) < MINUTES_AHEAD;
  }

  /** Uncalled: the time left: its largest unit only, or all of them. */
  getRewardOfferExpiryTime({ endDate }: IOffer, concatMinutes = false): string {
    const minutes = Math.round(minutesUntil(endDate));
    if (minutes < 60) return `${minutes} ${this.translate.instant('MINUTES')}`;

    const hours = Math.floor(minutes / 60);
    const days = Math.floor(hours / 24);
    if (concatMinutes) return this.texts.daysHoursAndMinutes(minutes);
    return hours > 24 ? this.texts.count(days, 'DAY', 'DAYS') : this.texts.count(hours, 'HOUR', 'HOURS');
  }

  /** Uncalled: */
  getOfferDiscountValue(offer: IOffer): string | undefined {
    switch (offer.discountType) {
      case 'percentage':
        return `${offer.discountValue}% Off`;
      case 'amount':
        return this.price(offer);
      case 'price_off':
        return `${this.price(offer)} Off`;
      case 'others':
        return `${this.translate.instant(offer.offerSubType ?? '')} ${this.translate.instant('FREE')}`;
      default:
        return undefined;
    }
  }

  /** Uncalled: */
  prepShippingPrice({ shippingPrice, businessCurrency }: IOffer): string {
    if (!shippingPrice) return this.translate.instant('FREE_DELIVERY');
    const price = this.prices.format(shippingPrice, businessCurrency);
    return price && `${this.translate.instant('DELIVERY_FEE')} ${price}`;
  }

  /** Uncalled: rounded to steps of five. */
  calculateAmountTypeOfferSavedPercentage(offer: IOffer): number {
    const before = Number(offer.offerPrice);
    const percentage = Math.floor(((before - priceToPay(offer)) / before) * 100);
    return percentage - (percentage % 5);
  }

  /** Uncalled: what one dish of a reservation costs. Stays on the menu, as does the number of dishes. */
  getUnitPrice(offer: IOffer): number | undefined {
    const bundle = offer.discountType === 'others' ? BUNDLES[offer.offerSubType ?? ''] : { dishes: 1, paid: 1 };
    if (bundle) {
      offer.reserveTypeQty = bundle.dishes;
      offer.unitPrice = priceToPay(offer) / bundle.paid;
    }
    return offer.unitPrice;
  }

  getOfferShareSubject(offer: IOffer): string {
    const title = capitalize(`${cut(offer.offerTitle, 0, 5)}...`);
    return supplant(this.translate.instant('SHARE_OFFER_SUBJECT'), { title, price: this.price(offer) });
  }

  private price({ discountedPrice, businessCurrency }: IOffer): string {
    return this.prices.format(Number(discountedPrice), businessCurrency);
  }
}

function minutesUntil(time: string): number {
  return fromServer(time).diff(dayjs(), 'minute', true);
}

function priceToPay({ reservedPrice, discountedPrice }: IOffer): number {
  return Number(reservedPrice) || Number(discountedPrice);
}
