/*
 * Shows a text through the sanitizer pipe and, if it is long, a button that switches between the
 * cut and the whole text. The length decides whether there is a button, and that in turn decides
 * whether the text starts open.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SanitizerPipe } from '../../pipes/sanitizer.pipe';
import { SubStringPipe } from '../../pipes/sub-string.pipe';

/**
 * Compared with the raw content, so characters of the markup count too: 180 get no button, 181 do.
 */
const LIMIT = 180;

/** A text with markup, cut while it is long and not opened. */
@Component({
  selector: 'show-more-less',
  host: { dir: 'auto' },
  imports: [SanitizerPipe, SubStringPipe, TranslatePipe],
  template: `
    <span [innerHTML]="(showMore() ? content() : (content() | subString: [limit, 0])) | sanitizer"></span>
    @if (canToggle()) {
      <button type="button" class="link" [attr.aria-expanded]="showMore()" (click)="toggleView()">
        {{ (showMore() ? 'SHOW_LESS' : 'READ_MORE') | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      contain: paint; /* or the markup of a kitchen could lie over the whole page */
      margin-block-end: -10px;
      padding-block-end: 10px; /* what the button reaches below its line */
      white-space: pre-line;
    }
    button {
      min-block-size: var(--touch);
      margin: -10px var(--space-1);
      text-transform: lowercase;
    }
  `,
})
export class ShowMoreLessComponent {
  readonly content = input('');

  protected readonly limit = LIMIT;
  protected readonly canToggle = computed(() => this.content().length > LIMIT);
  /**
   * Short texts start open, long ones cut. The user's choice lasts until `canToggle` changes, so
   * one long text replaced by another stays open.
   */
  protected readonly showMore = linkedSignal(() => !this.canToggle());

  protected toggleView(): void {
    this.showMore.update((shown) => !shown);
  }
}
