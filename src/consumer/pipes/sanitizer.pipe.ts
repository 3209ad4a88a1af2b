import { Pipe, type PipeTransform, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/**
 * Prepares a text with markup for innerHTML: formatting stays, scripts, handlers and unsafe links go. Links open beside
 * the app, not in its place.
 */
@Pipe({ name: 'sanitizer' })
export class SanitizerPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string | null | undefined): string {
    const clean = this.sanitizer.sanitize(SecurityContext.HTML, markup ?? '') ?? '';
    return clean.replace(/<(a|area) /g, '<$1 target="_blank" ');
  }
}
