import { EMPTY, type Observable, Subscription, finalize, switchMap, tap } from 'rxjs';
import type { IApiResponse, IPaged } from '../../interfaces/api-response';

export interface Page<Row> {
  rows: Row[];
  hasNext: boolean;
}

/** Asks for a page, counted from 1. Fails if there is none. */
export type PageRequest<Row> = (pageNumber: number) => Observable<Page<Row>>;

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

  private feedIndex = 0;
  private pageNumber = 1;
  private request = Subscription.EMPTY;

  constructor(
    private readonly feeds: readonly PageRequest<Row>[],
    private readonly merge: (held: readonly Row[], arrived: readonly Row[]) => readonly Row[] = append,
  ) {}

  get isLoading(): boolean {
    return !this.request.closed;
  }

  /** Empties the list and loads its first page. */
  restart(feedIndex = 0): Promise<LoadResult> {
    this.clear();
    this.feedIndex = feedIndex;
    return this.load();
  }

  /** Loads the next page. The same page again, if it failed before. */
  loadMore(): Promise<LoadResult> {
    return this.isLoading || !this.hasNext ? Promise.resolve('stopped') : this.load();
  }

  clear(): void {
    this.cancel();
    this.rows = [];
    this.hasNext = true;
    this.feedIndex = 0;
    this.pageNumber = 1;
  }

  cancel(): void {
    this.request.unsubscribe();
  }

  private load(): Promise<LoadResult> {
    return new Promise((resolve) => {
      const pages = this.nextPage().pipe(finalize(() => resolve('stopped')));
      this.request = pages.subscribe({ error: () => resolve('failed'), complete: () => resolve('loaded') });
    });
  }

  /** A feed that ends hands over to the next one at once. */
  private nextPage(): Observable<unknown> {
    return this.feeds[this.feedIndex](this.pageNumber).pipe(
      tap((page) => this.take(page)),
      switchMap((page) => (page.hasNext || !this.hasNext ? EMPTY : this.nextPage())),
    );
  }

  private take({ rows, hasNext }: Page<Row>): void {
    this.rows = this.merge(this.rows, rows);
    this.pageNumber = hasNext ? this.pageNumber + 1 : 1;
    if (!hasNext) this.feedIndex++;
    this.hasNext = this.feedIndex < this.feeds.length;
  }
}

/** The rows of a page as the server sends it. */
export function itemsOf<Row>(reply: IApiResponse<IPaged<Row>>): Row[] {
  if (reply.status !== 'ok') throw new Error(`No page: ${reply.data.code}`);
  return reply.data.items;
}

/** Leaves out rows that the list has: what is added on the server meanwhile moves them to a later page. */
function append<Row extends object>(held: readonly Row[], arrived: readonly Row[]): readonly Row[] {
  const ids = new Set(held.map(idOf));
  const isNew = (row: Row) => idOf(row) === undefined || (!ids.has(idOf(row)) && ids.add(idOf(row)));
  return [...held, ...arrived.filter(isNew)];
}

const idOf = (row: { id?: unknown }) => row.id;
