import { Pipe, type PipeTransform } from '@angular/core';
import { SanitizerPipe } from '../../consumer/pipes/sanitizer.pipe';

/** Uncalled: */
@Pipe({ name: 'sanitizeHtml' })
export class SanitizeHtmlPipe extends SanitizerPipe implements PipeTransform {}
