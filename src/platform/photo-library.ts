import { Injectable, inject } from '@angular/core';
import { toJpeg } from './jpeg';
import { Permissions } from './permissions';
import { Profile } from './profile';

/** Uncalled: the photos of the phone, without its picker. An address, which the page can read, stands for each. */
@Injectable({ providedIn: 'root' })
export class PhotoLibrary {
  private readonly profile = inject(Profile);
  private readonly permissions = inject(Permissions);

  /** The latest comes first. Rejects if the user does not let the app see them. */
  async newest(count: number): Promise<string[]> {
    if ((await this.permissions.request('photos')) !== 'authorized') throw new Error('The photos are not allowed');
    return (await this.list()).slice(0, count);
  }

  /** As a JPEG that fits into a square of so many pixels. */
  async thumbnail(photo: string, side: number): Promise<Blob> {
    const picture = await (await fetch(photo)).blob();
    return toJpeg(picture, { width: side, height: side, quality: 100 });
  }

  /** An iPhone tells those that its user chose for the app; an Android shows its photos in the picker only. */
  private async list(): Promise<string[]> {
    if (SANDBOX && this.profile.kind === 'emulated') return (await import('./emulated/phone-album')).PHONE_ALBUM;
    if (!this.profile.isIos) return [];
    const { Camera } = await import('@capacitor/camera');
    const { photos } = await Camera.getLimitedLibraryPhotos();
    const takenAt = ({ exif }: (typeof photos)[number]): string => exif?.DateTimeOriginal ?? '';
    return photos.sort((one, other) => takenAt(other).localeCompare(takenAt(one))).map(({ webPath }) => webPath);
  }
}
