import { Pipe, type PipeTransform } from '@angular/core';
import { formatDate, fromServer } from '../../base/dates';

/** Says in English how far a time of the server lies from now: "5 minutes ago". Not pure: it changes by itself. */
@Pipe({ name: 'fromNow', pure: false })
export class FromNowPipe implements PipeTransform {
  transform<T extends string | number | Date | null | undefined>(value: T, options: string[] = []): string | T {
    if (value == null) return value;
    const time = fromServer(value);
    return options[0] === 'showDate' || !time.isValid() ? formatDate(time, 'll') : time.fromNow();
  }
}
