/*
 * Shows one menu to its host, first from the record that the list passed in, then from the
 * server's fuller one. The details and the photos load independently, so either may arrive first
 * or fail without holding up the other. Sharing, editing, deleting and suspending go through
 * HostMenuActions with the newest record at hand. The lists hear of a deletion or a suspension
 * through the shared menu subject.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { parseJson } from '../../../base/texts';
import { MenuSlotsComponent } from '../../../consumer/components/menu-slots/menu-slots.component';
import { PhotoSlider } from '../../../consumer/components/photo-slider/photo-slider.component';
import type { IHostMenuDetail, IHostOffer, IMenuSlot, IOfferMedia } from '../../../consumer/interfaces/offer';
import { AmountPipe } from '../../../consumer/pipes/amount.pipe';
import { CurrencyMakerPipe } from '../../../consumer/pipes/currency-maker.pipe';
import { TimePipe } from '../../../consumer/pipes/time.pipe';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostMenuActions } from '../../../consumer/services/menus/host-menu-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { MediaUploads } from '../../../consumer/services/photos/media-uploads';
import { closePage } from '../../../navigation/close-page';
import { CountToText } from '../../pipes/count-to-text.pipe';
import { BusinessService } from '../../providers/business.service';
import { HostSharedService } from '../../providers/host-shared.service';

/** A menu as its host sees it: what customers read, and how it sells. */
@Component({
  selector: 'page-offers-detail',
  imports: [
    AmountPipe,
    CountToText,
    CurrencyMakerPipe,
    IonContent,
    IonIcon,
    MenuSlotsComponent,
    PhotoSlider,
    TimePipe,
    TranslatePipe,
  ],
  templateUrl: './offers-detail.page.html',
  styleUrl: './offers-detail.page.scss',
  host: { class: 'picture-top' },
})
export class OffersDetail implements OnInit {
  /** The list's own record. */
  offerData!: IHostOffer;

  /** Removed ones too: the list of slots leaves them out. */
  protected slots: IMenuSlot[] = [];
  /** Once the request for them has ended. */
  protected lstImages?: IOfferMedia[];
  /**
   * Until the details arrive, the orders come from the list's record and the sales stand at 0.
   */
  protected orderAndSales: IHostMenuDetail['orderAndSales'];
  protected readonly currency = inject(BusinessService).get().businessCurrency;
  protected readonly leavePage = closePage();

  /** The server's record, once it is there: it counts the views, and the editor needs all of it. */
  protected offerDetailData!: IHostOffer;
  private readonly hostMenus = inject(HostMenus);
  private readonly actions = inject(HostMenuActions);
  private readonly uploads = inject(MediaUploads);
  private readonly srvAlert = inject(AlertService);
  private readonly hostShared = inject(HostSharedService);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    this.ga.trackView('OffersDetail');
    // Both names point to the same object until the reply comes, so the actions work at once, and
    // go on working if the request fails.
    this.offerDetailData = this.offerData;
    this.orderAndSales = { totalSales: 0, totalOrders: this.offerData.totalOrders };
    const slots = parseJson<IMenuSlot[]>(this.offerData.slots) ?? [];
    // The starts are compared as text. This gives the order in time as long as they share one
    // format with the year first.
    this.slots = slots.sort((one, other) => one.dineInStart.localeCompare(other.dineInStart));
    void this.getOfferDetail();
    void this.getPhotos();
  }

  protected share(): void {
    this.actions.shareOffer(this.offerDetailData);
  }

  protected async editOffer(): Promise<void> {
    if (!this.actions.canModifyMenu(this.offerDetailData)) return;
    // Not awaited, so that this page starts to leave without waiting for the editor's work to end.
    void this.actions.editMenu(this.offerDetailData);
    await this.leavePage();
  }

  /** Uncalled: */
  async deleteOffer(): Promise<void> {
    // The id comes from the list's record, which is there even while the details are still
    // loading.
    const { id } = this.offerData;
    // A toast would go with this page.
    const tellSuccess = (message: string) => void this.srvAlert.tell(message);
    // Both false and undefined end here: the page stays open and the lists hear nothing.
    if (!(await this.actions.deleteOffer(this.offerDetailData, undefined, tellSuccess))) return;
    // Sent before leaving, so the lists have dropped the row by the time this page starts to go.
    this.hostShared.$MenuAction.next({ action: 'DEAL_DELETED', id });
    await this.leavePage();
  }

  /** Uncalled: */
  async suspendOrUnscpendOffer(): Promise<void> {
    // Unlike a deletion, this leaves the page open; the lists load again instead of dropping a
    // row.
    const isChanged = await this.actions.toggleMenuSuspension(this.offerDetailData);
    if (isChanged) this.hostShared.$MenuAction.next({ action: 'RELOAD_ACTIVE_DEALS' });
  }

  private async getOfferDetail(): Promise<void> {
    const reply = await answerTo(this.hostMenus.get(this.offerData.id));
    // On a failure or an empty reply, the list's record stays in use.
    if (reply?.status !== 'ok' || !reply.data.item) return;
    const { offer, orderAndSales, offerCategories } = reply.data.item;
    // These two counts are kept from the list's record and overwrite whatever the reply holds
    // under the same names.
    const { checkInCount, confirmedCount } = this.offerData;
    // Entries with categoryId 3 and 5 become [3, 5]. Without any in the reply, the list's own
    // categories are kept.
    const categories = offerCategories?.map(({ categoryId }) => categoryId) ?? this.offerData.categories;
    // Object.assign changes offer itself and returns it, so the call below works on the very
    // object that the page now holds.
    this.offerDetailData = Object.assign(offer, { checkInCount, confirmedCount, categories });
    this.hostMenus.setTodaysMenuProp(offer);
    this.orderAndSales = orderAndSales;
  }

  private async getPhotos(): Promise<void> {
    const { id } = this.offerData;
    // While photos of this menu are still uploading, they are shown from the upload's own records
    // and the server isn't asked.
    const underWay = this.uploads.photosUnderWay.get(id);
    if (underWay) {
      this.lstImages = underWay.map(({ mediaType, mediaUrl }) => ({ mediaType, mediaUrl, mimeType: null }));
      return;
    }
    const reply = await answerTo(this.hostMenus.getPhotos(id));
    // An empty array after a failure ends the wait, since undefined means that the request is
    // still running.
    this.lstImages = reply?.status === 'ok' ? reply.data : [];
  }
}
