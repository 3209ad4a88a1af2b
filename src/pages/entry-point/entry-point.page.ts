import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { BusinessService } from '../../biz/providers/business.service';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { Restarts } from '../../consumer/services/account/restarts';
import { SignIn } from '../../consumer/services/account/sign-in';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { HostActions } from '../../consumer/services/kitchens/host-actions';
import { Markers } from '../../consumer/services/state/markers';
import { SharedService } from '../../consumer/services/state/shared.service';
import { Tasks } from '../../consumer/services/state/tasks';
import { UserService } from '../../consumer/services/state/user.service';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';

/** The first screen of a new installation: on as a customer, or become a home cook. */
@Component({
  selector: 'app-entry-point-page',
  imports: [BusyDirective, IonContent, TranslatePipe],
  templateUrl: './entry-point.page.html',
  styleUrl: './entry-point.page.scss',
})
export class EntryPointPage implements OnInit {
  protected isLoading = false;
  protected isBizLoading = false;

  private readonly ga = inject(GoogleAnalyticsService);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly signIn = inject(SignIn);
  private readonly hostActions = inject(HostActions);
  private readonly tasks = inject(Tasks);
  private readonly markers = inject(Markers);
  private readonly srvBusiness = inject(BusinessService);
  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly restarts = inject(Restarts);
  private user = this.srvUser.get();
  private $hostMode?: Subscription;

  ngOnInit(): void {
    this.ga.trackView('EntryPointPage');
  }

  ionViewWillEnter(): void {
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
    if (this.isBusy) return;
    if (type === 'cust') {
      this.isLoading = true;
      void this.goAsCust();
    } else {
      this.isBizLoading = true;
      this.switchToHostMode();
    }
  }

  private async goAsCust(): Promise<void> {
    this.rememberFirstRun();
    this.user.isHostModeOn = false;
    this.srvUser.set(this.user).catch(() => undefined);
    try {
      await this.stack.setRoot('TabsPage');
    } finally {
      this.endRoad();
    }
  }

  private switchToHostMode(): void {
    if (!this.srvUser.isRegistered() && !this.user.isHostModeOn) {
      void this.signIn.openVerificationModal('BUSINESS', ({ status, action }) => {
        if (status === 'REJECT') this.endRoad();
        if (action !== 'MANAGER_AUTHORIZED') return;
        if (status === 'SUCCESS') void this.switchingUser();
        else void this.addNewBiz();
      });
      return;
    }
    void (this.srvBusiness.get().id > -1 ? this.switchingUser() : this.addNewBiz());
  }

  private async addNewBiz(): Promise<void> {
    if (!this.user.isPhoneVerified) {
      const answer = await this.modals.open('PhoneAuthenticationPage', { isForBusiness: true });
      this.endRoad();
      if (answer !== 'OK') return;
    }
    await this.createKitchen();
  }

  private async createKitchen(): Promise<void> {
    const result = await this.modals.open('ModifyKitchenProfilePage', { isOwner: true });
    if (result?.status !== 'OK') {
      this.endRoad();
      return;
    }
    this.isBizLoading = true; // the phone check ended it
    if (result.business?.cashOnDeliveryActive) {
      await this.hostActions.addCardModal(this.user, result.business);
    }
    this.switchToHostMode();
  }

  private async switchingUser(): Promise<void> {
    this.rememberFirstRun();
    await this.restarts.switchMode(true, 'SWITCHING_TO_HOST_MODE');
  }

  /** A link to host mode opened the app: the host's button is the way there. */
  private completeTask(): void {
    const tasks = this.tasks.getTasksFor('ENTRY_POINT');
    this.tasks.removeTasksFromQueue(tasks);
    if (tasks.some(({ action }) => action === 'GO_TO_HOST_MODE')) this.onAction('');
  }

  /** Later starts go straight to the tabs. */
  private rememberFirstRun(): void {
    this.markers.setCategoriesFirstTime(true, null).catch(() => undefined);
  }

  private endRoad(): void {
    this.isLoading = false;
    this.isBizLoading = false;
  }
}
