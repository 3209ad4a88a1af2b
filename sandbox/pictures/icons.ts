/*
 * Draws a category as a square SVG around an embedded emoji picture, either in colour on a soft
 * ground or as a white silhouette. An id outside the table is hashed to one of the listed
 * pictures, so it gets the same one each time.
 */
import { entryOf } from '../http/fields';
import { type Emoji, dataAddress, emoji } from './emoji';
import { grounds, groundNames, pick } from './table';

/** What stands for each category. */
const categories: Record<string, Emoji> = {
  1: 'noodles',
  2: 'falafel',
  3: 'taco',
  4: 'pasta',
  5: 'pan',
  6: 'pie',
  7: 'salad',
  8: 'shawarma',
  9: 'cupcake',
  10: 'pot',
  11: 'curry',
  12: 'rice',
  13: 'takeaway',
  14: 'sushi',
  15: 'prawn',
  16: 'flatbread',
  17: 'tamale',
  18: 'cheese',
  19: 'olive',
  20: 'dumpling',
};

/** A category's picture; the white one is a plain silhouette for coloured grounds. */
export function drawCategory(id: string, white: boolean): string {
  const picture = dataAddress(emoji[entryOf(categories, id) ?? pick(Object.values(categories), id)]);
  // The ground comes from the hash even for listed ids; the white version leaves it out.
  const [light, colour] = grounds[pick(groundNames, id)];
  // The matrix sets red, green and blue to 1 and keeps alpha, so only the outline of the picture
  // remains.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" width="256" height="256">` +
    (white
      ? `<filter id="w"><feColorMatrix values="0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 1 0"/></filter><image href="${picture}" x="24" y="24" width="208" height="208" filter="url(#w)"/>`
      : `<defs><radialGradient id="l" cy=".35"><stop stop-color="${light}"/><stop offset="1" stop-color="${colour}"/></radialGradient></defs>` +
        `<rect width="256" height="256" fill="url(#l)"/><image href="${picture}" x="48" y="36" width="160" height="160"/>`) +
    `</svg>`
  );
}
