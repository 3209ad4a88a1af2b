import { Injectable, inject } from '@angular/core';
import { base64Of } from '../../../platform/base64';
import { Camera, type GalleryOptions } from '../../../platform/camera';
import { CameraPreview } from '../../../platform/camera-preview';
import { ToastService } from '../dialogs/toast.service';
import { PhotoAccess } from './photo-access';
import { PhotoSourceSheet } from './photo-source-sheet';

const PREVIEW_HEIGHT = 400;

/** Photos for the editors: texts with the Base64 data of a JPEG, without the header of a data URL. */
@Injectable({ providedIn: 'root' })
export class Photos {
  private readonly access = inject(PhotoAccess);
  private readonly camera = inject(Camera);
  private readonly cameraPreview = inject(CameraPreview);
  private readonly sourceSheet = inject(PhotoSourceSheet);
  private readonly srvToast = inject(ToastService);

  /** Empty if the user picks nothing or does not let the app see the photos. */
  async openPhotoGallery(options: GalleryOptions): Promise<string[]> {
    if ((await this.access.checkCameraRollPermissions()) !== 'OK') return [];
    const photos = await this.camera.choosePhotos(options).catch(() => {
      this.srvToast.say('ERROR_SELECTING_IMAGE');
      return [];
    });
    return Promise.all(photos.map(base64Of));
  }

  /** undefined if the user takes none. */
  async takePicture(): Promise<string | undefined> {
    const photo = await this.camera.takePhoto().catch(() => undefined);
    return photo && base64Of(photo);
  }

  /** Lets the user choose between the two. */
  async photoSelectionForKitchen(options: GalleryOptions): Promise<string[]> {
    const source = await this.sourceSheet.choose('TAKE_PHOTO');
    if (source === 'album') return this.openPhotoGallery(options);
    const photo = source && (await this.takePicture());
    return photo ? [photo] : [];
  }

  /** Shows what the camera sees behind the pages; resolves once it runs, never if it cannot. */
  async cameraPopover(camera: 'front' | 'rear'): Promise<void> {
    await this.cameraPreview.start({ camera, height: PREVIEW_HEIGHT }).catch((error: unknown) => {
      console.log('No camera preview', error);
      return new Promise(() => undefined);
    });
  }
}
