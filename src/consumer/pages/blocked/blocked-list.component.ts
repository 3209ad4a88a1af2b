/*
 * Shows blocked entries and unblocks them one at a time, for pages that pass in the paged list,
 * the request and the texts. An entry leaves the rows before the server is asked. A good reply
 * makes the removal final and loads more; any other outcome puts the entry back with an error
 * toast. The page that owns the list starts and cancels it.
 */
import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { BlockedGridComponent, type IBlockedEntry } from '../../components/blocked-grid/blocked-grid.component';
import { ListEnd } from '../../components/list-end/list-end.component';
import { PageHead } from '../../components/page-head/page-head.component';
import { SpinnerButtonComponent } from '../../components/spinner-button/spinner-button.component';
import type { IApiResponse } from '../../interfaces/api-response';
import { answerTo } from '../../services/backend/backend-client';
import type { PagedList } from '../../services/backend/paged-list';
import { ToastService } from '../../services/dialogs/toast.service';

/** What the two pages of blocked things show. */
@Component({
  selector: 'blocked-list',
  imports: [
    BlockedGridComponent,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    ListEnd,
    PageHead,
    SpinnerButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './blocked-list.component.html',
  styles: `
    :host {
      display: contents;
    }
    .spinner {
      display: block;
      margin: var(--space-8) auto;
    }
  `,
})
export class BlockedList {
  readonly heading = input.required<string>();
  readonly emptyText = input.required<string>();
  readonly canPull = input(false);
  readonly list = input.required<PagedList<IBlockedEntry>>();
  /**
   * Called with the id of an entry; its reply has to carry the status 'ok' for the entry to stay
   * away.
   */
  readonly request = input.required<(id: number) => Observable<IApiResponse>>();
  readonly close = input.required<() => void>();

  protected isUnblocking = false;

  private readonly srvToast = inject(ToastService);

  /**
   * The indicator is released once the refresh has ended, whatever its result.
   */
  protected async pull(refresher: IonRefresher): Promise<void> {
    await this.list().refresh();
    await refresher.complete();
  }

  /** The entry goes at once, and comes back if the server still holds the block. */
  protected async unblock(entry: IBlockedEntry): Promise<void> {
    // Held for the whole run, so that the steps after each wait work on the same list.
    const list = this.list();
    list.rows = list.rows.filter(({ id }) => id !== entry.id);
    this.isUnblocking = list.rows.length > 0;
    const reply = await answerTo(this.request()(entry.id));
    // It may be back with a page that was loaded meanwhile.
    list.rows = list.rows.filter(({ id }) => id !== entry.id);
    if (reply?.status === 'ok') {
      // Told only once the server has agreed, because its pages have then moved up by one. With
      // pages of two, once 1 is gone from 1 to 5, page 2 holds 4 and 5, and 3 has moved to page 1.
      list.remove(entry);
      await list.loadMore(); // a short list can't be scrolled to the next page
      return;
    }
    // The entry returns to the top, not to its old place: if unblocking 2 fails among 1, 2, 3, the
    // rows become 2, 1, 3. The filter above keeps it from appearing twice.
    list.rows = [entry, ...list.rows];
    this.srvToast.say('GENERAL_ERROR');
  }
}
