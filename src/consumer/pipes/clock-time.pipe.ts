import { Pipe, type PipeTransform, inject } from '@angular/core';
import { TimePipe } from './time.pipe';

const HOUR_AND_MINUTE = /^\d{4}$/;

/** Uncalled: writes a time of day that a record keeps as "14" or "0930". */
@Pipe({ name: 'clockTime' })
export class ClockTimePipe implements PipeTransform {
  private readonly time = inject(TimePipe);

  transform(text: string | null | undefined, format: string): string {
    return this.time.transform(text, format, false, false, HOUR_AND_MINUTE.test(text ?? ''), 'HH');
  }
}
