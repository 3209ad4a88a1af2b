import { readFileSync, writeFileSync } from 'node:fs';
import { build } from 'esbuild';

export const APP_ICON = 'src/assets/pictures/app-icon.png';

/** Replaces texts of a file; each must be there. */
export function edit(file, replacements) {
  let text = readFileSync(file, 'utf8');
  for (const [old, replacement] of replacements) {
    if (!text.includes(old)) throw new Error(`${file}: there is no ${JSON.stringify(old)}`);
    text = text.replaceAll(old, () => replacement);
  }
  writeFileSync(file, text);
}

/** Those of the production build. */
export const settings = await readSettings();

/** The web site whose links to kitchens and menus open the app. */
export const linkHost = new URL(settings.webSiteUrl).hostname;

async function readSettings() {
  const entryPoints = ['src/settings/settings.production.ts'];
  const { outputFiles } = await build({ entryPoints, bundle: true, format: 'esm', write: false });
  return (await import(`data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`)).settings;
}
