/*
 * Supplies the shared list of blocked things with kitchens: how to load them, how to unblock one
 * and how to close. The loading itself starts on opening and is cancelled when the page is
 * destroyed.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { map } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import type { IBlockedEntry } from '../../components/blocked-grid/blocked-grid.component';
import { EPages } from '../../interfaces/enums';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PagedList, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { UserService } from '../../services/state/user.service';
import { BlockedList } from './blocked-list.component';

/** Uncalled: the kitchens that the customer has blocked. */
@Component({
  selector: 'page-block-places',
  imports: [BlockedList],
  template: `
    <blocked-list
      heading="BLOCKED_BUSINESSES"
      emptyText="NO_BLOCKED_BUSINESS"
      [list]="list"
      [request]="unblockPlace"
      [close]="close"
    />
  `,
})
export class BlockPlacesPage implements OnInit {
  /**
   * The request takes no page number and brings all entries in one go, hence no next page. The
   * kitchens are cut down to the id, name and photo that the shared list works with.
   */
  protected readonly list = new PagedList<IBlockedEntry>([
    () =>
      this.srvGW.getBlockedPlaces().pipe(
        map(itemsOf),
        map((kitchens) => ({
          rows: kitchens.map(({ id, name, profileThumb }) => ({ id, name, photo: profileThumb })),
          hasNext: false,
        })),
      ),
  ]);
  /**
   * An arrow function, because it is handed to the list component as a value and must keep this
   * page as its 'this'. The customer's id is read at the time of each call and is taken to be
   * present.
   */
  protected readonly unblockPlace = (businessId: number) =>
    this.srvGW.unblockBusiness({ customerId: this.srvUser.get().id!, businessId });
  protected readonly close = closePage();

  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.list.cancel());
  }

  ngOnInit() {
    void this.list.restart();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BLOCKED_BUSINESSES);
  }
}
