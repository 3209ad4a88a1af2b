/*
 * Leads the reader through three steps with a progress bar and answers 'CANCELLED' when left from
 * the first. Both directions go through goToStep, which sets step and progress together and then
 * locks further moves for 300 ms. The back key takes the same path as back(), so the lock holds
 * for it too.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { DeterminateProgressBarComponent } from '../../../consumer/components/determinate-progress-bar/determinate-progress-bar.component';
import { keyboardMode } from '../../../consumer/services/device/keyboard-mode';
import { closePage } from '../../../navigation/close-page';
import { onBackKey } from '../../../navigation/on-back-key';
import type { PageAnswer } from '../../../navigation/pages';

const LAST_STEP = 3;
/** By step, once the host has moved. */
const PROGRESS = [0, 0.33, 0.66, 1];

/** Uncalled: what is asked of guests, in three steps to read. */
@Component({
  selector: 'page-kitchen-settings',
  imports: [DeterminateProgressBarComponent, IonContent, IonIcon, TranslatePipe],
  templateUrl: './kitchen-settings.page.html',
  styleUrl: './kitchen-settings.page.scss',
})
export class KitchenSettingsPage {
  protected readonly requirements = [
    'VERIFIED_EMAIL',
    'VERIFIED_PHONE_NUMBER',
    'PAYMENT_INFORMATION',
    'AGREE_TO_YOUR_HOUSE_RULES',
  ];
  protected step = 1;
  protected progress = 0.25;

  private changingSlide = false;
  private readonly dismiss = closePage<PageAnswer<'KitchenSettingsPage'>>();

  constructor() {
    keyboardMode('native');
    onBackKey(() => {
      this.back();
      return true;
    });
  }

  protected continue(): void {
    if (!this.changingSlide && this.step < LAST_STEP) this.goToStep(this.step + 1);
  }

  protected back(): void {
    // Checked before the step: otherwise a second tap right after going from step 2 to 1 would
    // close the page.
    if (this.changingSlide) return;
    if (this.step === 1) void this.dismiss('CANCELLED');
    else this.goToStep(this.step - 1);
  }

  private goToStep(step: number): void {
    this.step = step;
    // The page starts at 0.25; a move to step 2 gives 0.66, and going back to step 1 gives 0.33.
    this.progress = PROGRESS[step];
    this.changingSlide = true;
    setTimeout(() => (this.changingSlide = false), 300);
  }
}
