import { Pipe, type PipeTransform } from '@angular/core';

/** Uncalled: takes the emoji out of a text. */
@Pipe({ name: 'stringProcessor' })
export class StringProcessorPipe implements PipeTransform {
  transform(text: string | null | undefined, action?: string): string {
    if (!text) return '';
    return action === 'REMOVE_EMOJI' ? text.replace(/[\u{e000}-\u{f8ff}\u{1f300}-\u{1f5ff}]/gu, '') : text;
  }
}
