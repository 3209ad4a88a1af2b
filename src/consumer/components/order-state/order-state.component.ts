/*
 * Shows the status of an order as an icon, a tone and a translated text. Look and text are both
 * computed from the status, so they change together. `forHost` switches the wording only; the icon
 * and tone are the same for both sides.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { ReservationStatus } from '../../interfaces/enums';
import { hostStatusText } from '../../services/orders/host-order-texts';

/**
 * Without a `tone` the label keeps the plain `status` class, as for completed, cancelled and
 * expired orders.
 */
interface Look {
  icon: string;
  tone?: 'waiting' | 'going' | 'failed';
}

/**
 * The `Record` type demands an entry for each `ReservationStatus`, so a status added there doesn't
 * compile until it has a look here.
 */
const LOOKS: Record<ReservationStatus, Look> = {
  reserved: { icon: 'time', tone: 'waiting' },
  delivery: { icon: 'bicycle', tone: 'waiting' },
  confirmed: { icon: 'checkmark-circle', tone: 'going' },
  checked_in: { icon: 'qr-code', tone: 'going' },
  completed: { icon: 'checkmark-done' },
  auto_complete_after_no_check_in: { icon: 'checkmark-done' },
  delivered: { icon: 'bag-check' },
  cancelled: { icon: 'close-circle' },
  auto_cancel_reservation: { icon: 'close-circle' },
  expired: { icon: 'close-circle' },
  rejected: { icon: 'close-circle', tone: 'failed' },
  payment_cancelled: { icon: 'card', tone: 'failed' },
  disputed: { icon: 'alert-circle', tone: 'failed' },
};

/** Where an order stands in its life. */
@Component({
  selector: 'order-state',
  imports: [IonIcon, TranslatePipe],
  template: `
    <span [class]="'status ' + (look()?.tone ?? '')">
      @if (look(); as look) {
        <ion-icon aria-hidden="true" [name]="look.icon" />
      }
      {{ text() | translate }}
    </span>
  `,
  styles: ':host { display: contents }',
})
export class OrderStateComponent {
  /** `offerStatus` in the customer's records, `status` in the host's. */
  readonly status = input.required<ReservationStatus>();
  readonly forHost = input(false, { transform: booleanAttribute });

  /**
   * May be undefined at run time if a status outside the type arrives. The label then has no icon
   * and no tone, but still its text.
   */
  protected readonly look = computed<Look | undefined>(() => LOOKS[this.status()]);
  /**
   * Gives a key, not the text: `reserved` becomes `RESERVATION_STATUS_reserved` for the customer.
   * A new status therefore needs a translation under that key as well.
   */
  protected readonly text = computed(() =>
    this.forHost() ? hostStatusText(this.status()) : `RESERVATION_STATUS_${this.status()}`,
  );
}
