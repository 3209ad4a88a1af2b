import { Pipe, type PipeTransform } from '@angular/core';
import { cut } from '../../base/texts';

/** Cuts a text that is longer than the limit: [limit, start, whether to end it with "..."]. */
@Pipe({ name: 'subString' })
export class SubStringPipe implements PipeTransform {
  transform<T extends string | number | null | undefined>(
    value: T,
    [limit = 0, start = 0, ellipsis = true]: [number?, number?, boolean?] = [],
  ): T | string {
    if (!value) return value;
    const text = typeof value === 'number' ? `${value} ` : String(value);
    return text.length > limit ? cut(text.trim(), start, limit) + (ellipsis ? '...' : '') : text;
  }
}
