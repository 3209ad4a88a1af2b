import { Pipe, type PipeTransform } from '@angular/core';

/** Uncalled: the app's own icon for a name: "Pet Allowed" gives "gw-pet-allowed". */
@Pipe({ name: 'iconNameSet' })
export class IconNameSetPipe implements PipeTransform {
  transform(name: string): string {
    return `gw-${name.toLowerCase().replace(' ', '-')}`;
  }
}
