/*
 * Writes a time relative to now, or as a date on request.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { dayjs, formatDate, fromServer } from '../../base/dates';

/** Uncalled: writes how long ago something was, or its date. */
@Pipe({ name: 'fromNow' })
export class FromNow implements PipeTransform {
  transform<T extends string | number | Date | null | undefined>(value: T, showDate?: unknown): string | T {
    if (value == null) return value;
    // Any truthy `showDate` skips the relative wording, however recent the time is.
    if (showDate) return formatDate(dayjs(value), 'MMM Do YY');
    const time = fromServer(value);
    return time.isValid() ? time.fromNow() : formatDate(time, 'll');
  }
}
