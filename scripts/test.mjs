import { installIfMissing, run } from './install.mjs';

installIfMissing();
for (const step of [
  'lint',
  'types',
  'texts',
  'test:unit',
  'build:sandbox',
  'test:sandbox',
  'build:app',
  'build:production',
  'test:browser',
]) {
  console.log(`\n> ${step}`);
  run('npm', 'run', '--silent', step);
}
