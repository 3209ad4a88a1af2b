import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IMenuGuest } from '../../../consumer/interfaces/guest';
import { HostGuests } from '../../../consumer/services/orders/host-guests';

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

/** Sends the ratings. */
@Injectable({ providedIn: 'root' })
export class GuestRatings {
  private readonly hostGuests = inject(HostGuests);

  /** One after another, whatever the server says to each. Answers whether it took them all; rejects if no answer comes. */
  async send(guests: RatedGuest[]): Promise<boolean> {
    let areTaken = true;
    for (const { key, gwRating, comment, orderId } of guests) {
      const rating = {
        rating: gwRating,
        ...(comment !== undefined && { comments: comment }),
        orderId,
        isAnonymous: false,
      };
      const { status } = await firstValueFrom(this.hostGuests.rate(key, rating));
      areTaken &&= status === 'ok';
    }
    return areTaken;
  }
}
