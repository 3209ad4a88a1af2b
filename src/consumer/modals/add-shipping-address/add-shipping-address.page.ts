/*
 * Takes a delivery address for a point on the map and saves it, or shows a saved one that can be
 * deleted or made the default. On opening, the form either becomes the saved address or is filled
 * from a geocoder's answer for the coordinates. Saving checks the form, stores it, takes the map
 * picker out of the page stack and then closes with the stored address. Deleting and making
 * default close with a plain word instead and don't go through the callback. One flag keeps a
 * second save, and a late geocoder answer, from interfering with a save that is under way.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { NavStack } from '../../../navigation/nav-stack';
import type { AddressAnswer } from '../../../navigation/page-answers';
import type { PageAnswer } from '../../../navigation/pages';
import { PageHead } from '../../components/page-head/page-head.component';
import { refuseField } from '../../components/refuse-field';
import { TextFieldComponent } from '../../components/text-field/text-field.component';
import type { ICoordinates } from '../../interfaces/coordinates';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import { SavedAddresses } from '../../services/account/saved-addresses';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { GoogleService } from '../../services/device/google.service';
import { ToastService } from '../../services/dialogs/toast.service';

/**
 * The order counts: the first empty field in it is the one that is reported. The second address
 * line and the zip code aren't listed, so they may stay empty.
 */
const REQUIRED = [
  ['address1', 'ADDRESS_REQUIRED'],
  ['city', 'CITY_REQUIRED'],
  ['state', 'STATE_REQUIRED'],
] as const;
/**
 * Each name is both a key of the form and the name of its input, because it is looked up among the
 * touched names.
 */
const FOUND_ON_MAP = ['address1', 'address2', 'city', 'state', 'zipCode'] as const;

/**
 * Adds a delivery address for a point on the map, above the page where the customer picked that point. Shows a saved
 * address, too.
 */
@Component({
  selector: 'page-add-shipping-address',
  imports: [IonContent, IonIcon, PageHead, TextFieldComponent, TranslatePipe],
  templateUrl: './add-shipping-address.page.html',
})
export class AddShippingAddressPage implements OnInit {
  coords: ICoordinates = { latitude: 0, longitude: 0 };
  /** Shows `address` instead of a new one. */
  isEditing = false;
  address?: ISavedAddress;
  /** Hears about a new address just before the page closes. */
  dismissCallback?: (answer: AddressAnswer) => void;
  /** Callers pass it; it changes nothing here. */
  openedAs = '';

  /**
   * A new address starts as the default one, of the type 'home'. When a saved address is shown,
   * this object is replaced by that very address, not by a copy.
   */
  protected form: IShippingAddress = {
    address1: '',
    address2: '',
    addressType: 'home',
    city: '',
    isDefault: true,
    state: '',
    zipCode: '',
    latitude: 0,
    longitude: 0,
    phone: '+',
  };

  /**
   * Set back only when saving fails, so that the customer can try again; after a success the page
   * closes.
   */
  private isSaving = false;
  /**
   * Names of the inputs that the customer has changed; the geocoder's answer skips these.
   */
  private readonly touched = new Set<string>();
  private readonly close = closePage<PageAnswer<'AddShippingAddressPage'>>();
  private readonly refuse = refuseField();
  private readonly stack = inject(NavStack);
  private readonly srvGoogle = inject(GoogleService);
  private readonly savedAddresses = inject(SavedAddresses);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    this.ga.trackView('AddShippingAddressPage');
    // Both are needed: without an address to show, the page treats the opening as a new one.
    if (this.isEditing && this.address) this.form = this.address;
    else void this.loadLocationInfo();
  }

  protected touch({ target }: Event): void {
    this.touched.add((target as HTMLInputElement).name);
  }

  protected async saveAddress(): Promise<void> {
    if (this.isSaving || !this.validate()) return;
    this.isSaving = true;
    this.srvLoader.showLoading();
    const address = await this.savedAddresses.addAddress(this.form);
    if (!address) {
      this.srvLoader.hideLoading();
      this.isSaving = false;
      this.srvToast.say('GENERAL_ERROR');
      return;
    }
    // The removal starts while the loading sign is still up and is awaited before this page
    // closes, so that the two changes of the stack don't overlap and closing doesn't lead back to
    // the picker.
    const pickerHasGone = this.stack.removeBeneath('SelectLocationPage');
    this.srvLoader.hideLoading();
    await pickerHasGone;
    await this.dismiss({ status: 'OK', address });
  }

  protected async delete(): Promise<void> {
    // Success is 'OK' in capitals here, but 'ok' for making an address the default. With another
    // answer the page stays open.
    if ((await this.savedAddresses.deleteAddress(this.address!)) === 'OK') await this.close('DELETED');
  }

  protected async setAsDefault(): Promise<void> {
    this.srvLoader.showLoading();
    const status = await this.savedAddresses.makeDefaultAddress(this.address!);
    if (status === 'ok') await this.close('SET_AS_DEFAULT');
    else this.srvToast.say('GENERIC_API_ERROR');
    // Reached after a success and after a refusal, so the loading sign goes in both cases.
    this.srvLoader.hideLoading();
  }

  /**
   * Without an argument this counts as a cancel, and the callback hears of that as well. The
   * callback runs first, then the page closes with the same answer.
   */
  protected async dismiss(answer: AddressAnswer = { status: 'CANCEL' }): Promise<void> {
    this.dismissCallback?.(answer);
    await this.close(answer);
  }

  /** The answer may come late: what the customer has begun to write stays. */
  private async loadLocationInfo(): Promise<void> {
    const { latitude, longitude } = this.coords;
    // Set before the geocoder is asked, so the address keeps its point even when no street is
    // found.
    Object.assign(this.form, { latitude, longitude });
    // A rejected request becomes undefined and ends at the next check; the fields then stay for
    // the customer to fill in.
    const answer = await this.srvGoogle.geocode(this.coords).catch(() => undefined);
    if (answer?.status !== 'OK' || this.isSaving) return;
    for (const field of FOUND_ON_MAP) {
      // If only the city was touched, the other four fields take the geocoder's values and the
      // city stays as written.
      if (!this.touched.has(field)) this.form[field] = answer.data[field];
    }
  }

  private validate(): boolean {
    // Trimming comes first, so that a field with nothing but spaces counts as empty.
    for (const field of ['address1', 'city', 'state', 'zipCode'] as const) this.form[field] = this.form[field].trim();
    // With a street but neither city nor state, this gives 'city' and 'CITY_REQUIRED', and the
    // state isn't mentioned yet. With nothing missing, the empty array leaves both names
    // undefined.
    const [field, message] = REQUIRED.find(([name]) => !this.form[name]) ?? [];
    if (!field) return true;
    this.refuse(field);
    this.srvToast.show({ message, duration: 4000, showCloseButton: true }, true);
    return false;
  }
}
