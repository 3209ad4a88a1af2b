import { Injectable } from '@angular/core';

const GROUPS = { bfpv: '1', cgjkqsxz: '2', dt: '3', l: '4', mn: '5', r: '6' };

/** The digit of each letter that has one: letters of one group sound alike. */
const DIGITS = new Map(Object.entries(GROUPS).flatMap(([letters, digit]) => [...letters].map((it) => [it, digit])));

/** Search keys from words. */
@Injectable({ providedIn: 'root' })
export class RecokgnizationProvider {
  /** The Soundex code of a word: "0000" if it has no letter from A to Z. All that has no digit separates equal ones. */
  soundex(word: string): string {
    const letters = [...word.toLowerCase()];
    const start = letters.findIndex((character) => this.isAlpha(character));
    if (start < 0) return '0000';

    const digits = letters.slice(start).map((character) => DIGITS.get(character) ?? '');
    const kept = digits.filter((digit, index) => index > 0 && digit !== digits[index - 1]);
    return `${letters[start].toUpperCase()}${kept.join('')}000`.slice(0, 4);
  }

  isAlpha(text: string): boolean {
    return /^[a-z]+$/i.test(text);
  }
}
