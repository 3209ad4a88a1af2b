import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IMenuGuest } from '../../../consumer/interfaces/guest';
import { HostGuests } from '../../../consumer/services/orders/host-guests';
import { Markers } from '../../../consumer/services/state/markers';

/** A guest with what the host says about them. */
export interface RatedGuest extends IMenuGuest {
  /** Stars, 0 to 5. */
  gwRating: number;
  comment?: string;
  /** From the first tap on a star on. */
  showCommentBox: boolean;
}

/** A tap on a star: from one star every tap leads back to none. */
export function rate(guest: RatedGuest, stars: number): void {
  guest.gwRating = guest.gwRating === 1 ? 0 : stars;
  if (stars > 2) guest.comment = '';
  guest.showCommentBox = true;
}

/** Sends the ratings when the page has gone already. */
@Injectable({ providedIn: 'root' })
export class GuestRatings {
  private readonly hostGuests = inject(HostGuests);
  private readonly markers = inject(Markers);

  /** One after another. The first that fails ends it, and the menu does not count as done then. */
  async send(guests: RatedGuest[]): Promise<void> {
    for (const { key, gwRating, comment, orderId } of guests) {
      const rating = {
        rating: gwRating,
        ...(comment !== undefined && { comments: comment }),
        orderId,
        isAnonymous: false,
      };
      await firstValueFrom(this.hostGuests.rate(key, rating));
    }
    await this.markers.saveLastCompletedMenu();
  }
}
