/*
 * Changes the photos in a form that it shares with the wizard, which has to set `form` before any
 * method is called. Picked photos are only added to the form, and a separate call hands them over
 * for upload, as that needs the id of a saved kitchen. The cover differs: it is in the form as an
 * address on the server as soon as it is picked.
 */
import { Injectable, inject } from '@angular/core';
import { newGUID } from '../../base/new-guid';
import { HostPhotoService } from '../../biz/providers/host-photo.service';
import type { IPhotoItem, IPickedPhoto } from '../../consumer/interfaces/offer';
import { MediaUploads } from '../../consumer/services/photos/media-uploads';
import { photoItem } from '../../consumer/services/photos/photo-item';
import { Photos } from '../../consumer/services/photos/photos';
import type { KitchenForm } from './kitchen-form';

const PHOTOS_LIMIT = 10;

/** The kitchen's cover and the photos of its dining room. The wizard saves them and has no controls for them yet. */
@Injectable()
export class KitchenPhotos {
  /** The wizard's own. */
  form!: KitchenForm;
  isUpdatingCover = false;

  private readonly camera = inject(Photos);
  private readonly srvPhotos = inject(HostPhotoService);
  private readonly uploads = inject(MediaUploads);

  /** Uncalled: */
  async changeCover(): Promise<void> {
    const options = { width: 1024, height: 576, folderName: 'business-media' };
    // Passed on as a callback, so the flag goes up only when the service calls it, not while the
    // host is still choosing.
    const callbackLoader = () => (this.isUpdatingCover = true);
    const photo = await this.srvPhotos.openPhotActionSheet(options, { callbackLoader });
    this.isUpdatingCover = false;
    // Without a server address the form keeps the cover that it had.
    if (photo?.serverUrl) this.form.profileCover = photo.serverUrl;
  }

  /** Uncalled: */
  async addPhotos(): Promise<void> {
    // With seven photos in the form, 10 - 7 leaves room for three.
    const maximumImagesCount = PHOTOS_LIMIT - this.form.photos.length;
    if (maximumImagesCount <= 0) return;
    const picked = await this.camera.photoSelectionForKitchen({ width: 512, height: 512, maximumImagesCount });
    this.appendPhotos(picked.map((data) => ({ id: newGUID(), base64URL: `data:image/jpeg;base64,${data}` })));
  }

  appendPhotos(photos: Pick<IPickedPhoto, 'id' | 'base64URL'>[]): void {
    this.form.photos.push(...photos.map(({ id, base64URL }) => photoItem(id, base64URL, base64URL)));
  }

  /** Uncalled: */
  removePhoto({ id }: IPhotoItem): void {
    this.form.photos = this.form.photos.filter((photo) => photo.id !== id);
  }

  /** Goes on after the wizard has closed. */
  uploadPhotos(kitchenId: number): void {
    const { photos } = this.form;
    // An empty list counts as uploaded, too, so nothing is sent for it.
    if (photos.every(({ isUploaded }) => isUploaded)) return;
    void this.uploads.uploadPhotosAndUpdateKitchen(photos, kitchenId);
  }
}
