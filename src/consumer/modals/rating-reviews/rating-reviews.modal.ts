import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, map } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import { PortraitComponent } from '../../components/photo/portrait.component';
import { RatingReviewsComponent } from '../../components/rating-reviews/rating-reviews.component';
import { RatingStarsComponent } from '../../components/rating-stars/rating-stars.component';
import type { IBusiness } from '../../interfaces/business';
import { EPages } from '../../interfaces/enums';
import type { IPlace } from '../../interfaces/place';
import type { IReview } from '../../interfaces/review';
import { FromNowPipe } from '../../pipes/from-now.pipe';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PagedList, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { OutsideReviews } from '../../services/kitchens/outside-reviews';
import { type StarCount, starCounts } from './star-counts';

const PAGE_SIZE = 10;

/** How a kitchen was rated, and what its customers wrote. */
@Component({
  selector: 'page-rating-reviews',
  imports: [
    FromNowPipe,
    IonContent,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    PortraitComponent,
    RatingReviewsComponent,
    RatingStarsComponent,
    TranslatePipe,
  ],
  templateUrl: './rating-reviews.modal.html',
  styles: `
    .panel {
      --gap: 9px;
      margin-block: var(--space-2) 22px;
    }
    .spinner {
      display: block;
      margin: var(--space-8) auto;
    }
  `,
})
export class RatingReviewsModal implements OnInit {
  business?: IPlace | IBusiness;

  protected ratings: StarCount[] = starCounts([]);
  protected totalRatings = 0;
  protected selectedReviews: 'kitchnest' | 'google' | 'yelp' = 'kitchnest';
  protected readonly own = new PagedList<IReview>([
    (pageNumber) =>
      this.srvGW.getBusnessReviews(this.business!.key, pageNumber, PAGE_SIZE).pipe(
        map(itemsOf),
        map((rows) => ({ rows, hasNext: rows.length > 0 })),
      ),
  ]);
  protected readonly cancel = closePage();

  private googleReviews: IReview[] = [];
  private yelpReviews: IReview[] = [];
  private readonly srvGW = inject(GullwingApiService);
  private readonly outside = inject(OutsideReviews);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.own.cancel());
  }

  ngOnInit() {
    if (!this.business) return;
    void this.loadRatings(this.business.key);
    void this.own.restart();
    const { googlePlaceId, yelpId } = this.business;
    if (googlePlaceId)
      void this.outside.getGoogleReviews(String(googlePlaceId)).then((found) => (this.googleReviews = found));
    if (yelpId) void this.outside.getYelpreviews(yelpId).then((found) => (this.yelpReviews = found));
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BUSINESS_RATING_REVIEWS);
  }

  protected get reviews(): readonly IReview[] {
    if (this.selectedReviews === 'google') return this.googleReviews;
    return this.selectedReviews === 'yelp' ? this.yelpReviews : this.own.rows;
  }

  protected get kitchenName(): string {
    const business = this.business!;
    return 'name' in business ? business.name : business.businessName;
  }

  protected async loadMoreReviews(scroller: IonInfiniteScroll): Promise<void> {
    await this.own.loadMore();
    await scroller.complete();
  }

  private async loadRatings(key: string): Promise<void> {
    const reply = await firstValueFrom(this.srvGW.getBusinessRating(key)).catch(() => undefined);
    if (reply?.status !== 'ok') return;
    this.ratings = starCounts(reply.data.ratings);
    this.totalRatings = reply.data.totalCount;
  }
}
