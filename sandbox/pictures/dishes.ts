/*
 * Composes a picture of a dish as SVG text from a table of scenes. A scene only names its ground
 * and its emoji; drawDish looks these up in the two imported tables and sets them at fixed places
 * on an 800 by 540 surface. SVG has no depth of its own, so the order in which the parts are
 * joined decides what covers what.
 */
import { type Emoji, dataAddress, emoji } from './emoji';
import { type Ground, grounds } from './table';

/** A dish on a table: the dish, two things beside it, two in the front corners. */
interface Scene {
  /**
   * Chooses the three colours of the background.
   */
  ground: Ground;
  dish: Emoji;
  /** Two of them, one a little behind the other. */
  pair?: boolean;
  /**
   * Left one first, then the right one. Both stand behind the dish, and their inner edges may be
   * partly covered by it.
   */
  beside: [Emoji, Emoji];
  /**
   * Again left before right. They are drawn last, tilted, and run over the edge of the picture.
   */
  corners: [Emoji, Emoji];
}

/**
 * The keys are the names that drawDish accepts. A new dish needs just a line here, since the list
 * of names is taken from this table.
 */
const scenes: Record<string, Scene> = {
  shawarma: { ground: 'butter', dish: 'shawarma', beside: ['tomato', 'garlic'], corners: ['lemon', 'herb'] },
  karahi: { ground: 'rose', dish: 'pot', beside: ['ginger', 'onion'], corners: ['tomato', 'chilli'] },
  samosas: { ground: 'sage', dish: 'dumpling', pair: true, beside: ['peas', 'potato'], corners: ['chilli', 'lemon'] },
  pulao: { ground: 'apricot', dish: 'rice', beside: ['carrot', 'peas'], corners: ['lemon', 'herb'] },
  enchiladas: { ground: 'sage', dish: 'wrap', pair: true, beside: ['beans', 'avocado'], corners: ['lemon', 'tomato'] },
  tamales: { ground: 'rose', dish: 'tamale', pair: true, beside: ['corn', 'pepper'], corners: ['chilli', 'lemon'] },
  tofu: { ground: 'mist', dish: 'curry', beside: ['ginger', 'mushroom'], corners: ['chilli', 'garlic'] },
  dumplings: {
    ground: 'oat',
    dish: 'dumpling',
    pair: true,
    beside: ['ginger', 'cabbage'],
    corners: ['chilli', 'garlic'],
  },
  lasagne: { ground: 'butter', dish: 'pan', beside: ['tomato', 'cheese'], corners: ['garlic', 'herb'] },
  minestrone: { ground: 'sage', dish: 'pot', beside: ['carrot', 'beans'], corners: ['tomato', 'bread'] },
  bento: { ground: 'apricot', dish: 'bento', beside: ['sushi', 'tea'], corners: ['lemon', 'peas'] },
  onigiri: {
    ground: 'sage',
    dish: 'riceBall',
    pair: true,
    beside: ['riceCracker', 'tea'],
    corners: ['cucumber', 'egg'],
  },
  dosa: { ground: 'oat', dish: 'flatbread', pair: true, beside: ['coconut', 'potato'], corners: ['chilli', 'herb'] },
  chana: { ground: 'butter', dish: 'curry', beside: ['onion', 'lemon'], corners: ['tomato', 'ginger'] },
  jollof: { ground: 'rose', dish: 'pan', beside: ['tomato', 'pepper'], corners: ['chilli', 'onion'] },
  chicken: { ground: 'sage', dish: 'poultry', pair: true, beside: ['herb', 'lemon'], corners: ['chilli', 'garlic'] },
  moussaka: { ground: 'oat', dish: 'aubergine', beside: ['tomato', 'cheese'], corners: ['olive', 'potato'] },
  rolls: { ground: 'mist', dish: 'wrap', beside: ['herb', 'carrot'], corners: ['peanuts', 'lemon'] },
  pho: { ground: 'sage', dish: 'noodles', beside: ['herb', 'lemon'], corners: ['chilli', 'onion'] },
  sandwich: { ground: 'butter', dish: 'sandwich', beside: ['baguette', 'cucumber'], corners: ['carrot', 'chilli'] },
  coconutRice: { ground: 'mist', dish: 'rice', beside: ['coconut', 'herb'], corners: ['lemon', 'peanuts'] },
  prawns: { ground: 'rose', dish: 'prawn', pair: true, beside: ['garlic', 'lemon'], corners: ['herb', 'chilli'] },
  friedRice: { ground: 'oat', dish: 'friedEgg', beside: ['egg', 'peas'], corners: ['carrot', 'onion'] },
  corn: { ground: 'apricot', dish: 'corn', pair: true, beside: ['butter', 'herb'], corners: ['chilli', 'lemon'] },
  takeaway: { ground: 'rose', dish: 'takeaway', beside: ['peanuts', 'chopsticks'], corners: ['lemon', 'chilli'] },
  mango: { ground: 'sage', dish: 'mango', pair: true, beside: ['coconut', 'rice'], corners: ['strawberry', 'lemon'] },
  custard: { ground: 'butter', dish: 'custard', beside: ['egg', 'honey'], corners: ['strawberry', 'blueberries'] },
  waffles: {
    ground: 'mist',
    dish: 'waffle',
    pair: true,
    beside: ['coconut', 'honey'],
    corners: ['blueberries', 'strawberry'],
  },
  beefStew: { ground: 'apricot', dish: 'pot', beside: ['carrot', 'baguette'], corners: ['chilli', 'herb'] },
  brisket: { ground: 'oat', dish: 'meat', beside: ['onion', 'corn'], corners: ['bread', 'chilli'] },
  bread: { ground: 'butter', dish: 'bread', beside: ['butter', 'corn'], corners: ['honey', 'chilli'] },
  cupcakes: {
    ground: 'rose',
    dish: 'cupcake',
    pair: true,
    beside: ['strawberry', 'blueberries'],
    corners: ['orange', 'honey'],
  },
  lentils: { ground: 'apricot', dish: 'pot', beside: ['lemon', 'flatbread'], corners: ['onion', 'herb'] },
};

