/*
 * Shows one order to its host and carries out what the host decides about it. The opener's record
 * is kept as the same object throughout, so server answers merged into it show in the opener's
 * list as well. getOrdersDetail reads the order anew on entering the page and on resuming, while
 * the host's actions run through act, which counts them. That count lets getOrdersDetail drop an
 * answer that was asked for before the latest action.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { BusyDirective } from '../../../consumer/components/busy/busy.directive';
import { OrderDueComponent } from '../../../consumer/components/order-due/order-due.component';
import { OrderStateComponent } from '../../../consumer/components/order-state/order-state.component';
import { PortraitComponent } from '../../../consumer/components/photo/portrait.component';
import { RatingStarsComponent } from '../../../consumer/components/rating-stars/rating-stars.component';
import type { ReservationStatus } from '../../../consumer/interfaces/enums';
import type { IGuestReview } from '../../../consumer/interfaces/guest';
import type { IHostOrder, IHostOrderDetails, IShippingStep } from '../../../consumer/interfaces/order';
import { CurrencyMakerPipe } from '../../../consumer/pipes/currency-maker.pipe';
import { ToFixedPipe } from '../../../consumer/pipes/to-fixed.pipe';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { MessagesService } from '../../../consumer/services/chat/messages.service';
import { Directions } from '../../../consumer/services/device/directions';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { onResume } from '../../../consumer/services/device/on-resume';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { ShareService } from '../../../consumer/services/dialogs/share.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { HostGuests } from '../../../consumer/services/orders/host-guests';
import { HostOrderActions, isWaiting } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import { deliveryFee, linesOf, orderPrice } from '../../../consumer/services/orders/order-record';
import { ShipStatus } from '../../../consumer/services/orders/ship-status';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { UserService } from '../../../consumer/services/state/user.service';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Dialler } from '../../../platform/dialler';

/**
 * Once an order is in one of these, canReply no longer offers an answer to the instructions.
 */
const ENDED_WELL: ReservationStatus[] = ['completed', 'delivered', 'checked_in'];

/** An order as its host sees it: who ordered, what, and what to do next. */
@Component({
  selector: 'page-deliverable-order-detail',
  imports: [
    BusyDirective,
    CurrencyMakerPipe,
    IonContent,
    IonIcon,
    OrderDueComponent,
    OrderStateComponent,
    PortraitComponent,
    RatingStarsComponent,
    ToFixedPipe,
    TranslatePipe,
  ],
  templateUrl: './deliverable-order-detail.page.html',
  styleUrl: './deliverable-order-detail.page.scss',
})
export class DeliverableOrderDetailPage implements OnInit {
  /** The opener's own record: it changes with what happens here. */
  orderDetail?: IHostOrder;
  /** In its place: the server's reply about the order. */
  details?: { data: { item?: IHostOrderDetails } };

