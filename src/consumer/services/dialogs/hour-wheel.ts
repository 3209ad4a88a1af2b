import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { WheelPicker } from '../../../platform/wheel-picker';
import type { IHourOption } from '../../interfaces/hour-option';

/** A wheel with the rows of an hour table. */
@Injectable({ providedIn: 'root' })
export class HourWheel {
  private readonly wheel = inject(WheelPicker);
  private readonly translate = inject(TranslateService);

  /** `title` is a key. undefined if the user cancels. */
  async choose(title: string, rows: readonly IHourOption[], preset?: IHourOption): Promise<IHourOption | undefined> {
    const choice = await this.wheel.show({
      title: this.translate.instant(title),
      columns: [rows.map(({ formattedTime }) => formattedTime)],
      presets: [preset?.formattedTime],
      cancelText: this.translate.instant('CANCEL'),
      selectText: this.translate.instant('SELECT'),
    });
    return choice && rows[choice[0].index];
  }
}
