/*
 * Draws a Google map around the given position and marks it with either a pin or two circles. Each
 * change of the inputs goes through `ngOnChanges` to `loadMap`, which waits for the Maps library,
 * makes the map once and reuses it afterwards. The rough display also has to wait for the map's
 * projection, so it finishes later than `loadMap`. `isGone` and a second look at `action` keep
 * such late work from drawing on a map that is closed or now shows the pin.
 */
import {
  Component,
  type ElementRef,
  NgZone,
  type OnChanges,
  type OnDestroy,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Modals } from '../../../navigation/modals';
import {
  type GoogleMap,
  type LatLng,
  type MapCircle,
  type MapMarker,
  type MapProjection,
  mapsLibrary,
} from '../../../platform/maps-script';
import { Directions } from '../../services/device/directions';
import { Maps } from '../../services/device/maps';
import { SpinnerButtonComponent } from '../spinner-button/spinner-button.component';
import { dropPin } from './drop-pin';

const ZOOM = 14;
/**
 * Both circles get the same centre, so the inner 400 metres lie under both fills and look stronger
 * than the ring out to 600.
 */
const CIRCLES = [
  { radius: 400, fillOpacity: 0.2 },
  { radius: 600, fillOpacity: 0.15 },
];

/** Where a kitchen is: exactly, with a pin, or only roughly, with circles around a point nearby. */
@Component({
  selector: 'google-map',
  imports: [SpinnerButtonComponent, TranslatePipe],
  templateUrl: './google-map.component.html',
  styleUrl: './google-map.component.scss',
})
export class GoogleMapComponent implements OnChanges, OnDestroy {
  readonly latitude = input(0);
  readonly longitude = input(0);
  readonly action = input<'SHOW_MISGUIDED_LOCATION' | 'SHOW_EXACT_LOCATION'>('SHOW_MISGUIDED_LOCATION');
  /** The map cannot be dragged. */
  readonly static = input(true);
  /** A tap opens the map on a page of its own. */
  readonly enableFullView = input(false);
  readonly showGetDirections = input(false);
  /** Name of the place for the navigation app. */
  readonly locationName = input('');

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly maps = inject(Maps);
  private readonly directions = inject(Directions);
  private readonly modals = inject(Modals);
  private readonly zone = inject(NgZone);
  private map?: GoogleMap;
  private circles: MapCircle[] = [];
  private marker?: MapMarker;
  /**
   * Set on destruction, because the library and the projection may arrive after the component has
   * gone.
   */
  private isGone = false;

  ngOnChanges() {
    // The map's own events change nothing that Angular draws.
    this.zone.runOutsideAngular(() => this.maps.checkGoogle(() => this.isGone || this.loadMap()));
  }

  ngOnDestroy() {
    this.isGone = true;
    // `mapsLibrary` is asked only if a map exists, which means that the library has been loaded.
    if (this.map) mapsLibrary().event.clearInstanceListeners(this.map);
  }

  /**
   * Opens the same coordinates on a page where the map can be dragged.
   */
  protected showFullView(): void {
    void this.modals.open('MapPage', {
      latitude: this.latitude(),
      longitude: this.longitude(),
      static: false,
      showMarker: true,
    });
  }

  protected getDirections(): Promise<void> {
    return this.directions.leadTo({ latitude: this.latitude(), longitude: this.longitude() }, this.locationName());
  }

  private get position() {
    return { lat: this.latitude(), lng: this.longitude() };
  }

  private loadMap(): void {
    const options = {
      center: this.position,
      zoom: ZOOM,
      disableDefaultUI: true,
      mapTypeControl: false,
      draggable: !this.static(),
      clickableIcons: false,
    };
    // Later input changes update the existing map, so its box never holds a second one.
    if (this.map) this.map.setOptions(options);
    else this.map = new (mapsLibrary().Map)(this.box().nativeElement, options);

    if (this.action() === 'SHOW_MISGUIDED_LOCATION') void this.showRoughly(this.map);
    if (this.action() === 'SHOW_EXACT_LOCATION') {
      // Takes away the circles of an earlier rough display, or the previous pin, before the new
      // pin drops.
      this.clear();
      this.marker = dropPin(this.map, this.position);
    }
  }

  private async showRoughly(map: GoogleMap): Promise<void> {
    const { lat, lng } = this.position;
    const position = new (mapsLibrary().LatLng)(lat, lng);
    // The shift is reckoned in pixels at the current zoom, which needs the projection; on a new
    // map this waits.
    const center = offsetCenter(position, await projectionOf(map), map.getZoom());
    // The page may have switched to the exact place meanwhile.
    if (this.isGone || this.action() !== 'SHOW_MISGUIDED_LOCATION') return;

    // Clearing comes after the wait, so when two runs overlap, the later one removes the circles
    // of the earlier one and only one pair remains.
    this.clear();
    // The Maps library takes a plain colour value, so the CSS variable is resolved first.
    const fillColor = getComputedStyle(this.box().nativeElement).getPropertyValue('--info');
    this.circles = CIRCLES.map(
      (circle) => new (mapsLibrary().Circle)({ ...circle, map, center, fillColor, strokeWeight: 0 }),
    );
    map.panTo(center);
    map.setZoom(ZOOM);
    map.setCenter(center);
  }

  private clear(): void {
    // `setMap(null)` takes a shape off the map; dropping the reference alone would leave it drawn.
    // `marker` may be undefined, hence the optional call.
    [...this.circles, this.marker].forEach((shape) => shape?.setMap(null));
    this.circles = [];
    this.marker = undefined;
  }
}

/** A map that was just made has no projection yet, and tells when it has. */
async function projectionOf(map: GoogleMap): Promise<MapProjection> {
  const ready = map.getProjection();
  if (ready) return ready;
  // Listens once, so no listener stays behind after the first projection.
  await new Promise<void>((resolve) => mapsLibrary().event.addListenerOnce(map, 'projection_changed', resolve));
  return map.getProjection()!;
}

/** A random point 20 to 30 pixels away in both directions: south-east or north-west. */
function offsetCenter(position: LatLng, projection: MapProjection, zoom: number): LatLng {
  const sign = Math.random() < 0.5 ? 1 : -1;
  // Projection points are in world units, and one unit covers 2 ** zoom pixels. At zoom 14 that is
  // 16384, so 24 pixels become about 0.0015 units. The sign is shared by both axes, while each
  // call draws its own distance.
  const offset = () => (sign * randomIntFromInterval(20, 30)) / 2 ** zoom;
  const { x, y } = projection.fromLatLngToPoint(position);
  return projection.fromPointToLatLng(new (mapsLibrary().Point)(x + offset(), y + offset()));
}

function randomIntFromInterval(min: number, max: number): number {
  // Both ends are included: for 20 and 30 the random part runs from 0 to 10.
  return min + Math.floor(Math.random() * (max - min + 1));
}
