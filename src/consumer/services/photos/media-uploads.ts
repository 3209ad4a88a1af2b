import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IBusiness } from '../../interfaces/business';
import type { IOfferMedia, IPhotoItem } from '../../interfaces/offer';
import { path } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';
import { AWSService } from './aws.service';

/** Uploads of photos after their editor has closed. */
@Injectable({ providedIn: 'root' })
export class MediaUploads {
  private readonly srvAWS = inject(AWSService);
  private readonly srvBizApi = inject(HostApi);

  /** Uploads what is not uploaded yet, one after the other, and notes it in the items. Gives all that are uploaded. */
  async uploadMedia(
    photos: IPhotoItem[],
    onUploaded: (photo: IPhotoItem, index: number) => void,
  ): Promise<IPhotoItem[]> {
    for (const [index, photo] of photos.entries()) {
      if (photo.isUploaded || !photo.base64URL) continue;
      const mediaUrl = await this.srvAWS.uploadSingleImageFile(photo.base64URL);
      if (!mediaUrl) continue;
      Object.assign(photo, { isUploaded: true, mediaUrl });
      onUploaded(photo, index);
    }
    return photos.filter(({ isUploaded }) => isUploaded);
  }

  /** Sends the fields that are in the record. */
  async updateKitchen(kitchenId: number, changes: Partial<IBusiness>): Promise<void> {
    const { status } = await firstValueFrom(this.srvBizApi.put(path`businesses/${kitchenId}`, changes));
    if (status !== 'ok') throw new Error('The server did not take the kitchen');
  }

  /** Rewrites the kitchen's photos after each upload, so that none is lost with a later one. */
  async uploadPhotosAndUpdateKitchen(photos: IPhotoItem[], kitchenId: number): Promise<void> {
    const dineInPhotos: (IPhotoItem | IOfferMedia)[] = photos.filter(({ isUploaded }) => isUploaded);
    const added = photos.filter(({ isUploaded }) => !isUploaded);
    // In turn: a list that overtakes a longer one would take its last photo away again.
    let saved: Promise<void> = Promise.resolve();
    await this.uploadMedia(added, ({ mediaUrl }) => {
      dineInPhotos.push({ mediaType: 'image', mediaUrl, mimeType: 'jpeg' });
      const changes = { dineInPhotos: JSON.stringify(dineInPhotos) };
      // The next upload sends the whole list again.
      saved = saved.then(() => this.updateKitchen(kitchenId, changes)).catch(() => undefined);
    });
    await saved;
  }
}
