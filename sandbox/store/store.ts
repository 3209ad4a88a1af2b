import { existsSync, mkdirSync, readFileSync, renameSync } from 'node:fs';
import { rename, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { refuse } from '../http/replies';
import {
  type Address,
  type Alert,
  type Card,
  type CardToken,
  type Category,
  type Currency,
  type Customer,
  type Device,
  type EmailLink,
  type GuestReview,
  type Kitchen,
  type Login,
  type Manager,
  type Menu,
  type Order,
  type Payment,
  type Payout,
  type Review,
  type Row,
  type Settings,
  type StoredDocument,
  type StoreUser,
  type Upload,
} from './records';

/** Raise it when stored records change their shape: a state of another version is put aside. */
const VERSION = 3;
const SAVE_AFTER_MS = 300;

/** Records found by a text. They are plain objects and are changed in place. */
export class Keyed<T extends { id: string | number }> {
  protected readonly byId = new Map<T['id'], T>();

  all(): T[] {
    return [...this.byId.values()];
  }

  get(id: T['id'] | null | undefined): T | undefined {
    return id == null ? undefined : this.byId.get(id);
  }

  /** The record of this id, or the refusal "not_found". */
  need(id: T['id'] | null | undefined): T {
    return this.get(id) ?? refuse('not_found');
  }

  put(record: T): T {
    this.byId.set(record.id, record);
    return record;
  }

  remove(id: T['id']): void {
    this.byId.delete(id);
  }

  clear(): void {
    this.byId.clear();
  }
}

/** Records whose ids are numbers, rising and never given twice. */
export class Numbered<T extends Row> extends Keyed<T> {
  private last: number;

  constructor(private readonly first = 1) {
    super();
    this.last = first - 1;
  }

  nextId(): number {
    return ++this.last;
  }

  add(record: Omit<T, 'id'>): T {
    return this.put({ ...record, id: this.nextId() } as T);
  }

  override put(record: T): T {
    this.last = Math.max(this.last, record.id);
    return super.put(record);
  }

  override clear(): void {
    super.clear();
    this.last = this.first - 1;
  }

  get lastId(): number {
    return this.last;
  }

  set lastId(id: number) {
    this.last = id;
  }
}

/**
 * Everything this server knows. With a file it saves itself: every request that is no GET calls `changed()`; a GET
 * that changes something has to call it.
 */
export class Store {
  readonly customers = new Numbered<Customer>(1001);
  readonly managers = new Numbered<Manager>();
  readonly kitchens = new Numbered<Kitchen>(101);
  readonly menus = new Numbered<Menu>(201);
  readonly orders = new Numbered<Order>(3001);
  readonly cards = new Numbered<Card>(101);
  readonly addresses = new Numbered<Address>(11);
  readonly payments = new Numbered<Payment>();
  readonly reviews = new Numbered<Review>();
  readonly guestReviews = new Numbered<GuestReview>();
  readonly alerts = new Numbered<Alert>();
  readonly payouts = new Numbered<Payout>();
  readonly categories = new Numbered<Category>();
  readonly currencies = new Numbered<Currency>();
  readonly devices = new Numbered<Device>();
  readonly documents = new Keyed<StoredDocument>();
  readonly storeUsers = new Keyed<StoreUser>();
  readonly uploads = new Keyed<Upload>();
  readonly cardTokens = new Keyed<CardToken>();
  readonly logins = new Keyed<Login>();
  readonly emailLinks = new Keyed<EmailLink>();
  settings!: Settings;

  private timer?: NodeJS.Timeout;
  private saving = Promise.resolve();

  constructor(readonly file = '') {
    if (file) mkdirSync(dirname(file), { recursive: true });
  }

  /** Reads the saved state; false when there is none to go on from. */
  load(): boolean {
    if (!this.file || !existsSync(this.file)) return false;
    const text = readFileSync(this.file, 'utf8');
    try {
      const saved = JSON.parse(text);
      if (saved.version !== VERSION) throw new Error(`version ${saved.version} instead of ${VERSION}`);
      this.settings = saved.settings;
      for (const [kind, records] of this.kinds()) {
        for (const record of saved.records[kind]) records.put(record);
        if (records instanceof Numbered) records.lastId = saved.lastIds[kind];
      }
      return true;
    } catch (error) {
      const aside = `${this.file}.old`;
      renameSync(this.file, aside);
      this.clear();
      console.error(
        `The saved state cannot be used (${(error as Error).message}). It lies in ${aside}; starting anew.`,
      );
      return false;
    }
  }

  clear(): void {
    for (const [, records] of this.kinds()) records.clear();
  }

  changed(): void {
    if (this.file) this.timer ??= setTimeout(() => this.save(), SAVE_AFTER_MS);
  }

  /** For the end of the process: waits until everything is saved. */
  close(): Promise<void> {
    if (this.timer) this.save();
    return this.saving;
  }

  private save(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    // A new file under another name, then the rename: whenever the process dies, one whole state is there.
    this.saving = this.saving
      .then(() => writeFile(`${this.file}.new`, this.text(), { mode: 0o600 }))
      .then(() => rename(`${this.file}.new`, this.file))
      .catch((error: Error) => console.error(`The state was not saved: ${error.message}`));
  }

  private text(): string {
    const kinds = this.kinds();
    return JSON.stringify({
      version: VERSION,
      settings: this.settings,
      lastIds: Object.fromEntries(
        kinds.map(([kind, records]) => [kind, records instanceof Numbered && records.lastId]),
      ),
      records: Object.fromEntries(kinds.map(([kind, records]) => [kind, records.all()])),
    });
  }

  private kinds(): [string, Keyed<{ id: string | number }>][] {
    return Object.entries(this).filter(([, value]) => value instanceof Keyed);
  }
}
