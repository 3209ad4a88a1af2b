import { Pipe, type PipeTransform, inject } from '@angular/core';
import { TimePipe } from './time.pipe';

/** Writes the day of a time of the server: "Today", "Tomorrow", "Yesterday", or its date. Not pure: days pass. */
@Pipe({ name: 'day', pure: false })
export class DayPipe implements PipeTransform {
  private readonly time = inject(TimePipe);

  transform(time: string | null | undefined, dateFormat: string): string {
    return this.time.transform(time, dateFormat, true, false, false, '', undefined, false, true);
  }
}
