/*
 * Turns two points into a short distance text. The transform settles on a unit, from the request
 * or else from the user's settings, and passes the metres to one of two helpers, which round them
 * and choose the word for the unit.
 */
import { Injectable, Pipe, type PipeTransform, inject } from '@angular/core';
import { type Point, metersBetween } from '../../base/distance';
import { Constants } from '../services/backend/constants';
import { UserService } from '../services/state/user.service';

interface DistanceRequest {
  action: string;
  /** The target; then false to leave out the word "About", or the unit to use. */
  data: [Point | null | undefined, (boolean | string)?];
}

const FEET_PER_METER = 3.2808;
const FEET_PER_MILE = 5280;

/** Says how far a place is from the customer: "About 2 Miles". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'geolocation' })
export class GeolocationPipe implements PipeTransform {
  private readonly user = inject(UserService);

  transform(customer: Point | null | undefined, request: DistanceRequest): string | undefined {
    if (request.action !== 'calculate_distance') return undefined;
    const [target, about = true] = request.data;
    if (!customer?.latitude || !customer.longitude || !target?.latitude || !target.longitude) return '';

    // A unit named in the request wins, and being a non-empty string it also keeps "About"; true
    // and false leave the unit to the user's settings.
    const unit = typeof about === 'string' && about ? about : this.user.get().config.units.distance;
    const distance = metersBetween(customer, target);
    const words = Constants.translations;
    const text = unit === 'meter' ? this.inMeters(distance) : this.inFeet(distance);
    return about ? `${words.TEXT_ABOUT} ${text}` : text;
  }

  private inFeet(distance: number): string {
    const { TEXT_FT, TEXT_MILE, TEXT_MILES } = Constants.translations;
    const feet = Math.round(distance * FEET_PER_METER);
    // Feet are compared after rounding: 1609 m are 5279 ft and stay feet, while 2414 m are 7920
    // ft, 1.5 miles, written as 2.
    if (feet <= FEET_PER_MILE) return `${feet} ${TEXT_FT}`;
    const miles = Math.round(feet / FEET_PER_MILE);
    return `${miles} ${miles > 1 ? TEXT_MILES : TEXT_MILE}`;
  }

  private inMeters(distance: number): string {
    const { TEXT_METERS, TEXT_KM } = Constants.translations;
    // Exactly 1000 is still written in metres; 1500 becomes 2 km.
    return distance > 1000 ? `${Math.round(distance / 1000)} ${TEXT_KM}` : `${distance} ${TEXT_METERS}`;
  }
}
