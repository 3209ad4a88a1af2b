/*
 * Keeps the wizard's list of dish photos, fills it from the server, the camera, the gallery or
 * samples, and hands it over for upload. What the server holds is kept apart in `stored`, a second
 * array with the same item objects, so that `publish` can tell by identity which of them the host
 * has removed. `load` must succeed before stored photos can be compared; photos added before that
 * stay in the list, behind the loaded ones.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { newGUID } from '../../base/new-guid';
import { EPhotoSelecType } from '../../consumer/interfaces/enums';
import type { IPhotoItem } from '../../consumer/interfaces/offer';
import { HostMenus } from '../../consumer/services/menus/host-menus';
import { MediaUploads } from '../../consumer/services/photos/media-uploads';
import { Photos } from '../../consumer/services/photos/photos';
import { Profile } from '../../platform/profile';
import { settings } from '../../settings/settings';

const SAMPLES = ['B8', 'B6', 'B7'].map((name) => `${settings.mediaStoreUrl}/business-media/cover/${name}.jpg`);

/** The photos of the dish in the wizard, in the order in which customers see them. */
@Injectable()
export class DishPhotos {
  photos: IPhotoItem[] = [];
  readonly photosLimit = 6;
  isAdding = false;

  /** What the server has, or is about to get from an earlier save. */
  private stored?: IPhotoItem[];
  private readonly camera = inject(Photos);
  private readonly hostMenus = inject(HostMenus);
  private readonly uploads = inject(MediaUploads);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** Whether the photos of a stored dish are here: only then the wizard may replace them. */
  async load(menuId: number): Promise<boolean> {
    // A second call must not put the stored photos into the list again.
    if (this.stored) return true;
    // An upload still under way is asked first, as it knows a newer list than the server. A failed
    // fetch leaves `stored` unset, so a later call tries again.
    const stored = this.uploads.photosUnderWay(menuId)?.slice() ?? (await this.fetch(menuId));
    if (!stored) return false;
    this.stored = stored;
    this.photos = [...stored, ...this.photos];
    return true;
  }

  async addPhotos(source: EPhotoSelecType): Promise<void> {
    const free = this.photosLimit - this.photos.length;
    if (free <= 0 || this.isAdding) return;
    if (this.isMobileWeb) {
      // With four photos there, two places are free and only the first two samples go in. They
      // have no base64 data and so count as uploaded.
      this.photos.push(...SAMPLES.slice(0, free).map((mediaUrl) => photoItem(mediaUrl, null)));
      return;
    }
    this.isAdding = true;
    // A failed pick counts as none picked, so that `isAdding` is reset and photos can be added
    // again.
    const added = await this.pick(source, free).catch(() => []);
    this.isAdding = false;
    const addresses = added.map((data) => `data:image/jpeg;base64,${data}`);
    this.photos.push(...addresses.map((address) => photoItem(address, address)));
  }

  removePhoto({ id }: IPhotoItem): void {
    const index = this.photos.findIndex((photo) => photo.id === id);
    if (index >= 0) this.photos.splice(index, 1);
  }

  /** Goes on after the wizard has closed. */
  publish(menu: { id: number }): void {
    // With nothing loaded and nothing added there is nothing to send.
    if (!this.stored && !this.photos.length) return;
    // Also true for an empty list, as when the host has removed every stored photo.
    const isNothingNew = this.photos.every(({ isUploaded }) => isUploaded);
    // Stored [a, b] with b removed and c added gives [a, c]: something is new and one is removed.
    // Without `stored` this is undefined.
    const isOneRemoved = this.stored?.some((photo) => !this.photos.includes(photo));
    void this.uploads.uploadPhotosAndUpdateMenu(this.photos, menu, isNothingNew || isOneRemoved);
  }

  private async fetch(menuId: number): Promise<IPhotoItem[] | undefined> {
    const reply = await firstValueFrom(this.hostMenus.getPhotos(menuId)).catch(() => undefined);
    if (reply?.status !== 'ok') return undefined;
    // Server ids become strings like the GUIDs of new photos, so `removePhoto` can compare both
    // with ===.
    return reply.data.map(({ id, mediaType, mediaUrl }) => ({
      ...photoItem(mediaUrl, null),
      id: String(id),
      mediaType,
    }));
  }

  private async pick(source: EPhotoSelecType, maximumImagesCount: number): Promise<string[]> {
    if (source === EPhotoSelecType.TAKE_Picture) {
      // One picture at most, which fits because `addPhotos` goes on only with a free place.
      const photo = await this.camera.takePicture();
      return photo ? [photo] : [];
    }
    const options = { width: 512, height: 512, maximumImagesCount };
    if (source === EPhotoSelecType.OPEN_SHEET) return this.camera.photoSelectionForKitchen(options);
    return this.camera.openPhotoGallery(options);
  }
}

/** A photo without data of its own is on the server already. */
function photoItem(mediaUrl: string, base64URL: string | null): IPhotoItem {
  const isUploaded = !base64URL;
  return { id: newGUID(), mediaType: 'image', mediaUrl, base64URL, isUploaded, isSoundXKeysGen: null };
}
