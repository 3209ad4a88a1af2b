/*
 * Builds the sandbox server and the app, then runs the server on the built folder. With --watch a
 * second process keeps rebuilding the app. Signals go to the server alone; its exit stops the
 * builder and ends this process too.
 */
import { spawn } from 'node:child_process';
import { installIfMissing, run } from './install.mjs';

installIfMissing();

const watch = process.argv.includes('--watch');
run('npm', 'run', '--silent', 'build:sandbox');
run('npm', 'run', '--silent', 'build:app');

const env = { ...process.env, APP_DIR: 'dist/app/browser' };
const server = spawn(process.execPath, ['dist/sandbox/main.mjs'], { stdio: 'inherit', env });
// Not through npm, which would end without it.
const build = ['scripts/build-app.mjs', 'sandbox', '--watch'];
const builder = watch && spawn(process.execPath, build, { stdio: 'inherit' });

server.on('exit', (code) => {
  if (builder) builder.kill();
  // The code is null when a signal ended the server, which counts as a normal end.
  process.exit(code ?? 0);
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
