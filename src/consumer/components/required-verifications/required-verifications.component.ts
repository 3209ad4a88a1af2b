/*
 * Shows a button with the number of verification steps an account still lacks and a bar for the
 * share that is done, and emits when tapped. A change of input starts a short timer; when it ends,
 * the customer's record is read and the count set, which both the caption and the bar are drawn
 * from. At a count of zero nothing is drawn.
 */
import { Component, type OnChanges, type OnDestroy, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { IUser } from '../../interfaces/user';

const VERIFICATIONS = 4;

/** Uncalled: how many verifications of the account are still missing. */
@Component({
  selector: 'required-verifications',
  imports: [IonIcon, TranslatePipe],
  template: `
    @if (remainingVerificationCount) {
      <button type="button" (click)="onAction.emit(true)">
        <span class="line strong">
          {{ remainingVerificationCount }} {{ 'STEPS_LEFT' | translate }}
          <ion-icon name="gw-right-ol" flipRtl aria-hidden="true" />
        </span>
        <span class="progress"><i [style.--filled.%]="fill"></i></span>
      </button>
    }
  `,
  styles: `
    button {
      display: grid;
      gap: var(--space-2);
      inline-size: 100%;
      padding-block: var(--space-4);
      border-block: 1px solid var(--line);
    }
    .line {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
    i {
      transition: inline-size 600ms;
    }
  `,
})
export class RequiredVerificationsComponent implements OnChanges, OnDestroy {
  readonly customer = input.required<IUser>();
  /** Uncalled: counts again. The customer's record changes in place. */
  readonly changeDetect = input(false);
  readonly onAction = output<true>();

  /**
   * Full until the first count has run, so the button first shows 4 steps and an empty bar.
   */
  protected remainingVerificationCount = VERIFICATIONS;

  private recount?: ReturnType<typeof setTimeout>;

  /**
   * Width of the bar in percent: with 1 of 4 steps missing, (1 - 1 / 4) * 100 gives 75.
   */
  protected get fill(): number {
    return (1 - this.remainingVerificationCount / VERIFICATIONS) * 100;
  }

  /**
   * Runs for either input, so a flip of `changeDetect` recounts a record that kept its reference.
   * Changes less than 200 ms apart end in one count.
   */
  ngOnChanges() {
    clearTimeout(this.recount);
    this.recount = setTimeout(() => this.checkALlVerifications(), 200);
  }

  ngOnDestroy() {
    clearTimeout(this.recount);
  }

  /**
   * Needs `paymentCards.cards` to be there, even if empty. The list must have as many entries as
   * `VERIFICATIONS`, or the count could not reach zero. One card or several count as one step.
   */
  private checkALlVerifications(): void {
    const { isEmailVerified, isPhoneVerified, isGovernmentIdVerified, paymentCards } = this.customer();
    const done = [isEmailVerified, isPhoneVerified, paymentCards.cards.length > 0, isGovernmentIdVerified];
    this.remainingVerificationCount = VERIFICATIONS - done.filter(Boolean).length;
  }
}
