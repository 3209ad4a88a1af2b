import { Injectable, inject } from '@angular/core';
import type { MediaResult } from '@capacitor/camera';
import { photoFrom } from './base64';
import { type JpegOptions, LONGEST_SIDE, QUALITY, toJpeg } from './jpeg';
import { Permissions } from './permissions';
import { Profile } from './profile';

export interface GalleryOptions extends PhotoOptions {
  maximumImagesCount: number;
}

export interface PhotoOptions extends JpegOptions {
  /** The phone lets the user cut the photo. */
  isEditable?: boolean;
}

/** Photos from the phone's camera and album, as JPEG. In a browser, both are its file picker. */
@Injectable({ providedIn: 'root' })
export class Camera {
  private readonly kind = inject(Profile).kind;
  private readonly permissions = inject(Permissions);

  constructor() {
    // Safari opens a file picker only while it works on the tap: no time to fetch code then.
    import('@capacitor/camera').catch(() => undefined);
  }

  /** undefined if the user takes none. */
  async takePhoto(options: PhotoOptions = {}): Promise<Blob | undefined> {
    if (SANDBOX && this.kind === 'emulated' && (await this.permissions.request('camera')) !== 'authorized') {
      throw new Error('The camera is not allowed');
    }
    const { Camera } = await import('@capacitor/camera');
    const photo = await Camera.takePhoto({ ...pluginOptions(options), webUseInput: true }).catch(unlessCancelled);
    return photo && this.read(photo, options);
  }

  /** undefined if the user picks nothing. */
  async choosePhoto(options: PhotoOptions = {}): Promise<Blob | undefined> {
    return (await this.choosePhotos({ ...options, maximumImagesCount: 1 }))[0];
  }

  async choosePhotos({ maximumImagesCount: limit, ...options }: GalleryOptions): Promise<Blob[]> {
    const { Camera } = await import('@capacitor/camera');
    const several = { allowMultipleSelection: limit > 1, limit };
    const picked = await Camera.chooseFromGallery({ ...pluginOptions(options), ...several }).catch(unlessCancelled);
    // Older phones and browsers know no limit.
    return Promise.all((picked?.results ?? []).slice(0, limit).map((photo) => this.read(photo, options)));
  }

  private async read({ uri, webPath }: MediaResult, options: JpegOptions): Promise<Blob> {
    if (this.kind === 'device') {
      const { Filesystem } = await import('@capacitor/filesystem');
      const { data } = await Filesystem.readFile({ path: uri! });
      return toJpeg(photoFrom(data as string), options);
    }
    const picture = await (await fetch(webPath!)).blob();
    URL.revokeObjectURL(webPath!);
    return toJpeg(picture, options);
  }
}

/** Phones encode each photo anew. */
const pluginOptions = ({
  width = LONGEST_SIDE,
  height = LONGEST_SIDE,
  quality = QUALITY,
  isEditable,
}: PhotoOptions) => ({
  targetWidth: width,
  targetHeight: height,
  quality,
  editable: isEditable ? ('in-app' as const) : ('no' as const),
});

/** The plugin reports a user who changes his mind like a fault. */
function unlessCancelled(error: unknown): undefined {
  if (!/cancell?ed/i.test(String(error))) throw error;
}
