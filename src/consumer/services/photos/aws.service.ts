import { Injectable, inject } from '@angular/core';
import { photoFrom } from '../../../platform/base64';
import { Files } from '../../../platform/files';
import { ObjectStore } from '../../../platform/object-store';
import { settings } from '../../../settings/settings';
import type { IUploadPolicy } from '../../interfaces/upload-policy';
import { answerTo } from '../backend/backend-client';
import { Constants } from '../backend/constants';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { ToastService } from '../dialogs/toast.service';
import { fileNumber } from './file-number';
import { hasEnded } from './upload-grant';

/** Uploads photos straight to the object store. An image is a data URL or the name of a file in the data directory. */
@Injectable({ providedIn: 'root' })
export class AWSService {
  /** A credential: in memory only. */
  aws?: IUploadPolicy;
  readonly folderName = 'customer-media';

  private readonly srvGW = inject(GullwingApiService);
  private readonly srvToast = inject(ToastService);
  private readonly store = inject(ObjectStore);
  private readonly files = inject(Files);
  private asking?: Promise<void>;

  /** The address of the bucket; empty without a grant. */
  get bucketUrl(): string {
    return this.aws ? settings.bucketUrl(this.aws.Bucket) : '';
  }

  /** Once, at the start of the app. */
  init(): void {
    void this.askForGrant();
  }

  /** Whether photos can be uploaded now. If not, the user is told. */
  async isReady(): Promise<boolean> {
    if (!this.aws || hasEnded(this.aws)) await this.askForGrant();
    if (!this.aws) this.srvToast.say('UPLOAD_PHOTOS_ERROR_1');
    return Boolean(this.aws);
  }

  /** The photo's address, which `preUploadServerUrlCallback` gets before the upload; undefined if that fails. */
  async uploadSingleImageFile(
    image: string,
    fileName?: string,
    preUploadServerUrlCallback?: (url: string) => void,
  ): Promise<string | undefined> {
    if (!(await this.isReady())) return undefined;
    const name = fileName || this.createFileName('jpg');
    const url = this.getPreServerUrl(name);
    preUploadServerUrlCallback?.(url);
    try {
      const photo = this.isBase64Image(image) ? photoFrom(image) : await this.files.read(name);
      await this.store.upload(photo, this.folderName, name, this.aws!);
      return url;
    } catch {
      this.srvToast.say('ERROR_UPLOADING_PHOTO');
      return undefined;
    }
  }

  /** One after the other. Gives the addresses of those that were uploaded, in their order. */
  async uploadMultipleImageFiles(
    images: string[],
    preUploadServerUrlsCallback?: (urls: string[]) => void,
  ): Promise<string[]> {
    if (!(await this.isReady())) return [];
    const names = images.map((image) => (this.isBase64Image(image) ? this.createFileName('jpg') : image));
    preUploadServerUrlsCallback?.(names.map((name) => this.getPreServerUrl(name)));

    const urls: string[] = [];
    for (const [index, image] of images.entries()) {
      const url = await this.uploadSingleImageFile(image, names[index]);
      if (url) urls.push(url);
    }
    return urls;
  }

  /** Where a photo of this name can be read once it is uploaded. */
  getPreServerUrl(fileName: string): string {
    const base = Constants.ENV.isDevApi ? this.bucketUrl : this.aws?.CdnUrl;
    return `${base}/${this.folderName}/${fileName}`;
  }

  createFileName(extension: string): string {
    return `${fileNumber(30)}.${extension}`;
  }

  isBase64Image(image: string): boolean {
    return image.includes('base64');
  }

  /** One request for all who wait for it. */
  private askForGrant(): Promise<void> {
    const ask = async () => {
      const reply = await answerTo(this.srvGW.getAWSDetails());
      if (reply?.status === 'ok') this.aws = reply.data;
      this.asking = undefined;
    };
    return (this.asking ??= ask());
  }
}
