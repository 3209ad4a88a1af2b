/*
 * A button that flips one flag and shows its state by icon and `aria-pressed`. It does not touch
 * the password's field.
 */
import { Component, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** The eye in a password's field. */
@Component({
  selector: 'show-password',
  imports: [IonIcon, TranslatePipe],
  template: `
    <button
      type="button"
      class="icon-button"
      [attr.aria-label]="'SHOW' | translate"
      [attr.aria-pressed]="isOn()"
      (click)="isOn.set(!isOn())"
    >
      <ion-icon aria-hidden="true" [name]="isOn() ? 'eye-outline' : 'eye-off-outline'" />
    </button>
  `,
  styles: `
    .icon-button,
    .icon-button[aria-pressed='true'] {
      background: none;
      color: var(--text-soft);
    }
  `,
})
export class ShowPasswordComponent {
  /**
   * Bound both ways: the owner has to derive the field's type from it, and may also set it back.
   */
  readonly isOn = model(false);
}
