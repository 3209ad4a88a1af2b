import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** The head of a page: the way out, the title, and what the page puts at the end. */
@Component({
  selector: 'header[pageHead]',
  imports: [IonIcon, TranslatePipe],
  template: `
    @let isBack = exit() === 'BACK';
    <button type="button" class="icon-button" [attr.aria-label]="exit() | translate" (click)="closed.emit()">
      <ion-icon aria-hidden="true" [name]="isBack ? 'gw-back' : 'gw-close'" [flipRtl]="isBack" />
    </button>
    <h1 class="strong one-line">{{ pageHead() | translate }}</h1>
    <ng-content><span></span></ng-content>
  `,
  host: { class: 'page-head three' },
})
export class PageHead {
  /** Key of the title. */
  readonly pageHead = input.required<string>();
  readonly exit = input<'BACK' | 'CLOSE'>('BACK');
  readonly closed = output();
}
