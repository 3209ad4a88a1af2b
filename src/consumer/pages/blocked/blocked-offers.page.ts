/*
 * Supplies the shared list of blocked things with hidden menus, loaded page by page, and with the
 * request that brings one back. Unlike the page for kitchens, it also allows pulling down to load
 * again.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { map } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import type { IBlockedEntry } from '../../components/blocked-grid/blocked-grid.component';
import { EPages } from '../../interfaces/enums';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PagedList, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { BlockedList } from './blocked-list.component';

/**
 * Serves both as the length asked for and as the measure of a full page, so the two can't drift
 * apart.
 */
const PAGE_SIZE = 10;

/** Uncalled: the menus that the customer has hidden. */
@Component({
  selector: 'page-blocked-offers',
  imports: [BlockedList],
  template: `
    <blocked-list
      heading="BLOCKED_DEALS"
      emptyText="NO_BLOCKED_DEALS"
      [canPull]="true"
      [list]="list"
      [request]="unblockDeal"
      [close]="close"
    />
  `,
})
export class BlockedOffersPage implements OnInit {
  /**
   * A full page suggests another one: 7 menus end the list, while exactly 10 cause one more
   * request that may come back empty. The title and image are renamed to the fields that the list
   * component expects.
   */
  protected readonly list = new PagedList<IBlockedEntry>([
    (pageNumber) =>
      this.srvGW.getBlockedDeals(pageNumber, PAGE_SIZE).pipe(
        map(itemsOf),
        map((menus) => ({
          rows: menus.map(({ id, title, imageUrl }) => ({ id, name: title, photo: imageUrl })),
          hasNext: menus.length >= PAGE_SIZE,
        })),
      ),
  ]);
  /**
   * Keeps its 'this' when the list component calls it as an input.
   */
  protected readonly unblockDeal = (id: number) => this.srvGW.unblockDeals(id);
  protected readonly close = closePage();

  private readonly srvGW = inject(GullwingApiService);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    // Without this the list could still be loading after its page is gone.
    inject(DestroyRef).onDestroy(() => this.list.cancel());
  }

  ngOnInit() {
    void this.list.restart();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BLOCKED_OFFERS);
  }
}
