import { EMPTY, type Observable, Subscription, defer, finalize, switchMap } from 'rxjs';
import type { IApiResponse, IPaged } from '../../interfaces/api-response';

export interface Page<Row> {
  rows: Row[];
  hasNext: boolean;
}

/** Asks for a page, counted from 1. Fails if there is none. */
type PageRequest<Row> = (pageNumber: number) => Observable<Page<Row>>;

/** "stopped": there was nothing to load, or something else came first. */
export type LoadResult = 'loaded' | 'failed' | 'stopped';

/**
 * A list that grows page by page, out of one feed after the other. One request runs at a time. Every load ends, also
 * one that is cancelled, so that whatever waits for it can stop looking busy.
 */
export class PagedList<Row extends object> {
  /** Another list after each change. */
  rows: readonly Row[] = [];
  hasNext = true;
  /** The last load: what the list shows, or its emptiness, says nothing about the server then. */
  hasFailed = false;

  private next = { feedIndex: 0, pageNumber: 1 };
  private last = this.next;
  private request = Subscription.EMPTY;

  constructor(
    private readonly feeds: readonly PageRequest<Row>[],
    private readonly merge: (held: readonly Row[], arrived: readonly Row[]) => readonly Row[] = appendNew<Row>(idOf),
  ) {}

  get isLoading(): boolean {
    return !this.request.closed;
  }

  /** It is empty for want of an answer: pages load it anew when the user comes back to them. */
  get isMissing(): boolean {
    return this.hasFailed && !this.rows.length;
  }

  /** For a new search or filter: empties the list at once and loads its first page. */
  restart(feedIndex = 0): Promise<LoadResult> {
    this.clear();
    this.next.feedIndex = feedIndex;
    return this.load();
  }

  /** For the same list anew: the rows stay until the first page is there, and if that fails. */
  refresh(): Promise<LoadResult> {
    this.cancel();
    return this.load({ feedIndex: 0, pageNumber: 1 }, true);
  }

  /** Loads the next page. The same page again, if it failed before. */
  loadMore(): Promise<LoadResult> {
    return this.isLoading || !this.hasNext ? Promise.resolve('stopped') : this.load();
  }

  clear(): void {
    this.cancel();
    this.rows = [];
    this.hasNext = true;
    this.hasFailed = false;
    this.next = this.last = { feedIndex: 0, pageNumber: 1 };
  }

  /** Takes out a row that is deleted on the server, too: what follows moves up to the last page, which is loaded again. */
  remove(row: Row): void {
    this.rows = this.rows.filter((other) => other !== row);
    if (this.hasNext) this.next = this.last;
  }

  /** For rows that came or left on the server meanwhile: what follows has moved to another page, of this size. */
  replace({ rows, hasNext }: Page<Row>, pageSize: number): void {
    this.rows = this.merge([], rows);
    this.hasNext = hasNext;
    this.hasFailed = false;
    this.next = { ...this.next, pageNumber: Math.floor(this.rows.length / pageSize) + 1 };
  }

  cancel(): void {
    this.request.unsubscribe();
  }

  private load(from = this.next, isAnew = false): Promise<LoadResult> {
    this.hasFailed = false;
    return new Promise((resolve) => {
      const pages = this.pagesFrom(from, isAnew).pipe(finalize(() => resolve('stopped')));
      const fail = () => {
        this.hasFailed = true;
        resolve('failed');
      };
      this.request = pages.subscribe({ error: fail, complete: () => resolve('loaded') });
    });
  }

  /** A feed that ends hands over to the next one at once. */
  private pagesFrom({ feedIndex, pageNumber }: typeof this.next, isAnew: boolean): Observable<never> {
    // A feed may fail before it asks, for want of a position.
    return defer(() => this.feeds[feedIndex](pageNumber)).pipe(
      switchMap(({ rows, hasNext }) => {
        const next = hasNext ? { feedIndex, pageNumber: pageNumber + 1 } : { feedIndex: feedIndex + 1, pageNumber: 1 };
        const isOver = hasNext || next.feedIndex === this.feeds.length;
        // What is to be replaced waits for the feed that has something.
        const isReplaced = !isAnew || rows.length > 0 || isOver;
        if (isReplaced) {
          this.rows = this.merge(isAnew ? [] : this.rows, rows);
          this.last = { feedIndex, pageNumber };
          this.next = next;
          this.hasNext = next.feedIndex < this.feeds.length;
        }
        return isOver ? EMPTY : this.pagesFrom(next, !isReplaced);
      }),
    );
  }
}

/** A page as the server sends it, for feeds whose replies tell whether there is another. */
export function pageOf<Row>(reply: IApiResponse<IPaged<Row>>): Page<Row> {
  if (reply.status !== 'ok') throw new Error(`No page: ${reply.data.code}`);
  return { rows: reply.data.items, hasNext: reply.data.hasNextPage };
}

/** The rows of such a page. */
export function itemsOf<Row>(reply: IApiResponse<IPaged<Row>>): Row[] {
  return pageOf(reply).rows;
}

/** Leaves out rows that the list has: what is added on the server meanwhile moves them to a later page. */
export function appendNew<Row extends object>(idOf: (row: Row) => unknown) {
  return (held: readonly Row[], arrived: readonly Row[]): readonly Row[] => {
    const ids = new Set(held.map(idOf));
    const isNew = (row: Row) => idOf(row) === undefined || (!ids.has(idOf(row)) && ids.add(idOf(row)));
    return [...held, ...arrived.filter(isNew)];
  };
}

const idOf = (row: { id?: unknown }) => row.id;
