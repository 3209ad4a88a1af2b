import { createServer } from '../server';
import { type WorldOptions } from '../world';

interface Reply {
  http: number;
  status: 'ok' | 'error';
  // The tests read replies of every shape.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  data: any;
  /** The body without envelope. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
}

export type Ask = (request: string, body?: object, headers?: Record<string, string>) => Promise<Reply>;

/**
 * A server with the seeded world in memory, asked over HTTP: `await sandbox.customer('GET /api/public/cards/10')`.
 * The ready accounts are logged in; `guest` sends no token. Close it at the end.
 */
export async function startSandbox(options: WorldOptions = {}) {
  const { app, world } = await createServer(options);
  const origin = await app.listen({ port: 0, host: '127.0.0.1' });

  const asker =
    (token = ''): Ask =>
    async (request, body, headers) => {
      const [method, path] = request.split(' ');
      const response = await fetch(origin + path, {
        method,
        headers: {
          ...(token && { Authorization: `Bearer ${token}` }),
          ...(body && { 'Content-Type': 'application/json' }),
          ...headers,
        },
        body: body && JSON.stringify(body),
      });
      const text = await response.text();
      const answer = text.startsWith('{') || text.startsWith('[') ? JSON.parse(text) : text;
      return { http: response.status, status: answer.status, data: answer.data, body: answer };
    };

  async function logIn(userType: string, username: string, password = 'home-cooked'): Promise<Ask> {
    const response = await fetch(`${origin}/oauth/token?user_type=${userType}`, {
      method: 'POST',
      body: new URLSearchParams({
        username,
        password,
        client_id: '1001',
        client_secret: 'sandbox-key',
        grant_type: 'password',
      }),
    });
    const { access_token: token } = (await response.json()) as { access_token?: string };
    if (!token) throw new Error(`${username} cannot log in as ${userType}`);
    return asker(token);
  }

  return {
    origin,
    world,
    asker,
    logIn,
    guest: asker(),
    customer: await logIn('customer_email', 'customer@example.com'),
    host: await logIn('business_manager', 'host@example.com'),
    close: () => app.close(),
  };
}
