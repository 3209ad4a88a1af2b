import { createServer } from './server';

const { env } = process;
const port = Number(env['PORT'] ?? 4010);
const seedPassword = env['SEED_PASSWORD'] ?? 'home-cooked';

const { app, world } = await createServer(
  {
    dataFile: env['DATA_FILE'] ?? '.sandbox/state.json',
    seed: env['SEED'] === 'empty' ? 'empty' : 'full',
    seedPassword,
    clientId: env['CLIENT_ID'],
    clientSecret: env['CLIENT_SECRET'],
  },
  env['APP_DIR'],
).catch(giveUp);

const address = await app.listen({ port, host: env['HOST'] ?? '127.0.0.1' }).catch(giveUp);
console.log(`SANDBOX ${address}`);

// Ctrl-C comes twice, from the terminal and from the script that started this: the second one must not cut the save.
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void app.close());

const readyAccounts = world.store.customers.all().filter(({ id }) => id === 1001 || id === 1002);
for (const { email } of readyAccounts) console.log(`  log in as   ${email}, password ${seedPassword}`);
console.log(`  steer it at ${address}/_sandbox`);

/** Says in a sentence what the system refuses: a port, a host, a file. */
function giveUp(error: NodeJS.ErrnoException): never {
  if (!error.code) throw error;
  const isTaken = error.code === 'EADDRINUSE';
  const advice = `Port ${port} is taken. Set PORT to another one, or to 0 for any that is free.`;
  console.error(isTaken ? advice : `The sandbox cannot start: ${error.message}`);
  process.exit(1);
}
