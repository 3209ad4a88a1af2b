import { Injectable, inject } from '@angular/core';
import type { IHostOffer, IOfferMedia } from '../../../consumer/interfaces/offer';
import { MediaUploads } from '../../../consumer/services/photos/media-uploads';
import { MenuPhotos } from '../../../consumer/services/photos/menu-photos';
import { photoFrom } from '../../../platform/base64';
import { Profile } from '../../../platform/profile';
import { RecokgnizationProvider } from '../../providers/recokgnization';

interface PhotoFields {
  media: Pick<IOfferMedia, 'mediaType' | 'mediaUrl'>[];
  imageUrl?: string;
  mediaType?: string;
}

/** Uncalled: what a record can say of its photos when it is saved. The editor's own save lets them follow. */
@Injectable()
export class MenuMedia {
  private readonly menuPhotos = inject(MenuPhotos);
  private readonly uploads = inject(MediaUploads);
  private readonly recokgnization = inject(RecokgnizationProvider);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** Uploads them first; those that fail are left out. The cover stands apart from the others. */
  async prepareAndUploadMedia(): Promise<PhotoFields> {
    const [cover] = this.menuPhotos.photos;
    const uploaded = await this.uploads.uploadMedia(this.menuPhotos.photos, () => undefined);
    const media = uploaded.map(({ mediaUrl }) => ({ mediaType: 'image', mediaUrl }));
    if (!cover?.isUploaded) return { media };
    return { media: media.slice(1), imageUrl: cover.mediaUrl, mediaType: cover.mediaType };
  }

  /** Search keys of what the cover shows, once for each cover. */
  async generatePhotoAttributes(): Promise<Pick<IHostOffer, 'tags' | 'tagsSoundX'> | undefined> {
    const [cover] = this.menuPhotos.photos;
    if (this.isMobileWeb || !cover?.base64URL || cover.isSoundXKeysGen) return undefined;
    const keys = await this.recokgnization.detectImage(photoFrom(cover.base64URL));
    if (keys === 'ERROR') return undefined;
    cover.isSoundXKeysGen = true;
    return { tags: keys.labels, tagsSoundX: keys.soundxKey };
  }
}
