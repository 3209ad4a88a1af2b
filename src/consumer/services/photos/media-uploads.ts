import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IOfferMedia, IPhotoItem } from '../../interfaces/offer';
import type { Reply } from '../backend/backend-client';
import { ToastService } from '../dialogs/toast.service';
import { HostKitchens } from '../kitchens/host-kitchens';
import { HostMenus } from '../menus/host-menus';
import { SharedService } from '../state/shared.service';
import { AWSService } from './aws.service';

type PhotoList = (IPhotoItem | IOfferMedia)[];

interface MenuUpload {
  photos: IPhotoItem[];
  takenOver: AbortController;
  /** Tells whether the server has the list. */
  ended: Promise<boolean>;
}

/** Uploads of photos after their editor has closed. */
@Injectable({ providedIn: 'root' })
export class MediaUploads {
  private readonly srvAWS = inject(AWSService);
  private readonly srvToast = inject(ToastService);
  private readonly hostKitchens = inject(HostKitchens);
  private readonly hostMenus = inject(HostMenus);
  private readonly srvShared = inject(SharedService);
  private readonly menuUploads = new Map<number, MenuUpload>();

  /** Uploads what is not uploaded yet, one after the other, and notes it in the items. Gives all that are uploaded. */
  async uploadMedia(
    photos: IPhotoItem[],
    onUploaded: (photo: IPhotoItem, index: number) => void,
    stop?: AbortSignal,
  ): Promise<IPhotoItem[]> {
    for (const [index, photo] of photos.entries()) {
      if (stop?.aborted) break;
      if (photo.isUploaded || !photo.base64URL) continue;
      if (!(await this.srvAWS.isReady())) break;
      const mediaUrl = await this.srvAWS.uploadSingleImageFile(photo.base64URL);
      if (!mediaUrl) continue;
      Object.assign(photo, { isUploaded: true, mediaUrl });
      onUploaded(photo, index);
    }
    return photos.filter(({ isUploaded }) => isUploaded);
  }

  async uploadPhotosAndUpdateKitchen(photos: IPhotoItem[], kitchenId: number): Promise<void> {
    await this.uploadAndSave(photos, (list) =>
      this.hostKitchens.updateKitchen(kitchenId, { dineInPhotos: JSON.stringify(list) }),
    );
  }

  /**
   * Takes an upload over that is still under way for this menu. `isListChanged`: the photos that are uploaded already
   * are not those that the server has.
   */
  async uploadPhotosAndUpdateMenu(photos: IPhotoItem[], { id }: { id: number }, isListChanged = false): Promise<void> {
    const before = this.menuUploads.get(id);
    before?.takenOver.abort();
    const takenOver = new AbortController();
    const upload = async () => {
      await before?.ended;
      if (takenOver.signal.aborted) return false;
      return this.uploadAndSave(
        photos,
        (list) => this.hostMenus.setPhotos(id, list),
        isListChanged || !!before,
        takenOver.signal,
      );
    };
    const current = { photos, takenOver, ended: upload() };
    this.menuUploads.set(id, current);
    const isSaved = await current.ended;
    if (this.menuUploads.get(id) !== current) return;
    this.menuUploads.delete(id);
    // The host's list still shows the photo that customers will not see.
    const isComplete = isSaved && photos.every(({ isUploaded }) => isUploaded);
    if (!isComplete) this.srvShared.$PageActions.next({ action: 'BUSINESS_OFFERS_LIST_REFRESH' });
  }

  /** All photos of the menus of which some are still on their way to the server, by the menu's id. */
  get photosUnderWay(): Map<number, IPhotoItem[]> {
    return new Map([...this.menuUploads].map(([id, { photos }]) => [id, photos]));
  }

  /** Saves the whole list after each upload, so that none is lost with a later one. Tells whether the last was taken. */
  private async uploadAndSave(
    photos: IPhotoItem[],
    save: (list: PhotoList) => Reply,
    savesAtOnce = false,
    stop?: AbortSignal,
  ): Promise<boolean> {
    const added = photos.filter(({ isUploaded }) => !isUploaded);
    const kept = photos.filter(({ isUploaded }) => isUploaded);
    const list: PhotoList = added.length ? kept.map((photo) => ({ ...photo, base64URL: null })) : kept.map(mediaOf);
    let isSaved = Promise.resolve(true);
    // In turn: a list that overtakes a longer one would take its last photo away again.
    const saveList = () => {
      const current = [...list];
      isSaved = isSaved.then(() => isTaken(save(current)));
    };

    if (savesAtOnce) saveList();
    const addToList = (photo: IPhotoItem) => {
      list.push(mediaOf(photo));
      saveList();
    };
    await this.uploadMedia(added, addToList, stop);
    if (!(await isSaved) && !stop?.aborted) {
      saveList();
      if (!(await isSaved)) this.srvToast.say('ERROR_UPLOADING_PHOTO');
    }
    return isSaved;
  }
}

function mediaOf({ mediaUrl }: IPhotoItem): IOfferMedia {
  return { mediaType: 'image', mediaUrl, mimeType: 'jpeg' };
}

function isTaken(request: Reply): Promise<boolean> {
  return firstValueFrom(request).then(
    ({ status }) => status === 'ok',
    () => false,
  );
}
