import { Injectable } from '@angular/core';
import type { IPhotoItem } from '../../interfaces/offer';

/** Uploads of photos after their editor has closed. */
@Injectable({ providedIn: 'root' })
export class MediaUploads {
  /** Uploads what is not uploaded yet, one after the other, and notes it in the items. Gives all that are uploaded. */
  uploadMedia!: (photos: IPhotoItem[], onUploaded: (photo: IPhotoItem, index: number) => void) => Promise<IPhotoItem[]>;
  uploadPhotosAndUpdateKitchen!: (photos: IPhotoItem[], kitchenId: number) => Promise<void>;
}
