import { Component, type ElementRef, input, model, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

interface Slide {
  /** Key of a text that may have markup. */
  text: string;
  /** File in assets/pictures. */
  picture: string;
}

/** Uncalled: pictures with a sentence each, one at a time, and a dot for each. */
@Component({
  selector: 'slide-strip',
  imports: [TranslatePipe],
  template: `
    <div #strip class="slides" tabindex="0" (scroll)="slideChanged(strip)">
      @for (slide of slides(); track slide.text) {
        <section class="empty-state">
          <img [src]="'assets/pictures/' + slide.picture" alt="" />
          <p class="title" [innerHTML]="slide.text | translate"></p>
        </section>
      }
    </div>
    <p class="dots" aria-hidden="true">
      @for (slide of slides(); track slide.text) {
        <i [class.on]="$index === step()"></i>
      }
    </p>
  `,
  styleUrl: './slide-strip.component.scss',
})
export class SlideStripComponent {
  readonly slides = input.required<readonly Slide[]>();
  /** The position of the slide that shows. */
  readonly step = model(0);

  /** On its way to the next slide. */
  isSliding = false;

  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  slideToNext(): void {
    this.isSliding = true;
    setTimeout(() => (this.isSliding = false), 400);
    this.strip().nativeElement.children[this.step() + 1].scrollIntoView({ behavior: 'smooth', inline: 'start' });
  }

  protected slideChanged({ scrollLeft, clientWidth }: HTMLElement): void {
    this.step.set(Math.round(Math.abs(scrollLeft) / clientWidth)); // negative from right to left
  }
}
