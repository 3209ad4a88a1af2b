import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The app's busy mark: a square that tumbles over its shadow. */
@Component({
  selector: 'app-loader',
  imports: [TranslatePipe],
  template: `
    <div class="loader" role="status" [attr.aria-label]="'LOADING' | translate">
      <div class="shadow"></div>
      <div class="box"></div>
      <div class="msg" [innerHTML]="message"></div>
    </div>
  `,
  styleUrl: './loader.component.scss',
})
export class Loader {
  /** HTML, from which Angular takes everything dangerous. */
  message = '';
}
