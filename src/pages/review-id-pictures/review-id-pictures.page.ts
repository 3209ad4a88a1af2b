import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../navigation/close-page';
import type { IdShot } from '../take-selfie/id-shots';

/** Lets the user look at a photo of a document or of themselves before it counts. */
@Component({
  selector: 'page-review-id-pictures',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './review-id-pictures.page.html',
  styleUrl: './review-id-pictures.page.scss',
  host: { class: 'dark-top' },
})
export class ReviewIdPicturesPage {
  /** A data URL. */
  picture = '';
  verfiyType: IdShot['kind'] = 'selfie';
  callback?: (picture: string) => void;

  protected readonly close = closePage();
  private isAccepted = false;

  protected done(): void {
    if (this.isAccepted) return;
    this.isAccepted = true;
    this.callback?.(this.picture);
    void this.close();
  }
}
