// Puts a production build into the project of a phone platform: "android" or "ios". Makes the project if there is none.
import { existsSync, rmSync } from 'node:fs';
import { installIfMissing, run } from './install.mjs';

const platform = process.argv[2];
installIfMissing();
run('npm', 'run', '--silent', 'build:production');

const isNew = !existsSync(platform);
// A half-made project would pass for a finished one the next time.
process.once('exit', (code) => code && isNew && rmSync(platform, { recursive: true, force: true }));
// Capacitor's command needs a newer Node than the rest.
const capacitor = ['--loglevel=error', '-y', '-p', 'node@24', '-p', '@capacitor/cli@8', 'cap'];
run('npx', ...capacitor, isNew ? 'add' : 'sync', platform);
if (isNew) await import(`./phone-${platform}.mjs`);
console.log(`\nThe project is in ${platform}. Delete that folder to have it made anew.`);
