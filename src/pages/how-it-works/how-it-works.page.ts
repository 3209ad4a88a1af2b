import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { closePage } from '../../navigation/close-page';
import { NavStack } from '../../navigation/nav-stack';
import { type IVideo, VIDEOS } from './videos';

/** Uncalled: lists the videos for hosts. */
@Component({
  selector: 'page-how-it-works',
  imports: [IonContent, IonIcon, PageHead],
  template: `
    <header pageHead="HOW_IT_WORKS" (closed)="close()"></header>
    <ion-content>
      <div class="inset rows">
        @for (video of videos; track video.id) {
          <button type="button" class="row" (click)="open(video)">
            <span class="row-text">{{ video.caption }}</span>
            <ion-icon name="chevron-forward-outline" class="chevron" flipRtl aria-hidden="true" />
          </button>
        }
      </div>
    </ion-content>
  `,
})
export class HowItWorksPage {
  protected readonly videos = VIDEOS;
  protected readonly close = closePage();
  private readonly stack = inject(NavStack);

  protected open(video: IVideo): void {
    void this.stack.push('HowItWorksDetailPage', { video });
  }
}
