/*
 * Lets one country be marked in a list and answers when the button in the footer is pressed. A tap
 * on a row just changes the selection; done() and close() are the two ways out, and both answer
 * with a status.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import type { ICountry } from '../../consumer/interfaces/country';
import { CountriesService } from '../../consumer/services/backend/countries.service';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/** Uncalled: lets the user choose a country, and hands it back. */
@Component({
  selector: 'page-country-selection',
  imports: [IonContent, PageHead, TranslatePipe],
  template: `
    <header pageHead="SELECT_COUNTRY" exit="CLOSE" (closed)="close()"></header>
    <ion-content>
      <div class="inset rows with-icons" dir="ltr" role="radiogroup" [attr.aria-label]="'SELECT_COUNTRY' | translate">
        @for (country of countries; track country.i) {
          <button
            type="button"
            class="row"
            role="radio"
            [attr.aria-checked]="country === selected"
            (click)="selected = country"
          >
            <i class="mark"></i>
            <span class="row-text one-line">{{ country.n }}</span>
            <span class="soft">+{{ country.d }}</span>
          </button>
        }
      </div>
    </ion-content>
    <footer class="page-foot">
      <button type="button" class="button wide" (click)="done()">{{ 'SELECT' | translate }}</button>
    </footer>
  `,
})
export class CountrySelectionPage {
  protected readonly countries = inject(CountriesService).get();
  /**
   * Has to be an object out of countries, because the template marks the row by identity.
   * Undefined until the first tap.
   */
  protected selected?: ICountry;

  private readonly dismiss = closePage<PageAnswer<'CountrySelectionPage'>>();

  protected close(): void {
    void this.dismiss({ status: 'CANCELLED' });
  }

  protected done(): void {
    // Spreads into a new object, so the entry in the countries list does not get isSelected. With
    // nothing selected, country is undefined and the status is still "OK".
    const country = this.selected && ({ ...this.selected, isSelected: true } as const);
    void this.dismiss({ status: 'OK', country });
  }
}
