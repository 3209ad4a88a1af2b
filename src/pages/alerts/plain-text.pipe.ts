import { Pipe, type PipeTransform, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

const ENDS_LINE = /<(?:br|\/(?:p|div|li|h[1-6]))\b/gi;

/** The words of a text with markup, on one line. */
@Pipe({ name: 'plainText' })
export class PlainTextPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string): string {
    // Without it the words of scripts and styles would be among them.
    const clean = this.sanitizer.sanitize(SecurityContext.HTML, markup) ?? '';
    const { body } = new DOMParser().parseFromString(clean.replace(ENDS_LINE, ' $&'), 'text/html');
    return body.textContent.replace(/\s+/g, ' ').trim();
  }
}
