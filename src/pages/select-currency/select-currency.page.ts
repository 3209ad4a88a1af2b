/*
 * Shows the currencies that the opener passes in and closes with the one tapped last. A tap marks
 * the row in the opener's own objects and remembers it for closing.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import type { ICurrency } from '../../consumer/interfaces/currency';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/** Uncalled: picks one of the caller's currencies and marks it there. Hands back nothing if none was tapped. */
@Component({
  selector: 'page-select-currency',
  imports: [IonContent, PageHead, TranslatePipe],
  templateUrl: './select-currency.page.html',
})
export class SelectCurrencyPage {
  currencies: ICurrency[] = [];

  protected readonly close = closePage<PageAnswer<'SelectCurrencyPage'>>();
  /**
   * Set by a tap alone: a row that arrives already marked leaves this undefined.
   */
  private selectedCurrency?: ICurrency;

  protected selectCat(currency: ICurrency): void {
    // Compared by identity, and a mark on another row is cleared in the same pass.
    for (const row of this.currencies) row.isSelected = row === currency;
    this.selectedCurrency = currency;
  }

  protected done(): void {
    void this.close(this.selectedCurrency);
  }
}
