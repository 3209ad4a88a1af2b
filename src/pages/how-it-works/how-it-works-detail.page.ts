import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { closePage } from '../../navigation/close-page';
import type { IVideo } from './videos';

@Component({
  selector: 'page-how-it-works-detail',
  imports: [IonContent, PageHead],
  template: `
    <header pageHead="HOW_IT_WORKS" (closed)="close()"></header>
    <ion-content>
      <div class="inset">
        <div class="picture">
          <video playsinline preload="auto" [src]="video.url" [controls]="!isLoading" (loadeddata)="isLoading = false">
            <track kind="captions" />
          </video>
          @if (isLoading) {
            <span class="spinner"></span>
          }
        </div>
        <h2 class="heading" dir="ltr">{{ video.caption }}</h2>
        <p class="prose" dir="ltr">{{ video.description }}</p>
      </div>
    </ion-content>
  `,
  styles: `
    .picture {
      position: relative;
      display: grid;
      place-items: center;
      inline-size: 100%;
      block-size: auto;
      aspect-ratio: 16 / 9;
      margin-block: var(--space-2) var(--space-5);
      background: var(--text);
      color: var(--surface);
    }
    video {
      position: absolute;
      inset: 0;
      inline-size: 100%;
      block-size: 100%;
    }
  `,
})
export class HowItWorksDetailPage {
  video!: IVideo;

  protected isLoading = true;
  protected readonly close = closePage();
}
