import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';

const REQUESTS = 10_000;
const FEED = '/v2/api/public/offers-feed/v4?pageNumber=1&pageSize=30&orderBy=expiring_soon&groupDeals=true';
const OTHERS = ['/v2/api/public/business-feed', '/v2/api/public/offers/201', '/v2/api/public/customers/app-data'];

const started = performance.now();
const server = spawn(process.execPath, ['dist/sandbox/main.mjs'], {
  env: { ...process.env, PORT: '0', DATA_FILE: '' },
});
const [line] = await once(createInterface({ input: server.stdout }), 'line');
const startTime = performance.now() - started;
const origin = line.replace('SANDBOX ', '');

try {
  const logIn = await fetch(`${origin}/oauth/token?user_type=customer_email`, {
    method: 'POST',
    body: new URLSearchParams({
      username: 'customer@example.com',
      password: process.env.SEED_PASSWORD ?? 'home-cooked',
      client_id: process.env.CLIENT_ID ?? '1001',
      client_secret: process.env.CLIENT_SECRET ?? 'sandbox-key',
      grant_type: 'password',
    }),
  });
  const { access_token: token } = await logIn.json();
  const ask = async (path) => {
    const response = await fetch(origin + path, { headers: { Authorization: `Bearer ${token}` } });
    const { status } = await response.json();
    if (status !== 'ok') throw new Error(`${path} was answered with "${status}"`);
  };

  const times = [];
  for (let n = 0; n < 500; n++) {
    const asked = performance.now();
    await ask(FEED);
    times.push(performance.now() - asked);
  }
  const warm = times.slice(100).sort((a, b) => a - b);

  for (let n = times.length; n < REQUESTS; n++) await ask(OTHERS[n % OTHERS.length]);
  const kilobytes = Number(execFileSync('ps', ['-o', 'rss=', '-p', String(server.pid)]));

  console.log(`start                        ${startTime.toFixed(0)} ms`);
  console.log(`menu feed, median            ${warm[warm.length / 2].toFixed(1)} ms`);
  console.log(`memory after ${REQUESTS} requests  ${(kilobytes / 1024).toFixed(0)} MB`);
} finally {
  server.kill();
}
