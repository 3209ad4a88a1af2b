/*
 * Shows a fixed message with a single way on: a button that pushes the support form onto the
 * navigation stack. Nothing is loaded and no state is kept; the only other effect is one page view
 * reported to analytics.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { NavStack } from '../../navigation/nav-stack';

/** All that a blocked account gets to see, besides the form to write to support. */
@Component({
  selector: 'app-account-blocked-page',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content [forceOverscroll]="false">
      <div class="empty-state filling">
        <img src="assets/pictures/illustration-blocked.svg" width="200" height="160" alt="" />
        <h1 class="heading">{{ 'YOUR_ACC_HAS_BEEN_BLOCKED' | translate }}</h1>
        <p [innerHTML]="'UNBLOCK_ACCOUNT_MSG' | translate"></p>
        <button class="button" type="button" (click)="customerSupport()">{{ 'CONTACT_SUPPORT' | translate }}</button>
      </div>
    </ion-content>
  `,
  styles: `
    .empty-state > img {
      inline-size: calc(var(--column, 100vw) / 4);
    }
  `,
})
export class AccountBlockedPage implements OnInit {
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly stack = inject(NavStack);

  ngOnInit(): void {
    // The hook runs once per instance, so coming back from the support form to this same instance
    // is not counted as another view.
    this.ga.trackView('AccountBlockedPage');
  }

  protected customerSupport(): void {
    // Nothing here depends on the end of the navigation, so its promise is dropped on purpose.
    void this.stack.push('ContactSupportPage');
  }
}
