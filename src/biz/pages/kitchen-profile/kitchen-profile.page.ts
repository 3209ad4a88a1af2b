/*
 * Shows the active kitchen to its host and leads on to editing, ratings, photos, sharing and
 * removal. The kitchen comes from BusinessService, once while the fields are set up and again
 * whenever the view is about to enter, which also starts a refresh. The editor gets a clone of it,
 * while ratings and sharing get the live object. Removal has its own path: question, server, local
 * state, then the switch to guest mode.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonIcon, IonRefresher, IonRefresherContent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { parseJson } from '../../../base/texts';
import { GoogleMapComponent } from '../../../consumer/components/google-map/google-map.component';
import { HouseRulesAboutComponent } from '../../../consumer/components/house-rules-about/house-rules-about.component';
import { PhotoDirective } from '../../../consumer/components/photo/photo.directive';
import { RatingStarsComponent } from '../../../consumer/components/rating-stars/rating-stars.component';
import { ShowMoreLessComponent } from '../../../consumer/components/show-more-less/show-more-less.component';
import type { IOfferMedia } from '../../../consumer/interfaces/offer';
import { HostSession } from '../../../consumer/services/account/host-session';
import { Restarts } from '../../../consumer/services/account/restarts';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostKitchens } from '../../../consumer/services/kitchens/host-kitchens';
import { readHours } from '../../../consumer/services/kitchens/week-hours';
import { SharedService } from '../../../consumer/services/state/shared.service';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { ErrorReports } from '../../../platform/error-reports';
import { BusinessService } from '../../providers/business.service';

const SHOWN_PHOTOS = 3;

/** Uncalled: the active kitchen as its host presents it. */
@Component({
  selector: 'page-kitchen-profile',
  imports: [
    GoogleMapComponent,
    HouseRulesAboutComponent,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    PhotoDirective,
    RatingStarsComponent,
    ShowMoreLessComponent,
    TranslatePipe,
  ],
  templateUrl: './kitchen-profile.page.html',
  styleUrl: './kitchen-profile.page.scss',
})
export class KitchenProfilePage {
  private readonly srvBusiness = inject(BusinessService);
  /**
   * Field initialisers run from top to bottom, so the kitchen must be read before the photo fields
   * below, which parse and count what it holds.
   */
  protected business = this.srvBusiness.get();
  protected readonly photos = parseJson<IOfferMedia[]>(this.business.dineInPhotos) ?? [];
  /**
   * The cut comes before the filter: with five entries of which the second has no mediaUrl, two
   * photos are shown, and morePhotos is 5 - 3 = 2 all the same.
   */
  protected readonly shownPhotos = this.photos.slice(0, SHOWN_PHOTOS).filter(({ mediaUrl }) => mediaUrl);
  /**
   * Zero or less means that nothing is left beyond the first three: two photos give -1.
   */
  protected readonly morePhotos = this.photos.length - SHOWN_PHOTOS;
  protected hasHours = false;

  protected readonly close = closePage();
  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly restarts = inject(Restarts);
  private readonly host = inject(HostSession);
  private readonly hostKitchens = inject(HostKitchens);
  private readonly hostActions = inject(HostActions);
  private readonly srvShared = inject(SharedService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvLoader = inject(LoadingService);
  private readonly errorReports = inject(ErrorReports);

  ionViewWillEnter(): void {
    this.business = this.srvBusiness.get();
    void this.refresh();
  }

  protected async refresh(refresher?: IonRefresher): Promise<void> {
    await this.host.fetchBusinesses();
    // Waits for the fetch above, so the hours are not judged before it has ended; a week without
    // an open entry leaves hasHours false.
    this.hasHours = readHours(this.business.workingHours).open.length > 0;
    void refresher?.complete();
  }

  /**
   * The editor works on a clone, so what is changed there does not reach this page's object; its
   * callback leads back to refresh instead.
   */
  protected edit(editRules = false): void {
    void this.stack.push('ModifyKitchenProfilePage', {
      isEditing: true,
      editRules,
      business: structuredClone(this.business),
      callback: () => void this.refresh(),
    });
  }

  protected showRatings(): void {
    void this.modals.open('RatingReviewsModal', { business: this.business });
  }

  protected openGallery(): void {
    void this.modals.open('GalleryViewPage', { photos: this.photos });
  }

  /** Uncalled: */
  editRules(): void {
    this.edit(true);
  }

  /** Uncalled: */
  editKitchenHours(): void {
    void this.stack.push('KitchenHoursPage');
  }

  /** Uncalled: */
  shareKitchen(): void {
    this.hostActions.shareKitchenAsOwner(this.business);
  }

  /** Uncalled: */
  async confirmRemove(): Promise<void> {
    if (await isYes(this.srvAlert.confirmAlert('REMOVE_KITCHEN_CONFIRMATION_MSG'))) await this.removeAccount();
  }

  private async removeAccount(): Promise<void> {
    this.srvLoader.showLoading();
    // Copied before the removal, because the BUSINESS_REMOVED message still has to carry the
    // kitchen after srvBusiness.remove() has run.
    const removed = structuredClone(this.business);
    const reply = await answerTo(this.hostKitchens.remove(removed.id));
    this.srvLoader.hideLoading();
    // A missing reply counts as a refusal, like any status but 'ok'. Local state is touched only
    // after the server has agreed, so a refusal leaves the kitchen and host mode as they were.
    if (reply?.status === 'ok') {
      await this.srvBusiness.remove();
      this.srvShared.$PageActions.next({ action: 'BUSINESS_REMOVED', data: removed });
      await this.restarts.switchMode(false, 'SWITCHING_TO_GUEST_MODE');
    } else {
      this.srvAlert.tell('REMOVE_KITCHEN_GENERAL_ERROR');
      this.errorReports.sentryLog('KITCHEN_REMOVE_ERROR', reply);
    }
  }
}
