import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, map, scan, startWith, tap, withLatestFrom } from 'rxjs';
import type { ReservationStatus } from '../../../consumer/interfaces/enums';
import type { IHostOrder } from '../../../consumer/interfaces/order';
import {
  type LoadResult,
  type Page,
  PagedList,
  appendNew,
  itemsOf,
} from '../../../consumer/services/backend/paged-list';
import { HostOrderActions } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders, type IOrderQuery } from '../../../consumer/services/orders/host-orders';
import { type WithLines, withLines } from '../../../consumer/services/orders/order-record';
import { SharedService } from '../../../consumer/services/state/shared.service';

const PAGE_SIZE = 15;
/** If even more has come in, there is no place worth keeping. */
const MOST_NEW_PAGES = 5;

/** The search and filter that a list answers. */
export type Question = Omit<IOrderQuery, 'pageNumber' | 'pageSize'>;

export interface ListedOrder extends WithLines<IHostOrder> {
  /** The status that it had when the filter let it through. */
  listedStatus?: ReservationStatus;
  isChangingStatus?: boolean;
  /** The text of what the kitchen does next. */
  nextStatus?: string;
}

type OrderState = Pick<IHostOrder, 'status' | 'shipStatus'>;

/** The page around the list. */
interface ListView {
  /** Nobody sees the list: it has no place to keep, and asks again as it comes back. */
  isHidden(): boolean;
  /** Rows are about to come in above those that the host looks at. */
  holdPlace(): void;
  /** Begins with the newest orders again. */
  refresh(): Promise<void>;
}

const join = appendNew<ListedOrder>(({ orderId }) => orderId);

/** The orders that answer one question. The host keeps the place among them while others come in. */
@Injectable()
export class OrderFeed {
  readonly list = new PagedList<ListedOrder>([(pageNumber) => this.answerQuestion(pageNumber)], join);

  private readonly hostOrders = inject(HostOrders);
  private readonly actions = inject(HostOrderActions);
  private readonly srvShared = inject(SharedService);
  private question!: Question;
  /** What the rows answer. */
  private answered?: Question;
  /** Orders may have come that the list doesn't show. */
  private isOutdated = false;
  private update?: Promise<void>;

  constructor() {
    this.srvShared.$HostOrderSeen.pipe(takeUntilDestroyed()).subscribe((order) => {
      const row = this.list.rows.find(({ orderId }) => orderId === order.orderId);
      if (row) Object.assign(row, stateOf(order));
    });
    inject(DestroyRef).onDestroy(() => this.list.cancel());
  }

  /** A search or filter whose answer was lost leaves the rows of the one before. */
  get isAnswered(): boolean {
    return this.list.rows.length > 0 && this.answered === this.question;
  }

  /** The rows stay until the new ones are there, and if they don't come. */
  refresh(question: Question): Promise<LoadResult> {
    this.ask(question);
    return this.list.refresh();
  }

  /** The rows belong to another question, and go at once. */
  restart(question: Question): Promise<LoadResult> {
    this.ask(question);
    return this.list.restart();
  }

  /** One at a time: whatever happens meanwhile is worth one more look, however much it is. */
  takeInNewest(view: ListView): Promise<void> {
    this.isOutdated = true;
    return (this.update ??= this.catchUp(view));
  }

  private async catchUp(view: ListView): Promise<void> {
    try {
      while (this.isOutdated) {
        try {
          await this.loadNewest(view);
        } catch (error) {
          if (!this.isOutdated) throw error; // else somebody has asked since
        }
      }
    } finally {
      this.update = undefined;
    }
  }

  private async loadNewest(view: ListView): Promise<void> {
    this.isOutdated = false;
    const { question } = this;
    const { rows } = this.list;
    if (!this.isAnswered) return view.refresh();
    const newest = await this.loadDownTo(rows);
    // Another question has a request of its own.
    if (view.isHidden() || this.question !== question) return;
    if (this.list.rows !== rows) return this.loadNewest(view);
    if (!newest) return view.refresh();
    view.holdPlace();
    this.list.replace(newest, PAGE_SIZE);
  }

  /** These rows with the newest above them, page by page until one of these comes again; undefined if none does. */
  private async loadDownTo(held: readonly ListedOrder[]): Promise<Page<ListedOrder> | undefined> {
    const { orderStatus } = this.question;
    const ids = held.map(({ orderId }) => orderId);
    const newest: ListedOrder[] = [];
    for (let pageNumber = 1; pageNumber <= MOST_NEW_PAGES; pageNumber++) {
      const { rows, hasNext } = await firstValueFrom(this.getOrders(pageNumber));
      newest.push(...rows);
      if (!hasNext) return { rows: newest, hasNext };
      const known = rows.map(({ orderId }) => ids.indexOf(orderId)).filter((index) => index >= 0);
      if (!known.length) continue;
      const older = held.slice(known.at(-1)! + 1);
      // What the host has moved on since no longer belongs to the filter.
      const wanted = older.filter(({ status, listedStatus }) => orderStatus === 'all' || status === listedStatus);
      return { rows: [...newest, ...wanted], hasNext: this.list.hasNext };
    }
    return undefined;
  }

  private ask(question: Question): void {
    if (JSON.stringify(question) !== JSON.stringify(this.question)) this.question = question;
  }

  private answerQuestion(pageNumber: number) {
    const { question } = this;
    return this.getOrders(pageNumber).pipe(tap(() => (this.answered = question)));
  }

  private getOrders(pageNumber: number) {
    // What the app learns of an order meanwhile is newer than the answer.
    const seenMeanwhile = this.srvShared.$HostOrderSeen.pipe(
      scan((seen, order) => new Map(seen).set(order.orderId, stateOf(order)), new Map<number, OrderState>()),
      startWith(new Map<number, OrderState>()),
    );
    return this.hostOrders.getOrders({ ...this.question, pageNumber, pageSize: PAGE_SIZE }).pipe(
      map(itemsOf),
      withLatestFrom(seenMeanwhile),
      map(([orders, seen]) =>
        orders.map((order) => ({ ...withLines(order), listedStatus: order.status, ...seen.get(order.orderId) })),
      ),
      tap((rows) => rows.forEach((row) => this.actions.takeAnswer(row))),
      map((rows) => ({ rows, hasNext: rows.length >= PAGE_SIZE })),
    );
  }
}

function stateOf({ status, shipStatus }: IHostOrder): OrderState {
  return { status, shipStatus };
}
