import { QUALITY, pictureAt } from '../../../platform/jpeg';

/** Width and height, in pixels, of the photos of a menu. */
export const SIDE = 256;

/** The middle of a picture, as large as it goes, as the data URL of a JPEG. Rejects if the picture doesn't load. */
export async function squareOf(url: string): Promise<string> {
  const picture = await pictureAt(url);
  const { naturalWidth: width, naturalHeight: height } = picture;
  const side = Math.min(width, height);
  const canvas = Object.assign(document.createElement('canvas'), { width: SIDE, height: SIDE });
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, (width - side) / 2, (height - side) / 2, side, side, 0, 0, SIDE, SIDE);
  return canvas.toDataURL('image/jpeg', QUALITY / 100);
}
