import { Component } from '@angular/core';
import type { IPickedPhoto } from '../../../consumer/interfaces/offer';

/** Gathers photos for a menu and cuts each to a square. */
@Component({ selector: 'page-crop-images', template: '' })
export class CropImagesPage {
  /** To start with: Base64 data of JPEGs, or addresses on the mobile web. */
  photos: string[] = [];
  /** Hands the photos to `paramsCallback`; else they go to a new menu. */
  isEditing = false;
  maxSelect = 4;
  openedAs: 'page' | 'modal' = 'page';
  /** How many photos the menu has already. */
  existingPhotosCount = 0;
  paramsCallback?: (photos: IPickedPhoto[]) => void;
}
