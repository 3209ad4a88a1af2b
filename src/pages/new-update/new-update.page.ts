/*
 * Shows a prompt with two ways out: one opens the app's store entry, the other closes the page.
 * Opening the store doesn't close the page, so the prompt is still there when the user comes back.
 * The two buttons share no state, and either can be tapped first or repeatedly.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../navigation/close-page';
import { Profile } from '../../platform/profile';
import { StoreOpener } from '../../platform/store-opener';
import { settings } from '../../settings/settings';

/** Offers the newer version of the app. It is an offer: the app goes on beneath it. */
@Component({
  selector: 'app-new-update-page',
  imports: [IonContent, TranslatePipe],
  template: `
    <ion-content [forceOverscroll]="false">
      <div class="empty-state filling">
        <img src="assets/pictures/illustration-update.svg" width="200" height="160" alt="" />
        <h1 class="heading">{{ 'TIME_TO_UPDATE' | translate }}</h1>
        <p>{{ 'FOR_MORE_FEATURES_UPDATE_APP_TEXT' | translate }}</p>
        <button class="button" type="button" (click)="openApp()">{{ 'UPDATE_APP' | translate }}</button>
        <button class="button plain" type="button" (click)="dismiss()">{{ 'NOT_NOW' | translate }}</button>
      </div>
    </ion-content>
  `,
})
export class NewUpdatePage {
  protected readonly dismiss = closePage();
  private readonly store = inject(StoreOpener);
  private readonly profile = inject(Profile);

  protected async openApp(): Promise<void> {
    // Android is looked up by package name, the other platforms by the numeric store id behind an
    // "id" prefix.
    const app = this.profile.isAndroid ? settings.androidPackage : `id${settings.appStoreId}?`;
    // A store that can't be opened ends in the log, so the click handler leaves no unhandled
    // rejection behind.
    await this.store.open(app).catch((error) => console.log('Store not opened', error));
  }
}
