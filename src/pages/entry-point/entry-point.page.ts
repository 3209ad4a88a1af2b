/*
 * Sends a new user on as a customer or through the onboarding into host mode. The buttons and a
 * waiting task both arrive at `onAction`, which lets one road run at a time; `endRoad` frees the
 * page again. Either road notes the first run before it leaves, but the host's does so only once
 * there is a kitchen. Waiting tasks are looked for on entering and whenever the host mode stream
 * emits while the page is in front.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import { HostOnboarding } from '../../consumer/services/account/host-onboarding';
import { Restarts } from '../../consumer/services/account/restarts';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { Markers } from '../../consumer/services/state/markers';
import { SharedService } from '../../consumer/services/state/shared.service';
import { Tasks } from '../../consumer/services/state/tasks';
import { UserService } from '../../consumer/services/state/user.service';
import { NavStack } from '../../navigation/nav-stack';
import { fetchWhenIdle } from '../../navigation/pages';

/** The first screen of a new installation: on as a customer, or become a home cook. */
@Component({
  selector: 'app-entry-point-page',
  imports: [BusyDirective, IonContent, PhotoDirective, TranslatePipe],
  templateUrl: './entry-point.page.html',
  styleUrl: './entry-point.page.scss',
})
export class EntryPointPage implements OnInit {
  protected isLoading = false;
  protected isBizLoading = false;

  private readonly ga = inject(GoogleAnalyticsService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly onboarding = inject(HostOnboarding);
  private readonly tasks = inject(Tasks);
  private readonly markers = inject(Markers);
  private readonly stack = inject(NavStack);
  private readonly restarts = inject(Restarts);
  /**
   * Read once when the page is built, after `srvUser`, which this line needs. `goAsCust` changes
   * this object and then saves.
   */
  private user = this.srvUser.get();
  private $hostMode?: Subscription;

  ngOnInit(): void {
    this.ga.trackView('EntryPointPage');
    fetchWhenIdle('SignupPage');
  }

  ionViewWillEnter(): void {
    // Subscribed on entering and ended on leaving, so coming back to the page does not leave two
    // subscriptions.
    this.$hostMode = this.srvShared.$hostMode.subscribe(() => this.completeTask());
  }

  ionViewDidEnter(): void {
    this.completeTask();
  }

  ionViewWillLeave(): void {
    this.$hostMode?.unsubscribe();
  }

  protected get isBusy(): boolean {
    return this.isLoading || this.isBizLoading;
  }

  protected onAction(type: string): void {
    // The flag is set below before anything is awaited, so even a tap right after the first is
    // dropped.
    if (this.isBusy) return;
    if (type === 'cust') {
      this.isLoading = true;
      void this.goAsCust();
    } else {
      this.isBizLoading = true;
      void this.switchToHostMode();
    }
  }

  private async goAsCust(): Promise<void> {
    this.rememberFirstRun();
    // Saved before the tabs open, so that the user is already a customer there.
    this.user.isHostModeOn = false;
    this.srvUser.save();
    try {
      await this.stack.setRoot('TabsPage');
    } finally {
      // The buttons come back even if the tabs could not be opened.
      this.endRoad();
    }
  }

  private async switchToHostMode(): Promise<void> {
    // Without a kitchen the host stays here: no first run is noted and the choice remains open.
    if (await this.onboarding.becomeHost()) {
      this.rememberFirstRun();
      await this.restarts.switchMode(true, 'SWITCHING_TO_HOST_MODE');
    }
    this.endRoad();
  }

  /** A link to host mode opened the app: the host's button is the way there. */
  private completeTask(): void {
    const tasks = this.tasks.getTasksFor('ENTRY_POINT');
    // Taken off the queue before acting, because this method is called from two places and the
    // second must not find the same task.
    this.tasks.removeTasksFromQueue(tasks);
    // Whatever is not 'cust' takes the host's road, so the empty type does. Several such tasks
    // still start it once.
    if (tasks.some(({ action }) => action === 'GO_TO_HOST_MODE')) this.onAction('');
  }

  /** Later starts go straight to the tabs. */
  private rememberFirstRun(): void {
    // Not awaited, and a failure is ignored: it must not keep the user from going on.
    this.markers.setCategoriesFirstTime(true, null).catch(() => undefined);
  }

  private endRoad(): void {
    this.isLoading = false;
    this.isBizLoading = false;
  }
}
