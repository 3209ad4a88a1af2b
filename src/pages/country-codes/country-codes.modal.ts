/*
 * Lists the countries with their dial codes and closes with the one that is tapped. The rows come
 * from CountriesService once, when the modal is made, and a tap goes straight to the close
 * function, with no selection kept in between. The button in the header calls the same function
 * without a country.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { CountriesService } from '../../consumer/services/backend/countries.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/** Hands back the country whose dial code goes in front of a phone number. */
@Component({
  selector: 'page-country-codes',
  imports: [IonContent, PageHead],
  template: `
    <header pageHead="SELECT_COUNTRY" exit="CLOSE" (closed)="close()"></header>
    <ion-content>
      <div class="inset rows" dir="ltr">
        @for (country of countries; track country.i) {
          <button type="button" class="row" (click)="close(country)">
            <span class="row-text">{{ country.n }}</span>
            <span class="soft">(+{{ country.d }})</span>
          </button>
        }
      </div>
    </ion-content>
  `,
})
export class CountryCodesModal {
  protected readonly countries = inject(CountriesService).get();
  /**
   * The type argument ties the answer to what the opener of this modal expects; no argument means
   * nothing was chosen.
   */
  protected readonly close = closePage<PageAnswer<'CountryCodesModal'>>();
  private readonly ga = inject(GoogleAnalyticsService);

  ionViewDidEnter() {
    this.ga.trackView('CountryCodesModal');
  }
}
