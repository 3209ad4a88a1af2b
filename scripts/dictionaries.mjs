import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { build } from 'esbuild';

const LANGUAGES = 'src/languages/languages.ts';

const options = { bundle: true, packages: 'external', write: false, metafile: true };
const { metafile } = await build({ entryPoints: [LANGUAGES], ...options });
const files = metafile.inputs[LANGUAGES].imports.map(({ path }) => path).filter((path) => path.endsWith('.json'));

/** The texts of each language that the app speaks, by the language's code. */
export const dictionaries = Object.fromEntries(
  files.map((path) => [basename(path, '.json'), JSON.parse(readFileSync(path, 'utf8'))]),
);
