import type { IBusiness } from '../consumer/interfaces/business';
import type { ICategory } from '../consumer/interfaces/category';
import type { ICountry } from '../consumer/interfaces/country';
import type { EViewBy } from '../consumer/interfaces/enums';
import type { IPaymentCard } from '../consumer/interfaces/payment-card';
import type { ICreatedMenu } from '../consumer/services/dialogs/openers';

/** What pages hand back to those who opened them. A page that is not in the list hands back nothing. */
export interface PageAnswers {
  AddCardPage: { status: 'OK'; card?: IPaymentCard } | { status: 'CANCELLED' };
  AddOffer: ICreatedMenu;
  BusinessLoginPage: 'OK';
  CategoriesSelectionPage: ICategory[];
  CountryCodesModal: ICountry;
  CreditCardsPage: IPaymentCard | 'cash';
  ForgotPasswordPage: { status: 'CANCELLED' } | { status: 'OK'; email: string };
  ModifyKitchenProfilePage: { status: string; business?: IBusiness };
  OffersFilterPage: { orderby: string; viewType: EViewBy | null };
  PhoneAuthenticationPage: 'OK' | 'CANCEL';
  PlacesFilterPage: { orderby: string };
  PopoverPage: number;
  SignupPage: string;
  SurveyModalPage: string;
  TryPage: number;
}
