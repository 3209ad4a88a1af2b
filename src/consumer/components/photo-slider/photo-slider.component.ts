import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  NgZone,
  type OnInit,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { PhotoDirective } from '../photo/photo.directive';
import type { IOfferMedia } from '../../interfaces/offer';

/** The photos of a dish side by side, one at a time, with a dot for each. */
@Component({
  selector: 'photo-slider',
  imports: [PhotoDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div #slides class="slides">
      @for (photo of photos(); track photo) {
        <button type="button" (click)="opened.emit()"><img [photo]="photo.mediaUrl" [alt]="label()" /></button>
      } @empty {
        @if (photos()) {
          <img alt="" [photo]="null" />
        } @else {
          <div class="placeholder"></div>
        }
      }
    </div>
    @if ((photos()?.length ?? 0) > 1) {
      <span class="dots" aria-hidden="true">
        @for (photo of photos(); track photo) {
          <i [class.on]="$index === shown()"></i>
        }
      </span>
    }
  `,
  styleUrl: './photo-slider.component.scss',
})
export class PhotoSlider implements OnInit {
  /** Undefined while they are still to come. */
  readonly photos = input.required<IOfferMedia[] | undefined>();
  /** What the photos show. */
  readonly label = input('');
  readonly opened = output();

  protected readonly shown = signal(0);

  private readonly slides = viewChild.required<ElementRef<HTMLElement>>('slides');
  private readonly zone = inject(NgZone);

  ngOnInit() {
    const slides = this.slides().nativeElement;
    // Of all the steps of a swipe only the one that changes the dots is worth a look at the page.
    this.zone.runOutsideAngular(() =>
      slides.addEventListener('scroll', () => {
        const index = Math.round(Math.abs(slides.scrollLeft) / slides.clientWidth); // negative from right to left
        this.shown.set(index);
      }),
    );
  }
}
