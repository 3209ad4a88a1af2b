/*
 * Shows the page stack, the banners and the sign of network activity, and sets the app going once
 * its view exists. The stack is made by the template, so ngAfterViewInit is the first moment to
 * hand it to RootNav, through which other services reach it. The launch comes last, when the
 * stack, the back key and the digits are ready for the pages it brings.
 */
import { type AfterViewInit, Component, inject, viewChild } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonNav } from '@ionic/angular/ion-nav';
import { TopNotificationComponent } from '../consumer/components/top-notification/top-notification.component';
import { NotificationControllerService } from '../consumer/services/dialogs/notification-controller.service';
import { NavStack } from '../navigation/nav-stack';
import { RootNav } from '../navigation/root-nav';
import { ActivityIndicator } from '../platform/activity-indicator';
import { BackKey } from './back-key';
import { StartUp } from './start-up';
import { typeWesternDigits } from './western-digits';

/** The stack that fills the screen, and the banners over it. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav, NavStack, TopNotificationComponent],
  template: `
    <ion-app>
      <!-- Ionic looks for this id to hide the pages from screen readers while a modal is open. -->
      <ion-nav navStack id="ion-view-container-root" />
    </ion-app>
    <div aria-live="polite">
      @for (banner of banners.banners(); track banner.id) {
        <top-notification [banner]="banner" (closed)="banners.remove(banner)" />
      }
    </div>
    @if (indicator.isShown()) {
      <div class="network-activity" aria-hidden="true"></div>
    }
  `,
})
export class MyApp implements AfterViewInit {
  /**
   * The template reads this and the indicator, so they cannot be private.
   */
  protected readonly banners = inject(NotificationControllerService);
  protected readonly indicator = inject(ActivityIndicator);
  /**
   * Throws if it is read before the view has been built.
   */
  private readonly stack = viewChild.required(NavStack);
  private readonly rootNav = inject(RootNav);
  private readonly backKey = inject(BackKey);
  private readonly startUp = inject(StartUp);

  ngAfterViewInit(): void {
    // Must come first: the back key goes back through this stack, and a page opened by the launch
    // needs it too.
    this.rootNav.stack = this.stack();
    this.backKey.listen();
    typeWesternDigits();
    this.startUp.launch();
  }
}
