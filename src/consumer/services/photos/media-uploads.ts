import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IOfferMedia, IPhotoItem } from '../../interfaces/offer';
import { HostKitchens } from '../kitchens/host-kitchens';
import { AWSService } from './aws.service';

/** Uploads of photos after their editor has closed. */
@Injectable({ providedIn: 'root' })
export class MediaUploads {
  private readonly srvAWS = inject(AWSService);
  private readonly hostKitchens = inject(HostKitchens);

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

  /** Rewrites the kitchen's photos after each upload, so that none is lost with a later one. */
  async uploadPhotosAndUpdateKitchen(photos: IPhotoItem[], kitchenId: number): Promise<void> {
    const dineInPhotos: (IPhotoItem | IOfferMedia)[] = photos.filter(({ isUploaded }) => isUploaded);
    const added = photos.filter(({ isUploaded }) => !isUploaded);
    // In turn: a list that overtakes a longer one would take its last photo away again.
    let saved: Promise<unknown> = Promise.resolve();
    await this.uploadMedia(added, ({ mediaUrl }) => {
      dineInPhotos.push({ mediaType: 'image', mediaUrl, mimeType: 'jpeg' });
      const changes = { dineInPhotos: JSON.stringify(dineInPhotos) };
      // The next upload sends the whole list again.
      const save = () => firstValueFrom(this.hostKitchens.updateKitchen(kitchenId, changes));
      saved = saved.then(save).catch(() => undefined);
    });
    await saved;
  }
}
