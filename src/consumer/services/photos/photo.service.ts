import { Injectable, inject } from '@angular/core';
import { Files } from '../../../platform/files';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { ToastService } from '../dialogs/toast.service';
import { fileNumber } from './file-number';
import { PhotoAccess } from './photo-access';
import { PhotoSourceSheet } from './photo-source-sheet';
import { PictureSourceType, PluginService } from './plugin.service';

interface IPickedFile {
  /** Name of the file in the app's data directory. */
  nativeUrl: string;
  /** Empty: it is not uploaded yet. */
  serverUrl: string;
}

const FOLDER = 'customer-media';
export const PROFILE_PHOTO = { width: 512, height: 512, quality: 60 };

/** The customer's photos. HostPhotoService has other rules. */
@Injectable({ providedIn: 'root' })
export class PhotoService {
  private readonly access = inject(PhotoAccess);
  private readonly plugins = inject(PluginService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly files = inject(Files);
  private readonly sourceSheet = inject(PhotoSourceSheet);
  private readonly srvToast = inject(ToastService);

  /** Lets the user pick or take a photo; undefined if that comes to nothing. */
  async openPhotActionSheet(): Promise<IPickedFile | undefined> {
    const source = await this.sourceSheet.choose();
    if (!source) return undefined;
    if (source === 'camera') return this.takePicture(PictureSourceType.CAMERA);
    if ((await this.access.checkCameraRollPermissions()) !== 'OK') return undefined;
    return this.takePicture(PictureSourceType.PHOTOLIBRARY);
  }

  async takePicture(source: PictureSourceType): Promise<IPickedFile | undefined> {
    const photo = await this.plugins.camera.getPicture(source, PROFILE_PHOTO).catch(() => undefined);
    return photo && this.copyFileToLocalDir(photo, this.createFileName());
  }

  async copyFileToLocalDir(photo: Blob, fileName: string): Promise<IPickedFile | undefined> {
    try {
      await this.files.write(fileName, photo);
      return { nativeUrl: fileName, serverUrl: '' };
    } catch {
      return this.presentToast('ERROR_UPLOADING_PHOTO');
    }
  }

  /** Uncalled: uploads a file of the data directory under a grant of its own; undefined if that fails. */
  async uploadImage(fileName: string): Promise<IPickedFile | undefined> {
    const reply = await answerTo(this.srvGW.getAWSDetails());
    if (reply?.status !== 'ok') return undefined;
    try {
      await this.plugins.transfer.upload(fileName, FOLDER, reply.data);
      return { nativeUrl: fileName, serverUrl: `${reply.data.CdnUrl}/${FOLDER}/${fileName}` };
    } catch {
      return this.presentToast('ERROR_UPLOADING_PHOTO');
    }
  }

  /** Uncalled: saves a picture of the web in the data directory: its full path, or undefined if that fails. */
  download(url: string): Promise<string | undefined> {
    return this.plugins.transfer.download(url, this.createFileName()).catch(() => undefined);
  }

  /** Uncalled: */
  getfileDirectory(): Promise<string> {
    return this.files.path('');
  }

  createFileName(): string {
    return `${fileNumber()}.jpg`;
  }

  /** `message` is a key. */
  presentToast(message: string): undefined {
    this.srvToast.show({ message, duration: 4000 }, true);
  }
}
