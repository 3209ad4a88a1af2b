import { Clock, localDate, resolveTime, toMs } from './base/times';
import { DocumentStore } from './documents/document-store';
import { type Mail, type Push, type Sms } from './post/boxes';
import { Live } from './post/live';
import { seed, type SeedOptions } from './seed/seed';
import { type Customer, type Kitchen, type Row } from './store/records';
import { Numbered, Store } from './store/store';
import { RequestLog } from './traffic/request-log';
import { Rules } from './traffic/rules';

const LOCAL_DATES = ['postedOn', 'offOn', 'servingDay'];

export interface WorldOptions {
  dataFile?: string;
  seed?: SeedOptions['seed'];
  seedPassword?: string;
  clientId?: string;
  clientSecret?: string;
}

/** One sandbox: what is stored, its clock, and what people outside would have received. */
export class World {
  readonly clock = new Clock();
  readonly store: Store;
  readonly mails: Mail[] = [];
  readonly sms: Sms[] = [];
  readonly pushes: Push[] = [];
  readonly live = new Live(this.clock);
  readonly documents: DocumentStore;
  readonly log = new RequestLog();
  readonly rules = new Rules();
  /** Called after a new start, for what resources keep themselves. */
  readonly onReset: (() => void)[] = [];
  private freshAt = '';

  constructor(readonly options: WorldOptions = {}) {
    this.store = new Store(options.dataFile);
    this.documents = new DocumentStore(
      this.store.documents,
      () => this.clock.now(),
      (client, report) => this.live.send(client, 'store', report),
    );
    if (!this.store.load()) this.reset({ seed: options.seed ?? 'full' });
  }

  /** Starts over. */
  reset(options: SeedOptions, now: number | null = null): void {
    this.store.clear();
    this.clock.set(now);
    for (const box of [this.mails, this.sms, this.pushes]) box.length = 0;
    this.log.clear();
    this.rules.clear();
    seed(this, options);
    this.freshAt = '';
    this.store.changed();
    for (const startOver of this.onReset) startOver();
  }

  /** Minutes east of UTC at a kitchen. Seeded ones live in the time zone of whoever asks. */
  offsetOf(kitchen: Kitchen, asker?: Customer | null): number {
    return kitchen.timezoneOffset ?? asker?.timezoneOffset ?? this.clock.timezoneOffset;
  }

  /** Moves the times of seeded records along with the clock, once a second at most. */
  freshen(asker?: Customer): void {
    const offset = asker?.timezoneOffset ?? this.clock.timezoneOffset;
    const now = this.clock.now();
    const state = `${Math.floor(now / 1000)} ${offset}`;
    if (state === this.freshAt) return;
    this.freshAt = state;
    for (const records of Object.values(this.store)) {
      if (records instanceof Numbered) for (const record of records.all()) freshen(record, now, offset);
    }
  }
}

function freshen(record: Row, now: number, offset: number): void {
  for (const [path, text] of Object.entries(record.relative ?? {})) {
    const names = path.split('.');
    const field = names.pop()!;
    const owner = names.reduce<object>((value, name) => value[name as never], record);
    const time = resolveTime(text, now, offset)!;
    const isLocalDate = LOCAL_DATES.includes(field);
    Object.assign(owner, { [field]: isLocalDate ? localDate(toMs(time), offset) : time });
    // The clock times of a serving were meant where its date was.
    if (field === 'postedOn') Object.assign(owner, { postedOffset: offset });
  }
}
