/*
 * Offers to edit or remove a time slot and closes with the tapped choice, `EDIT` or `REMOVE`, as
 * its answer. It changes no slot itself: acting on the answer is up to the opener.
 */
import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';

/** What can be done with a time slot. */
@Component({
  selector: 'page-menuslot-popover',
  imports: [IonIcon, TranslatePipe],
  template: `
    <div class="inset rows with-icons">
      <button type="button" class="row" (click)="close('EDIT')">
        <ion-icon name="create-outline" aria-hidden="true" />{{ 'EDIT' | translate }}
      </button>
      <button type="button" class="row" (click)="close('REMOVE')">
        <ion-icon name="trash-outline" aria-hidden="true" />{{ 'DELETE' | translate }}
      </button>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class MenuslotPopoverPage {
  /**
   * The type argument ties the answer to what `PageAnswer` declares for this page, so a new choice
   * has to be added there too.
   */
  protected readonly close = closePage<PageAnswer<'MenuslotPopoverPage'>>();
}
