import { Pipe, type PipeTransform, inject } from '@angular/core';
import type { Point } from '../../base/distance';
import { GoogleService } from '../../consumer/services/device/google.service';
import { Network } from '../../platform/network';
import { AddressMaker, type AddressOfMenu } from './address-maker.pipe';

/** Uncalled: the address at a point, or that of the record where none can be had. Comes later: use it with `async`. */
@Pipe({ name: 'geoCode' })
export class GeoCode implements PipeTransform {
  private readonly srvGoogle = inject(GoogleService);
  private readonly network = inject(Network);
  private readonly addressMaker = new AddressMaker();

  async transform(point: Point | null | undefined, fallback?: AddressOfMenu | null): Promise<string> {
    const { latitude, longitude } = point ?? {};
    if (!latitude || !longitude || !this.network.online) return this.noGeoCode(fallback);
    const { data } = await this.srvGoogle.geocode({ latitude, longitude }).catch(() => ({ data: null }));
    return data ? this.addressMaker.transform(data) : this.noGeoCode(fallback);
  }

  noGeoCode(fallback?: AddressOfMenu | null): string {
    return this.addressMaker.transform(fallback);
  }
}
