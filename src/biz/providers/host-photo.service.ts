import { Injectable, inject } from '@angular/core';
import type { IUploadPolicy } from '../../consumer/interfaces/upload-policy';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { HostApi } from '../../consumer/services/backend/host-api';
import { fileNumber } from '../../consumer/services/photos/file-number';
import { type PhotoSource, PhotoSourceSheet } from '../../consumer/services/photos/photo-source-sheet';
import { hasEnded } from '../../consumer/services/photos/upload-grant';
import { photoFrom } from '../../platform/base64';
import { Camera } from '../../platform/camera';
import { Files } from '../../platform/files';
import { ObjectStore } from '../../platform/object-store';
import { Permissions } from '../../platform/permissions';
import { Profile } from '../../platform/profile';
import { settings } from '../../settings/settings';
import { HostSharedService } from './host-shared.service';
import { HostToastService } from './host-toast.service';

interface IPhotoOptions {
  /** The box that the photo must fit in. */
  width?: number;
  height?: number;
  /** Folder in the object store. */
  folderName?: string;
  /** The album gives several photos, which are not uploaded. */
  isLoadMultiplePic?: boolean;
  /** The place that the first new photo will take among the caller's, from 1. */
  currentImageNumber?: number;
}

interface IUploadedPhoto {
  /** What was uploaded: a data URL, or the name of a file in the data directory. */
  nativeUrl: string;
  serverUrl: string;
  isVideo: boolean;
}

/** What the caller learns on the way. */
export interface IPhotoSteps {
  callBackSelectedOption?: (source: PhotoSource | 'cancel') => void;
  /** This many photos were taken or picked. */
  callbackLoader?: (count: number) => void;
  /** Addresses that the page can show; without one, the photo could not be kept. */
  localImagesPath?: (links: (string | undefined)[]) => void;
  serverLinkBeforeUpload?: (photo: IUploadedPhoto) => void;
}

const MOST_PHOTOS = 4;
const SIZE = 500;

/** Uncalled: the host's photos. PhotoService, the customer's, has other rules. */
@Injectable({ providedIn: 'root' })
export class HostPhotoService {
  private readonly hostShared = inject(HostSharedService);
  private readonly srvToast = inject(HostToastService);
  private readonly api = inject(HostApi);
  private readonly camera = inject(Camera);
  private readonly files = inject(Files);
  private readonly store = inject(ObjectStore);
  private readonly permissions = inject(Permissions);
  private readonly sourceSheet = inject(PhotoSourceSheet);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** Lets the host pick or take a photo and uploads it; undefined if that comes to nothing. */
  async openPhotActionSheet(options: IPhotoOptions = {}, steps: IPhotoSteps = {}): Promise<IUploadedPhoto | undefined> {
    void this.setAWSBucket();
    const source = await this.sourceSheet.choose();
    steps.callBackSelectedOption?.(source ?? 'cancel');
    if (!source) return undefined;
    if (source === 'camera' || !options.isLoadMultiplePic) return this.takePicture(source, options, steps);

    // A plain browser's file picker needs no permission.
    const answer = this.isMobileWeb ? 'authorized' : await this.permissions.request('photos').catch(() => undefined);
    if (answer === 'authorized') await this.takeMultiplePictures(options, steps);
    else if (answer) this.openSettings('FILE_PERMISSION_OFF_ADD_OFFER_ERROR_TEXT');
    return undefined;
  }

  async takePicture(
    source: PhotoSource,
    options: IPhotoOptions = {},
    steps: IPhotoSteps = {},
  ): Promise<IUploadedPhoto | undefined> {
    const wish = { ...sizeOf(options), isEditable: true };
    const taken = source === 'camera' ? this.camera.takePhoto(wish) : this.camera.choosePhoto(wish);
    const photo = await taken.catch(() => this.presentToast('ERROR_SELECTING_IMAGE'));
    if (!photo) return undefined;

    steps.callbackLoader?.(1);
    const name = this.createFileName('jpg');
    const link = await this.copyFileToLocalDir(photo, name);
    steps.localImagesPath?.([link]);
    if (!link) return undefined;

    const folder = options.folderName || 'business-media';
    const grant = await this.grant().catch(() => undefined);
    if (grant) {
      const serverUrl = `${grant.CdnUrl}/${folder}/${name}`;
      steps.serverLinkBeforeUpload?.({ nativeUrl: link, serverUrl, isVideo: false });
    }
    return this.uploadImage(name, name, folder);
  }

