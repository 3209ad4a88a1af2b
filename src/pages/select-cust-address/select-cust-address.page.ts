/*
 * Centres a map on the user's position and answers with the address that geocoding finds for the
 * point under the pin. The steps run in order: position, Google script, map. The map signal keeps
 * the button disabled until the last of them is done. Both ways out use the same dismiss function,
 * one with an address, the other with 'CANCEL'.
 */
import {
  type AfterViewInit,
  Component,
  DestroyRef,
  type ElementRef,
  NgZone,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { centerOf, mapUnderPin } from '../../consumer/components/google-map/map-under-pin';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { GoogleService } from '../../consumer/services/device/google.service';
import { LocationService } from '../../consumer/services/device/location.service';
import { Maps } from '../../consumer/services/device/maps';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';
import type { GoogleMap } from '../../platform/maps-script';

const ZOOM = 13;

/** Uncalled: hands back the address of the point under the pin, or nothing if there is none. */
@Component({
  selector: 'page-select-cust-address',
  imports: [BusyDirective, PageHead, TranslatePipe],
  template: `
    <header pageHead="DELIVERY_AREA" exit="CLOSE" (closed)="close()">
      <button type="button" class="button plain" [busy]="isAsking" [disabled]="!map()" (click)="continue()">
        {{ 'DONE' | translate }}
      </button>
    </header>
    <main class="map-stage">
      <div #box class="map"></div>
      <img class="map-pin" src="assets/pictures/location-pin.svg" alt="" />
    </main>
  `,
})
export class SelectCustAddressPage implements AfterViewInit {
  /** Callers pass these; the map starts where the user is. */
  isCustomerSelectLoc = false;
  location?: unknown;

  protected readonly map = signal<GoogleMap | undefined>(undefined);
  protected isAsking = false;

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly dismiss = closePage<PageAnswer<'SelectCustAddressPage'>>();
  private readonly maps = inject(Maps);
  private readonly srvLocation = inject(LocationService);
  private readonly srvGoogle = inject(GoogleService);
  private readonly zone = inject(NgZone);
  private readonly page = inject(DestroyRef);

  async ngAfterViewInit(): Promise<void> {
    // A failed measurement alone doesn't stop the map: the last known position takes its place.
    const position = await this.srvLocation.getCurrentLocation().catch(() => this.srvLocation.getLastLocation());
    const { latitude, longitude } = position.coords;
    const center = { lat: latitude ?? 0, lng: longitude ?? 0 };
    // Listeners and timers that the map sets up in here don't start Angular's change detection,
    // which dragging would otherwise do over and over.
    this.zone.runOutsideAngular(() =>
      this.maps.checkGoogle(() => {
        // The user may have closed the page while the position or the script was awaited; no map
        // is built then.
        if (!this.page.destroyed) this.map.set(mapUnderPin(this.box().nativeElement, center, ZOOM));
      }),
    );
  }

  protected close(): void {
    void this.dismiss('CANCEL');
  }

  protected async continue(): Promise<void> {
    this.isAsking = true;
    // The assertion holds because the button is disabled while there is no map.
    const { data } = await this.srvGoogle.geocode(centerOf(this.map()!));
    await this.dismiss(data ?? undefined);
  }
}
