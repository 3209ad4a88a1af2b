/*
 * Builds two suggestions from the typed name, at each change of it, and closes the page with the
 * one that is selected. The template is to set the selection; nothing in the class changes it.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { capitalize } from '../../../base/texts';
import { TextFieldComponent } from '../../../consumer/components/text-field/text-field.component';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';

const optOne = "  's Family Dining Room";
const optTwo = " 's Home Dining Room";

/** Uncalled: makes two names for a dining room out of the host's own, and hands back the chosen one. */
@Component({
  selector: 'page-kitchen-custom-name',
  imports: [IonContent, IonIcon, TextFieldComponent, TranslatePipe],
  templateUrl: './kitchen-custom-name.page.html',
})
export class KitchenCustomNamePage {
  protected customName = '';
  protected kitchenNames = ['', ''];
  /**
   * An index into kitchenNames, so it must be 0 or 1.
   */
  protected selected = 0;

  protected readonly close = closePage<PageAnswer<'KitchenCustomNamePage'>>();

  protected nameChange(name: string): void {
    this.customName = name;
    // Both are rebuilt in the same order, so the selection keeps its meaning while the name
    // changes.
    this.kitchenNames = [optOne, optTwo].map((option) => capitalize(name) + option);
  }

  protected done(): void {
    void this.close(this.kitchenNames[this.selected]);
  }
}
