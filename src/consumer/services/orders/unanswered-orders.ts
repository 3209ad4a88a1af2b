import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { type Dayjs, dayjs, fromServer } from '../../../base/dates';
import type { IApiResponse } from '../../interfaces/api-response';
import type { ReservationStatus } from '../../interfaces/enums';
import type { IOrder } from '../../interfaces/order';
import type { Reply } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { StorageService } from '../state/storage.service';
import { UserService } from '../state/user.service';

/** What is sent to the server. */
export interface NewOrder {
  /** The menu or the cart, whatever is chosen of it. */
  what: string;
  /** All that the customer has chosen, to compare. */
  choice: string;
  /** Tell the order from others. */
  marks: string;
  request: Reply<{ order: IOrder }>;
}

export interface EarlierOrder {
  order: IOrder;
  /** Missing if it may be an order from before: only its customer can tell. */
  choice?: string;
}

type Answer = IApiResponse<{ order: IOrder }>;

interface SentOrder {
  marks: string;
  /** Missing if it was sent before the app was closed: its customer may have seen it since. */
  choice?: string;
  /** Undefined if it was lost. */
  answer: Promise<Answer | undefined>;
  /** What was placed before is another order, unless this phone's clock is fast. */
  earliest: Dayjs;
}

/** The customer is asked only about these: who orders again what is over wants another one. */
const STILL_TO_COME: ReservationStatus[] = ['reserved', 'delivery', 'confirmed'];

/**
 * Orders that were sent and whose page the customer has not seen: the answer is still to come, the network broke off, or
 * the customer went back. The server may have placed them, so the next CONFIRM looks for them first.
 */
@Injectable({ providedIn: 'root' })
export class UnansweredOrders {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvStorage = inject(StorageService);
  private readonly sent = new Map<string, SentOrder>();
  private readonly seen = new Set<number>();
  private readonly latest = new Map<string, symbol>();

  /** For each CONFIRM: it deals with what becomes of those before it. Answers whether it is still the last one. */
  takeOver(what: string): () => boolean {
    const turn = Symbol();
    this.latest.set(this.keyOf(what), turn);
    return () => this.latest.get(this.keyOf(what)) === turn;
  }

  /** Rejects if no answer comes. */
  send({ what, marks, choice, request }: NewOrder): Promise<Answer> {
    const key = this.keyOf(what);
    void this.srvStorage.setItem(key, marks).catch(() => undefined);
    const answer = firstValueFrom(request);
    const sent = { marks, choice, answer: answer.catch(() => undefined), earliest: dayjs().subtract(5, 'minutes') };
    this.sent.set(key, sent);
    void answer.then(() => this.sent.get(key) === sent && this.forget(key)).catch(() => undefined);
    return answer;
  }

  /** The customer knows of this order: who orders the same again wants another. */
  see({ orderId }: IOrder): void {
    this.seen.add(orderId);
  }

  /** Waits for an order that is on its way. Rejects if the server cannot tell. */
  async find(what: string, marksOf: (order: IOrder) => string): Promise<EarlierOrder | undefined> {
    const key = this.keyOf(what);
    const sent = this.sent.get(key) ?? (await this.fromEarlierRun(key));
    if (!sent) return undefined;
    const answer = await sent.answer;
    const isIt = (order: IOrder) => marksOf(order) === sent.marks;
    const orders = answer ? (answer.status === 'ok' ? [answer.data.order] : []) : await this.getNewest(isIt);
    const order = orders.find(({ orderId }) => !this.seen.has(orderId));
    if (!order) return undefined;
    this.forget(key); // from now on its customer knows of it
    const isCertain = answer || !fromServer(order.dateAdded).isBefore(sent.earliest);
    return { order, choice: isCertain ? sent.choice : undefined };
  }

  private async fromEarlierRun(key: string): Promise<SentOrder | undefined> {
    const marks = await this.srvStorage.getItem<string>(key).catch(() => undefined);
    return marks === undefined ? undefined : { marks, answer: Promise.resolve(undefined), earliest: dayjs() };
  }

  private async getNewest(isIt: (order: IOrder) => boolean): Promise<IOrder[]> {
    const reply = await firstValueFrom(this.srvGW.getMyOrders(1, 10));
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    return reply.data.items.filter((order) => STILL_TO_COME.includes(order.offerStatus) && isIt(order));
  }

  private forget(key: string): void {
    this.srvStorage.removeItem(key).catch(() => undefined);
  }

  /** Another account on this phone has orders of its own. */
  private keyOf(what: string): string {
    return `UNANSWERED_ORDER ${this.srvUser.get().id} ${what}`;
  }
}
