import { createServer } from './server';

const { env } = process;

const { app } = await createServer({
  dataFile: env['DATA_FILE'] ?? '.sandbox/state.json',
  seed: env['SEED'] === 'empty' ? 'empty' : 'full',
  seedPassword: env['SEED_PASSWORD'],
  clientId: env['CLIENT_ID'],
  clientSecret: env['CLIENT_SECRET'],
});
const address = await app.listen({ port: Number(env['PORT'] ?? 4010), host: env['HOST'] ?? '127.0.0.1' });
console.log(`SANDBOX ${address}`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => void app.close());
