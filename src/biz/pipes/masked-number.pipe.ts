/*
 * Strips a phone number to its digits and groups them by their count.
 */
import { Injectable, Pipe, type PipeTransform } from '@angular/core';

/** Uncalled: lays out phone numbers of ten to twelve digits: "(1) 503-555-0142". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'maskNumberMaker' })
export class MaskedNumber implements PipeTransform {
  transform<T extends string | number | null | undefined>(phone: T): T | string {
    const digits = String(phone ?? '').replace(/\D/g, '');
    if (digits.length === 10) return digits.replace(/(\d{3})(\d{3})(\d{4})/, '($1) $2-$3');
    // The last ten digits are fixed groups and the rest leads: "441234567890" becomes "(44)
    // 123-456-7890". Other lengths return the input untouched.
    if (digits.length > 10 && digits.length < 13) return digits.replace(/(\d+)(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3-$4');
    return phone;
  }
}
