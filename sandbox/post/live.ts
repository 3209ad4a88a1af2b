import { PassThrough } from 'node:stream';
import { fingerprint } from '../base/secrets';
import { type Clock } from '../base/times';
import { completeAddresses } from '../http/addresses';
import { type Push } from './boxes';

const mostWaiting = 20;
const heartbeatMs = 15_000;
/** After a lost connection; browsers take their time otherwise. */
const reconnectMs = 1000;

interface Stream {
  origin: string;
  out: PassThrough;
}

/** The push token of a phone; always the same. */
export const registrationOf = (phone: string): string => `phone-${fingerprint(phone).slice(0, 24)}`;

/** One stream of events for each open tab. */
export class Live {
  /** Called when a tab is gone. */
  readonly onLeave: ((client: string) => void)[] = [];
  private readonly streams = new Map<string, Stream>();
  /** By its tabs, the token of the phone whose pushes they hear. */
  private readonly phones = new Map<string, string>();
  private readonly waiting = new Map<string, Push[]>();

  constructor(private readonly clock: Clock) {}

  open(client: string, origin: string): PassThrough {
    // A tab that reconnects may be faster than the end of its old connection.
    this.leave(client);
    const stream = { origin, out: new PassThrough() };
    this.streams.set(client, stream);
    stream.out.write(`retry: ${reconnectMs}\n\n`);
    const heartbeat = setInterval(() => stream.out.write(':\n\n'), heartbeatMs);
    stream.out.once('close', () => {
      clearInterval(heartbeat);
      if (this.streams.get(client) === stream) this.leave(client);
    });
    this.greet(client);
    this.bringWaiting(client);
    return stream.out;
  }

  send(client: string, event: string, data: object): void {
    const stream = this.streams.get(client);
    stream?.out.write(`event: ${event}\ndata: ${completeAddresses(JSON.stringify(data), stream.origin)}\n\n`);
  }

  /** From now on this tab hears the pushes for a token, first of all those that came while nobody did. */
  hear(client: string, token: string): void {
    this.phones.set(client, token);
    this.bringWaiting(client);
  }

  /** Brings a push to all open tabs of a phone, or keeps it until there is one. */
  push(token: string, push: Push): void {
    const open = [...this.streams.keys()].filter((client) => this.phones.get(client) === token);
    for (const client of open) this.sendPush(client, push, false);
    if (!open.length) this.waiting.set(token, [...(this.waiting.get(token) ?? []), push].slice(-mostWaiting));
  }

  /** After a new start every tab registers its listeners again. */
  startOver(): void {
    this.waiting.clear();
    for (const client of this.streams.keys()) this.greet(client);
  }

  private bringWaiting(client: string): void {
    const token = this.phones.get(client);
    if (!token || !this.streams.has(client)) return;
    for (const push of this.waiting.get(token) ?? []) this.sendPush(client, push, true);
    this.waiting.delete(token);
  }

  private leave(client: string): void {
    this.streams.get(client)?.out.end();
    this.streams.delete(client);
    for (const leave of this.onLeave) leave(client);
  }

  private greet(client: string): void {
    this.send(client, 'hello', { client, time: this.clock.time() });
  }

  private sendPush(client: string, { id, message, payload, sentAt }: Push, waited: boolean): void {
    this.send(client, 'push', { id, message, payload, sentAt, waited });
  }
}
