/*
 * Shows the title, amount and date of one payment and leads on to the offer that was bought. The
 * payment comes from the opener; the offer is looked up on opening, and only if the payment's
 * description speaks of a purchase. Until the offer is there, its title is blank and the button to
 * it stays disabled.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { PageHead } from '../../components/page-head/page-head.component';
import { EPages } from '../../interfaces/enums';
import type { IOffer } from '../../interfaces/offer';
import type { ITransaction } from '../../interfaces/transaction';
import { AmountPipe } from '../../pipes/amount.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';

/** Uncalled: one payment, and the menu that it was for. */
@Component({
  selector: 'page-billing-detail',
  imports: [AmountPipe, IonContent, PageHead, TimePipe, TranslatePipe],
  template: `
    <header pageHead="BILLING_DETAIL" (closed)="close()"></header>
    <ion-content>
      <dl class="inset rows">
        <div class="row">
          <dt class="soft">{{ 'OFFER_TITLE' | translate }}</dt>
          <dd class="row-value set">
            <span dir="auto">{{ offer?.offerTitle }}</span>
          </dd>
        </div>
        <div class="row">
          <dt class="soft">{{ 'AMOUNT' | translate }}</dt>
          <dd class="row-value set">
            <span class="price">{{ transaction.amount | amount: details?.businessCurrency || 'USD' }}</span>
          </dd>
        </div>
        <div class="row">
          <dt class="soft">{{ 'DATE_OF_PURCHASE' | translate }}</dt>
          <dd class="row-value set">
            <bdi>{{ transaction.dateAdded | time: 'DD MMMM YY, h:mm a' }}</bdi>
          </dd>
        </div>
      </dl>
    </ion-content>
    <footer class="page-foot">
      <button type="button" class="button wide" [disabled]="!offer" (click)="openOfferDetail()">
        {{ 'OFFER_DETAILS' | translate }}
      </button>
    </footer>
  `,
})
export class BillingDetailPage implements OnInit {
  /**
   * Has to be set by the opener before the page initialises, since both the template and the
   * lookup read it without a check.
   */
  transaction!: ITransaction;

  protected offer?: IOffer;
  protected readonly close = closePage();
  private readonly stack = inject(NavStack);
  private readonly srvGW = inject(GullwingApiService);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    void this.loadOffer();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BILLING_DETAIL);
  }

  /**
   * The record may still be a text, which counts as no details here. A null passes the test,
   * because its type is 'object' too, so readers use optional access.
   */
  protected get details() {
    const { metaData } = this.transaction;
    return typeof metaData === 'object' ? metaData : undefined;
  }

  protected openOfferDetail(): void {
    void this.stack.push('OfferDetailPage', { offer: this.offer });
  }

  /**
   * A description with 'charged for purchasing' goes on to the lookup, unless it also contains
   * 'verification'. Each way out leaves the offer unset, without a message to the user.
   */
  private async loadOffer(): Promise<void> {
    const { description } = this.transaction;
    // The check of a card may name a purchase as well.
    if (description.includes('verification') || !description.includes('charged for purchasing')) return;
    // The id may be a number or a text, so it is made a text first: '42' and 42 both give 42.
    // Missing details give the text 'undefined', which parses to NaN.
    const id = parseInt(String(this.details?.offerId), 10);
    // Stops at NaN and at 0 alike, so no request goes out without a usable id.
    if (!id) return;
    const reply = await answerTo(this.srvGW.getOfferById(id));
    if (reply?.status === 'ok') this.offer = reply.data;
  }
}
