import { Injectable, inject } from '@angular/core';
import { photoFrom } from '../../platform/base64';
import { ImageLabels } from '../../platform/image-labels';

/** Search keys of a photo, in the form of a menu's `tags` and `tagsSoundX`. */
export interface ILabelKeys {
  /** What the photo shows, separated by commas. */
  labels: string;
  /** How those words sound. */
  soundxKey: string;
}

const GROUPS = { bfpv: '1', cgjkqsxz: '2', dt: '3', l: '4', mn: '5', r: '6' };

/** The digit of each letter that has one: letters of one group sound alike. */
const DIGITS = new Map(Object.entries(GROUPS).flatMap(([letters, digit]) => [...letters].map((it) => [it, digit])));

/** Search keys from words and photos. */
@Injectable({ providedIn: 'root' })
export class RecokgnizationProvider {
  private readonly imageLabels = inject(ImageLabels);

  /** The Soundex code of a word: "0000" if it has no letter from A to Z. All that has no digit separates equal ones. */
  soundex(word: string): string {
    const letters = [...word.toLowerCase()];
    const start = letters.findIndex((character) => this.isAlpha(character));
    if (start < 0) return '0000';

    const digits = letters.slice(start).map((character) => DIGITS.get(character) ?? '');
    const kept = digits.filter((digit, index) => index > 0 && digit !== digits[index - 1]);
    return `${letters[start].toUpperCase()}${kept.join('')}000`.slice(0, 4);
  }

  /** How the words of a dish's name sound, each sound once. */
  generateTitleSoundX(title: string): string {
    const codes = title.split(' ').map((word) => this.soundex(word));
    return [...new Set(codes)].join();
  }

  isAlpha(text: string): boolean {
    return /^[a-z]+$/i.test(text);
  }

  /** Uncalled: lets this app ask for labels, which fails before. */
  AnonLog(): Promise<void> {
    return this.imageLabels.logIn();
  }

  /** The image is a data URL that says PNG, whatever it holds. */
  async ProcessImage(image: string): Promise<ILabelKeys | 'ERROR'> {
    return image.startsWith('data:image/png;base64,') ? this.detectImage(photoFrom(image)) : 'ERROR';
  }

  async detectImage(picture: Blob): Promise<ILabelKeys | 'ERROR'> {
    try {
      const labels = await this.imageLabels.detect(picture);
      const words = labels.flatMap((label) => label.split(' '));
      return { labels: labels.join(), soundxKey: words.map((word) => this.soundex(word)).join() };
    } catch {
      return 'ERROR';
    }
  }
}
