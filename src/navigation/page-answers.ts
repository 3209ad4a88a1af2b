/*
 * Ties the names of pages to the types of the values they close with, for the compiler alone:
 * nothing here remains at run time. PageAnswer in pages.ts looks a page up by its key and falls
 * back to undefined, and Popovers.open returns that type, or undefined when no value came. An
 * entry has to change together with the page that it describes.
 */
import type { IBusiness } from '../consumer/interfaces/business';
import type { ICategory } from '../consumer/interfaces/category';
import type { ICoordinates } from '../consumer/interfaces/coordinates';
import type { ICountry } from '../consumer/interfaces/country';
import type { ICurrency } from '../consumer/interfaces/currency';
import type { EViewBy } from '../consumer/interfaces/enums';
import type { IHourOption } from '../consumer/interfaces/hour-option';
import type { ICreatedMenu, IHostOffer, IMenuSlot, IRepostSchedule } from '../consumer/interfaces/offer';
import type { IOrderFilter } from '../consumer/interfaces/order-filter';
import type { IPaymentCard } from '../consumer/interfaces/payment-card';
import type { ISavedAddress } from '../consumer/interfaces/shipping-address';
import type { IGeocodedAddress } from '../consumer/services/device/google.service';

type ITypedAddress = Record<'address1' | 'address2' | 'city' | 'state' | 'zip', string>;

/** What pages hand back to those who opened them. A page that is not in the list hands back nothing. */
export interface PageAnswers {
  /**
   * The card is optional even with OK, so its presence has to be checked apart from the status.
   */
  AddCardPage: { status: 'OK'; card?: IPaymentCard } | { status: 'CANCELLED' };
  AddOffer: ICreatedMenu;
  AddressesListPage: ISavedAddress;
  AddressPopoverPage: ISavedAddress['addressType'];
  /**
   * Two bare strings stand beside the objects: test for them before reading a status.
   */
  AddShippingAddressPage: AddressAnswer | 'DELETED' | 'SET_AS_DEFAULT';
  BusinessLoginPage: 'OK';
  CategoriesSelectionPage: ICategory[];
  ChangeShippingStatusPage: 'OK';
  CountryCodesModal: ICountry;
  CountrySelectionPage: { status: 'OK' | 'CANCELLED'; country?: ICountry & { isSelected: true } };
  CreateDishPage: ICreatedMenu;
  CreditCardsPage: IPaymentCard | 'cash';
  CustomMenuPage: { status: 'OK'; data: IHostOffer };
  /**
   * Both forms have data, as hours in one and slots in the other; isDeliverable or deliveryHours
   * tells them apart.
   */
  DeliveryTimeSelectorPage: DeliveryHours | MenuTimings;
  ForgotPasswordPage: { status: 'CANCELLED' } | { status: 'OK'; email: string };
  KitchenCustomNamePage: string;
  KitchenSettingsPage: 'CANCELLED';
  MenuslotPopoverPage: 'EDIT' | 'REMOVE';
  /**
   * Null is an answer of its own, apart from the undefined of a page dismissed without a value.
   */
  MenuSlotsPage: IMenuSlot[] | null;
  ModifyKitchenProfilePage: { status: 'OK'; business: IBusiness } | { status: 'CANCELLED' };
  OffersFilterPage: { orderby: string; viewType: EViewBy | null };
  PayoutRequestPage: boolean;
  PhoneAuthenticationPage: 'OK' | 'CANCEL';
  PlacesFilterPage: { orderby: string };
  PopoverPage: number;
  ScheduleMenuPage: IRepostSchedule;
  SelectCurrencyPage: ICurrency;
  SelectCustAddressPage: IGeocodedAddress | 'CANCEL';
  SelectLocationPage: ICoordinates | 'CANCELLED';
  SelectMenuGuestGenderPage: string;
  SelectMenuItemsPage: IHostOffer[];
  SelectMenuStylePage: string;
  /**
   * Only the middle form has an action; the last is a place and its address, with no status to
   * test.
   */
  SetGeofencePage: 'CANCEL' | { action: 'OK'; distance: number } | (ICoordinates & ITypedAddress);
  ShippingAddressesPage: ISavedAddress;
  ShippingFiltersPage: IOrderFilter;
  SignupPage: string;
  SurveyModalPage: string;
  TryPage: number;
}

/** What becomes of a new address. */
export type AddressAnswer = { status: 'OK'; address: ISavedAddress } | { status: 'CANCEL' };

/** The hours in which a menu is delivered. */
interface DeliveryHours {
  data: IHourOption[];
  isDeliverable: boolean;
}

/** When a menu is served: one slot, and the hours in it. */
export interface MenuTimings {
  data: IMenuSlot[];
  deliveryHours: IHourOption[];
}
