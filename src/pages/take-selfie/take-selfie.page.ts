/*
 * Leads the user through three photos, each looked at on a review page, then uploads them and
 * records them with the user. The number of accepted photos drives the course: it decides which
 * shot is asked for, when the camera turns to the front and when the upload starts. A photo that
 * isn't accepted leaves the number as it is, so the same shot is due again. After a failed upload
 * the accepted photos are kept for another try.
 */
import { Component, type OnDestroy, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { newGUID } from '../../base/new-guid';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { AWSService } from '../../consumer/services/photos/aws.service';
import { Photos } from '../../consumer/services/photos/photos';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { LoadingService } from '../../navigation/loading.service';
import { NavStack } from '../../navigation/nav-stack';
import { CameraPreview } from '../../platform/camera-preview';
import { ID_SHOTS, type IdDocument, type IdShot } from './id-shots';

interface IdPhoto {
  id: string;
  base64URL: string;
  /** Once it is uploaded. */
  mediaUrl?: string;
}

/** Takes two photos of a document and a selfie over the running camera, and hands them in. */
@Component({
  selector: 'page-take-selfie',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './take-selfie.page.html',
  styleUrl: './take-selfie.page.scss',
  host: { class: 'camera-page dark-top' },
})
export class TakeSelfiePage implements OnDestroy {
  selectedType: IdDocument = 'IDCard';
  onCompletion?: (status: string) => void;

  /** Those that the user has accepted. */
  private readonly photos: IdPhoto[] = [];
  private isShooting = false;

  protected readonly close = closePage();
  private readonly preview = inject(CameraPreview);
  private readonly srvPhotos = inject(Photos);
  private readonly srvAWS = inject(AWSService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly srvAlert = inject(AlertService);
  private readonly loader = inject(LoadingService);
  private readonly stack = inject(NavStack);

  protected get shot(): IdShot {
    const shots = ID_SHOTS[this.selectedType];
    // Without photos this is shot 0, after two it is the selfie at index 2. The cap keeps it there
    // when the third photo is in, where index 3 would be past the end.
    return shots[Math.min(this.photos.length, shots.length - 1)];
  }

  ionViewWillEnter(): void {
    // Coming back from the review, accepted or not, makes the button work again; after a
    // successful shot nothing else resets the flag.
    this.isShooting = false;
    this.preview.show();
  }

  ngOnDestroy(): void {
    this.preview.stop();
  }

  protected async takePicture(): Promise<void> {
    // A second tap during the shot or before the review opens would otherwise put two reviews on
    // the stack.
    if (this.isShooting) return;
    this.isShooting = true;
    try {
      const photo = await this.preview.takePicture({ width: 800, height: 800, quality: 100 });
      await this.stack.push('ReviewIdPicturesPage', {
        picture: `data:image/jpeg;base64,${photo}`,
        verfiyType: this.shot.kind,
        callback: (picture) => this.accept(picture),
      });
    } catch {
      this.isShooting = false; // the camera may be about to turn round
    }
  }

  private accept(base64URL: string): void {
    // The id becomes the file name. It is made once, so another try uploads under the same name.
    this.photos.push({ id: newGUID(), base64URL });
    // Two photos mean that the document is done and only the selfie is left.
    if (this.photos.length === 2) void this.srvPhotos.cameraPopover('front');
    if (this.photos.length === 3) void this.uploadPhotos();
  }

  private async uploadPhotos(): Promise<void> {
    this.preview.stop();
    this.loader.showLoading();
    if (await this.handIn()) {
      // The page closes before the message is shown and before the opener hears 'OK', which it
      // hears only on success.
      await this.close();
      this.loader.hideLoading();
      this.srvAlert.tell('ID_VERIFICATION_IN_PROGRESS');
      this.onCompletion?.('OK');
      return;
    }
    this.loader.hideLoading();
    const question = this.srvAlert.confirmAlert('GENERAL_ERROR', false, { ContinueText: 'TRY_AGAIN' });
    // "Yes" starts over with the same photos; otherwise the page closes and onCompletion isn't
    // called.
    await ((await isYes(question)) ? this.uploadPhotos() : this.close());
  }

  /** Whether the server has all photos now. If not, nothing is recorded. */
  private async handIn(): Promise<boolean> {
    // One after the other, stopping at the first failure. A photo that already has its address is
    // skipped: if the second failed, the next try begins with the second.
    for (const photo of this.photos) {
      // Anyone can read the store: only who was told the name finds the photo.
      photo.mediaUrl ??= await this.srvAWS.uploadSingleImageFile(photo.base64URL, `${photo.id}.jpg`);
      if (!photo.mediaUrl) return false;
    }
    const user = this.srvUser.get();
    // The places follow the order of accepting, which is that of ID_SHOTS. Each address is set, as
    // the loop has returned otherwise.
    const [front, back, selfie] = this.photos.map(({ mediaUrl }) => mediaUrl!);
    const photos = { governmentIdPhotos: JSON.stringify([front, back]), selfie };
    const request = this.srvGW.updateUser(user.id!, { id: user.id, ...photos });
    const reply = await answerTo(request);
    // No reply counts as a failure too. The local user is changed only below, after the server has
    // agreed.
    if (reply?.status !== 'ok') return false;
    // Undecided again: after a rejection, the next start would take the new photos for the rejected ones.
    Object.assign(user, photos, { isGovernmentIdVerified: null });
    await this.srvUser.save();
    return true;
  }
}
