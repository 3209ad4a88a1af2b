/*
 * Shows the star ratings of one kitchen and its reviews from three sources. On opening, the
 * ratings, the app's own reviews and those from Google and Yelp are requested independently, so a
 * slow source doesn't hold up the others. The own reviews come page by page through a paged list,
 * the outside ones in a single answer each. The selected source decides which of the three lists
 * the page reads.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { closePage } from '../../../navigation/close-page';
import { ListEnd } from '../../components/list-end/list-end.component';
import { PageHead } from '../../components/page-head/page-head.component';
import { PortraitComponent } from '../../components/photo/portrait.component';
import { RatingReviewsComponent } from '../../components/rating-reviews/rating-reviews.component';
import { RatingStarsComponent } from '../../components/rating-stars/rating-stars.component';
import type { IBusiness } from '../../interfaces/business';
import { EPages } from '../../interfaces/enums';
import type { IPlace } from '../../interfaces/place';
import type { IReview } from '../../interfaces/review';
import { FromNowPipe } from '../../pipes/from-now.pipe';
import { answerTo } from '../../services/backend/backend-client';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';
import { PagedList, itemsOf } from '../../services/backend/paged-list';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { OutsideReviews } from '../../services/kitchens/outside-reviews';
import { type StarCount, starCounts } from './star-counts';

const PAGE_SIZE = 10;
const GROUNDS = ['mist', 'butter', 'sage', 'rose'].map((name) => `var(--table-${name})`);

/** How a kitchen was rated, and what its customers wrote. */
@Component({
  selector: 'page-rating-reviews',
  imports: [
    FromNowPipe,
    IonContent,
    ListEnd,
    PageHead,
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
  /**
   * The opener has to set it before the page initialises; without it nothing is loaded.
   */
  business?: IPlace | IBusiness;

  /**
   * Begins as five rows with the count 0, so there is something to show before the ratings arrive.
   */
  protected ratings: StarCount[] = starCounts([]);
  protected totalRatings = 0;
  protected selectedReviews: 'kitchnest' | 'google' | 'yelp' = 'kitchnest';
  /**
   * A page that brought any reviews promises another, even a short one, so the list ends only at
   * an empty page: 20 reviews take two full pages and a third, empty one. The loader uses services
   * that are assigned further down, which works because it first runs on restart, after the fields
   * are set.
   */
  protected readonly own = new PagedList<IReview>([
    (pageNumber) =>
      this.srvGW.getBusnessReviews(this.business!.key, pageNumber, PAGE_SIZE).pipe(
        map(itemsOf),
        map((reviews) => ({ rows: inColours(reviews), hasNext: reviews.length > 0 })),
      ),
  ]);
  protected readonly cancel = closePage();

  private googleReviews: IReview[] = [];
  private yelpReviews: IReview[] = [];
  private readonly srvGW = inject(GullwingApiService);
  private readonly outside = inject(OutsideReviews);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    // Stops the paged list when the page is destroyed, so it doesn't go on working for a page that
    // is gone.
    inject(DestroyRef).onDestroy(() => this.own.cancel());
  }

  ngOnInit() {
    if (!this.business) return;
    void this.loadRatings(this.business.key);
    void this.own.restart();
    const { googlePlaceId, yelpId } = this.business;
    // A host's kitchen has the id -1 where Google doesn't know it.
    if (googlePlaceId && googlePlaceId !== -1) {
      void this.outside
        .getGoogleReviews(String(googlePlaceId))
        .then((found) => (this.googleReviews = inColours(found)));
    }
    if (yelpId) void this.outside.getYelpreviews(yelpId).then((found) => (this.yelpReviews = inColours(found)));
  }

  ionViewDidEnter() {
    this.ga.trackView(EPages.BUSINESS_RATING_REVIEWS);
  }

  /**
   * Until an outside source has answered, its list is empty, which looks the same here as a
   * kitchen without reviews there.
   */
  protected get reviews(): readonly IReview[] {
    if (this.selectedReviews === 'google') return this.googleReviews;
    return this.selectedReviews === 'yelp' ? this.yelpReviews : this.own.rows;
  }

  /**
   * The two kinds of kitchen keep their name under different keys, and the presence of 'name'
   * tells them apart. Needs a business to be set.
   */
  protected get kitchenName(): string {
    const business = this.business!;
    return 'name' in business ? business.name : business.businessName;
  }

  /** Uncalled: */
  showZestoryReviews(): void {
    this.selectedReviews = 'kitchnest';
  }

  /** Uncalled: */
  showGoogleReviews(): void {
    this.selectedReviews = 'google';
  }

  /** Uncalled: */
  showYelpRating(): void {
    this.selectedReviews = 'yelp';
  }

  private async loadRatings(key: string): Promise<void> {
    const reply = await answerTo(this.srvGW.getBusinessRating(key));
    // Without a good reply the zero rows and the total of 0 stay.
    if (reply?.status !== 'ok') return;
    // Numbers of stars that the reply leaves out are filled in with 0: three ratings of 5 and one
    // of 2 give the counts 3, 0, 0, 1, 0.
    this.ratings = starCounts(reply.data.ratings);
    this.totalRatings = reply.data.totalCount;
  }
}

/** Each reviewer has another ground than the neighbours. */
function inColours(reviews: IReview[]): IReview[] {
  // Copies each review instead of changing it. The colours repeat after four, so position 4 gets
  // the first again. Counting restarts with each page: a full page of ten ends at position 9, the
  // second colour, and the next begins with the first, so neighbours differ there too. A page size
  // such as 9 would break that.
  return reviews.map((review, position) => ({ ...review, bgColor: GROUNDS[position % GROUNDS.length] }));
}
