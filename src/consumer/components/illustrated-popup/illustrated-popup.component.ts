import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';

/** A question with a picture. Angular takes everything dangerous out of the HTML it is given. */
@Component({
  selector: 'app-illustrated-popup',
  imports: [TranslatePipe],
  templateUrl: './illustrated-popup.component.html',
  styleUrl: './illustrated-popup.component.scss',
})
export class IllustratedPopup {
  /** HTML. */
  head = '';
  subTitle = '';
  /** HTML. */
  message = '';
  refuse = '';
  accept = '';
  /** Puts the refusal into the corner instead of beside the other button. */
  refuseInCorner = false;

  protected readonly close = closePage<boolean>();
}