  /** Keeps the photos on the device; nothing is uploaded. */
  async takeMultiplePictures(options: IPhotoOptions, steps: IPhotoSteps): Promise<void> {
    const maximumImagesCount = MOST_PHOTOS - ((options.currentImageNumber ?? 1) - 1);
    const picked = this.camera.choosePhotos({ ...sizeOf(options), maximumImagesCount });
    const photos = (await picked.catch(() => this.presentToast('ERROR_SELECTING_IMAGE'))) ?? [];
    steps.callbackLoader?.(photos.length);

    const links: (string | undefined)[] = [];
    for (const photo of photos) links.push(await this.createBucketPathForMultipleLocalLinks(photo));
    steps.localImagesPath?.(links);
  }

  /** As `copyFileToLocalDir`, under a new name. */
  createBucketPathForMultipleLocalLinks(photo: Blob): Promise<string | undefined> {
    return this.copyFileToLocalDir(photo, this.createFileName('jpg'));
  }

  /** Those that were uploaded, in their order. */
  async uploadCroppedImages(images: string[]): Promise<IUploadedPhoto[]> {
    const uploaded: IUploadedPhoto[] = [];
    for (const image of images) {
      const photo = await this.uploadImage(image, this.createFileName('jpg'), 'offers-media');
      if (photo) uploaded.push(photo);
    }
    return uploaded;
  }

  /** The image is a data URL or the name of a file in the data directory. */
  async uploadImage(
    image: string,
    fileName: string,
    folder: string,
    isVideo = false,
  ): Promise<IUploadedPhoto | undefined> {
    try {
      const grant = await this.grant();
      const file = image.startsWith('data:') ? photoFrom(image) : await this.files.read(image);
      await this.store.upload(file, folder, fileName, isVideo ? forVideos(grant) : grant);
      const base = isVideo ? settings.bucketUrl(grant.VideoBucket) : grant.CdnUrl;
      return { nativeUrl: image, serverUrl: `${base}/${folder}/${fileName}`, isVideo };
    } catch {
      return this.presentToast('ERROR_UPLOADING_PHOTO');
    }
  }

  /** Keeps the photo in the data directory and gives an address that the page can show; undefined if that fails. */
  async copyFileToLocalDir(photo: Blob, fileName: string): Promise<string | undefined> {
    try {
      await this.files.write(fileName, photo);
      return await this.files.link(fileName);
    } catch {
      return undefined;
    }
  }

  /** Takes the grant that the host's pages loaded, else a new one. */
  async setAWSBucket(): Promise<'OK' | 'ERROR'> {
    const grant = this.hostShared.getAWS();
    if (!grant || hasEnded(grant)) {
      const reply = await answerTo(this.api.get<IUploadPolicy>('aws'));
      if (reply?.status !== 'ok') return 'ERROR';
      this.hostShared.AWS = reply.data;
    }
    return 'OK';
  }

  /** Saves a picture of the web in the data directory and gives an address that the page can show. */
  async downloadImage(url: string): Promise<string> {
    const name = this.createFileName('jpeg');
    await this.files.write(name, await (await fetch(encodeURI(url))).blob());
    return this.files.link(name);
  }

  /** The picture as a data URL of the given type, in its own size. */
  async canvasImage(url: string, outputFormat: string): Promise<string> {
    const image = Object.assign(new Image(), { crossOrigin: 'anonymous', src: url });
    await image.decode();
    const canvas = document.createElement('canvas');
    canvas.width = image.naturalWidth;
    canvas.height = image.naturalHeight;
    canvas.getContext('2d')!.drawImage(image, 0, 0);
    return canvas.toDataURL(outputFormat);
  }

  createFileName(extension: string): string {
    return `${fileNumber()}.${extension}`;
  }

  /** Offers the device's settings. `message` is a key. */
  openSettings(message: string): void {
    this.hostShared.openNativeSettings(message);
  }

  private presentToast(message: string): undefined {
    this.srvToast.show({ message, duration: 3000 }).catch(() => undefined);
  }

  private async grant(): Promise<IUploadPolicy> {
    await this.setAWSBucket();
    const grant = this.hostShared.getAWS();
    if (!grant) throw new Error('No upload grant');
    return grant;
  }
}

const sizeOf = ({ width = SIZE, height = SIZE }: IPhotoOptions) => ({ width, height });

const forVideos = ({ Key, VideoBucket, VideoBucketBase64Policy, VideoBucketSignature }: IUploadPolicy) => ({
  Key,
  Bucket: VideoBucket,
  Base64Policy: VideoBucketBase64Policy,
  Signature: VideoBucketSignature,
});
