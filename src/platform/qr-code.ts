import readCode from 'jsqr';

/** The text of the QR code in a picture. The longer the side on which it is looked at, the smaller the code may be. */
export function codeIn(picture: ImageBitmap, longestSide: number): string | undefined {
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  const width = Math.round(picture.width * scale);
  const height = Math.round(picture.height * scale);
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0, width, height);
  picture.close();
  const { data } = context.getImageData(0, 0, width, height);
  return readCode(data, width, height, { inversionAttempts: 'dontInvert' })?.data;
}
