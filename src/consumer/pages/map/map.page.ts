/*
 * Draws a full-screen map around the given coordinates and asks for the user's own position at the
 * same time. The two run independently: the map does not wait for the position, and a refused
 * position does not stop the map.
 */
import { type AfterViewInit, Component, type ElementRef, NgZone, inject, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import type { Point } from '../../../base/distance';
import { closePage } from '../../../navigation/close-page';
import { mapsLibrary } from '../../../platform/maps-script';
import { dropPin } from '../../components/google-map/drop-pin';
import { GeolocationPipe } from '../../pipes/geolocation.pipe';
import { LocationService } from '../../services/device/location.service';
import { Maps } from '../../services/device/maps';

/** A place on a map that fills the screen, and how far it is. */
@Component({
  selector: 'page-map',
  imports: [GeolocationPipe, IonIcon, TranslatePipe],
  templateUrl: './map.page.html',
  styleUrl: './map.page.scss',
})
export class MapPage implements AfterViewInit {
  latitude = 0;
  longitude = 0;
  static = false;
  showMarker = false;

  protected userLocation?: Point;
  protected readonly close = closePage();

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly srvLocation = inject(LocationService);
  private readonly maps = inject(Maps);
  private readonly zone = inject(NgZone);

  /**
   * The map needs the box element, which the required view query provides from this hook on.
   */
  ngAfterViewInit() {
    this.srvLocation.getCurrentLocation().then(
      ({ coords }) => (this.userLocation = coords),
      () => undefined, // the distance stays hidden
    );
    // Events of the map then do not set off Angular's change detection. The position is requested
    // outside this call, so its result still updates the page.
    this.zone.runOutsideAngular(() => this.maps.checkGoogle(() => this.loadMap()));
  }

  private loadMap(): void {
    const center = { lat: this.latitude, lng: this.longitude };
    const map = new (mapsLibrary().Map)(this.box().nativeElement, {
      center,
      zoom: 15,
      disableDefaultUI: true,
      mapTypeControl: false,
      draggable: !this.static,
    });
    if (this.showMarker) dropPin(map, center);
  }
}
