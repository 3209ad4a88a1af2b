/*
 * Lists the menus the customer has saved and carries out what their cards ask for. Card actions
 * reach onOfferAction, which hands them to perform and absorbs rejections. Where an action takes
 * rows away, perform awaits the service first, so a refused request leaves the list as it was.
 * While the page exists it also keeps the ACTIVE_PAGE key in web storage, which its cards depend
 * on.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { webStorage } from '../../../platform/web-storage';
import { ListEnd } from '../../components/list-end/list-end.component';
import { ListOfferItemComponent } from '../../components/list-offer-item/list-offer-item.component';
import { LoadFailed } from '../../components/load-failed/load-failed.component';
import type { OfferAction } from '../../components/offer-card';
import { PageHead } from '../../components/page-head/page-head.component';
import { SkeletonListOfferComponent } from '../../components/skeleton-list-offer/skeleton-list-offer.component';
import { EPages } from '../../interfaces/enums';
import type { IOffer } from '../../interfaces/offer';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PagedList, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { PlaceService } from '../../services/kitchens/place.service';
import { Menus } from '../../services/menus/menus';
import { OfferService } from '../../services/menus/offer.service';
import { getPlaceItemFromOffer } from '../../services/menus/place-of-offer';

const PAGE_SIZE = 10;

/** Uncalled: the menus that the customer has saved. */
@Component({
  selector: 'page-wish-list',
  imports: [
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEnd,
    ListOfferItemComponent,
    LoadFailed,
    PageHead,
    SkeletonListOfferComponent,
    TranslatePipe,
  ],
  templateUrl: './wish-list.page.html',
})
export class WishListPage implements OnInit {
  /**
   * srvGW and menus are declared further down, which works because the loader reads them only when
   * a page is requested, not while the fields are set up. A full page of 10 counts as having a
   * next one and 7 rows as the end, so a wish list of exactly 10 costs one more request, which
   * comes back empty.
   */
  protected readonly list = new PagedList<IOffer>([
    (pageNumber) =>
      this.srvGW.getWishList(PAGE_SIZE, pageNumber).pipe(
        map(itemsOf),
        map((menus) => ({
          rows: menus.map((menu) => Object.assign(menu, { variations: this.menus.parseMenuVariations(menu) })),
          hasNext: menus.length === PAGE_SIZE,
        })),
      ),
  ]);
  protected readonly close = closePage();

  private readonly srvGW = inject(GullwingApiService);
  private readonly srvOffer = inject(OfferService);
  private readonly srvPlace = inject(PlaceService);
  private readonly menus = inject(Menus);
  private readonly stack = inject(NavStack);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    // The cards offer other things here.
    webStorage.setItem('ACTIVE_PAGE', 'WISHLISTPAGE');
    // Removes the key so that cards on other pages do not find it, and cancels the list's loading.
    inject(DestroyRef).onDestroy(() => {
      webStorage.removeItem('ACTIVE_PAGE');
      this.list.cancel();
    });
  }

  ngOnInit() {
    void this.list.restart();
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.WISHLIST);
  }

  /**
   * The refresher is completed only after the refresh has ended, which keeps its spinner up until
   * then.
   */
  protected async pull(refresher: IonRefresher): Promise<void> {
    await this.list.refresh();
    await refresher.complete();
  }

  protected async onOfferAction({ action, offer }: OfferAction): Promise<void> {
    // What customers decline, and what the server refuses, changes nothing.
    await this.perform(action, offer).catch(() => undefined);
  }

  private async perform(action: OfferAction['action'], offer: IOffer): Promise<void> {
    switch (action) {
      case 'OPEN_DETAILS':
        await this.stack.push('OfferDetailPage', { offer });
        break;
      case 'ADD_WISHLIST':
      case 'REMOVE_WISHLIST':
        // Both actions go through the same toggle, and the row stays in the list, so the customer
        // can save the menu again.
        this.srvOffer.toggleWishList(offer);
        break;
      case 'DELETE_UNSAVE':
        await this.srvOffer.unsaveOffer(offer);
        this.list.rows = this.list.rows.filter(({ id }) => id !== offer.id);
        break;
      case 'BLOCK_PLACE':
        await this.srvPlace.blockPlace(getPlaceItemFromOffer(offer));
        // Goes by businessId, not id: blocking a kitchen with three saved menus removes all three
        // rows.
        this.list.rows = this.list.rows.filter(({ businessId }) => businessId !== offer.businessId);
        break;
    }
  }
}
