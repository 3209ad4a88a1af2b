import { DestroyRef, Injectable, inject } from '@angular/core';
import { newGUID } from '../../../base/new-guid';
import type { IPickedPhoto } from '../../../consumer/interfaces/offer';
import { dataUrlOf } from '../../../platform/base64';
import { PhotoLibrary } from '../../../platform/photo-library';
import { Profile } from '../../../platform/profile';

/** How many the phone's library offers at once, and how large. */
const BUNDLE = 4;
const THUMBNAIL_SIDE = 500;

/** The photos on the page. The selected ones go into the menu. */
@Injectable()
export class PickedPhotos {
  readonly library: IPickedPhoto[] = [];
  /** In the crop area. */
  selectedImage?: IPickedPhoto;
  /** The phone does not show its library. */
  isPermissionDenied = false;

  private readonly phone = inject(PhotoLibrary);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;
  private readonly lifetime = inject(DestroyRef);

  get selection(): IPickedPhoto[] {
    return this.library.filter(({ isSelected }) => isSelected);
  }

  /** Base64 data of JPEGs, or addresses. */
  preparePhotosAndLoad(photos: string[]): void {
    if (!photos.length) return;
    this.library.push(...photos.map((photo) => pickedPhoto(photo)));
    this.selectFirstPhoto();
  }

  putFirst(photo: string): void {
    this.library.unshift(pickedPhoto(photo));
    this.selectFirstPhoto();
  }

  selectImage(photo: IPickedPhoto): void {
    photo.isSelected = true;
    this.selectedImage = photo;
  }

  /** Uncalled: the photo stays on the page. */
  unselectPhoto(photo: IPickedPhoto): void {
    photo.isSelected = false;
    this.selectedImage = this.selection.at(-1) ?? this.library[0];
  }

  /** Uncalled: */
  unselectAll(): void {
    for (const photo of this.library) photo.isSelected = false;
  }

  removePhoto(photo: IPickedPhoto): void {
    this.library.splice(this.library.indexOf(photo), 1);
    this.selectFirstPhoto();
  }

  /** Offers the newest photos of the phone; the host selects among them. */
  async getLibrary(): Promise<void> {
    if (this.isMobileWeb) return;
    const newest = await this.phone.newest(BUNDLE).catch(() => undefined);
    this.isPermissionDenied = !newest;
    for (const id of newest ?? []) {
      const thumbnail = await this.phone.thumbnail(id, THUMBNAIL_SIDE).then(dataUrlOf).catch(reportMissing);
      if (this.lifetime.destroyed) return;
      if (!thumbnail) continue;
      const photo = { ...pickedPhoto(thumbnail), id, isSelected: false };
      this.library.push(photo);
      if (!this.selection.length) this.selectImage(photo);
    }
  }

  private selectFirstPhoto(): void {
    if (this.library.length) this.selectImage(this.library[0]);
  }
}

function pickedPhoto(photo: string): IPickedPhoto {
  const isAddress = photo.includes(':'); // which Base64 data never does
  return {
    id: newGUID(),
    thumbnailURL: isAddress ? photo : `data:image/jpeg;base64,${photo}`,
    base64URL: '',
    isSelected: true,
    isCropped: false,
    isEditable: true,
  };
}

function reportMissing(error: unknown): undefined {
  console.log('No thumbnail', error);
}
