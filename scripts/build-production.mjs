import { copyFileSync, existsSync } from 'node:fs';
import { run } from './install.mjs';

const settings = 'src/settings/settings.production.ts';
if (!existsSync(settings)) {
  copyFileSync('src/settings/settings.example.ts', settings);
  console.log(`${settings} was missing: made from the example beside it. Put the real values there.`);
}
run('node', 'scripts/build-app.mjs', 'production');
// The notices go wherever the app goes, into the packages for phones too.
copyFileSync('dist/production/3rdpartylicenses.txt', 'dist/production/browser/3rdpartylicenses.txt');
