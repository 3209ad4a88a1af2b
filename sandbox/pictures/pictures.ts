import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { projectFolder } from '../project';
import { drawDish, drawnDishes } from './dishes';
import { drawCategory } from './icons';
import { drawKitchen } from './kitchens';
import { drawPerson } from './people';
import { pick } from './table';

export interface Picture {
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
const allDishes = [...finishedDishes, ...drawnDishes];

const svg = (content: string): Picture => ({ type: 'image/svg+xml', content });

function dish(name: string): Picture {
  const drawing = drawDish(name);
  if (drawing) return svg(drawing);
  if (!finishedDishes.includes(name)) return dish(pick(allDishes, name));
  return { type: 'image/webp', content: readFileSync(join(projectFolder, `src/assets/pictures/${name}.webp`)) };
}

/** A picture for a path where nothing was uploaded, always the same; none for other people's photos. */
export function pictureFor(path: string): Picture | undefined {
  const folder = path.split('/', 1)[0]!;
  const name = basename(path).replace(/\.\w+$/, '');
  if (folder === 'people') return svg(drawPerson(name));
  if (folder === 'icons') return svg(drawCategory(name.replace(/-white$/, ''), name.endsWith('-white')));
  if (folder === 'business-media' || path.startsWith('seed/kitchens/')) return svg(drawKitchen(name));
  if (folder === 'offers-media' || folder === 'seed') return dish(name);
  return undefined;
}
