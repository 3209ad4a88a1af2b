/*
 * Loads a completed order and sends the customer's stars and comment for its kitchen. Both ways
 * out, closing and a successful sending, end in leave(), which notes the order before the page is
 * dismissed. A refused rating keeps the page open with the input intact, so it can be sent again.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { HostToastService } from '../../../biz/providers/host-toast.service';
import { closePage } from '../../../navigation/close-page';
import { PhotoDirective } from '../../components/photo/photo.directive';
import { RatingFrame } from '../../components/rating-frame/rating-frame.component';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import type { ICustOrderItem, IOrder } from '../../interfaces/order';
import { StringManipulatePipe } from '../../pipes/string-manipulate.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { keyboardMode } from '../../services/device/keyboard-mode';
import { SoftKeyboard } from '../../services/device/soft-keyboard';
import { OrderSignals } from '../../services/orders/order-signals';
import { Markers } from '../../services/state/markers';

/** Asks once for stars and a comment for the kitchen of a completed order. */
@Component({
  selector: 'page-rate-a-kitchen',
  imports: [IonIcon, PhotoDirective, RatingFrame, StringManipulatePipe, TextFieldComponent, TimePipe, TranslatePipe],
  templateUrl: './rate-a-kitchen.page.html',
  styleUrl: './rate-a-kitchen.page.scss',
})
export class RateAKitchenPage implements OnInit {
  /**
   * Set by the opener; ngOnInit() already needs it to load the order.
   */
  orderId!: number;

  protected readonly stars = [1, 2, 3, 4, 5];
  /**
   * Holds the input until it is sent; a rating of 0 means that rate() hasn't been called yet.
   */
  protected readonly kitchen = { rating: 0, comments: '' };
  protected order?: IOrder;
  protected items: ICustOrderItem[] = [];
  protected isRequesting = true;
  protected isSending = false;
  /**
   * The helper is declared below the class. That works because this initialiser runs when a page
   * is created, long after the module has been evaluated.
   */
  protected readonly commentLabel = commentLabel(inject(TranslateService));

  private readonly dismiss = closePage();
  private readonly srvGW = inject(GullwingApiService);
  private readonly signals = inject(OrderSignals);
  private readonly srvToast = inject(HostToastService);
  private readonly markers = inject(Markers);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('body', { bar: false });
  }

  ngOnInit() {
    this.ga.trackView('RateAKitchenPage');
    void this.loadOrder();
  }

  protected rate(stars: number): void {
    this.kitchen.rating = stars;
  }

  protected async close(): Promise<void> {
    // The keyboard is closed first, so it doesn't stay open over the page underneath.
    await this.keyboard.closeKeyboard();
    await this.leave();
  }

  protected async continue(): Promise<void> {
    const { order, orderId } = this;
    // Without a loaded order there is no businessKey to send the rating to, so continuing is the
    // same as closing.
    if (!order) return this.close();
    this.isSending = true;
    await this.keyboard.closeKeyboard();
    const { rating, comments } = this.kitchen;
    const feedback = { rating, comments, orderId, isAnonymous: false };
    const reply = await answerTo(this.srvGW.rateBusiness(order.businessKey, feedback));
    // Lowered before the reply is judged, so that after an error the customer can try again.
    this.isSending = false;
    if (reply?.status !== 'ok') return this.srvToast.say('GENERAL_ERROR');
    // Reached only when the server has accepted the rating.
    this.signals.savelastRatingIDToFirebase(orderId, '-RATE-A-KITCHEN');
    // leave() instead of close(), as the keyboard has already been closed above.
    await this.leave();
  }

  /** The order is not asked about again on this device. */
  private async leave(): Promise<void> {
    // This also runs when the customer closes without rating. The page doesn't wait for the note
    // to be stored.
    void this.markers.saveLastCompletedOrder(this.orderId);
    await this.dismiss();
  }

  private async loadOrder(): Promise<void> {
    const reply = await answerTo(this.srvGW.getOrderDetail(this.orderId));
    // Waiting ends on failure too; the order then stays undefined and the items empty.
    this.isRequesting = false;
    if (reply?.status !== 'ok') return;
    this.order = reply.data.order;
    this.items = reply.data.items;
  }
}

/**
 * With the texts 'Write a comment' and 'optional' this gives 'Write a comment (optional)'.
 * instant() looks the texts up synchronously, so the translations have to be loaded by then.
 */
const commentLabel = (texts: TranslateService) => `${texts.instant('WRITE_A_COMMENT')} (${texts.instant('OPTIONAL')})`;
