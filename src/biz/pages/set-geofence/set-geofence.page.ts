/*
 * Draws a map with a circle around a centre and works in two modes, told apart by
 * `isCustomerSelectLoc`. Without it the radius is the answer, and `done` closes the page with a
 * distance in kilometres. With it, step 1 takes the map's centre as the point and step 2 holds the
 * address form, which a lookup fills in the background; `done` then closes with both. Centre and
 * radius must be settled before `loadMap` runs, because it reads them once to build the map.
 */
import { Component, type ElementRef, NgZone, type OnDestroy, type OnInit, inject, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { dropPin } from '../../../consumer/components/google-map/drop-pin';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import { refuseField } from '../../../consumer/components/refuse-field';
import { TextFieldComponent } from '../../../consumer/components/text-field/text-field.component';
import type { ICoordinates } from '../../../consumer/interfaces/coordinates';
import { GoogleService } from '../../../consumer/services/device/google.service';
import { Maps } from '../../../consumer/services/device/maps';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { UserService } from '../../../consumer/services/state/user.service';
import { closePage } from '../../../navigation/close-page';
import { onBackKey } from '../../../navigation/on-back-key';
import type { PageAnswer } from '../../../navigation/pages';
import { type GoogleMap, type MapCircle, mapsLibrary } from '../../../platform/maps-script';

const ZOOM = 13;
const USUAL_RANGE = 3000;

/** How far a kitchen delivers, as a circle on the map. As a form it asks for a point and then for its address. */
@Component({
  selector: 'page-set-geofence',
  imports: [IonIcon, PageHead, TextFieldComponent, TranslatePipe],
  templateUrl: './set-geofence.page.html',
  styleUrl: './set-geofence.page.scss',
})
export class SetGeofencePage implements OnInit, OnDestroy {
  /** The kitchen; `location` goes before it. */
  latLng?: ICoordinates;
  location?: ICoordinates;
  /** Kilometres. */
  range?: number;
  /** Asks for a point and its address. */
  isCustomerSelectLoc = false;

  /**
   * Both bounds are in metres, like `circleRange`.
   */
  protected readonly shortest = 500;
  protected readonly farthest = 10_000;
  protected step: 1 | 2 = 1;
  /** Metres. */
  protected circleRange = USUAL_RANGE;
  protected readonly form = { address1: '', address2: '', city: '', state: '', zip: '' };

  private coords = { latitude: 0, longitude: 0 };
  private userSelectCoords = { latitude: 0, longitude: 0 };
  private map?: GoogleMap;
  private circle?: MapCircle;
  /**
   * Tells a map script that arrives late that the page has gone, so no map is built in it.
   */
  private isGone = false;
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly dismiss = closePage<PageAnswer<'SetGeofencePage'>>();
  private readonly refuse = refuseField();
  private readonly maps = inject(Maps);
  private readonly srvGoogle = inject(GoogleService);
  private readonly srvUser = inject(UserService);
  private readonly srvToast = inject(ToastService);
  private readonly zone = inject(NgZone);

  constructor() {
    onBackKey(() => this.slideBack());
  }

  ngOnInit() {
    const { latitude, longitude } = this.srvUser.get();
    // The first one present wins: `location`, `latLng`, then the user's own position, where a
    // missing coordinate counts as 0.
    this.coords = this.location ?? this.latLng ?? { latitude: latitude ?? 0, longitude: longitude ?? 0 };
    // Comes in kilometres and is kept in metres: 5 becomes 5000. A missing or zero range leaves
    // 3000.
    if (this.range) this.circleRange = this.range * 1000;
    // The map's own events change nothing that Angular draws.
    this.zone.runOutsideAngular(() => void this.maps.checkGoogle(() => this.isGone || this.loadMap()));
  }

  ngOnDestroy() {
    this.isGone = true;
    // The map is missing if the page closes before the script has loaded, and then there is
    // nothing to detach.
    if (this.map) mapsLibrary().event.clearInstanceListeners(this.map);
  }

  /** How much of the slider is filled. */
  protected get filled(): number {
    // At 3000 metres this is 2500 / 9500, so about 26 percent is filled. A range beyond the
    // bounds, such as 12000, is held at 100.
    const share = (this.circleRange - this.shortest) / (this.farthest - this.shortest);
    return Math.min(Math.max(share, 0), 1) * 100;
  }

  protected rangeChange(metres: number): void {
    this.circleRange = metres;
    // Before the map exists there is no circle yet; the radius is kept in `circleRange` and
    // `loadMap` starts from it.
    this.circle?.setRadius(metres);
  }

  protected cancel(): void {
    void this.dismiss('CANCEL');
  }

  protected done(): void {
    if (!this.isCustomerSelectLoc) void this.dismiss({ action: 'OK', distance: this.circleRange / 1000 });
    else if (this.step === 1) this.nextSlide();
    else if (this.validateForm()) void this.dismiss({ ...this.form, ...this.userSelectCoords });
  }

  /**
   * True means that a step back was made here; on step 1 nothing changes and the answer is false.
   */
  protected slideBack(): boolean {
    if (this.step === 1) return false;
    this.step = 1;
    return true;
  }

  private nextSlide(): void {
    if (!this.map) return;
    const center = this.map.getCenter();
    // A new object for each choice, which `geocode` relies on to recognise its own point.
    this.userSelectCoords = { latitude: center.lat(), longitude: center.lng() };
    this.step = 2;
    // Not waited for, so the form can be filled in while the lookup runs.
    void this.geocode();
  }

  private async geocode(): Promise<void> {
    const point = this.userSelectCoords;
    // Has to be a copy: compared with the live form itself, each field would look untouched and
    // typed text would be overwritten.
    const before = { ...this.form };
    const result = await this.srvGoogle.geocode(point).catch(() => undefined);
    // Compares the object, not its numbers: after going back and choosing again, the answer for
    // the earlier point is dropped. A failed lookup leaves the form as it is.
    if (result?.status !== 'OK' || this.userSelectCoords !== point) return;
    const { zipCode: zip, ...address } = result.data;
    const found = { ...address, zip };
    // What was typed meanwhile stays.
    for (const field of FIELDS) if (this.form[field] === before[field]) this.form[field] = found[field];
  }

  private validateForm(): boolean {
    // Checks in order and complains about the first blank field only; `address2` and `zip` may
    // stay empty.
    const { address1, city, state } = this.form;
    if (!address1.trim()) return this.complain('address1', 'ENTER_ADDRESS_ONE');
    if (!city.trim()) return this.complain('city', 'ENTER_CITY');
    return !!state.trim() || this.complain('state', 'ENTER_STATE');
  }

  private complain(field: string, message: string): false {
    this.refuse(field);
    this.srvToast.say(message);
    return false;
  }

  private loadMap(): void {
    const { Circle, Map, MapTypeId } = mapsLibrary();
    const center = { lat: this.coords.latitude, lng: this.coords.longitude };
    this.map = new Map(this.box().nativeElement, {
      center,
      zoom: ZOOM,
      disableDefaultUI: true,
      mapTypeControl: false,
      draggable: true,
      clickableIcons: false,
      mapTypeId: MapTypeId.ROADMAP,
    });
    // In the form mode the point is wherever the centre is when step 1 ends, so no pin is fixed at
    // the starting place.
    if (!this.isCustomerSelectLoc) dropPin(this.map, center);
    const color = getComputedStyle(this.box().nativeElement).getPropertyValue('--brand');
    this.circle = new Circle({
      map: this.map,
      center,
      radius: this.circleRange,
      fillColor: color,
      fillOpacity: 0.2,
      strokeColor: color,
      strokeOpacity: 0.5,
      strokeWeight: 2,
    });
  }
}

/**
 * May stand below the class because it is read only when `geocode` runs, after the module has been
 * evaluated.
 */
const FIELDS = ['address1', 'address2', 'city', 'state', 'zip'] as const;
