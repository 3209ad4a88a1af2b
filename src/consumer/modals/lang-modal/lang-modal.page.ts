/*
 * Offers the known languages, starting from the one that fits the user's present localization, and
 * hands the code of the chosen one to the service that restarts the app.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { LANGUAGES, languageFor } from '../../../languages/languages';
import { closePage } from '../../../navigation/close-page';
import { PageHead } from '../../components/page-head/page-head.component';
import { Restarts } from '../../services/account/restarts';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { UserService } from '../../services/state/user.service';

/** Starts the app anew in another language. */
@Component({
  selector: 'page-lang-modal',
  imports: [IonContent, PageHead, TranslatePipe],
  templateUrl: './lang-modal.page.html',
})
export class LangModalPage {
  protected readonly languages = LANGUAGES;
  /**
   * Read once, when the page is created; a later change of the user's localization doesn't move
   * the choice.
   */
  protected chosen = languageFor(inject(UserService).get().localization);

  protected readonly close = closePage();
  private readonly restarts = inject(Restarts);

  constructor() {
    inject(GoogleAnalyticsService).trackView('LangModalPage');
  }

  /**
   * Passes on the code alone, and doesn't wait for the change to finish.
   */
  protected done(): void {
    void this.restarts.changeLanguage(this.chosen.code);
  }
}
