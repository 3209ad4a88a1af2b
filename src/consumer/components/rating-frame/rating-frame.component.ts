/*
 * Frames a rating page with a title, a way out, a button to finish, and the page's own content
 * below. It keeps no state: the page passes in how far loading and sending are, and hears of the
 * two buttons through `closed` and `done`.
 */
import { Component, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { BusyDirective } from '../busy/busy.directive';
import { PageHead } from '../page-head/page-head.component';

/** What surrounds the question for stars: its head, and the wait for what is to be rated. */
@Component({
  selector: 'rating-frame',
  imports: [BusyDirective, IonContent, PageHead, TranslatePipe],
  template: `
    <header [pageHead]="heading()" exit="CLOSE" (closed)="closed.emit()">
      <button type="button" class="button plain" [busy]="isSending()" (click)="done.emit()">
        {{ 'DONE' | translate }}
      </button>
    </header>
    <ion-content>
      @if (isRequesting()) {
        <span class="spinner" role="status" [attr.aria-label]="'LOADING' | translate"></span>
      } @else if (hasFailed()) {
        <div class="empty-state compact">
          <p>{{ 'GENERAL_ERROR' | translate }}</p>
        </div>
      }
      <ng-content />
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    .spinner {
      display: block;
      margin: 30vh auto 0;
    }
  `,
})
export class RatingFrame {
  /** A key. */
  readonly heading = input.required<string>();
  /**
   * Goes before `hasFailed`: with both set, only the spinner shows. The projected content stays in
   * place in either case, so a page that wants it gone must leave it out itself.
   */
  readonly isRequesting = input.required<boolean>();
  readonly hasFailed = input.required<boolean>();
  /**
   * Marks only the button to finish as busy; the one to close is not tied to it.
   */
  readonly isSending = input.required<boolean>();
  readonly closed = output();
  readonly done = output();
}
