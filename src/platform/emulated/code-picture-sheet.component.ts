import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../navigation/close-page';
import { codeIn } from '../qr-code';

/** Much of a screenshot is not the code. */
const LONGEST_SIDE = 2560;

/** Takes a picture of a QR code on a computer without a camera, and closes with the code's text. */
@Component({
  selector: 'app-code-picture-sheet',
  imports: [TranslatePipe],
  template: `
    <div class="sheet">
      <h2 class="heading">{{ 'SCAN_QR_CODE' | translate }}</h2>
      <p class="soft" aria-live="polite">{{ (isUnreadable ? 'NO_CODE_IN_PICTURE' : 'SCAN_A_PICTURE') | translate }}</p>
      <input #file type="file" accept="image/*" hidden (change)="read(file)" />
      <button type="button" class="button wide" (click)="file.click()">{{ 'CHOOSE_PICTURE' | translate }}</button>
      <button type="button" class="button quiet wide" (click)="close()">{{ 'CANCEL' | translate }}</button>
    </div>
  `,
})
export class CodePictureSheet {
  protected isUnreadable = false;
  protected readonly close = closePage<string>();

  protected async read(input: HTMLInputElement): Promise<void> {
    const [file] = input.files ?? [];
    if (!file) return;
    input.value = ''; // the same picture may be chosen again
    const picture = await createImageBitmap(file).catch(() => undefined);
    const text = picture && codeIn(picture, LONGEST_SIDE);
    this.isUnreadable = !text;
    if (text) void this.close(text);
  }
}
