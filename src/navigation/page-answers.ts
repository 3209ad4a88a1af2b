import type { IBusiness } from '../consumer/interfaces/business';
import type { ICategory } from '../consumer/interfaces/category';
import type { ICoordinates } from '../consumer/interfaces/coordinates';
import type { ICountry } from '../consumer/interfaces/country';
import type { EViewBy } from '../consumer/interfaces/enums';
import type { IPaymentCard } from '../consumer/interfaces/payment-card';
import type { ISavedAddress } from '../consumer/interfaces/shipping-address';
import type { IGeocodedAddress } from '../consumer/services/device/google.service';
import type { ICreatedMenu, IRepostSchedule } from '../consumer/interfaces/offer';

/** What pages hand back to those who opened them. A page that is not in the list hands back nothing. */
export interface PageAnswers {
  AddCardPage: { status: 'OK'; card?: IPaymentCard } | { status: 'CANCELLED' };
  AddOffer: ICreatedMenu;
  AddressesListPage: ISavedAddress;
  AddressPopoverPage: ISavedAddress['addressType'];
  AddShippingAddressPage: AddressAnswer | 'DELETED' | 'SET_AS_DEFAULT';
  BusinessLoginPage: 'OK';
  CategoriesSelectionPage: ICategory[];
  CountryCodesModal: ICountry;
  CreateDishPage: ICreatedMenu;
  CountrySelectionPage: { status: 'OK' | 'CANCELLED'; country?: ICountry & { isSelected: true } };
  CreditCardsPage: IPaymentCard | 'cash';
  ForgotPasswordPage: { status: 'CANCELLED' } | { status: 'OK'; email: string };
  ModifyKitchenProfilePage: { status: string; business?: IBusiness };
  OffersFilterPage: { orderby: string; viewType: EViewBy | null };
  PhoneAuthenticationPage: 'OK' | 'CANCEL';
  PlacesFilterPage: { orderby: string };
  PopoverPage: number;
  SelectCustAddressPage: IGeocodedAddress | 'CANCEL';
  SelectLocationPage: ICoordinates | 'CANCELLED';
  ShippingAddressesPage: ISavedAddress;
  ScheduleMenuPage: IRepostSchedule;
  SignupPage: string;
  SurveyModalPage: string;
  TryPage: number;
}

/** What becomes of a new address. */
export type AddressAnswer = { status: 'OK'; address: ISavedAddress } | { status: 'CANCEL' };