  /**
   * Set in ngOnInit, and the getters and actions below rely on it. It is the same object as
   * orderDetail when the opener gave one.
   */
  protected order!: IHostOrder;
  protected menuTitle = '';
  protected lstCustomerReviews: IGuestReview[] = [];
  /** What the kitchen has done, the latest step first. */
  protected history: IShippingStep[] = [];
  /** Only the guest shows. */
  protected isFolded = false;
  protected isFindingWay = false;
  protected readonly close = closePage();
  protected readonly deliveryFee = deliveryFee;

  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly actions = inject(HostOrderActions);
  private readonly hostOrders = inject(HostOrders);
  private readonly shipStatus = inject(ShipStatus);
  private readonly hostGuests = inject(HostGuests);
  private readonly srvMessages = inject(MessagesService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly srvShare = inject(ShareService);
  private readonly dialler = inject(Dialler);
  private readonly directions = inject(Directions);
  private readonly translate = inject(TranslateService);
  private readonly ga = inject(GoogleAnalyticsService);
  /**
   * Tells an answer that arrives after the page is gone from one that may still be merged.
   */
  private readonly destroyRef = inject(DestroyRef);
  /** What the host has done here, counted. */
  private steps = 0;
  /** An answer to the instructions that did not reach the server. */
  private unsentReply = '';

  constructor() {
    onResume(() => void this.getOrdersDetail());
  }

  ngOnInit() {
    this.ga.trackView('DeliverableOrderDetailPage');
    // One of the two inputs must be given, and orderDetail goes first. The record is not copied,
    // because the opener is to see the changes.
    this.order = this.orderDetail ?? this.details!.data.item!.order.order;
    // The first line of the order gives the title; an order without lines leaves it empty.
    this.menuTitle = linesOf(this.order)[0]?.offerTitle ?? '';
    void this.getCustomerReviews();
  }

  /**
   * This runs on each entry, so the order is also fresh after a return from the chat. The reviews
   * are read once, in ngOnInit.
   */
  ionViewWillEnter() {
    void this.getOrdersDetail();
  }

  protected get isDelivery(): boolean {
    return this.order.orderActionType === 'delivery';
  }

  /**
   * An order of 3 portions with a price of 30 gives 10.
   */
  protected get portionPrice(): number {
    return orderPrice(this.order) / this.order.deliveryQuantity;
  }

  /**
   * Parts that are missing or empty are left out together with their comma: '12 Main St' and
   * 'Portland' alone give "12 Main St, Portland".
   */
  protected get address(): string {
    const { shippingAddress1, shippingAddress2, shippingCity, shippingState } = this.order;
    return [shippingAddress1, shippingAddress2, shippingCity, shippingState].filter(Boolean).join(', ');
  }

  protected get isWaiting(): boolean {
    return isWaiting(this.order);
  }

  /**
   * A host who ordered from their own kitchen gets no chat, as it would be with themselves.
   */
  protected get canChat(): boolean {
    return this.order.status === 'confirmed' && this.order.customerId !== this.srvUser.get().id;
  }

  /**
   * One answer can be given: as soon as actionDescription holds a text, this turns false.
   */
  protected get canReply(): boolean {
    return !this.order.actionDescription && !ENDED_WELL.includes(this.order.status);
  }

  protected async requestAccepted(): Promise<void> {
    await this.act(() => this.actions.accept(this.order));
  }

  protected async requestCancelled(): Promise<void> {
    await this.act(() => this.actions.reject(this.order));
  }

  protected async delivered(): Promise<void> {
    await this.act(() => this.actions.markAsDelivered(this.order));
  }

  protected async replyToInstruction(): Promise<void> {
    // A dialog that ends in a rejection counts as no answer. The text that failed last time is
    // handed in again, so the host need not type it twice.
    const answer = await this.srvAlert.instructionReply(this.unsentReply).catch(() => undefined);
    if (!answer) return;
    // act passes on what sendReply returns. If it gives undefined, the reply counts as not taken.
    const isTaken = await this.act(() => this.sendReply(answer.reply));
    this.unsentReply = isTaken ? '' : answer.reply;
    if (!isTaken) this.srvToast.say('GENERIC_API_ERROR');
  }

  protected async getDirections(): Promise<void> {
    // The flag is up while the way is being looked for and goes down when leadTo has finished.
    this.isFindingWay = true;
    await this.directions.leadTo(this.order, `${this.order.firstName} ${this.order.lastName}`);
    this.isFindingWay = false;
  }

  protected startConvo(): void {
    void this.stack.push('OpenChatPage', this.srvMessages.conversationWithCustomer(this.order));
  }

  protected openPhoto(): void {
    void this.modals.open('GalleryViewPage', { photos: [{ mediaUrl: this.order.thumbUrl }] });
  }

  /** Uncalled: cancels the order, with a comment. */
  async changeStatus(): Promise<void> {
    // The other page merely checks that preSelect is truthy and then opens with the cancelled
    // status.
    await this.modals.open('ChangeShippingStatusPage', { orderDetail: this.order, preSelect: 'CANCEL' });
    // The history is read again whatever the host did there, without looking at the modal's
    // answer.
    await this.getOrderHistory();
  }

  async getOrderHistory(): Promise<void> {
    const request = this.hostOrders.getShippingHistory(this.order.orderId);
    const reply = await answerTo(request);
    // reverse works in place, so a copy is turned and the reply stays as it came. After a failed
    // request the old history remains.
    if (reply?.status === 'ok') this.history = [...reply.data].reverse();
  }

  /** Uncalled: */
  async changeOrderStatusToNext(): Promise<void> {
    const next = this.shipStatus.getNextOrderStatus(this.order, false);
    // Without a next step nothing is sent, and the count of steps stays as it is.
    if (!next) return;
    // The update and the new reading form one step. act counts it after both, so the reading
    // inside does not take its own answer for an outdated one.
    await this.act(async () => {
      await this.shipStatus.updateOrderStatus(this.order, next);
      await this.getOrdersDetail();
    });
  }

  /** Uncalled: */
  shareOrder(): void {
    const { firstName: name, description, shippingPhone, latitude, longitude } = this.order;
    // Two portions of Soup and one of Bread become "2 x Soup, 1 x Bread" once joined.
    const lines = linesOf(this.order).map(({ qty, offerTitle }) => `${qty} x ${offerTitle}`);
    const values = { name, address: this.address, orderItems: lines.join(', ') };
    const parts = [supplant(this.translate.instant('SHARE_KITCHEN_ORDER'), values)];
    // The notes and the phone number get a line each, and no empty line is left where one is
    // missing.
    if (description) parts.push(`Order Notes: ${description}`);
    if (shippingPhone) parts.push(shippingPhone);
    const map = `https://www.google.com/maps/dir/?api=1&map_action=map&destination=${latitude},${longitude}&zoom=18`;
    this.srvShare.canShareVia('more', parts.join('\n'), 'Order Details', '', map);
  }

  /** Uncalled: */
  dialNumber(): void {
    this.dialler.open(this.order.shippingPhone);
  }

  /** Uncalled: */
  toggleView(): void {
    this.isFolded = !this.isFolded;
  }

  /**
   * Tells whether the server has the text. A refusal is a plain no, and a reply of another kind a
   * yes. When no reply came at all, the order is read again and decides.
   */
  private async sendReply(text: string): Promise<boolean> {
    const reply = await answerTo(this.hostOrders.replyToInstructions(this.order, text));
    if (reply?.status === 'error') return false;
    if (reply) this.order.actionDescription = text;
    else await this.getOrdersDetail(); // the server may have it all the same
    // After a lost reply this compares with what the server returned: if 'Yes' was sent and
    // actionDescription is now 'Yes', it did arrive. If the reading fails too, the old value stays
    // and the result is false.
    return this.order.actionDescription === text;
  }

  private async getOrdersDetail(): Promise<void> {
    // The count at the moment of asking. If the host accepts the order while the request runs, it
    // goes from 0 to 1, the answer is dropped, and the order is asked for again with 1 as the new
    // start.
    const { steps } = this;
    const request = this.hostOrders.getKitchenOrderDetails(this.order.orderId);
    const reply = await answerTo(request);
    // The host may have moved the order on in the list since the page was closed.
    if (this.destroyRef.destroyed || reply?.status !== 'ok' || !reply.data.item) return;
    // What was sent before the host's last step would take it back on the screen.
    if (steps !== this.steps) return this.getOrdersDetail();
    const { history, order: details } = reply.data.item;
    this.actions.takeAnswer(details.order);
    // Merging keeps the object that the opener holds and those of its fields which the reply does
    // not mention. The items come beside the order in the reply and are put in last, so they win
    // over items within it.
    Object.assign(this.order, details.order, { items: details.items });
    // Sent after the merge, so that listeners get the record with its new values.
    this.srvShared.$HostOrderSeen.next(this.order);
    this.history = [...history].reverse();
  }

  private async getCustomerReviews(): Promise<void> {
    const reply = await answerTo(this.hostGuests.getReviews(this.order.customerKey));
    // Without a good reply the list stays as it was, at first empty, and the host is told nothing.
    if (reply?.status === 'ok') this.lstCustomerReviews = reply.data.items;
  }

  /**
   * The host's actions go through here, so that they are covered by the loader and counted alike.
   */
  private async act<T>(step: () => Promise<T>): Promise<T | undefined> {
    const result = await this.srvLoader.cover(step);
    // Counted once the step has succeeded; one that throws leaves the count alone. From here on,
    // answers to requests sent earlier are outdated.
    this.steps++;
    return result;
  }
}
