/*
 * Strips whitespace and hyphens, then cuts the digits by position, with no check of how many there
 * are.
 */
import { Pipe, type PipeTransform } from '@angular/core';

/** Uncalled: lays out a phone number: "(000) 000-0000" with or without a country code. */
@Pipe({ name: 'formatNumber' })
export class FormatNumberPipe implements PipeTransform {
  transform(phone: string | null | undefined, format?: string): string | null {
    if (phone == null) return null;
    const digits = phone.replace(/[\s-]/g, '');

    if (format === '000 (000) 000-0000') {
      return `${digits.slice(0, 3)} (${digits.slice(3, 6)}) ${digits.slice(6, 9)}-${digits.slice(9, 13)}`;
    }
    // Counted from the end, so a country code of one to three digits stays out alike: 15551234567
    // leaves 5551234567.
    const local = digits.slice(-10);
    const laidOut = `(${local.slice(0, 3)}) ${local.slice(3, 6)}-${local.slice(6)}`;
    return format === '(000) 000-0000' ? laidOut : `${digits.slice(0, -10)}  ${laidOut}`;
  }
}
