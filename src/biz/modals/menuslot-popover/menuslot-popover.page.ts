import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';

/** What can be done with a time slot. */
@Component({
  selector: 'page-menuslot-popover',
  imports: [TranslatePipe],
  template: `
    <div class="rows">
      <button type="button" class="row" (click)="close('EDIT')">{{ 'EDIT' | translate }}</button>
      <button type="button" class="row" (click)="close('REMOVE')">{{ 'DELETE' | translate }}</button>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class MenuslotPopoverPage {
  protected readonly close = closePage<PageAnswer<'MenuslotPopoverPage'>>();
}
