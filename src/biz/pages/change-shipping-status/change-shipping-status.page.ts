/*
 * Lets the host confirm a status for an order, with a comment, and sends it. The status is settled
 * when the page opens: a cancellation if the opener asked for one, else the order's own.
 * Confirming goes through mayCancel for a cancellation and then through updateStatus, which closes
 * the page with 'OK' on success.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import { SpinnerButtonComponent } from '../../../consumer/components/spinner-button/spinner-button.component';
import { TextFieldComponent } from '../../../consumer/components/text-field/text-field.component';
import { OrderStatus } from '../../../consumer/interfaces/enums';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { ShipStatus } from '../../../consumer/services/orders/ship-status';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';

/** Besides "pending". The kitchen's other steps have no name here. */
const NAMED = ['confirmed', 'checked_in', 'completed', 'cancelled', 'payment_cancelled'];

/** Uncalled: sends the status of an order, or its cancellation, with a comment of the host. */
@Component({
  selector: 'page-change-shipping-status',
  imports: [IonContent, PageHead, SpinnerButtonComponent, TextFieldComponent, TranslatePipe],
  templateUrl: './change-shipping-status.page.html',
})
export class ChangeShippingStatusPage implements OnInit {
  orderDetail!: IHostOrder;
  /** Whatever it is: the order is to be cancelled. */
  preSelect?: unknown;

  protected history = { comments: '', shipStatus: OrderStatus.PENDING as OrderStatus, notify: true };
  protected isRequesting = false;
  protected readonly close = closePage<PageAnswer<'ChangeShippingStatusPage'>>();

  private readonly shipStatus = inject(ShipStatus);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);

  ngOnInit() {
    // A truthy preSelect is enough, so 'CANCEL' leads to the cancelled status without being
    // compared. An order without a status counts as pending.
    this.history.shipStatus = this.preSelect
      ? OrderStatus.CANCELLED
      : this.orderDetail.shipStatus || OrderStatus.PENDING;
  }

  /**
   * Gives a translation key: 'confirmed' becomes 'RESERVATION_STATUS_confirmed', and a step such
   * as 'preparing', which is not in NAMED, gives an empty text.
   */
  protected get statusText(): string {
    const { shipStatus } = this.history;
    if (shipStatus === OrderStatus.PENDING) return 'RESERVATION_STATUS_reserved';
    return NAMED.includes(shipStatus) ? `RESERVATION_STATUS_${shipStatus}` : '';
  }

  protected async confirmChangeStatus(): Promise<void> {
    if (this.history.shipStatus === OrderStatus.CANCELLED && !(await this.mayCancel())) return;
    await this.updateStatus();
  }

  private async mayCancel(): Promise<boolean> {
    // A comment of mere spaces counts as none. The reason is demanded before the question, so the
    // host is not asked to confirm what cannot be sent yet.
    if (!this.history.comments.trim()) {
      this.srvAlert.tell('PROVIDE_CANCEL_ORDER_REASON');
      return false;
    }
    const isPaid = this.orderDetail.paymentMethod === 'credit_card';
    const question = isPaid ? 'CANCEL_ORDER_CONFIRMATION_WITH_REFUND' : 'CANCEL_ORDER_CONFIRMATION';
    return isYes(this.srvAlert.confirmAlert(question));
  }

  private async updateStatus(): Promise<void> {
    const { orderId, customerId, offerId } = this.orderDetail;
    const { shipStatus, comments, notify } = this.history;
    this.isRequesting = true;
    const change = { orderId, customerId, offerId, shipStatus, comments, notify };
    // Both outcomes become a boolean, so a failed request also reaches the line that ends the busy
    // state.
    const isChanged = await this.shipStatus.change(this.orderDetail, change).then(
      () => true,
      () => false,
    );
    this.isRequesting = false;
    // After a failure the page stays open with the comment still in place, and the host can try
    // again.
    if (isChanged) await this.close('OK');
    else this.srvToast.say('UPDATE_ORDER_STATUS_ERROR');
  }
}
