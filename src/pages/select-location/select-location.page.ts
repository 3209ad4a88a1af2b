/*
 * Lets the user choose a point by what lies at the centre of a map, and passes its coordinates on.
 * The map opens at the best point known at once; a search or a measured position then moves it
 * through moveTo. If the opener gave no point, a measurement starts by itself, after the
 * permission is settled. The chosen point either closes the page or travels to a next page pushed
 * onto the stack.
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
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { log } from '../../base/log';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { centerOf, mapUnderPin } from '../../consumer/components/google-map/map-under-pin';
import type { ICoordinates } from '../../consumer/interfaces/coordinates';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { LocationAccess } from '../../consumer/services/device/location-access';
import { LocationService } from '../../consumer/services/device/location.service';
import { Maps } from '../../consumer/services/device/maps';
import { PermissionChecks } from '../../consumer/services/device/permission-checks';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { NavStack } from '../../navigation/nav-stack';
import type { AddressAnswer } from '../../navigation/page-answers';
import type { PageAnswer } from '../../navigation/pages';
import { type GoogleMap, type LatLngLiteral, mapsLibrary } from '../../platform/maps-script';
import { Profile } from '../../platform/profile';

const ZOOM = 16;

/** Hands back the point under the pin, or opens the next page with it, above the map. */
@Component({
  selector: 'page-select-location',
  imports: [BusyDirective, IonIcon, TranslatePipe],
  templateUrl: './select-location.page.html',
})
export class SelectLocationPage implements AfterViewInit {
  /** Where the map starts; the point is always handed back then. */
  businessLoc?: ICoordinates;
  /** Where the map starts, instead of where the user is. */
  coords?: ICoordinates;
  /**
   * Counts only while businessLoc is unset; with the empty string the point goes back to the
   * opener.
   */
  openPageAfter: 'AddShippingAddressPage' | '' = '';
  openedAs: 'modal' | 'page' = 'modal';
  /** For the next page. */
  dismissCallback?: (answer: AddressAnswer) => void;

  /**
   * Undefined until the Google script is ready. selectLocation and toggleMapType assert that it is
   * set, so they may run only after that.
   */
  protected readonly map = signal<GoogleMap | undefined>(undefined);
  protected isSatellite = false;
  protected isLocating = false;

  /**
   * Assigned in ngAfterViewInit before the script is asked for, because loadMap reads it.
   */
  private center!: LatLngLiteral;
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly searchField = viewChild.required<ElementRef<HTMLInputElement>>('search');
  private readonly dismiss = closePage<PageAnswer<'SelectLocationPage'>>();
  private readonly stack = inject(NavStack);
  private readonly maps = inject(Maps);
  private readonly srvUser = inject(UserService);
  private readonly srvLocation = inject(LocationService);
  private readonly locationAccess = inject(LocationAccess);
  private readonly permissions = inject(PermissionChecks);
  private readonly srvAlert = inject(AlertService);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;
  private readonly zone = inject(NgZone);
  private readonly page = inject(DestroyRef);
  private readonly ga = inject(GoogleAnalyticsService);

  ngAfterViewInit() {
    this.ga.trackView('SelectLocationPage');
    // The first that is set wins: businessLoc, then coords, then the coordinates stored with the
    // user. A missing latitude or longitude becomes 0.
    const { latitude, longitude } = this.businessLoc ?? this.coords ?? this.srvUser.get();
    this.center = { lat: latitude ?? 0, lng: longitude ?? 0 };
    // The map's own events change nothing that Angular draws.
    this.zone.runOutsideAngular(() => this.maps.checkGoogle(() => this.page.destroyed || this.loadMap()));
    // A point given by the opener must not be replaced by the user's own position, so it is
    // measured only without one.
    if (!this.businessLoc && !this.coords) void this.getCurrentLocationAndLoad();
  }

  protected close(): void {
    void this.dismiss('CANCELLED');
  }

  protected async getCurrentLocationAndLoad(): Promise<void> {
    // After a refusal the map stays where it is.
    if (await this.mayLocate()) await this.setCurrentPosition();
  }

  protected toggleMapType(): void {
    // Read at the tap and not when the module loads, since the library is there only once its
    // script has run.
    const { ROADMAP, SATELLITE } = mapsLibrary().MapTypeId;
    this.isSatellite = !this.isSatellite;
    this.map()!.setMapTypeId(this.isSatellite ? SATELLITE : ROADMAP);
  }

  protected async selectLocation(): Promise<void> {
    const coords = centerOf(this.map()!);
    const { openedAs, dismissCallback } = this;
    if (this.openPageAfter && !this.businessLoc) {
      // The next page gets openedAs and dismissCallback unchanged, so that it can answer the first
      // opener itself. This page doesn't dismiss itself here.
      await this.stack.push(this.openPageAfter, { coords, openedAs, dismissCallback });
    } else {
      await this.dismiss(coords);
    }
  }

  private loadMap(): void {
    this.setSearchbar();
    this.map.set(mapUnderPin(this.box().nativeElement, this.center, ZOOM));
  }

  private setSearchbar(): void {
    // A code such as "SA" becomes "sa" and limits the suggestions to that country; without a code
    // they are not limited.
    const country = this.srvUser.get().countryIsoCode?.toLowerCase();
    const options = country ? { componentRestrictions: { country } } : {};
    const search = new (mapsLibrary().places.Autocomplete)(this.searchField().nativeElement, options);
    search.addListener('place_changed', () => {
      // Pressing Enter without choosing a suggestion yields a place without geometry, and the map
      // then stays put.
      const location = search.getPlace()?.geometry?.location;
      if (location) this.moveTo({ lat: location.lat(), lng: location.lng() });
    });
  }

  /** In a browser, the position itself asks for the permission. */
  private async mayLocate(): Promise<boolean> {
    if (this.isMobileWeb || this.permissions.hasLocationPermission()) return true;
    // The first time, the request is made directly. If it was made before, the user has to confirm
    // first, and a "no" ends here without asking again.
    if (this.srvUser.get().permissions.location.alreadyRequested) {
      if (!(await isYes(this.srvAlert.confirmAlert('NO_LOCATION_PERMISSION')))) return false;
    }
    await this.locationAccess.askLocationPermission(true);
    // The permission is read afresh, because the user may have refused it in the request just
    // made.
    return this.permissions.hasLocationPermission();
  }

  private async setCurrentPosition(): Promise<void> {
    // Failures are caught below, so the flag is taken back after a failed measurement as well.
    this.isLocating = true;
    try {
      const { latitude, longitude } = (await this.srvLocation.getCurrentLocation({}, true)).coords;
      // Tested against null because 0 is a real coordinate: latitude 0, on the equator, must still
      // move the map.
      if (latitude !== null && longitude !== null) this.moveTo({ lat: latitude, lng: longitude });
    } catch (failure) {
      log.Warn('The position cannot be measured', failure);
    }
    this.isLocating = false;
  }

  /** The position may be known before there is a map, which then starts there. */
  private moveTo(center: LatLngLiteral): void {
    this.center = center;
    this.map()?.setCenter(center);
  }
}
