import { Pipe, type PipeTransform } from '@angular/core';
import { metersBetween } from '../../base/distance';
import { webStorage } from '../../platform/web-storage';

/** Uncalled: the metres from a point, "latitude,longitude", to the position kept in local storage. */
@Pipe({ name: 'convertLatLngToDistance' })
export class ConvertLatLngToDistance implements PipeTransform {
  transform(point: string): number | undefined {
    const position = webStorage.getItem('position');
    if (!position) return undefined;
    const [latitude, longitude] = point.split(',').map(Number);
    return metersBetween({ latitude, longitude }, JSON.parse(position).coords);
  }
}
