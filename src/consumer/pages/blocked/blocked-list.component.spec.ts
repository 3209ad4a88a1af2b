import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import type { IBlockedEntry } from '../../components/blocked-grid/blocked-grid.component';
import { PagedList } from '../../services/backend/paged-list';
import { ToastService } from '../../services/dialogs/toast.service';
import { BlockedList } from './blocked-list.component';

describe('BlockedList', () => {
  let blocked: number[];
  let list: PagedList<IBlockedEntry>;
  let component: BlockedList;
  // Replaces the array, and the page loader below reads the variable anew each time, so the next
  // page reflects the removal.
  const request = vi.fn((id: number) => {
    blocked = blocked.filter((other) => other !== id);
    return of({ status: 'ok', data: {} });
  });
  const ids = () => list.rows.map(({ id }) => id);

  beforeEach(async () => {
    blocked = [1, 2, 3, 4, 5];
    list = new PagedList<IBlockedEntry>([
      (page) => {
        // Page 1 takes positions 0 and 1, page 2 positions 2 and 3. With five ids, pages 1 and 2
        // have a successor and page 3 has none.
        const rows = blocked.slice(2 * page - 2, 2 * page).map((id) => ({ id, name: `Menu ${id}`, photo: null }));
        return of({ rows, hasNext: blocked.length > 2 * page });
      },
    ]);
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: ToastService, useValue: { say: () => undefined } }],
    });
    // Only the logic is tested, so the template and its child components are left out.
    TestBed.overrideComponent(BlockedList, { set: { template: '', imports: [] } });
    const fixture = TestBed.createComponent(BlockedList);
    const inputs = { heading: '', emptyText: '', list, request, close: () => undefined };
    // The required inputs have to be set from outside before the component reads them.
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    component = fixture.componentInstance;
    await list.restart();
  });

  it('reaches every entry, however many are unblocked before', async () => {
    const seen: number[] = [];
    // Ends only when unblocking the last visible row brings no further ones, so an id skipped by
    // the shifting pages would be missing below.
    while (list.rows.length) {
      seen.push(list.rows[0].id);
      await component['unblock'](list.rows[0]);
    }
    expect(seen).toEqual([1, 2, 3, 4, 5]);
  });

  it('brings back what the server still blocks', async () => {
    // Takes the place of the usual answer for one call, so the id isn't removed on the server
    // either.
    request.mockReturnValueOnce(throwError(() => new Error('No network')));
    await component['unblock'](list.rows[0]);
    expect(ids()).toEqual([1, 2]);
  });
});
