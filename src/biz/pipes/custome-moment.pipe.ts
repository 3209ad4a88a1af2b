/*
 * Formats a time, read either through `fromServer` or by dayjs directly.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { dayjs, fromServer } from '../../base/dates';

/** Uncalled: writes a time in a format of dayjs. */
@Pipe({ name: 'customeMoment' })
export class CustomeMoment implements PipeTransform {
  transform<T extends string | number | Date | null | undefined>(
    value: T,
    format?: string,
    convertTolocal = false,
  ): string | T {
    // Without a format the value comes back unchanged, in its own type.
    if (value == null || !format) return value;
    const time = convertTolocal ? fromServer(value) : dayjs(value);
    // An unreadable time gives an empty text.
    return time.isValid() ? time.format(format) : '';
  }
}
