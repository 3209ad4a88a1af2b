/*
 * Draws a portrait as a square SVG: an embedded emoji face on a soft radial gradient. Listed names
 * have a fixed face, while the ground is chosen by hash for listed and unlisted names alike.
 */
import { entryOf } from '../http/fields';
import { dataAddress } from './emoji';
import { grounds, groundNames, pick } from './table';

const faces: Record<string, string> = {
  mia: '1f469-1f3fc',
  omar: '1f9d4-1f3fe',
  amina: '1f9d5-1f3fd',
  rosa: '1f469-1f3fd',
  lin: '1f468-1f3fb',
  marta: '1f475-1f3fb',
  yuki: '1f469-1f3fb',
  priya: '1f469-1f3fe',
  grace: '1f469-1f3ff',
  sofia: '1f471-1f3fc-200d-2640-fe0f',
  anna: '1f471-1f3fb-200d-2640-fe0f',
  thuy: '1f475-1f3fc',
  daniel: '1f9d4-1f3fb',
  ben: '1f468-1f3fc',
  leila: '1f9d5-1f3fc',
  tom: '1f468-1f3fd',
  ines: '1f469-1f3fd',
  paul: '1f474-1f3fb',
  nora: '1f9d3-1f3fd',
  sam: '1f468-1f3ff',
};

/** A portrait on a soft ground; an unknown name gets one of the faces, always the same. */
export function drawPerson(name: string): string {
  const [light, colour] = grounds[pick(groundNames, name)];
  // An unlisted name is hashed onto the list of faces, so adding or removing an entry in `faces`
  // can give such names another face.
  const face = entryOf(faces, name) ?? pick(Object.values(faces), name);
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" width="256" height="256">` +
    `<defs><radialGradient id="l" cy=".35"><stop stop-color="${light}"/><stop offset="1" stop-color="${colour}"/></radialGradient></defs>` +
    `<rect width="256" height="256" fill="url(#l)"/><image href="${dataAddress(face)}" x="28" y="34" width="200" height="200"/></svg>`
  );
}
