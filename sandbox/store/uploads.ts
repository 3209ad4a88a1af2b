import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { chmodSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { fingerprint } from '../base/secrets';
import { type Clock } from '../base/times';
import { type Upload } from './records';
import { type Store } from './store';

export const buckets = { image: 'kitchnest-media', video: 'kitchnest-video' };
export const accessKeyId = 'SANDBOXMEDIAKEY00001';
export const largestUpload = 10 * 1024 * 1024;
const validDays = 7;

function isSame(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a), Buffer.from(b)];
  return left.length === right.length && timingSafeEqual(left, right);
}

/** Files that the app brings to the object store, and the grants that let it do so. */
export class Uploads {
  /** Beside the state file; without one everything stays in memory. */
  private readonly folder?: string;
  private readonly contents = new Map<string, Buffer>();
  private secret = '';

  constructor(
    private readonly store: Store,
    private readonly clock: Clock,
  ) {
    if (store.file) this.folder = `${store.file}.uploads`;
    this.open();
  }

  /** Allows uploads to a bucket for a week. */
  grant(bucket: string): { policy: string; signature: string } {
    const expiration = new Date(this.clock.now() + validDays * 86_400_000).toISOString();
    const conditions = [
      { bucket },
      { acl: 'public-read' },
      ['starts-with', '$key', ''],
      ['starts-with', '$Content-Type', 'image/'],
      ['content-length-range', 1, largestUpload],
    ];
    const policy = Buffer.from(JSON.stringify({ expiration, conditions })).toString('base64');
    return { policy, signature: this.sign(policy) };
  }

  allows(bucket: string, policy: string, signature: string): boolean {
    if (!isSame(signature, this.sign(policy))) return false;
    const { expiration, conditions } = JSON.parse(Buffer.from(policy, 'base64').toString());
    return Date.parse(expiration) > this.clock.now() && conditions[0].bucket === bucket;
  }

  async save(upload: Omit<Upload, 'size'>, content: Buffer): Promise<void> {
    if (this.folder) await writeFile(this.fileOf(upload.id), content, { mode: 0o600 });
    else this.contents.set(upload.id, content);
    this.store.uploads.put({ ...upload, size: content.length });
  }

  async read({ id }: Upload): Promise<Buffer | undefined> {
    return this.folder ? readFile(this.fileOf(id)).catch(() => undefined) : this.contents.get(id);
  }

  clear(): void {
    this.contents.clear();
    if (this.folder) rmSync(this.folder, { recursive: true, force: true });
    this.open();
  }

  /** The signing secret is made once and kept, so that grants outlive a restart. */
  private open(): void {
    this.secret = randomBytes(32).toString('hex');
    if (!this.folder) return;
    mkdirSync(this.folder, { recursive: true });
    // As private as the state file, also when it was made by an earlier version.
    chmodSync(this.folder, 0o700);
    const file = join(this.folder, 'signing-secret');
    if (existsSync(file)) {
      this.secret = readFileSync(file, 'utf8');
      return;
    }
    writeFileSync(file, this.secret, { mode: 0o600 });
  }

  private sign(policy: string): string {
    return createHmac('sha1', this.secret).update(policy).digest('base64');
  }

  /** File names of the app never become names on this disk. */
  private fileOf(id: string): string {
    return join(this.folder!, fingerprint(id));
  }
}
