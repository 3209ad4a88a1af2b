import { Pipe, type PipeTransform, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../base/texts';

/** Translates a key and fills its `{name}` placeholders from the first record of the list. */
@Pipe({ name: 'stringManipulate' })
export class StringManipulatePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(key: string, [values]: object[] = []): string {
    return supplant(this.translate.instant(key), values);
  }
}
