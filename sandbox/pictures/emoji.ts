/*
 * Turns pictures of the installed emoji package into base64 data addresses that drawing code can
 * embed directly in an SVG. Callers take code points from `emoji` by a readable key or bring their
 * own, and `dataAddress` reads the matching file the first time they are asked for. The encoded
 * text then stays in a module-wide map, so later drawings don't touch the disk for it.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { projectFolder } from '../base/project';

const folder = join(projectFolder, 'node_modules/@lobehub/fluent-emoji-3d/assets');

/** The pictures of the emoji package that drawings use, by what they show. */
export const emoji = {
  aubergine: '1f346',
  avocado: '1f951',
  baguette: '1f956',
  beans: '1fad8',
  bento: '1f371',
  blueberries: '1fad0',
  bread: '1f35e',
  broccoli: '1f966',
  butter: '1f9c8',
  cabbage: '1f96c',
  carrot: '1f955',
  cheese: '1f9c0',
  chilli: '1f336-fe0f',
  chopsticks: '1f962',
  coconut: '1f965',
  corn: '1f33d',
  cucumber: '1f952',
  cupcake: '1f9c1',
  curry: '1f35b',
  custard: '1f36e',
  dumpling: '1f95f',
  egg: '1f95a',
  falafel: '1f9c6',
  flatbread: '1fad3',
  friedEgg: '1f373',
  garlic: '1f9c4',
  ginger: '1fada',
  herb: '1f33f',
  honey: '1f36f',
  lemon: '1f34b',
  mango: '1f96d',
  meat: '1f356',
  mushroom: '1f344',
  noodles: '1f35c',
  olive: '1fad2',
  onion: '1f9c5',
  orange: '1f34a',
  pan: '1f958',
  pancakes: '1f95e',
  pasta: '1f35d',
  peanuts: '1f95c',
  peas: '1fadb',
  pepper: '1fad1',
  pie: '1f967',
  plant: '1fab4',
  pot: '1f372',
  potato: '1f954',
  poultry: '1f357',
  prawn: '1f364',
  rice: '1f35a',
  riceBall: '1f359',
  riceCracker: '1f358',
  salad: '1f957',
  sandwich: '1f96a',
  shawarma: '1f959',
  strawberry: '1f353',
  sushi: '1f363',
  taco: '1f32e',
  takeaway: '1f961',
  tamale: '1fad4',
  tea: '1f375',
  teapot: '1fad6',
  tomato: '1f345',
  waffle: '1f9c7',
  wrap: '1f32f',
} as const;

export type Emoji = keyof typeof emoji;

/**
 * Keyed by code points and never emptied, so a file changed on disk shows only after a restart.
 */
const cache = new Map<string, string>();

/** A picture of the emoji package, by its code points, as a data address. */
export function dataAddress(codePoints: string): string {
  const known = cache.get(codePoints);
  if (known) return known;
  // The code points are the file name: `bento` reads `1f371.webp`. If there is no such file the
  // read throws before anything is cached.
  const address = `data:image/webp;base64,${readFileSync(join(folder, `${codePoints}.webp`), 'base64')}`;
  cache.set(codePoints, address);
  return address;
}
