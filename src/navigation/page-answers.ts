import type { IBusiness } from '../consumer/interfaces/business';
import type { ICategory } from '../consumer/interfaces/category';
import type { EViewBy } from '../consumer/interfaces/enums';
import type { ICreatedMenu } from '../consumer/services/dialogs/openers';

/** What pages hand back to those who opened them. A page that is not in the list hands back nothing. */
export interface PageAnswers {
  AddCardPage: { status: string };
  AddOffer: ICreatedMenu;
  CategoriesSelectionPage: ICategory[];
  ModifyKitchenProfilePage: { status: string; business?: IBusiness };
  OffersFilterPage: { orderby: string; viewType: EViewBy | null };
  PhoneAuthenticationPage: string;
  PopoverPage: number;
  SignupPage: string;
  SurveyModalPage: string;
  TryPage: number;
}
