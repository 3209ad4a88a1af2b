/*
 * Turns what the pages hold about an order into the bodies that are sent for a booking, a checkout
 * and a grabbed offer. Each function is a plain mapping without side effects: it splits the
 * position into latitude and longitude, renames some fields and passes lists on by reference.
 */
import type { Point } from '../../../base/distance';
import type { IOffer } from '../../interfaces/offer';
import type { IOrderRequest } from '../../interfaces/order';

/** An order as the booking page knows it. The kitchen is that of the menu. */
export interface IBooking extends Omit<IOrderRequest, 'latitude' | 'longitude' | 'businessId'> {
  latlng: Point;
}

/** An order as the cart knows it. All its menus are of one kitchen. */
export interface ICheckout {
  latlng: Point;
  items: IOffer[];
  shipType: 'pickup' | 'delivery' | '';
  /** 0 for a pickup. */
  addressId: number;
  /** 0 for cash. */
  cardId: number;
  menuNotes: string;
  paymentMethod: 'credit_card' | 'cash';
  /** Cents. */
  deliveryFee: number;
}

/** A menu with the customer's choices written into it. */
export interface IGrabbedOffer extends IOffer {
  calculatedPrice?: number;
  /** Minutes. */
  eta?: number;
  categoryId: number;
  paymentMethod: string;
  shipType: string;
  addressId: number;
  cardId: number;
}

/**
 * Picks field by field, so `latlng` and whatever else the object carries stay out of the body.
 * There must be at least one item: the kitchen is read from the first, and an empty list throws a
 * TypeError.
 */
export function bookingBody(booking: IBooking): IOrderRequest {
  return {
    latitude: booking.latlng.latitude,
    longitude: booking.latlng.longitude,
    orderDescription: booking.orderDescription,
    paymentMethod: booking.paymentMethod,
    businessId: booking.items[0].businessId,
    reservedSeats: booking.reservedSeats,
    cardId: booking.cardId,
    items: booking.items,
    dineInStart: booking.dineInStart,
    dineInEnd: booking.dineInEnd,
    slotId: booking.slotId,
    deliveryQuantity: booking.deliveryQuantity,
    deliveryFee: booking.deliveryFee,
    orderActionType: booking.orderActionType,
    deliveryHour: booking.deliveryHour,
    addressId: booking.addressId,
    serviceCharges: booking.serviceCharges,
  };
}

export function checkoutBody(checkout: ICheckout) {
  // The first menu stands for the whole cart, for its location as well as its kitchen. An empty
  // cart throws here, so callers have to rule it out.
  const { businessId, locationId } = checkout.items[0];
  return {
    businessId,
    items: checkout.items,
    shipType: checkout.shipType,
    addressId: checkout.addressId,
    cardId: checkout.cardId,
    orderDescription: checkout.menuNotes,
    latitude: checkout.latlng.latitude,
    longitude: checkout.latlng.longitude,
    paymentMethod: checkout.paymentMethod,
    locationId,
    deliveryFee: checkout.deliveryFee,
  };
}

/**
 * `??` replaces only null and undefined. A calculated price of 0 is sent as 0, a missing one as
 * -1. Without a quantity one portion is ordered, and without an `eta` 0 minutes are sent.
 */
export function grabBody(offer: IGrabbedOffer, { latitude, longitude }: Point) {
  return {
    latitude,
    longitude,
    price: offer.calculatedPrice ?? -1,
    eta: offer.eta ?? 0,
    qty: offer.reservedQty ?? 1,
    categoryId: offer.categoryId,
    expireInMinutes: offer.expiringInMinutes,
    locationId: offer.locationId,
    paymentMethod: offer.paymentMethod,
    shipType: offer.shipType,
    addressId: offer.addressId,
    cardId: offer.cardId,
  };
}
