/*
 * Finds a picture for an upload path that has no file of its own. The first folder decides the
 * kind, and the file name without its extension decides which picture. Known dishes and kitchens
 * are read from disk, while people, icons and other kitchens are drawn as SVG on request.
 */
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { projectFolder } from '../base/project';
import { dishNames } from './dishes';
import { drawCategory } from './icons';
import { drawKitchen, frontNames } from './kitchens';
import { drawPerson } from './people';
import { pick } from './table';

interface Picture {
  type: string;
  content: string | Buffer;
}

/** Dishes whose picture the app brings along. */
const finishedDishes = [
  'curry',
  'empanadas',
  'falafel',
  'noodles',
  'paella',
  'pancakes',
  'pasta',
  'pie',
  'salad',
  'stew',
  'tacos',
];
const allDishes = [...finishedDishes, ...dishNames];

const svg = (content: string): Picture => ({ type: 'image/svg+xml', content });
const file = (path: string): Picture => ({
  type: 'image/webp',
  content: readFileSync(join(projectFolder, `${path}.webp`)),
});

/** `scripts/draw-pictures.mjs` makes these files. */
const drawn = (name: string) => file(`sandbox/pictures/drawn/${name}`);

function dish(name: string): Picture {
  if (finishedDishes.includes(name)) return file(`src/assets/pictures/${name}`);
  // The recursion goes one step deep at most, since `pick` returns a name that is in one of the
  // two lists.
  return dishNames.includes(name) ? drawn(name) : dish(pick(allDishes, name));
}

const kitchen = (name: string) => (frontNames.includes(name) ? drawn(`kitchens/${name}`) : svg(drawKitchen(name)));

/** A picture for a path where nothing was uploaded, always the same; none for other people's photos. */
export function pictureFor(path: string): Picture | undefined {
  const folder = path.split('/', 1)[0]!;
  const name = basename(path).replace(/\.\w+$/, '');
  if (folder === 'people') return svg(drawPerson(name));
  // `icons/7-white.png` becomes category `7` as a white silhouette.
  if (folder === 'icons') return svg(drawCategory(name.replace(/-white$/, ''), name.endsWith('-white')));
  // Has to come before the next check, which would take `seed/kitchens/` for a dish because its
  // first folder is `seed` too.
  if (folder === 'business-media' || path.startsWith('seed/kitchens/')) return kitchen(name);
  if (folder === 'offers-media' || folder === 'seed') return dish(name);
  return undefined;
}
