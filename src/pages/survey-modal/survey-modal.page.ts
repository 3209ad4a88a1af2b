/*
 * Offers three reasons, worded for hosts or for customers depending on the mode the user is in,
 * and closes with the chosen one. Closing without submitting answers with nothing, which lets the
 * opener tell the two apart.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

const OF_CUSTOMERS = ['SURVET_CUS_1', 'SURVET_CUS_2', 'SURVET_CUS_3'];
const OF_HOSTS = ['SURVET_HOST_1', 'SURVET_HOST_2', 'SURVET_HOST_3'];

/** Asks why an order was not completed. */
@Component({
  selector: 'page-survey-modal',
  imports: [IonContent, PageHead, TranslatePipe],
  templateUrl: './survey-modal.page.html',
})
export class SurveyModalPage {
  /**
   * Decided once, when the page is created.
   */
  protected readonly reasons = inject(UserService).get().isHostModeOn ? OF_HOSTS : OF_CUSTOMERS;
  /**
   * Must stay below reasons, which it reads. The third reason is preselected, so submitting
   * without a tap still gives an answer.
   */
  protected chosen = this.reasons[2];

  private readonly dismiss = closePage<PageAnswer<'SurveyModalPage'>>();
  private readonly translate = inject(TranslateService);

  constructor() {
    inject(GoogleAnalyticsService).trackView('SurveyModalPage');
  }

  protected close(): void {
    void this.dismiss();
  }

  protected submit(): void {
    // The opener gets the text in the current language, not the key.
    void this.dismiss(this.translate.instant(this.chosen));
  }
}
