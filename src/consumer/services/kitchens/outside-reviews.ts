/*
 * Fetches a kitchen's reviews from Google and Yelp and maps both to `IReview`, so that they can be
 * shown alike. A failed request becomes `undefined` and then an empty list, so callers can't tell
 * a failure from a kitchen without reviews.
 */
import { Injectable, inject } from '@angular/core';
import { PhoneHttp } from '../../../platform/phone-http';
import { settings } from '../../../settings/settings';
import type { IReview } from '../../interfaces/review';
import { Constants } from '../backend/constants';
import { GoogleService } from '../device/google.service';

/**
 * Just the fields that are read below. `reviews` is optional, and its absence gives an empty list.
 */
interface YelpReviews {
  reviews?: {
    id: string;
    text: string;
    rating: number;
    time_created: string;
    user: { name: string; image_url: string };
  }[];
}

/** What people wrote about a kitchen elsewhere. Empty if it can't be had. */
@Injectable({ providedIn: 'root' })
export class OutsideReviews {
  private readonly google = inject(GoogleService);
  private readonly http = inject(PhoneHttp);

  async getGoogleReviews(placeId: string): Promise<IReview[]> {
    const details = await this.google.placeDetails(placeId).catch(() => undefined);
    // Google's time is a number of seconds since 1970, kept here as its digits; Yelp's time stays
    // the text that it came as.
    return (details?.result.reviews ?? []).map((review) => ({
      name: review.author_name,
      profileThumb: review.profile_photo_url,
      comment: review.text,
      reply: null,
      rating: review.rating,
      dateAdded: String(review.time),
      dateUpdated: String(review.time),
    }));
  }

  async getYelpreviews(yelpId: string): Promise<IReview[]> {
    // Encoding keeps the id within one segment of the path: "a/b" becomes "a%2Fb".
    const url = `${settings.yelpUrl}/v3/businesses/${encodeURIComponent(yelpId)}/reviews`;
    const headers = {
      'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8',
      Authorization: `Bearer ${Constants.YELP_API_KEY}`,
    };
    const found = await this.http.get<YelpReviews>(url, { headers }).catch(() => undefined);
    return (found?.reviews ?? []).map(({ id, text, rating, time_created, user }) => ({
      id,
      name: user.name,
      profileThumb: user.image_url,
      comment: text,
      reply: null,
      rating,
      dateAdded: time_created,
      dateUpdated: time_created,
    }));
  }
}
