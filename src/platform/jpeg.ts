import { withoutNotes } from './jpeg-data';

/** In pixels: more shows nothing more on a phone. */
export const LONGEST_SIDE = 1280;
export const QUALITY = 85;

export interface JpegOptions {
  /** The box that the photo must fit in. */
  width?: number;
  height?: number;
  /** From 1 to 100. */
  quality?: number;
}

/** The picture of another server. Rejects if it doesn't load, or may not be copied. */
export async function pictureAt(url: string): Promise<HTMLImageElement> {
  const picture = Object.assign(new Image(), { crossOrigin: 'anonymous', src: url });
  await picture.decode();
  return picture;
}

/**
 * Any picture that the browser can draw, upright, as a JPEG. One that fits keeps its own data: encoded anew it would
 * only grow or lose.
 */
export async function toJpeg(
  picture: ImageBitmapSource,
  { width = Infinity, height = Infinity, quality = QUALITY }: JpegOptions = {},
): Promise<Blob> {
  const bitmap = await createImageBitmap(picture);
  const isFitting = bitmap.width <= width && bitmap.height <= height;
  const own = isFitting && picture instanceof Blob && withoutNotes(await picture.arrayBuffer());
  if (own) {
    bitmap.close();
    return own;
  }

  const limit = LONGEST_SIDE / Math.max(bitmap.width, bitmap.height);
  const scale = Math.min(1, limit, width / bitmap.width, height / bitmap.height);
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(bitmap.width * scale);
  canvas.height = Math.round(bitmap.height * scale);

  const context = canvas.getContext('2d')!;
  // A JPEG has no transparent parts: they would turn black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();

  return new Promise((resolve, reject) => {
    const finish = (photo: Blob | null) => (photo ? resolve(photo) : reject(new Error('The picture is too large')));
    canvas.toBlob(finish, 'image/jpeg', quality / 100);
  });
}
