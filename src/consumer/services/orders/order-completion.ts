import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import type { IApiResponse } from '../../interfaces/api-response';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService, isYes } from '../dialogs/alert.service';
import { Openers } from '../dialogs/openers';
import { UserService } from '../state/user.service';
import { HostOrders } from './host-orders';

/** An alert, or the push that came with it. */
interface ICompletionQuestion {
  /** The order's id. */
  keyId?: number | string;
  message?: string;
  msg?: string;
}

interface Answer {
  orderId: number | string;
  comments: string;
  reply: boolean;
}

type Status = IApiResponse['status'];

const MESSAGES: Record<Status, string> = { ok: 'THANKYOU_FOR_YOUR_REVIEW', error: 'order_already_disputed' };

/** Asks one side of an order that still stands at "confirmed" whether it was completed. */
@Injectable({ providedIn: 'root' })
export class OrderCompletion {
  private readonly srvAlert = inject(AlertService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostOrders = inject(HostOrders);
  private readonly srvUser = inject(UserService);
  private readonly openers = inject(Openers);

  /** A customer who got the food is asked to rate it. */
  async orderCustCompletePopup(question: ICompletionQuestion): Promise<void> {
    const answer = await this.ask(question);
    if (!answer) return;
    const status = await statusOf(this.srvGW.customerReviewed(answer));
    // Before the rating, which would lie over it.
    if (!answer.reply || status !== 'ok') await this.tell(status);
    if (answer.reply && status) void this.openers.openRateAKitchen(Number(answer.orderId));
  }

  async orderCompletePopup(question: ICompletionQuestion): Promise<void> {
    const answer = await this.ask(question);
    if (!answer) return;
    await this.tell(await statusOf(this.hostOrders.postisReviewed({ ...answer, customerId: this.srvUser.get().id! })));
  }

  /** Nothing if the question, or the survey about the reason, was closed without an answer. */
  private async ask({ keyId: orderId = '', message, msg }: ICompletionQuestion): Promise<Answer | undefined> {
    const isCompleted = await isYes(this.srvAlert.orderCompletePopup(message ?? msg));
    if (isCompleted) return { orderId, comments: '', reply: true };
    const comments = await this.openers.openSurveyModal();
    return comments ? { orderId, comments, reply: false } : undefined;
  }

  private async tell(status: Status | undefined): Promise<void> {
    const message = status ? MESSAGES[status] : 'GENERAL_ERROR';
    await this.srvAlert.tell(message);
  }
}

/** Undefined if no answer came. */
async function statusOf(request: Observable<IApiResponse<unknown>>): Promise<Status | undefined> {
  return (await answerTo(request))?.status;
}
