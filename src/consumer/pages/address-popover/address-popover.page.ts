/*
 * Offers three kinds of address as rows and closes with the value of the one that was tapped.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';

/** Uncalled: lets the user say what an address is, in a popover. */
@Component({
  selector: 'page-address-popover',
  imports: [IonIcon],
  template: `
    <div class="inset rows with-icons" dir="ltr">
      @for (type of types; track type.value) {
        <button type="button" class="row" (click)="close(type.value)">
          <ion-icon aria-hidden="true" [name]="'gw-address-' + type.value" />
          <span class="row-text">{{ type.label }}</span>
        </button>
      }
    </div>
  `,
})
export class AddressPopoverPage implements OnInit {
  /**
   * The value is both the answer and the end of the icon's name, so 'home' needs an icon called
   * 'gw-address-home'. Being constant, the values keep their literal types, which lets the
   * compiler check them against the answers allowed for this page. The labels are shown as they
   * stand, without translation.
   */
  protected readonly types = [
    { label: 'Home', value: 'home' },
    { label: 'Work', value: 'work' },
    { label: 'Other', value: 'other' },
  ] as const;
  protected readonly close = closePage<PageAnswer<'AddressPopoverPage'>>();
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    this.ga.trackView('AddressPopoverPage');
  }
}
