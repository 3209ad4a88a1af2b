import { Pipe, type PipeTransform } from '@angular/core';

/** Uncalled: cuts a text so that it fits the limit with its "...": [limit, start, whether to end it so]. */
@Pipe({ name: 'substring' })
export class SubStringPipe implements PipeTransform {
  transform<T extends string | null | undefined>(
    text: T,
    [limit = 0, start = 0, ellipsis = true]: [number?, number?, boolean?] = [],
    removeDecimal = false,
  ): T | string {
    if (!text) return text;
    if (limit && text.length > limit) return text.trim().substring(start, limit - 2) + (ellipsis ? '...' : '');
    return removeDecimal ? text.split('.')[0] : text;
  }
}
