/*
 * Runs the card form, or shows a saved card with its actions when `isEditing` is set. On saving,
 * the typed fields pass `refusalOf`, become plain details through `detailsOf`, and go to
 * `NewCard`, which gets the token and tells the backend. The page closes with `OK` only after
 * success and with `CANCELLED` when the user backs out; after a failure it stays open with the
 * input kept. The same host-or-customer choice decides both the list that is searched and the one
 * that the card joins.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import type { PageAnswer } from '../../../navigation/pages';
import { CardRefusal } from '../../../platform/card-tokens';
import { PageHead } from '../../components/page-head/page-head.component';
import { refuseField } from '../../components/refuse-field';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { CardActions } from '../../services/account/card-actions';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { AlertService, isYes } from '../../services/dialogs/alert.service';
import { ToastService } from '../../services/dialogs/toast.service';
import { UserService } from '../../services/state/user.service';
import { detailsOf, refusalOf, withShortYear } from './card-form';
import { NewCard } from './new-card';

const DIGIT = /\d/;
const GROUP = [DIGIT, DIGIT, DIGIT, DIGIT];

/**
 * Takes a new card: its number goes to the card processor alone, whose token the backend gets. It becomes the default of
 * the customer's account, or of the host's in host mode and where a kitchen takes cash. Shows a saved card, too.
 */
@Component({
  selector: 'page-add-card',
  imports: [IonContent, IonIcon, MaskitoDirective, PageHead, TextFieldComponent, TranslatePipe],
  templateUrl: './add-card.page.html',
  styleUrl: './add-card.page.scss',
  providers: [NewCard],
})
export class AddCardPage implements OnInit {
  isForCashOnDelivery = false;
  /** Shows `card` instead of the form. */
  isEditing = false;
  /**
   * Must be given whenever `isEditing` is true: `setAsDefault` and `delete` read it without a
   * check.
   */
  card?: IPaymentCard;

  protected readonly form = { name: '', number: '', expiry: '', cvc: '' };
  /**
   * Four groups of four, so "4242424242424242" shows as "4242 4242 4242 4242". A shorter number
   * just ends early; `refusalOf` accepts 14 digits or more.
   */
  protected readonly numberMask: MaskitoOptions = { mask: [...GROUP, ' ', ...GROUP, ' ', ...GROUP, ' ', ...GROUP] };
  /**
   * The year is shortened both in the field's value and in the incoming text, before the mask cuts
   * it: "12/2030" becomes "12/30" and then "12 / 30".
   */
  protected readonly expiryMask: MaskitoOptions = {
    mask: [DIGIT, DIGIT, ' ', '/', ' ', DIGIT, DIGIT],
    preprocessors: [
      ({ elementState, data }) => ({
        elementState: { ...elementState, value: withShortYear(elementState.value) },
        data: withShortYear(data),
      }),
    ],
  };

  /** The field draws its input a moment later. */
  protected readonly inputOf = async (field: HTMLElement) => {
    await Promise.resolve();
    return field.querySelector('input')!;
  };

  /**
   * Keeps a second tap from starting another request while one is open.
   */
  private isSaving = false;
  private readonly dismiss = closePage<PageAnswer<'AddCardPage'>>();
  private readonly refuse = refuseField();
  /**
   * Provided by this component, so the token it remembers lives as long as the page: saving the
   * same details again after a lost answer sends the same token, not a second one.
   */
  private readonly newCard = inject(NewCard);
  private readonly cardActions = inject(CardActions);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    this.ga.trackView('AddCardPage');
  }

  /**
   * Worked out anew at each read, so it follows the current mode; taking cash counts as the host's
   * case even outside host mode.
   */
  protected get isForHost(): boolean {
    return this.isForCashOnDelivery || this.srvUser.get().isHostModeOn;
  }

  protected async close(): Promise<void> {
    if (this.isForCashOnDelivery) {
      // Leaving without a card has a consequence here, so anything but a yes keeps the page open.
      const question = this.srvAlert.confirmAlert('IF_YOU_GO_BACK_YOU_CASHON_DELIVERY_DISABLE');
      if (!(await isYes(question))) return;
    }
    await this.dismiss({ status: 'CANCELLED' });
  }

  protected async save(): Promise<void> {
    if (this.isSaving) return;
    // Written back to the form, so a name of blanks becomes empty in the field too.
    this.form.name = this.form.name.trim();
    const refusal = refusalOf(this.form);
    if (refusal) {
      this.refuse(refusal.field);
      this.srvToast.show({ message: refusal.message, duration: 4000 }, true);
      return;
    }
    // Also picks the way to the server: `bizCards` goes through the host's billing, `cards`
    // through the customer's API.
    const list = this.isForHost ? 'bizCards' : 'cards';
    const details = detailsOf(this.form);
    // Compares the last four digits with the list in memory. `add` looks again once the list is
    // complete and then returns a card it finds instead of sending.
    if (this.newCard.isKnown(list, details)) return this.srvAlert.tell('CARD_ALREADY_EXISTS');

    // Set only after the checks, so that a refused form can be corrected and saved at once.
    this.isSaving = true;
    this.srvLoader.showLoading();
    // Turns each failure into undefined, so the loader and the flag below are reset either way.
    // Only a `CardRefusal` with a text of its own shows that text; lost answers and other errors
    // get the general one.
    const card = await this.newCard.add(list, details).catch((error) => {
      this.srvAlert.tell(error instanceof CardRefusal && error.message ? error.message : 'GENERAL_ERROR');
      return undefined;
    });
    this.srvLoader.hideLoading();
    this.isSaving = false;
    if (card) await this.dismiss({ status: 'OK', card });
  }

  protected async setAsDefault(): Promise<void> {
    // Closes only if the change went through; otherwise the card stays on show.
    if (await this.cardActions.setAsDefault(this.card!)) await this.dismiss({ status: 'OK' });
  }

  protected async delete(): Promise<void> {
    // Turned down before any request: another card has to become the default first.
    if (this.card!.isDefault) return this.srvAlert.tell('CARD_DEFAULT_DELETE_ERROR');
    if ((await this.cardActions.delete(this.card!)) === 'OK') await this.dismiss({ status: 'OK' });
  }
}
