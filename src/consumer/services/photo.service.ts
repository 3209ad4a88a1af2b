/*
 * Gets a photo from the camera or the album and saves it under a new name in the app's files. The
 * action sheet picks the source, takePicture fetches the image and copyFileToLocalDir writes it.
 * Each step passes undefined on when there is nothing to continue with, so callers have one case
 * to check instead of errors to catch. Nothing is uploaded here.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../navigation/overlays';
import { Camera } from '../../platform/camera';
import { Files } from '../../platform/files';
import { fileNumber } from './file-number';
import { PhotoAccess } from './shared/photo-access';
import { ToastService } from './toast.service';

export interface IPickedFile {
  /** Name of the file in the app's data directory. */
  nativeUrl: string;
  /** Empty: it is not uploaded yet. */
  serverUrl: string;
}

type Source = 'PHOTOLIBRARY' | 'CAMERA';

/**
 * Handed to the camera and the album alike, so both sources get the same limits.
 */
const PHOTO = { width: 512, height: 512, quality: 60 };

/** The customer's photos. The host's PhotoService has other rules. */
@Injectable({ providedIn: 'root' })
export class PhotoService {
  private readonly access = inject(PhotoAccess);
  private readonly camera = inject(Camera);
  private readonly files = inject(Files);
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly srvToast = inject(ToastService);

  /** Lets the user pick or take a photo; undefined if that comes to nothing. */
  async openPhotActionSheet(): Promise<IPickedFile | undefined> {
    const text = (key: string): string => this.translate.instant(key);
    const source = await this.overlays.actionSheet<Source>({
      buttons: [
        { text: text('PHOTO_ALBUM'), data: 'PHOTOLIBRARY' },
        { text: text('TAKE_PICTURE'), data: 'CAMERA' },
        { text: text('CANCEL'), role: 'cancel' },
      ],
    });
    // The cancel button carries no data, so there is no source to go on with.
    if (!source) return undefined;
    // Only the album is checked here; the camera is opened without this step.
    if (source === 'PHOTOLIBRARY' && (await this.access.checkCameraRollPermissions()) !== 'OK') return undefined;
    return this.takePicture(source);
  }

  /**
   * Can be called without the action sheet, but then the permission for the album is not checked.
   * A rejection by the camera or the album counts as no photo and shows no message.
   */
  async takePicture(source: Source): Promise<IPickedFile | undefined> {
    const picked = source === 'CAMERA' ? this.camera.takePhoto(PHOTO) : this.camera.choosePhoto(PHOTO);
    const photo = await picked.catch(() => undefined);
    return photo && this.copyFileToLocalDir(photo, this.createFileName());
  }

  async copyFileToLocalDir(photo: Blob, fileName: string): Promise<IPickedFile | undefined> {
    try {
      // Awaited before the name is returned: whoever gets a name can rely on the write having
      // succeeded.
      await this.files.write(fileName, photo);
      return { nativeUrl: fileName, serverUrl: '' };
    } catch {
      // Unlike a photo that was not taken, one that cannot be saved is lost to the user, so this
      // case shows a message.
      this.srvToast.show({ message: 'ERROR_UPLOADING_PHOTO', duration: 4000 }, true);
      return undefined;
    }
  }

  createFileName(): string {
    return `${fileNumber()}.jpg`;
  }
}
