import type { IPhotoItem } from '../../interfaces/offer';

/** A photo without data of its own is on the server already. */
export function photoItem(id: string, mediaUrl: string, base64URL: string | null): IPhotoItem {
  return { id, mediaType: 'image', mediaUrl, base64URL, isUploaded: !base64URL, isSoundXKeysGen: null };
}
