/*
 * Fetches the confirmed guests of one offer when the page starts and keeps them for the template.
 * There is one request and no retry; a later change of the offer loads nothing new.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import { PortraitComponent } from '../../../consumer/components/photo/portrait.component';
import { RatingStarsComponent } from '../../../consumer/components/rating-stars/rating-stars.component';
import type { IConfirmedCustomer } from '../../../consumer/interfaces/customer';
import type { IOffer } from '../../../consumer/interfaces/offer';
import { TimePipe } from '../../../consumer/pipes/time.pipe';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../../consumer/services/backend/gullwing-api.service';
import { closePage } from '../../../navigation/close-page';

/** Uncalled: the guests who were confirmed for a menu. */
@Component({
  selector: 'page-guest-list',
  imports: [IonContent, PageHead, PortraitComponent, RatingStarsComponent, TimePipe, TranslatePipe],
  templateUrl: './guest-list.page.html',
})
export class GuestListPage implements OnInit {
  /**
   * The opener must set it before ngOnInit, which reads its id without a check.
   */
  offer!: Pick<IOffer, 'id' | 'businessName' | 'dineInStart'>;

  protected confirmedCustomers: IConfirmedCustomer[] = [];
  protected readonly close = closePage();
  private readonly srvGW = inject(GullwingApiService);

  async ngOnInit(): Promise<void> {
    const reply = await answerTo(this.srvGW.getConfirmedCustomers(this.offer.id));
    // No reply and a refusal are treated alike: the list stays empty and no message is given from
    // here.
    if (reply?.status === 'ok') this.confirmedCustomers = reply.data;
  }

  /**
   * Pads to two digits: 4 becomes "04", while 12 stays "12".
   */
  protected concatZero(seats: number): string {
    return String(seats).padStart(2, '0');
  }
}
