import { type FastifyRequest } from 'fastify';
import { fits, type LoggedRequest } from './request-log';

/** What the next requests of a kind meet, so that tests can make anything go wrong. */
export interface Rule {
  id: number;
  method?: string;
  path: string;
  query?: { [key: string]: string };
  /** How many requests it still meets; 0 = every one. */
  times: number;
  /** A refusal with this code, or with `data` the whole of it; `data` alone is an "ok" reply. */
  code?: string;
  data?: unknown;
  http?: number;
  body?: unknown;
  /** Cuts the connection, before the work or after it. */
  drop?: boolean | 'after';
  /** Milliseconds by which the answer comes later. */
  delay?: number;
  hold?: boolean;
}

interface ActiveRule extends Rule {
  isUsedUp?: boolean;
  released: Promise<void>;
  release(): void;
}

export class Rules {
  private active: ActiveRule[] = [];
  private count = 0;
  /** Requests that have no answer yet, live streams among them. */
  readonly open = new Set<FastifyRequest>();
  private offline = false;

  get isOffline(): boolean {
    return this.offline;
  }

  /** Cuts what is open, and from then on everything that comes, until it is taken back. */
  set isOffline(isOffline: boolean) {
    this.offline = isOffline;
    if (isOffline) for (const { raw } of this.open) raw.socket.destroy();
  }

  add(rule: Omit<Rule, 'id'>): Rule {
    let release = () => {};
    const released = new Promise<void>((resolve) => (release = resolve));
    const added = { ...rule, id: ++this.count, released, release };
    this.active.push(added);
    return added;
  }

  /** The rules that still meet requests. */
  all(): Rule[] {
    return this.active.filter(({ isUsedUp }) => !isUsedUp).map(({ released, release, isUsedUp, ...rule }) => rule);
  }

  get willDrop(): boolean {
    return this.active.some(({ drop, isUsedUp }) => drop && !isUsedUp);
  }

  /** The rule that this request meets, counted. */
  meet({ method, path, query }: LoggedRequest): ActiveRule | undefined {
    const asked = new URLSearchParams(query);
    const rule = this.active.find(
      (candidate) =>
        !candidate.isUsedUp &&
        (!candidate.method || candidate.method.toUpperCase() === method) &&
        fits(candidate.path, path) &&
        Object.entries(candidate.query ?? {}).every(([key, value]) => asked.get(key) === String(value)),
    );
    if (rule && rule.times > 0 && --rule.times === 0) rule.isUsedUp = true;
    return rule;
  }

  release(id: number): boolean {
    const rule = this.active.find((candidate) => candidate.id === id);
    rule?.release();
    return rule !== undefined;
  }

  /** Deletes one rule or all; requests that they hold go on. */
  remove(id?: number): void {
    for (const rule of this.active) if (id === undefined || rule.id === id) rule.release();
    this.active = this.active.filter((rule) => id !== undefined && rule.id !== id);
  }

  clear(): void {
    this.remove();
    this.isOffline = false;
  }
}
