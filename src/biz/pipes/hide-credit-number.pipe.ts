/*
 * Masks a card number except for its end.
 */
import { Pipe, type PipeTransform } from '@angular/core';

/** Uncalled: */
@Pipe({ name: 'hideCreditNumber' })
export class HideCreditNumber implements PipeTransform {
  transform<T extends string | null | undefined>(card: T): T | string {
    if (!card) return card;
    // "123456" becomes "******456"; up to four characters are kept whole.
    return card.length > 4 ? `******${card.slice(-3)}` : `**** **** **** ${card}`;
  }
}
