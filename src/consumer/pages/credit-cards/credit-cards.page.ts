/*
 * Shows the saved cards and passes changes on to CardActions, which holds the real list. Entering
 * the page reloads that list, and showCards then takes fresh copies of it; the actions that change
 * cards call showCards again afterwards. The page can close with no answer, with the chosen
 * payment, or, in "SELECT" mode, with the default card.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Overlays } from '../../../navigation/overlays';
import type { PageAnswer } from '../../../navigation/pages';
import { PageHead } from '../../components/page-head/page-head.component';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { SubStringPipe } from '../../pipes/sub-string.pipe';
import { CardActions } from '../../services/account/card-actions';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { AlertService, isYes } from '../../services/dialogs/alert.service';

/** The saved cards of the current mode: to manage them, to pick one, or to choose how to pay. */
@Component({
  selector: 'page-credit-cards',
  imports: [IonContent, IonIcon, PageHead, SubStringPipe, TranslatePipe],
  templateUrl: './credit-cards.page.html',
  styleUrl: './credit-cards.page.scss',
})
export class CreditCardsPage implements OnInit {
  /** "SELECT": the page hands a choice back. */
  mode = '';
  /** Cash is a choice as well, if the kitchen takes it. */
  selectPaymentMethod = false;
  selectedPayment?: { descp: string; last4cardNum?: string | null };
  cashOnDeliveryActive = false;
  /** Callers pass these; they change nothing here. */
  preSelect?: unknown;
  selectedShipType?: unknown;

  /** Copies, so that marks stay on this page. */
  protected cards: IPaymentCard[] = [];
  /**
   * Set by the callback given to CardActions.delete and cleared when that call is over.
   */
  protected deletedId?: number;
  protected chosen?: IPaymentCard | 'cash';
  protected isLoadedOnce = false;
  protected hasFailed = false;

  private readonly dismiss = closePage<PageAnswer<'CreditCardsPage'>>();
  private readonly cardActions = inject(CardActions);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly overlays = inject(Overlays);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    // Cash needs no card list, so it is chosen before loading; showCards leaves it alone.
    if (this.selectedPayment?.descp === 'cash') this.chosen = 'cash';
  }

  async ionViewDidEnter(): Promise<void> {
    this.ga.trackView('CreditCardsPage');
    // Runs on each entry, so the cards are also fetched again on the way back from a page pushed
    // on top.
    await this.openList();
  }

  protected async openList(): Promise<void> {
    this.srvLoader.showLoading();
    await this.load();
    this.srvLoader.hideLoading();
  }

  protected close(): void {
    void this.dismiss();
  }

  protected done(): void {
    // With nothing chosen this answers undefined, just as close does.
    void this.dismiss(this.chosen);
  }

  protected async addCard(): Promise<void> {
    const answer = await this.modals.open('AddCardPage');
    this.showCards(); // a new card is known by now, also if the server took it without an answer
    // Reloads on top of the copy above, which shows at once what CardActions already knows.
    if (answer?.status === 'OK') await this.load();
  }

  /**
   * Asks before changing the default card. With a single card, or a tap on the card that is the
   * default already, there is nothing to change and the question is skipped. In "SELECT" mode the
   * tap also ends the page, unless the user said no or the change failed.
   */
  protected async makeDefault(card: IPaymentCard): Promise<void> {
    if (this.cards.length > 1 && !card.isDefault) {
      const question = supplant(this.translate.instant('DEFAULT_CARD_SETTELED'), { number: card.last4 });
      const isSure = await isYes(this.srvAlert.confirmAlert(question, true, { ContinueText: this.setAsDefault }));
      if (!isSure) return;
      const isDefault = await this.cardActions.setAsDefault(card);
      this.showCards(); // also after a refusal: the card may be gone
      if (!isDefault) return;
    }
    // Looks the card up again, because showCards has replaced the copies and the tapped object may
    // still carry its old mark.
    if (this.mode === 'SELECT') await this.dismiss(this.cards.find(({ isDefault }) => isDefault));
  }

  /**
   * The list is copied again just for "OK". With any other status the cards stay as they were and
   * the mark is taken off.
   */
  protected async delete(card: IPaymentCard): Promise<void> {
    const status = await this.cardActions.delete(card, () => (this.deletedId = card.id));
    if (status === 'OK') this.showCards();
    this.deletedId = undefined;
  }

  /** Uncalled: */
  async showOptions(card: IPaymentCard): Promise<void> {
    const text = (key: string): string => this.translate.instant(key);
    const choice = await this.overlays.actionSheet<'EDIT' | 'DELETE'>({
      buttons: [
        { text: text('EDIT'), data: 'EDIT' },
        { text: text('DELETE'), data: 'DELETE', role: 'destructive' },
        { text: text('CANCEL'), role: 'cancel' },
      ],
    });
    // An answer that is neither of the two, such as undefined, does nothing.
    if (choice === 'EDIT') await this.stack.push('AddCardPage', { isEditing: true, card });
    if (choice === 'DELETE') await this.delete(card);
  }

  private get setAsDefault(): string {
    return this.translate.instant('SET_AS_DEFAULT');
  }

  private async load(): Promise<void> {
    // A failed reload is noted, but the cards that CardActions still holds are shown all the same.
    this.hasFailed = !(await this.cardActions.reload());
    this.isLoadedOnce = true;
    this.showCards();
  }

  /**
   * Replaces the copies, so objects from an earlier call are no longer in the list. The chosen
   * card is therefore looked up again by its last four digits: with "4242" the first card ending
   * so is taken, and undefined if there is none. Cash, or a payment without digits, leaves the
   * choice untouched.
   */
  private showCards(): void {
    this.cards = structuredClone(this.cardActions.cards);
    const last4 = this.selectedPayment?.last4cardNum;
    if (this.chosen !== 'cash' && last4) this.chosen = this.cards.find((card) => card.last4 === last4);
  }
}
