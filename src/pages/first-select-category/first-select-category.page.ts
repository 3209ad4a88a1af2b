/*
 * Loads the food categories, lets the user tick some and sends the choice before opening the tabs.
 * A tick changes the category object itself, which `categories` and `chosen` share: the first list
 * goes to the server with its flags, the second to the markers in ticking order. `next` needs at
 * least one tick and an answer to the update, while `skip` leaves without sending anything. Both
 * end in `leave`.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { AppLogo } from '../../consumer/components/app-logo/app-logo.component';
import { SpinnerButtonComponent } from '../../consumer/components/spinner-button/spinner-button.component';
import type { ICategory } from '../../consumer/interfaces/category';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { Markers } from '../../consumer/services/state/markers';
import { UserService } from '../../consumer/services/state/user.service';
import { NavStack } from '../../navigation/nav-stack';

/** Uncalled: asks a new user what food they like, before the tabs open. */
@Component({
  selector: 'page-first-select-category',
  imports: [AppLogo, IonContent, IonIcon, IonSpinner, SpinnerButtonComponent, TranslatePipe],
  templateUrl: './first-select-category.page.html',
  styleUrl: './first-select-category.page.scss',
})
export class FirstSelectCategoryPage implements OnInit {
  protected categories: ICategory[] = [];
  protected isRequesting = false;

  /** In the order in which they were ticked. */
  private chosen: ICategory[] = [];
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvToast = inject(ToastService);
  private readonly markers = inject(Markers);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly stack = inject(NavStack);
  private readonly destroyRef = inject(DestroyRef);

  async ngOnInit(): Promise<void> {
    this.ga.trackView('FirstSelectCategoryPage');
    const reply = await answerTo(this.srvGW.subscribeCategories());
    // Without categories the list stays empty; `skip` does not depend on it.
    if (reply?.status !== 'ok' || !reply.data?.length) return;
    // Copies that all start unticked, whatever the reply says, so that the flags agree with the
    // empty `chosen`.
    this.categories = reply.data.map((category) => ({ ...category, isSubscribed: false }));
  }

  /** A category that is only of the general kind is not asked about. */
  protected isOffered({ group }: ICategory): boolean {
    // Such categories remain in `categories` and are sent along in the update.
    return group !== 'general';
  }

  protected tick(category: ICategory): void {
    category.isSubscribed = !category.isSubscribed;
    // Ticking A, then B, then A off and on again gives [B, A]: a category ticked anew goes to the
    // end.
    if (category.isSubscribed) this.chosen.push(category);
    else this.chosen = this.chosen.filter(({ id }) => id !== category.id);
  }

  protected async next(): Promise<void> {
    if (!this.chosen.length) {
      this.srvToast.say('PLEASE_SELECT_CATEGORY');
      return;
    }
    this.isRequesting = true;
    // The reference is passed in because this runs on a tap, outside an injection context.
    // Destroying the page ends the request.
    const update = this.srvGW.updateCategories(this.categories).pipe(takeUntilDestroyed(this.destroyRef));
    try {
      // Without an answer the page stays as it is, with its ticks, for another try.
      if (await answerTo(update)) await this.leave(false, this.chosen);
    } finally {
      this.isRequesting = false;
    }
  }

  protected skip(): Promise<void> {
    return this.leave(true, null);
  }

  private async leave(isSkipped: boolean, data: ICategory[] | null): Promise<void> {
    // Not awaited, so a marker that cannot be stored does not hold up the way to the tabs.
    // Skipping notes null instead of a list.
    this.markers.setCategoriesFirstTime(isSkipped, data).catch(() => undefined);
    // A user who is in host mode gets the kitchen's tabs, others the customer's.
    await this.stack.setRoot(this.srvUser.get().isHostModeOn ? 'KitchenTabsPage' : 'TabsPage');
  }
}
