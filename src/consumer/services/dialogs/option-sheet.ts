import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../../navigation/overlays';

export interface Option<Answer> {
  /** The key of its text. */
  text: string;
  icon: string;
  data: Answer;
  cssClass?: string;
  role?: 'destructive';
}

/** The sheet of what can be done with an entry of a list. */
@Injectable({ providedIn: 'root' })
export class OptionSheet {
  private readonly translate = inject(TranslateService);
  private readonly overlays = inject(Overlays);

  /** The promise stays open if the user taps beside the sheet. */
  choose<Answer extends string>(options: Option<Answer>[]): Promise<Answer | 'CANCEL'> {
    const close = { icon: 'gw-close', cssClass: 'gw-action-close', data: 'CANCEL' } as const;
    const sheet = this.overlays.actionSheet<Answer | 'CANCEL'>({
      cssClass: 'gw-action-sheet',
      buttons: [
        ...options.map((option) => ({ ...option, text: this.translate.instant(option.text) })),
        { ...close, role: 'cancel', htmlAttributes: { 'aria-label': this.translate.instant('CLOSE') } },
      ],
    });
    return new Promise((resolve, reject) => {
      sheet.then((answer) => answer && resolve(answer), reject);
    });
  }
}
