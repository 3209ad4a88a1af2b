import { Pipe, type PipeTransform, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../base/texts';

/** Translates a key and fills one placeholder: [value, name of the placeholder]. */
@Pipe({ name: 'stringSupplant' })
export class StringSupplant implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(key: string, [value, name]: [string | number, string]): string {
    return supplant(this.translate.instant(key), { [name]: value });
  }
}
