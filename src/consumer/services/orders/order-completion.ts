import { Injectable, inject } from '@angular/core';
import { type Observable, firstValueFrom } from 'rxjs';
import type { IApiResponse } from '../../interfaces/api-response';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { AlertService, isYes } from '../dialogs/alert.service';
import { Openers } from '../dialogs/openers';
import { UserService } from '../state/user.service';
import { HostOrders } from './host-orders';

/** An alert, or the push that came with it. */
export interface ICompletionQuestion {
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

/** Asks one side of an order that still stands at "confirmed" whether it was completed. */
@Injectable({ providedIn: 'root' })
export class OrderCompletion {
  private readonly srvAlert = inject(AlertService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly hostOrders = inject(HostOrders);
  private readonly srvUser = inject(UserService);
  private readonly openers = inject(Openers);

  async orderCustCompletePopup(question: ICompletionQuestion): Promise<void> {
    const answer = await this.ask(question);
    if (!answer) return;
    const isAccepted = await isOk(this.srvGW.customerReviewed(answer));
    if (isAccepted === undefined) return;
    if (answer.reply) void this.openers.openRateAKitchen(Number(answer.orderId));
    if (!answer.reply || !isAccepted) this.thank(isAccepted);
  }

  async orderCompletePopup(question: ICompletionQuestion): Promise<void> {
    const answer = await this.ask(question);
    if (!answer) return;
    const isAccepted = await isOk(this.hostOrders.postisReviewed({ ...answer, customerId: this.srvUser.get().id! }));
    if (isAccepted !== undefined && answer.reply) this.thank(isAccepted);
  }

  /** Nothing if the question, or the survey about the reason, was closed without an answer. */
  private async ask({ keyId: orderId = '', message, msg }: ICompletionQuestion): Promise<Answer | undefined> {
    const isCompleted = await isYes(this.srvAlert.orderCompletePopup(message ?? msg));
    if (isCompleted) return { orderId, comments: '', reply: true };
    const comments = await this.openers.openSurveyModal();
    return comments ? { orderId, comments, reply: false } : undefined;
  }

  private thank(isAccepted: boolean): void {
    this.srvAlert.show(isAccepted ? 'THANKYOU_FOR_YOUR_REVIEW' : 'order_already_disputed').catch(() => undefined);
  }
}

/** Undefined if no answer came. */
async function isOk(request: Observable<IApiResponse<unknown>>): Promise<boolean | undefined> {
  const reply = await firstValueFrom(request).catch(() => undefined);
  return reply && reply.status === 'ok';
}
