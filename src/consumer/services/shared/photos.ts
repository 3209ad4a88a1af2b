import { Injectable } from '@angular/core';

export interface IGalleryOptions {
  maximumImagesCount: number;
  /** The photos are made to fit in. */
  width?: number;
  height?: number;
}

/** Photos for the editors: texts with the Base64 data of a JPEG, without the header of a data URL. */
@Injectable({ providedIn: 'root' })
export class Photos {
  /** Empty if the user picks nothing or does not let the app see the photos. */
  openPhotoGallery!: (options: IGalleryOptions) => Promise<string[]>;
  /** undefined if the user takes none. */
  takePicture!: () => Promise<string | undefined>;
  /** Lets the user choose between the two. */
  photoSelectionForKitchen!: (options: IGalleryOptions) => Promise<string[]>;
  /** Shows what the camera sees behind the pages; resolves once it runs, never if it cannot. */
  cameraPopover!: (side: 'front' | 'rear') => Promise<void>;
}
