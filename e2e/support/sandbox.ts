import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';

/** A sandbox process of its own, with its state in memory, steered through its control door. */
export class Sandbox {
  private constructor(
    private readonly process: ChildProcess,
    readonly url: string,
  ) {}

  static async start(appDir: string, env: Record<string, string> = {}): Promise<Sandbox> {
    const server = spawn(process.execPath, ['dist/sandbox/main.mjs'], {
      env: { ...process.env, PORT: '0', DATA_FILE: '', APP_DIR: appDir, ...env },
      stdio: ['ignore', 'pipe', 'inherit'],
    });
    const lines = createInterface({ input: server.stdout });
    const [first] = (await Promise.race([once(lines, 'line'), once(server, 'exit')])) as [unknown];
    const address = /^SANDBOX (\S+)/.exec(String(first))?.[1];
    if (!address) throw new Error(`The sandbox did not start: ${first}`);
    return new Sandbox(server, address);
  }

  /** Sends a request to the control door, for instance `control('POST', '/reset', { seed: 'empty' })`. */
  async control<T = unknown>(method: string, path: string, body?: unknown): Promise<T> {
    const response = await this.fetch(`/_sandbox${path}`, {
      method,
      headers: body === undefined ? {} : { 'Content-Type': 'application/json' },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${method} ${path}: ${response.status} ${await response.text()}`);
    return (await response.json()) as T;
  }

  /** Leaves no idle connection: a rule that drops answers closes those, and the next request might be on its way there. */
  fetch(path: string, { headers, ...options }: RequestInit & { headers?: Record<string, string> }): Promise<Response> {
    return fetch(this.url + path, { ...options, headers: { ...headers, Connection: 'close' } });
  }

  async stop(): Promise<void> {
    const ended = once(this.process, 'exit');
    this.process.kill();
    await ended;
  }
}
