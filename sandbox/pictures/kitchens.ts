/*
 * Draws the front of a street kitchen as one SVG of 800 by 540. A listed name brings its own
 * colours, cook and counter; for other names `anyFront` derives them from a hash of the name,
 * without a cook. `drawKitchen` then computes the repeated parts, stripes and jars, and joins
 * everything from back to front, because later SVG elements cover earlier ones.
 */
import { entryOf } from '../http/fields';
import { type Emoji, dataAddress, emoji } from './emoji';
import { type Ground, grounds, groundNames, hash, pick } from './table';

/** A street kitchen: who cooks behind the counter and what stands on it. */
interface Front {
  ground: Ground;
  awning: string;
  cook?: string;
  /** The dish of the house and two things beside it. */
  counter: [Emoji, Emoji, Emoji];
}

const awnings = ['#c9323a', '#5f8060', '#d59a35', '#c66a43', '#47807d'];

const fronts: Record<string, Front> = {
  omar: {
    ground: 'butter',
    awning: '#c9323a',
    cook: '1f468-1f3fe-200d-1f373',
    counter: ['shawarma', 'falafel', 'lemon'],
  },
  amina: { ground: 'sage', awning: '#5f8060', cook: '1f469-1f3fd-200d-1f373', counter: ['pot', 'rice', 'chilli'] },
  rosa: { ground: 'apricot', awning: '#d59a35', cook: '1f469-1f3fe-200d-1f373', counter: ['taco', 'avocado', 'corn'] },
  lin: {
    ground: 'mist',
    awning: '#c9323a',
    cook: '1f468-1f3fb-200d-1f373',
    counter: ['noodles', 'dumpling', 'teapot'],
  },
  marta: { ground: 'rose', awning: '#5f8060', cook: '1f469-1f3fb-200d-1f373', counter: ['pasta', 'tomato', 'cheese'] },
  yuki: { ground: 'oat', awning: '#47807d', cook: '1f469-1f3fb-200d-1f373', counter: ['bento', 'riceBall', 'tea'] },
  priya: {
    ground: 'butter',
    awning: '#c66a43',
    cook: '1f469-1f3fe-200d-1f373',
    counter: ['curry', 'flatbread', 'coconut'],
  },
  grace: {
    ground: 'apricot',
    awning: '#47807d',
    cook: '1f469-1f3ff-200d-1f373',
    counter: ['pan', 'poultry', 'pepper'],
  },
  sofia: {
    ground: 'mist',
    awning: '#47807d',
    cook: '1f469-1f3fc-200d-1f373',
    counter: ['salad', 'aubergine', 'olive'],
  },
  thuy: {
    ground: 'sage',
    awning: '#c9323a',
    cook: '1f469-1f3fc-200d-1f373',
    counter: ['noodles', 'baguette', 'mango'],
  },
  daniel: { ground: 'oat', awning: '#c66a43', cook: '1f468-1f3fb-200d-1f373', counter: ['meat', 'bread', 'corn'] },
};

const dishes: Emoji[] = ['pie', 'pot', 'pancakes', 'salad', 'pasta', 'curry', 'bread', 'noodles', 'cupcake', 'pan'];
const sides: Emoji[] = ['tomato', 'lemon', 'teapot', 'honey', 'cheese', 'carrot', 'strawberry', 'garlic', 'avocado'];

/**
 * `pictures.ts` serves these names from files drawn beforehand, so a name added to `fronts` needs
 * its file there too, or reading it throws.
 */
export const frontNames = Object.keys(fronts);

function anyFront(name: string): Front {
  const seed = hash(name);
  // One seed serves several lists through remainders: seed 25 gives awning 0, dish 5 (`curry`) and
  // sides 7 and 2 (`garlic`, `teapot`). The shift by 4 keeps the two sides different as long as
  // the length of `sides` does not divide 4. Changing the length of a list changes the fronts of
  // unlisted names.
  return {
    ground: pick(groundNames, name),
    awning: awnings[seed % awnings.length]!,
    counter: [dishes[seed % dishes.length]!, sides[seed % sides.length]!, sides[(seed + 4) % sides.length]!],
  };
}

