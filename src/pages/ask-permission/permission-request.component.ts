/*
 * Shows the reasons for a permission and reports the user's decision through one of two events;
 * the request itself and closing the page are left to the parent. The main button emits asked at
 * once. Skip opens a dialog first, where a yes still leads to asked and any other answer to
 * skipped.
 */
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';

/** Explains a permission before the phone asks for it. Whoever skips is asked once more. */
@Component({
  selector: 'permission-request',
  imports: [TranslatePipe],
  template: `
    <section class="empty-state filling">
      <img [src]="'assets/pictures/' + picture()" alt="" />
      <h1 class="title">{{ heading() | translate }}</h1>
      <p>{{ text() | translate }}</p>
      <button type="button" class="button wide" (click)="asked.emit()">{{ button() | translate }}</button>
      <button type="button" class="button plain" (click)="skip()">{{ 'SKIP' | translate }}</button>
    </section>
  `,
  host: { class: 'ion-padding' },
  styles: `
    :host {
      flex: 1;
      display: flex;
      overflow: auto;
    }
  `,
})
export class PermissionRequest {
  /**
   * Just the file name, such as illustration-location.svg; the template puts the folder in front.
   */
  readonly picture = input.required<string>();
  /**
   * Like text and button, a translation key and not the finished words.
   */
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
  readonly button = input.required<string>();
  /** Of the dialog that follows "Skip". */
  readonly lastButton = input.required<string>();
  readonly asked = output();
  readonly skipped = output();

  private readonly srvAlert = inject(AlertService);
  private readonly translate = inject(TranslateService);

  protected async skip(): Promise<void> {
    // The message is handed over already translated, while the two button texts go as keys.
    const question = this.srvAlert.notificationAlert(this.translate.instant('NOTIFICATION_IMPORTANT_INFO'), true, {
      ContinueText: this.lastButton(),
      CancelText: 'SKIP_CONTINUE',
    });
    if (await isYes(question)) this.asked.emit();
    else this.skipped.emit();
  }
}
