/**
 * Draws the sandbox's dishes and kitchen fronts into files: browsers scroll past those faster than past drawings. And the
 * logo, as phones take no drawing for an app's icon.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from '@playwright/test';
import { build } from 'esbuild';

const bundle = 'dist/draw-pictures.mjs';
await build({
  stdin: {
    contents: `
      export { dishNames, drawDish } from './sandbox/pictures/dishes';
      export { drawKitchen, frontNames } from './sandbox/pictures/kitchens';
      export { findBrowser } from './e2e/support/find-browser';`,
    resolveDir: '.',
  },
  outfile: bundle,
  bundle: true,
  packages: 'external',
  platform: 'node',
  format: 'esm',
});
const { dishNames, drawDish, drawKitchen, findBrowser, frontNames } = await import(pathToFileURL(bundle));

const browser = await chromium.launch(findBrowser());
const page = await browser.newPage();

async function draw(folder, names, drawingOf) {
  mkdirSync(folder, { recursive: true });
  for (const name of names) {
    const picture = await page.evaluate(async (drawing) => {
      const image = new Image();
      image.src = URL.createObjectURL(new Blob([drawing], { type: 'image/svg+xml' }));
      await image.decode();
      const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height });
      canvas.getContext('2d').drawImage(image, 0, 0);
      return canvas.toDataURL('image/webp', 0.82).split(',')[1];
    }, drawingOf(name));
    writeFileSync(join(folder, `${name}.webp`), picture, 'base64');
  }
}

/** The logo in the middle of a white square, of which it takes so many per cent. */
async function drawLogo(path, size, part) {
  const logo = readFileSync('src/assets/pictures/logo-mark.svg', 'utf8');
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`${logo}<style>svg { position: fixed; inset: 0; margin: auto; width: ${part}% }</style>`);
  await page.screenshot({ path });
}

await draw('sandbox/pictures/drawn', dishNames, drawDish);
await draw('sandbox/pictures/drawn/kitchens', frontNames, drawKitchen);
await drawLogo('src/assets/pictures/app-icon.png', 1024, 60);
await drawLogo('scripts/phone-splash.png', 2732, 13);
await browser.close();
