/*
 * Keeps the stars and the comment a customer gives an order, and sends them to the server.
 * Choosing stars opens the comment box, and only an 'ok' reply marks the order as rated and thanks
 * the customer.
 */
import { Injectable, inject } from '@angular/core';
import type { IOrder } from '../../interfaces/order';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { AlertService } from '../../services/dialogs/alert.service';

/** Stars and a comment for the kitchen of an order. */
@Injectable()
export class KitchenFeedback {
  rating = 0;
  comment = '';
  showCommentBox = false;
  isLoading = false;
  hasRated = false;

  private readonly srvGW = inject(GullwingApiService);
  private readonly srvAlert = inject(AlertService);

  /** Uncalled: a second tap on a single star takes it back. */
  rate(stars: number): void {
    // A tap on 1 while the rating is 1 gives 0, but a tap on 3 while it is 3 leaves 3.
    this.rating = stars === 1 && this.rating === 1 ? 0 : stars;
    this.showCommentBox = true;
  }

  /** Uncalled: */
  async sendRatings({ businessKey, orderId }: IOrder): Promise<void> {
    this.isLoading = true;
    const feedback = { orderId, comments: this.comment, rating: this.rating, isAnonymous: false };
    const reply = await answerTo(this.srvGW.rateBusiness(businessKey, feedback));
    this.isLoading = false;
    // After a failure the stars and the comment stay as they were, so they can be sent again.
    if (reply?.status !== 'ok') return;
    this.hasRated = true;
    this.srvAlert.tell('RATING_THANK_YOU_MSG');
  }
}
