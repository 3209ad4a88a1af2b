import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { createInterface } from 'node:readline';

export async function startProcess() {
  // Inside the project, because the sandbox looks for its pictures from where it lies.
  mkdirSync('dist', { recursive: true });
  const folder = mkdtempSync(join('dist', 'sandbox-'));
  const program = join(folder, 'main.mjs');
  spawnSync(process.execPath, ['scripts/build-sandbox.mjs', program], { stdio: 'inherit' });

  const env = { ...process.env, PORT: '0', DATA_FILE: '' };
  const server = spawn(process.execPath, [program], { env, stdio: ['ignore', 'pipe', 'inherit'] });
  const ended = once(server, 'exit').finally(() => rmSync(folder, { recursive: true }));
  const [line] = await Promise.race([once(createInterface({ input: server.stdout }), 'line'), ended]);
  const origin = /^SANDBOX (\S+)/.exec(String(line))?.[1];
  if (!origin) throw new Error(`The sandbox did not start: ${line}`);

  return {
    origin,
    stop: async () => {
      server.kill();
      await ended;
    },
  };
}
