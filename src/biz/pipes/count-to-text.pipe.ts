import { Pipe, type PipeTransform } from '@angular/core';

/** Writes counts from a thousand on in thousands: "1.5K". */
@Pipe({ name: 'countToText' })
export class CountToText implements PipeTransform {
  transform<T extends number | null | undefined>(count: T): T | string {
    return count && count >= 1000 ? `${count / 1000}K` : count;
  }
}
