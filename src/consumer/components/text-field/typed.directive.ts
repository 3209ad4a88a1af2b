import { Directive, ElementRef, type OnChanges, inject, input } from '@angular/core';

/**
 * The text of a field whose page takes over each letter. Browsers hand out an e-mail or a number otherwise than it was
 * typed, such as without its blanks: to write that back, as `[value]` does, would move the cursor.
 */
@Directive({ selector: 'input[typed], textarea[typed]' })
export class TypedDirective implements OnChanges {
  readonly typed = input.required<string | null>();

  private readonly field = inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;

  ngOnChanges(): void {
    const text = this.typed() ?? '';
    if (this.field.value !== text) this.field.value = text;
  }
}
