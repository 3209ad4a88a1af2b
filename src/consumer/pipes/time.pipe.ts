import { Injectable, Pipe, type PipeTransform, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ManipulateType } from 'dayjs/esm';
import { type Dayjs, dayjs, formatDate, fromServer } from '../../base/dates';

const HOUR_ALONE = /^hh? A$/;

interface TimeOptions {
  add?: { value: number; unit: ManipulateType };
}

/** Writes a time in the device's time zone, in a format of dayjs or as "fromNow". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'time' })
export class TimePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  /**
   * @param isUtc the value is a time of the server; must be false for the readings below
   * @param isUnix the value holds seconds since 1970
   * @param isMilitary the value is an hour of today, "0930"
   * @param inputFormat how the value is written: "HH" for an hour of today
   */
  transform(
    value: string | number | Date | null | undefined,
    format: string | undefined,
    isUtc = true,
    isUnix = false,
    isMilitary = false,
    inputFormat = '',
    options?: TimeOptions,
    showMidnight = false,
    showToday = false,
    addMinutes = 0,
  ): string {
    if (!value || !format) return 'Invalid DateTime or Format';
    if (isUnix) return formatDate(dayjs.unix(parseInt(String(value).replace(/[a-z/()]/gi, ''))), format);

    let time: Dayjs;
    if (isUtc) time = fromServer(value);
    else if (isMilitary || inputFormat) time = dayjs(String(value), isMilitary ? 'HHmm' : inputFormat);
    else time = dayjs(value);

    if (options?.add) time = time.add(options.add.value, options.add.unit);
    if (addMinutes) time = time.add(addMinutes, 'minute');
    // Some servings are stored as ending a minute before the hour. The last hour to choose is 11 PM, also where they end
    // with the day.
    else if (HOUR_ALONE.test(format) && time.hour() < 23) time = time.add(1, 'minute');
    if (format === 'fromNow') return time.isValid() ? time.fromNow() : formatDate(time, format);
    const day = showToday ? this.nameOfDay(time) : undefined;
    if (day) return day;
    if (!showToday && showMidnight && time.hour() === 0) return 'Midnight';
    return formatDate(time, format);
  }

  private nameOfDay(time: Dayjs): string | undefined {
    const today = dayjs();
    if (time.isSame(today, 'day')) return this.translate.instant('Today');
    if (time.isSame(today.add(1, 'day'), 'day')) return 'Tomorrow';
    if (time.isSame(today.subtract(1, 'day'), 'day')) return 'Yesterday';
    return undefined;
  }
}