/**
 * Follows the order of the table above.
 */
export const dishNames = Object.keys(scenes);

/** The drawing of a dish by its name. */
export function drawDish(name: string): string {
  // The name must be one of dishNames; with any other the scene is undefined and the next line
  // throws.
  const scene = scenes[name]!;
  // The order of the three colours matters: the first lights the scene from above, the second
  // fills it, the third darkens a band across it.
  const [light, colour, shade] = grounds[scene.ground];
  const [left, right] = scene.beside;
  const [cornerLeft, cornerRight] = scene.corners;
  // A flat ellipse whose height is 2/9 of its width: a width of 140 gives radii of 70 and about
  // 15.6. It uses the gradient "s", which must be defined in the same drawing.
  const shadow = (x: number, y: number, width: number) =>
    `<ellipse cx="${x}" cy="${y}" rx="${width / 2}" ry="${width / 9}" fill="url(#s)"/>`;
  // Places a square by its middle and its lower edge, so that things of different size can stand
  // on one line. Size 372 at 400 and 500 begins at x 214 and y 128. A turn goes around the centre
  // of the square, and 0 leaves the transform out. The address stands between double quotes and so
  // must not contain any.
  const thing = (what: Emoji, x: number, bottom: number, size: number, turn = 0) =>
    `<image href="${dataAddress(emoji[what])}" x="${x - size / 2}" y="${bottom - size}" width="${size}" height="${size}"` +
    `${turn ? ` transform="rotate(${turn} ${x} ${bottom - size / 2})"` : ''}/>`;
  // For a pair both shadows come first, or the front one would darken the dish behind it. The
  // second dish is larger, stands lower and is drawn later, so it appears nearer. A single dish is
  // larger than either and stays upright.
  const dish = scene.pair
    ? shadow(320, 452, 330) +
      shadow(460, 474, 360) +
      thing(scene.dish, 325, 462, 260, -8) +
      thing(scene.dish, 462, 488, 290, 6)
    : shadow(400, 474, 440) + thing(scene.dish, 400, 500, 372);
  // From back to front: the plain colour, the band, the light, the things beside with their
  // shadows, the dish, the corners. The plain colour has to lie under the band, which is partly
  // transparent at its darkest, at 0.6 of the height or y 324. The left corner's square, before
  // its tilt, reaches from x -10 to 130 and down to 565, so the picture's edge cuts it off. The
  // gradient ids are the same in all drawings; several placed inline in one page would share the
  // first one's colours.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 540" width="800" height="540"><defs>` +
    `<linearGradient id="w" x2="0" y2="1"><stop stop-color="${colour}"/><stop offset=".52" stop-color="${colour}"/>` +
    `<stop offset=".6" stop-color="${shade}" stop-opacity=".75"/><stop offset="1" stop-color="${colour}"/></linearGradient>` +
    `<radialGradient id="l" cx=".5" cy=".2" r=".6"><stop stop-color="${light}"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient>` +
    `<radialGradient id="s"><stop stop-color="#6b3b23" stop-opacity=".38"/><stop offset=".5" stop-color="#6b3b23" stop-opacity=".2"/><stop offset="1" stop-color="#6b3b23" stop-opacity="0"/></radialGradient></defs>` +
    `<rect width="800" height="540" fill="${colour}"/><rect width="800" height="540" fill="url(#w)"/><rect width="800" height="540" fill="url(#l)"/>` +
    shadow(180, 412, 140) +
    thing(left, 180, 418, 122) +
    shadow(624, 412, 140) +
    thing(right, 624, 418, 122) +
    dish +
    thing(cornerLeft, 60, 565, 140, -12) +
    thing(cornerRight, 735, 556, 120, 10) +
    `</svg>`
  );
}
