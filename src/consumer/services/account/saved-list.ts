import type { IUser } from '../../interfaces/user';
import { type Reply, answerTo } from '../backend/backend-client';
import type { UserService } from '../state/user.service';

interface IEntry {
  id: number;
  isDefault: boolean;
}

/** Cards or addresses that the server keeps: reloaded into the user record, the default ones first. */
export class SavedList<Entry extends IEntry> {
  /** A list that was asked for before its last change is out of date. */
  private changes = 0;
  /** Whether a record has all entries; absent until the server has told them, since a stored list may lack some. */
  private readonly completeness = new WeakMap<IUser, boolean>();

  constructor(
    private readonly srvUser: UserService,
    private readonly entriesOf: (user: IUser) => Entry[],
    private readonly request: () => Reply<Entry[]>,
    private readonly options = { mayBecomeEmpty: true },
  ) {}

  get entries(): Entry[] {
    return this.entriesOf(this.srvUser.get());
  }

  get isComplete(): boolean | undefined {
    return this.completeness.get(this.srvUser.get());
  }

  /** Reloads the list unless it is complete. Answers whether it is now. */
  async complete(): Promise<boolean> {
    return this.isComplete || this.reload();
  }

  /** Answers whether the server told the list; if not, it stays as it was. */
  async reload(): Promise<boolean> {
    const user = this.srvUser.get();
    const { changes } = this;
    const reply = await answerTo(this.request());
    if (reply?.status !== 'ok' || !Array.isArray(reply.data) || changes !== this.changes) return false;
    this.completeness.set(user, true);
    const isDefault = ({ isDefault }: Entry) => isDefault;
    const entries = [...reply.data.filter(isDefault), ...reply.data.filter((entry) => !isDefault(entry))];
    if (entries.length || this.options.mayBecomeEmpty) this.replace(user, entries);
    await this.srvUser.save();
    return true;
  }

  /** The server may get or have an entry that neither the list at hand has nor one that is still on its way. */
  doubt(): void {
    this.changes++;
    this.completeness.set(this.srvUser.get(), false);
  }

  /** After the server has taken it as such: see `change`. */
  keepDefault(entry: Entry): Promise<void> {
    return this.change((entries) => [
      { ...entry, isDefault: true },
      ...entries.filter(({ id }) => id !== entry.id).map((other) => ({ ...other, isDefault: false })),
    ]);
  }

  /** The reloaded list may lack what was just changed, or not come at all: an order would go by the former default. */
  async change(change: (entries: Entry[]) => Entry[]): Promise<void> {
    const user = this.srvUser.get();
    await this.reload();
    this.replace(user, change(this.entriesOf(user)));
    this.changes++;
    await this.srvUser.save();
  }

  private replace(user: IUser, entries: Entry[]): void {
    this.entriesOf(user).splice(0, Infinity, ...entries);
  }
}
