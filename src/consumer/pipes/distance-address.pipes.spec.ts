/*
 * Checks the texts that pipes make from positions and addresses. The distance cases place a second
 * point due north of a fixed home, so the distance is known in metres, and compare the rounded
 * text. The address cases feed sample addresses to three pipes and show which parts each keeps and
 * what it does when some are missing.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AddressMaker } from '../../biz/pipes/address-maker.pipe';
import { Constants } from '../services/backend/constants';
import { GeolocationPipe } from './geolocation.pipe';
import { NeighbourhoodPipe } from './neighbourhood.pipe';
import { OfferAddressMakerPipe } from './offer-address-maker.pipe';

const home = { latitude: 45.5, longitude: -122.6 };
/** Degrees of latitude for a distance in metres. */
const north = (metres: number) => ({ latitude: 45.5 + metres / 111195.08, longitude: -122.6 });

describe('geolocation', () => {
  // Object.assign writes into the shared Constants.translations, where the pipe finds its words.
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    Object.assign(Constants.translations, {
      TEXT_ABOUT: 'About',
      TEXT_FT: 'ft',
      TEXT_MILE: 'Mile',
      TEXT_MILES: 'Miles',
      TEXT_METERS: 'Meters',
      TEXT_KM: 'km',
    });
  });

  // 100 m is 328.08 ft, written as 328. A mile is 1609.344 m, so 1609 m stays in feet and 1610 m
  // turns to miles; 2415 m is 1.5006 miles and rounds to 2. With 'meter', 1600 m is 1.6 km and
  // rounds to 2.
  it.each<[number, (boolean | string)?, string?]>([
    [100, undefined, 'About 328 ft'],
    [1609, undefined, 'About 5279 ft'],
    [1610, undefined, 'About 1 Mile'],
    [2415, undefined, 'About 2 Miles'],
    [100, false, '328 ft'],
    [1000, 'meter', 'About 1000 Meters'],
    [1600, 'meter', 'About 2 km'],
  ])('writes %d metres (about: %s) as %s', (metres, about, text) => {
    const request = { action: 'calculate_distance', data: [north(metres), about] as [typeof home, typeof about] };
    expect(TestBed.inject(GeolocationPipe).transform(home, request)).toBe(text);
  });

  it('says nothing about an unknown place', () => {
    const pipe = TestBed.inject(GeolocationPipe);
    // Latitude 0 makes the place unknown here, although its longitude is 5. Unknown places give an
    // empty text, an unknown action gives undefined.
    expect(pipe.transform(home, { action: 'calculate_distance', data: [{ latitude: 0, longitude: 5 }] })).toBe('');
    expect(pipe.transform(undefined, { action: 'calculate_distance', data: [home] })).toBe('');
    expect(pipe.transform(home, { action: 'other', data: [home] })).toBeUndefined();
  });
});

describe('addresses', () => {
  const address = { address1: '12 Oak St', address2: 'Midtown', city: 'Springfield', state: 'IL', zipCode: '62701' };

  // The second value, when false, drops the line break tag; the third, when true, drops the
  // street, state and zip code. A missing state leaves its space behind, hence the two before
  // 62701.
  it.each<[Parameters<OfferAddressMakerPipe['transform']>, string]>([
    [[address], '12 Oak St, <br>Midtown, Springfield, IL 62701'],
    [[address, false], '12 Oak St, Midtown, Springfield, IL 62701'],
    [[address, false, true], 'Midtown, Springfield, '],
    [[{ city: 'Springfield', zipCode: '62701' }], 'Springfield,  62701'],
    [[undefined], ''],
  ])('offerAddressMaker writes %j', (values, text) => {
    expect(new OfferAddressMakerPipe().transform(...values)).toBe(text);
  });

  it('neighbourhood leaves out the street', () => {
    expect(new NeighbourhoodPipe().transform(address)).toBe('Midtown, Springfield');
  });

  it("addressMaker takes the address of a menu's own place", () => {
    const menu = { ...address, isRemoteLocation: true };
    // The place's address is JSON text. 'Elm Rd' cannot be parsed, so the menu's own address is
    // used, without its street.
    const remoteAddress = JSON.stringify({ address1: '5 Elm Rd', city: 'Austin', state: 'new york' });
    const pipe = new AddressMaker();
    expect(pipe.transform({ ...menu, remoteAddress })).toBe('5 Elm Rd Austin, New York');
    expect(pipe.transform({ ...menu, remoteAddress: 'Elm Rd' })).toBe('Midtown, Springfield, IL 62701');
    expect(pipe.transform({ ...menu, remoteAddress, isRemoteLocation: false })).toBe(
      '12 Oak St Midtown, Springfield, IL 62701',
    );
  });
});
