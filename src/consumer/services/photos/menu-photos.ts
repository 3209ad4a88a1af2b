import { Injectable, inject } from '@angular/core';
import { newGUID } from '../../../base/new-guid';
import { LoadingService } from '../../../navigation/loading.service';
import { Profile } from '../../../platform/profile';
import { settings } from '../../../settings/settings';
import { EPhotoSelecType } from '../../interfaces/enums';
import type { IPhotoItem, IPickedPhoto } from '../../interfaces/offer';
import { answerTo } from '../backend/backend-client';
import { ToastService } from '../dialogs/toast.service';
import { HostMenus } from '../menus/host-menus';
import { MediaUploads } from './media-uploads';
import { photoItem } from './photo-item';
import { Photos } from './photos';

const SAMPLES = ['B8', 'B6', 'B7'].map((name) => `${settings.mediaStoreUrl}/business-media/cover/${name}.jpg`);

/** The photos of the menu in an editor, which provides this. */
@Injectable()
export class MenuPhotos {
  /** In the order in which customers see them. The viewer works on this very list. */
  readonly photos: IPhotoItem[] = [];
  readonly photosLimit = 6;
  isAdding = false;

  /** Of a stored menu. */
  private menuId?: number;
  /** What the server has, or is about to get from an earlier save. */
  private stored?: IPhotoItem[];
  private loading?: Promise<boolean>;
  private readonly camera = inject(Photos);
  private readonly hostMenus = inject(HostMenus);
  private readonly uploads = inject(MediaUploads);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly profile = inject(Profile);

  /** Whether the photos of a stored menu are here: only then the editor may replace them. */
  async load(menuId: number): Promise<boolean> {
    this.menuId = menuId;
    this.loading ??= this.loadStored(menuId);
    const isLoaded = await this.loading;
    if (!isLoaded) this.loading = undefined;
    return isLoaded;
  }

  /** Whether any were added. */
  async addPhotos(source: EPhotoSelecType): Promise<boolean> {
    if (!(await this.ensureStored())) return false;
    // A browser may open no file picker, and never say so.
    if (!this.room || (this.isAdding && this.profile.kind === 'device')) return false;
    if (this.profile.isMobileWeb) {
      this.photos.push(...SAMPLES.slice(0, this.room).map((mediaUrl) => photoItem(newGUID(), mediaUrl, null)));
      return true;
    }
    this.isAdding = true;
    const picked = await this.pick(source, this.room).catch(() => []);
    this.isAdding = false;
    const added = picked.slice(0, this.room);
    this.appendPhotos(added.map((data) => ({ id: newGUID(), base64URL: `data:image/jpeg;base64,${data}` })));
    return added.length > 0;
  }

  appendPhotos(photos: Pick<IPickedPhoto, 'id' | 'base64URL'>[]): void {
    this.photos.push(...photos.map(({ id, base64URL }) => photoItem(id, base64URL, base64URL)));
  }

  removePhoto({ id }: IPhotoItem): void {
    const index = this.photos.findIndex((photo) => photo.id === id);
    if (index >= 0) this.photos.splice(index, 1);
  }

  /** Whether the host took away all that the menu had. */
  get areAllRemoved(): boolean {
    return !!this.stored?.length && !this.photos.length;
  }

  /** Goes on after the editor has closed. */
  publish(menu: { id: number }): void {
    if (!this.stored?.length && !this.photos.length) return;
    const isNothingNew = this.photos.every(({ isUploaded }) => isUploaded);
    const isOneRemoved = this.stored?.some((photo) => !this.photos.includes(photo));
    void this.uploads.uploadPhotosAndUpdateMenu(this.photos, menu, isNothingNew || isOneRemoved);
  }

  private get room(): number {
    return Math.max(0, this.photosLimit - this.photos.length);
  }

  /** Only with those of the server is it known how many more there can be. */
  private async ensureStored(): Promise<boolean> {
    if (!this.menuId || this.stored) return true;
    this.srvLoader.showLoading();
    const isLoaded = await this.load(this.menuId);
    this.srvLoader.hideLoading();
    if (!isLoaded) this.srvToast.say('PHOTOS_NOT_LOADED');
    return isLoaded;
  }

  private async loadStored(menuId: number): Promise<boolean> {
    this.stored = this.uploads.photosUnderWay.get(menuId)?.slice() ?? (await this.fetch(menuId));
    this.photos.unshift(...(this.stored ?? []));
    return !!this.stored;
  }

  private async fetch(menuId: number): Promise<IPhotoItem[] | undefined> {
    const reply = await answerTo(this.hostMenus.getPhotos(menuId));
    if (reply?.status !== 'ok') return undefined;
    return reply.data.map(({ id, mediaType, mediaUrl }) => ({
      ...photoItem(String(id), mediaUrl, null),
      mediaType,
    }));
  }

  private async pick(source: EPhotoSelecType, maximumImagesCount: number): Promise<string[]> {
    if (source === EPhotoSelecType.TAKE_Picture) {
      const photo = await this.camera.takePicture();
      return photo ? [photo] : [];
    }
    const options = { width: 512, height: 512, maximumImagesCount };
    if (source === EPhotoSelecType.OPEN_SHEET) return this.camera.photoSelectionForKitchen(options);
    return this.camera.openPhotoGallery(options);
  }
}
