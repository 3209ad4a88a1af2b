import type { EOrderActionType, OrderStatus, ReservationStatus } from './enums';
import type { IMenuVariation, IOffer } from './offer';

interface IOrderBase {
  orderId: number;
  /** Empty on old orders, which count as pickups. */
  orderActionType: EOrderActionType | '';
  /** Empty until the kitchen begins. */
  shipStatus: OrderStatus | '';
  businessKey: string;
  businessId: number;
  businessName: string;
  /** The account of the host. */
  chatId: number;
  profileCover: string | null;
  /** The menu. */
  offerId: number;
  latitude: number;
  longitude: number;
  dateAdded: string;
  /** When the order is collected or delivered. */
  dineInStart: string;
  deliveryHour: string;
  /** Quantity of a pickup, seats of a reservation. */
  reservedSeats: number;
  deliveryQuantity: number;
  paymentMethod: 'credit_card' | 'cash';
  cardId: number | null;
  /** In units of the currency, with the delivery fee, without the service charge. */
  orderTotal: number;
  orderServiceCharges?: number | null;
  /** Cents. */
  shipPrice: number;
  /** Cents. */
  deliveryFee: number;
  currency: string;
  businessCurrency: string;
  /** The customer's instructions. */
  description: string;
  /** The host's reply to them. */
  actionDescription: string;
  shippingAddress1: string;
  shippingAddress2: string;
  shippingCity: string;
  shippingState: string;
  /** Sent as JSON text; pages put the parsed list in its place. */
  items?: string | ICustOrderItem[];
}

/** An order as the customer sees it. The point and the address are the kitchen's. */
export interface IOrder extends IOrderBase {
  offerStatus: ReservationStatus;
  address1: string;
  address2: string;
  city: string;
  state: string;
  zipCode: string;
  /** Set once the customer has told whether the order was completed. */
  customerAction?: string | null;
}

/** An order as the host sees it. The point is the customer's. */
export interface IHostOrder extends IOrderBase {
  status: ReservationStatus;
  customerId: number;
  customerKey: string;
  firstName: string;
  lastName: string;
  thumbUrl: string | null;
  /** The customer's rating as a guest. */
  rating: number;
  isEmailVerified: boolean;
  isPhoneVerified: boolean;
  isGovernmentIdVerified: boolean;
  shippingPhone: string;
  shipType: 'pickup' | 'delivery';
  /** "self": the kitchen; "kitchnest": a courier. */
  shippingHandler: string;
  /** Set once the host has told whether the order was completed. */
  businessAction?: string | null;
}

/** An order with its lines and what the kitchen has done so far, the oldest step first. */
export interface IHostOrderDetails {
  order: { order: IHostOrder; items: ICustOrderItem[] };
  history: IShippingStep[];
}

export interface IShippingStep {
  shipStatus: string;
  comments: string;
  dateAdded: string;
}

/** A line of an order. */
export interface ICustOrderItem {
  offerId: number;
  offerTitle: string;
  qty: number;
  /** JSON text with the list `variations`. */
  metaData: string;
  /** Two-digit hour or "ALL_DAY". */
  orderBeforeTime: string;
  deliveryStartsAfter: string;
  /** Minutes. */
  cookingDuration: number;
  SO?: { imageUrl: string; deliveryStartsAfter: string }[];
  /** Parsed by the app. */
  variations?: IMenuVariation[];
}

/** What an order is placed with. */
export interface IOrderRequest {
  latitude: number | null;
  longitude: number | null;
  orderDescription: string;
  paymentMethod: 'credit_card' | 'cash';
  businessId: number;
  reservedSeats: number;
  cardId: number | null;
  items: IOffer[];
  dineInStart: string;
  dineInEnd: string;
  slotId: number | null;
  deliveryQuantity: number;
  /** Cents. */
  deliveryFee: number;
  orderActionType: EOrderActionType;
  deliveryHour: string;
  addressId: number;
  serviceCharges: number | null;
}
