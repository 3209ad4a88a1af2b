import { Component, ElementRef, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import type { IAlert } from '../../consumer/interfaces/alert';
import { SanitizerPipe } from '../../consumer/pipes/sanitizer.pipe';
import { closePage } from '../../navigation/close-page';

/** The whole text of an alert that leads nowhere else. */
@Component({
  selector: 'page-alert-detail',
  imports: [IonContent, PageHead, SanitizerPipe],
  template: `
    <header pageHead="DETAILS" (closed)="close()"></header>
    <ion-content>
      <div class="inset prose" dir="auto" [innerHTML]="alert.message | sanitizer"></div>
    </ion-content>
  `,
})
export class AlertDetailPage {
  /** Or the push that came with it. */
  alert: Partial<Pick<IAlert, 'message'>> = {};

  protected readonly close = closePage();

  constructor() {
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A picture that can't be had leaves its words, if it has any. The event doesn't bubble.
    const replace = ({ target }: Event) => target instanceof HTMLImageElement && target.replaceWith(target.alt);
    page.addEventListener('error', replace, true);
  }
}
