import { Injectable, inject } from '@angular/core';
import { Camera, type PhotoOptions } from '../../../platform/camera';
import { Files } from '../../../platform/files';
import { ObjectStore } from '../../../platform/object-store';
import { Profile } from '../../../platform/profile';
import type { IUploadPolicy } from '../../interfaces/upload-policy';

export const PictureSourceType = { PHOTOLIBRARY: 0, CAMERA: 1, SAVEDPHOTOALBUM: 2 } as const;
export type PictureSourceType = (typeof PictureSourceType)[keyof typeof PictureSourceType];

type Orientation =
  'portrait-primary' | 'portrait-secondary' | 'landscape-primary' | 'landscape-secondary' | 'portrait' | 'landscape';

/** What the customer's photos need of the phone. */
@Injectable({ providedIn: 'root' })
export class PluginService {
  readonly isMobileWeb = inject(Profile).isMobileWeb;

  private readonly plgCamera = inject(Camera);
  private readonly files = inject(Files);
  private readonly store = inject(ObjectStore);

  readonly camera = {
    /** Rejects if the user takes or picks none. */
    getPicture: async (sourceType: PictureSourceType, options?: PhotoOptions): Promise<Blob> => {
      const isShot = sourceType === PictureSourceType.CAMERA;
      const photo = await (isShot ? this.plgCamera.takePhoto(options) : this.plgCamera.choosePhoto(options));
      if (!photo) throw new Error('No photo');
      return photo;
    },
    checkCamera: (): boolean => !this.isMobileWeb,
  };

  /** Uncalled: */
  readonly orientation = {
    lock: async (mode: Orientation): Promise<void> => {
      if (!this.isMobileWeb) await (screen.orientation as LockableOrientation).lock(mode);
    },
    unlock: (): void => {
      if (!this.isMobileWeb) screen.orientation.unlock();
    },
  };

  /** Files are those of the data directory. */
  readonly transfer = {
    upload: async (fileName: string, folder: string, grant: IUploadPolicy): Promise<void> =>
      this.store.upload(await this.files.read(fileName), folder, fileName, grant),
    /** Gives the full path. */
    download: async (url: string, fileName: string): Promise<string> => {
      const reply = await fetch(url);
      if (!reply.ok) throw new Error(`${url}: ${reply.status}`);
      await this.files.write(fileName, await reply.blob());
      return this.files.path(fileName);
    },
  };
}

/** The compiler's list of what browsers can do leaves this out. */
interface LockableOrientation extends ScreenOrientation {
  lock(mode: Orientation): Promise<void>;
}
