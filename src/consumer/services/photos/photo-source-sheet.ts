import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../../navigation/overlays';

export type PhotoSource = 'album' | 'camera';

/** Asks where a photo comes from. */
@Injectable({ providedIn: 'root' })
export class PhotoSourceSheet {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);

  /** `camera` is the key of that button's text. undefined if the user wants neither. */
  choose(camera: 'TAKE_PICTURE' | 'TAKE_PHOTO' = 'TAKE_PICTURE'): Promise<PhotoSource | undefined> {
    const text = (key: string): string => this.translate.instant(key);
    return this.overlays.actionSheet<PhotoSource>({
      buttons: [
        { text: text('PHOTO_ALBUM'), data: 'album' },
        { text: text(camera), data: 'camera' },
        { text: text('CANCEL'), role: 'cancel' },
      ],
    });
  }
}
