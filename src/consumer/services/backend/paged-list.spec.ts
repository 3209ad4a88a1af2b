/*
 * Drives PagedList with feeds made of prepared observables: `of` answers at once, `throwError`
 * fails, a Subject answers when the test wants it to and NEVER does not answer. The tests follow
 * the rows, the flags and the result of each load through paging, changes of feed, failures,
 * refreshes, deletions and cancellations. Several feeds hand out their answers by the count of
 * requests, so an additional load would shift all that follow.
 */
import { NEVER, type Observable, Subject, of, throwError } from 'rxjs';
import { type Page, PagedList } from './paged-list';

interface Row {
  id: number;
}

const page = (ids: number[], hasNext: boolean): Observable<Page<Row>> =>
  of({ rows: ids.map((id) => ({ id })), hasNext });
const idsOf = (list: PagedList<Row>) => list.rows.map(({ id }) => id);

describe('PagedList', () => {
  it('grows page by page until the last one, without the rows it has', async () => {
    // Row 2 comes again on the second page and row 3 twice within it. Both must appear once, so
    // ids are compared with the held rows and within the page.
    const pages = [page([1, 2], true), page([2, 3, 3], true), page([4], false)];
    const list = new PagedList<Row>([(pageNumber) => pages[pageNumber - 1]]);
    // Kept to show that a load puts a new array in place: this one is still empty at the end.
    const first = list.rows;
    for (const ids of [
      [1, 2],
      [1, 2, 3],
      [1, 2, 3, 4],
    ]) {
      expect(await list.loadMore()).toBe('loaded');
      expect(idsOf(list)).toEqual(ids);
    }
    expect(first).toEqual([]);
    expect(list.hasNext).toBe(false);
    expect(await list.loadMore()).toBe('stopped');
  });

  it('goes on with the next feed where one ends, within one load', async () => {
    const asked: string[] = [];
    const feed = (name: string, ...pages: Observable<Page<Row>>[]) => {
      return (pageNumber: number) => {
        asked.push(`${name}${pageNumber}`);
        return pages[pageNumber - 1];
      };
    };
    const list = new PagedList<Row>([
      feed('a', page([1], true), page([2], false)),
      feed('b', page([], false)),
      feed('c', page([3], true), page([4], false)),
    ]);
    await list.loadMore();
    expect(asked).toEqual(['a1']);
    // One load, three requests: a2 is the last page of its feed, b1 is empty and the last as well,
    // and c1 has a successor, which ends the load.
    await list.loadMore();
    expect(asked).toEqual(['a1', 'a2', 'b1', 'c1']);
    await list.loadMore();
    expect(idsOf(list)).toEqual([1, 2, 3, 4]);
    expect(list.hasNext).toBe(false);

    // Begins with the third feed and skips the others, so only row 3 is there afterwards.
    await list.restart(2);
    expect(asked.at(-1)).toBe('c1');
    expect(idsOf(list)).toEqual([3]);
  });

  it('asks for a failed page again and keeps its rows', async () => {
    const answers = [page([1], true), throwError(() => new Error('No network')), page([2], false)];
    const asked: number[] = [];
    // The page number is noted first, so the answer is chosen by the count of requests. That lets
    // page 2 fail once and succeed when it is asked for again.
    const list = new PagedList<Row>([(pageNumber) => (asked.push(pageNumber), answers[asked.length - 1])]);
    await list.loadMore();
    expect(await list.loadMore()).toBe('failed');
    expect([idsOf(list), list.isLoading, list.hasNext]).toEqual([[1], false, true]);
    await list.loadMore();
    expect(asked).toEqual([1, 2, 2]);
    expect(idsOf(list)).toEqual([1, 2]);
  });

  it('has failed, too, if there was nothing to ask with', async () => {
    const list = new PagedList<Row>([
      () => {
        // Thrown before there is an Observable. `defer` in PagedList turns it into an ordinary
        // failure of the load.
        throw new Error('No position');
      },
    ]);
    expect(await list.restart()).toBe('failed');
    expect(list.hasFailed).toBe(true);
  });

  it('keeps its rows for a refresh until there are new ones, and for a refresh that fails', async () => {
    const reply = new Subject<Page<Row>>();
    const answers = [page([1], true), page([2], true), throwError(() => new Error('No network')), page([3], true)];
    const asked: number[] = [];
    // The four answers are used up one by one. After them `reply` answers, which leaves the last
    // refresh open until the test completes it.
    const list = new PagedList<Row>([(pageNumber) => (asked.push(pageNumber), answers.shift() ?? reply)]);
    await list.loadMore();
    await list.loadMore();
    expect(await list.refresh()).toBe('failed');
    expect([idsOf(list), list.hasFailed]).toEqual([[1, 2], true]);
    // The failed refresh has not moved the position: loading goes on with page 3, not with page 2.
    await list.loadMore();
    expect([idsOf(list), list.hasFailed, asked]).toEqual([[1, 2, 3], false, [1, 2, 1, 3]]);

    const refresh = list.refresh();
    expect(idsOf(list)).toEqual([1, 2, 3]);
    reply.next({ rows: [{ id: 1 }, { id: 4 }], hasNext: false });
    reply.complete();
    expect(await refresh).toBe('loaded');
    expect([idsOf(list), list.hasNext]).toEqual([[1, 4], false]);

    // Not awaited, because the rows have to be gone as soon as the call returns.
    void list.restart();
    expect(idsOf(list)).toEqual([]);
  });

  it('waits at a refresh for the first feed that has something', async () => {
    const second = new Subject<Page<Row>>();
    const firsts = [page([1], false), page([], false)];
    const seconds = [page([2], false), second];
    const list = new PagedList<Row>([() => firsts.shift()!, () => seconds.shift()!]);
    await list.loadMore();
    const refresh = list.refresh();
    // The first feed has answered by now, but with nothing, so the old rows stay. The second is
    // the last feed, so its empty answer counts and clears the list.
    expect(idsOf(list)).toEqual([1, 2]);
    second.next({ rows: [], hasNext: false });
    second.complete();
    await refresh;
    expect(idsOf(list)).toEqual([]);
  });

  it('misses nothing that moved up to an earlier page because rows were deleted', async () => {
    const server = [1, 2, 3, 4, 5, 6];
    const list = new PagedList<Row>([
      (pageNumber) => page(server.slice(2 * pageNumber - 2, 2 * pageNumber), server.length > 2 * pageNumber),
    ]);
    await list.loadMore();
    await list.loadMore();
    for (const row of list.rows.slice(0, 2)) {
      list.remove(row);
      server.shift();
    }
    // With two rows a page, 1 to 4 are loaded and page 3 would be next. After two deletions the
    // server has 3 to 6, where page 3 is empty and 5 and 6 are on page 2. `remove` therefore steps
    // back to page 2, and 3 and 4 are not affected.
    while (list.hasNext) await list.loadMore();
    expect(idsOf(list)).toEqual([3, 4, 5, 6]);
  });

  it('ends the load that a new start or a cancellation overtakes, and drops its reply', async () => {
    const replies = [new Subject<Page<Row>>(), new Subject<Page<Row>>()];
    let asked = 0;
    const list = new PagedList<Row>([() => replies[asked++] ?? NEVER]);
    const overtaken = list.restart();
    // Refused without a request while one is under way, so the second Subject is still there for
    // the restart below.
    expect(await list.loadMore()).toBe('stopped');
    const latest = list.restart();
    expect(await overtaken).toBe('stopped');

    // Nobody listens to the first request any more. If its reply got through, row 1 would be in
    // the list.
    replies[0].next({ rows: [{ id: 1 }], hasNext: true });
    replies[1].next({ rows: [{ id: 2 }], hasNext: true });
    replies[1].complete();
    expect(await latest).toBe('loaded');
    expect(idsOf(list)).toEqual([2]);

    // The third request gets NEVER, so only the cancellation can settle this promise.
    const cancelled = list.loadMore();
    list.cancel();
    expect(await cancelled).toBe('stopped');
    expect(list.isLoading).toBe(false);
  });
});