/** The front of a kitchen by its name; an unknown name gets one of its own, always the same. */
export function drawKitchen(name: string): string {
  // `cook` is undefined for a front from `anyFront`, and the layout below depends on that.
  const { ground, awning, cook, counter } = entryOf(fronts, name) ?? anyFront(name);
  const [light, colour, shade] = grounds[ground];
  const [dish, first, second] = counter;
  // Places a square picture by its horizontal centre and its bottom edge, so things of different
  // size stand on one line. The cook at 400, 418 with size 216 gets x 292 and y 202.
  const picture = (codePoints: string, x: number, bottom: number, size: number) =>
    `<image href="${dataAddress(codePoints)}" x="${x - size / 2}" y="${bottom - size}" width="${size}" height="${size}"/>`;
  // Nine stripes widen from the roof edge to the hem. At the top they start every 51.1 units but
  // are 52 wide, at the foot every 62.2 but 62.5 wide; the small overlap hides gaps between them.
  // Even indexes take the awning's colour, so both outer stripes have it.
  const stripes = Array.from({ length: 9 }, (_, index) => {
    const top = 170 + (index * 460) / 9;
    const foot = 120 + (index * 560) / 9;
    const fill = index % 2 ? '#fffaf4' : awning;
    return `<path d="M${top} 92h52L${foot + 62.5} 166v8a31.2 24 0 0 1-62.5 0v-8z" fill="${fill}"/>`;
  }).join('');
  // Tall and short jars alternate, yet both end at y 260, where the shelf begins: 218 + 42 and 226
  // + 34.
  const jars = [238, 290, 510, 562]
    .map(
      (x, index) =>
        `<rect x="${x - 15}" y="${index % 2 ? 226 : 218}" width="30" height="${index % 2 ? 34 : 42}" rx="7" fill="${[awning, shade, shade, awning][index]}" opacity=".55"/>`,
    )
    .join('');
  // The order matters: the cook comes before the awning and the counter, which hide the edges of
  // the picture, and the food comes after the counter so that it stands on top. With a cook the
  // dish moves left to 225 and the sides to the right; without one the dish grows to 190 and takes
  // the middle. The plant is embedded once and repeated by `use`, 656 further right, which leaves
  // 6 units to the edge on both sides.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 540" width="800" height="540"><defs>` +
    `<radialGradient id="l" cx=".5" cy=".3" r=".7"><stop stop-color="${light}"/><stop offset="1" stop-color="${colour}"/></radialGradient>` +
    `<linearGradient id="i" x2="0" y2="1"><stop stop-color="#e9c9a0"/><stop offset="1" stop-color="#fff1d8"/></linearGradient>` +
    `<linearGradient id="a" x2="0" y2="1"><stop stop-color="#fff" stop-opacity=".2"/><stop offset="1" stop-color="#3a1a10" stop-opacity=".16"/></linearGradient></defs>` +
    `<rect width="800" height="540" fill="url(#l)"/><path d="M0 492h800v48H0z" fill="${shade}"/>` +
    `<rect x="146" y="120" width="508" height="300" rx="14" fill="#fffaf4"/><rect x="160" y="134" width="480" height="286" rx="8" fill="url(#i)"/>` +
    `<path d="M160 260h480v9H160z" fill="#c99666"/>${jars}` +
    (cook ? picture(cook, 400, 418, 216) : '') +
    `<path d="M160 166h480v34H160z" fill="#3a1a10" opacity=".12"/>${stripes}<path d="M170 92h460l50 74H120z" fill="url(#a)"/><rect x="164" y="82" width="472" height="14" rx="7" fill="${awning}"/>` +
    `<rect x="146" y="426" width="508" height="66" fill="#fffaf4"/><path d="M170 440h140v38H170zM330 440h140v38H330zM490 440h140v38H490z" fill="${colour}"/>` +
    `<rect x="124" y="408" width="552" height="22" rx="9" fill="#c07d4b"/><rect x="124" y="408" width="552" height="9" rx="4" fill="#d99b68"/>` +
    (cook ? picture(emoji[dish], 225, 418, 118) : picture(emoji[dish], 400, 419, 190)) +
    picture(emoji[first], cook ? 528 : 236, 417, 84) +
    picture(emoji[second], cook ? 606 : 564, 417, 84) +
    `<image id="p" href="${dataAddress(emoji.plant)}" x="6" y="382" width="132" height="132"/><use href="#p" x="656"/>` +
    `</svg>`
  );
}
