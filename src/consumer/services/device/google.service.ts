import { Injectable, NgZone, inject } from '@angular/core';
import { type AddressComponent, mapsLibrary } from '../../../platform/maps-script';
import { PhoneHttp } from '../../../platform/phone-http';
import { settings } from '../../../settings/settings';
import { Constants } from '../backend/constants';

export interface IGeocodedAddress {
  address1: string;
  address2: string;
  city: string;
  state: string;
  zipCode: string;
  country: string;
}

type GeocodeResult = { status: 'OK'; data: IGeocodedAddress } | { status: 'ERROR'; data: null };

interface PlaceDetails {
  status: string;
  result: {
    reviews?: { author_name: string; profile_photo_url: string; text: string; rating: number; time: number }[];
  };
}

const FIELDS: Partial<Record<string, keyof IGeocodedAddress>> = {
  postal_code: 'zipCode',
  administrative_area_level_1: 'state',
  locality: 'city',
  sublocality_level_1: 'address2',
  sublocality: 'address2',
  political: 'address2',
  premise: 'address1',
  route: 'address1',
  country: 'country',
};

@Injectable({ providedIn: 'root' })
export class GoogleService {
  private readonly http = inject(PhoneHttp);
  private readonly zone = inject(NgZone);

  /** The address of a point. Rejects only while the maps script is not loaded. */
  async geocode({ latitude, longitude }: { latitude: number; longitude: number }): Promise<GeocodeResult> {
    const geocoder = new (mapsLibrary().Geocoder)();
    return new Promise((resolve) => {
      geocoder.geocode({ location: { lat: latitude, lng: longitude } }, (results, status) => {
        const components = status === 'OK' && results?.[0]?.address_components;
        this.zone.run(() =>
          resolve(components ? { status: 'OK', data: addressFrom(components) } : { status: 'ERROR', data: null }),
        );
      });
    });
  }

  /** What Google knows about a place, with its reviews. Rejects without a value for a place that it does not know. */
  async placeDetails(placeId: string): Promise<PlaceDetails> {
    const url = `${settings.googleMapsUrl}/maps/api/place/details/json`;
    const params = { placeid: placeId, key: Constants.GOOGLE_API_KEY };
    const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' };
    const details = await this.http.get<PlaceDetails>(url, { params, headers });
    return details.status === 'OK' ? details : Promise.reject();
  }
}

function addressFrom(components: AddressComponent[]): IGeocodedAddress {
  const address: IGeocodedAddress = { address1: '', address2: '', city: '', state: '', zipCode: '', country: '' };
  for (const { long_name, types } of components) {
    const field = FIELDS[types[0]] ?? (types[1] === 'country' ? 'country' : undefined);
    if (field) address[field] = long_name;
  }
  return address;
}
