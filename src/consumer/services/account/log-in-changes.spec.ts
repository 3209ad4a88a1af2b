/*
 * Plays the server and the device in memory and checks that a log-in remains possible at whatever
 * recorded point the app is closed. Writes to the two stores and requests for a change call
 * `onStep`, where the table of cases takes a snapshot. The snapshots are then restored one by one,
 * the services start anew, and the server's account has to be among the log-ins they offer. The
 * last test calls `keepUnanswered` directly to follow the kept list through overlapping changes.
 */
import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { KeyValueStore } from '../../../platform/key-value-store';
import { SecureStore } from '../../../platform/secure-store';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { UserService } from '../state/user.service';
import { LogInChanges } from './log-in-changes';

interface Case {
  isTaken?: true;
  /** None if it is lost. */
  answer?: 'ok' | 'error';
  /** The server cannot be asked what holds. */
  isOffline?: true;
  /**
   * Only the key-value store fails then; the secure store still takes the change.
   */
  isDeviceFull?: true;
  status: 'OK' | 'REFUSED' | 'UNANSWERED';
  /** With how many log-ins a start would try. */
  logIns: number;
}

const OLD = { email: 'old@example.com', oauthpassword: 'pass-1' };
const LOST = throwError(() => new Error('offline'));

describe('LogInChanges', () => {
  /** What the server logs in. */
  let account: typeof OLD;
  let secrets: Map<string, string>;
  let changes: LogInChanges;
  let current: Partial<Case>;
  /** Called after whatever changes on the device or the server. */
  let onStep: () => void;

  const user = () => TestBed.inject(UserService).get();
  // The pair in the user record comes first, so a length of 1 means that nothing else is left to
  // try.
  const logIns = async () => {
    const { email, oauthpassword } = user();
    return [{ email, oauthpassword }, ...(await changes.possibleLogIns())];
  };

  /** The service as a new start of the app finds it. */
  async function start(): Promise<void> {
    const secureStore: Partial<SecureStore> = {
      get: async (name) => secrets.get(name) ?? null,
      set: async (name, secret) => {
        secrets.set(name, secret);
        onStep();
      },
      remove: async (name) => void secrets.delete(name),
    };
    const change = (values: Partial<typeof OLD>) =>
      defer(() => {
        // A new object instead of a changed one: `OLD` and the accounts in earlier snapshots stay
        // as they were.
        if (current.isTaken) account = { ...account, ...values };
        // This is the moment when the server has decided but the app has not heard of it yet.
        onStep();
        return current.answer ? of({ status: current.answer, data: { code: 'email_exists' } }) : LOST;
      });
    const api = {
      updateEmail: ({ email }: { email: string }) => change({ email }),
      changePassword: (oauthpassword: string) => change({ oauthpassword }),
      getMyDetails: () => (current.isOffline ? LOST : of({ status: 'ok', data: account })),
      accepts: async (email: string, oauthpassword: string) =>
        !current.isOffline && email === account.email && oauthpassword === account.oauthpassword,
    };
    // Drops the services of the previous start, so that nothing survives in memory, only what the
    // stores hold.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: SecureStore, useValue: secureStore },
        { provide: GullwingApiService, useValue: api },
      ],
    });
    const storage = TestBed.inject(KeyValueStore);
    const { set } = storage;
    // Throws before it writes, so a full device leaves the stored text untouched and counts as no
    // step.
    storage.set = async (key, value) => {
      if (current.isDeviceFull) throw new Error('full');
      await set.call(storage, key, value);
      onStep();
    };
    await TestBed.inject(UserService).load();
    changes = TestBed.inject(LogInChanges);
  }

  beforeEach(async () => {
    localStorage.clear();
    account = OLD;
    secrets = new Map();
    current = {};
    onStep = () => undefined;
    await start();
    await TestBed.inject(UserService).set(Object.assign(user(), { id: 7, ...OLD }));
  });

  describe.each([
    ['e-mail address', () => changes.changeEmail('new@example.com')],
    ['password', () => changes.changePassword('pass-2')],
  ])('locks nobody out with a new %s, whenever the app is closed', (_what, change) => {
    // For the lost request the new value stays kept beside the old one: two addresses with one
    // password, or one address with two passwords, make 2 log-ins. After an OK the kept change
    // equals the record, and the duplicate falls away, which leaves 1.
    it.each<[string, Case]>([
      ['the server takes it', { isTaken: true, answer: 'ok', status: 'OK', logIns: 1 }],
      ['the server refuses it', { answer: 'error', status: 'REFUSED', logIns: 1 }],
      ['the request is lost', { status: 'UNANSWERED', logIns: 2 }],
      ['the answer is lost', { isTaken: true, status: 'OK', logIns: 1 }],
      ['the answer is lost, then the network', { isTaken: true, isOffline: true, status: 'UNANSWERED', logIns: 2 }],
      ['the device stores nothing', { isTaken: true, answer: 'ok', isDeviceFull: true, status: 'OK', logIns: 1 }],
    ])('%s', async (_case, expected) => {
      current = expected;
      const moments: { stored: [string, string][]; secrets: Map<string, string>; account: typeof OLD }[] = [];
      // The map is copied because later steps write to the same one.
      onStep = () => moments.push({ stored: Object.entries(localStorage), secrets: new Map(secrets), account });
      expect(await change()).toMatchObject({ status: expected.status });
      // Without an answer the record keeps the old values, even where the server has taken the new
      // ones.
      expect(user()).toMatchObject(expected.status === 'OK' ? account : OLD);
      expect(await logIns()).toHaveLength(expected.logIns);

      // Otherwise the restarts could add moments to the very array that the loop walks through.
      onStep = () => undefined;
      for (const moment of moments) {
        // The password must not reach the plain web storage.
        expect(JSON.stringify(moment.stored)).not.toContain('pass-');
        localStorage.clear();
        for (const [key, text] of moment.stored) localStorage.setItem(key, text);
        ({ secrets, account } = moment);
        await start();
        expect(await logIns()).toContainEqual(account);
      }
    });
  });

  it('knows with what else an account may log in, whichever changes the server has taken', async () => {
    secrets.set('log-in-change', '{"email":"new@example.com"}'); // as earlier versions kept it
    const possible = async () =>
      (await changes.possibleLogIns()).map(({ email, oauthpassword }) => `${email?.slice(0, 3)} ${oauthpassword}`);

    // The list is now pass-2, then the new address; pass-3 goes in front of both. Two addresses
    // and three passwords make six pairs, and the first, old with pass-1, is left out as the
    // record's own.
    await changes['keepUnanswered']({ oauthpassword: 'pass-2' });
    const settle = await changes['keepUnanswered']({ oauthpassword: 'pass-3' });
    expect(await possible()).toEqual(['old pass-3', 'old pass-2', 'new pass-1', 'new pass-3', 'new pass-2']);
    // A refusal removes pass-3 alone; pass-2 is still unanswered and may hold.
    await settle(false);
    expect(await possible()).toEqual(['old pass-2', 'new pass-1', 'new pass-2']);
    // Once pass-4 is taken, the older pass-2 is forgotten, but the address stays, being of the
    // other kind. The record itself is not touched here, so pass-1 is still combined.
    await (
      await changes['keepUnanswered']({ oauthpassword: 'pass-4' })
    )(true);
    expect(await possible()).toEqual(['old pass-4', 'new pass-1', 'new pass-4']);

    const settleEmail = await changes['keepUnanswered']({ email: 'cat@example.com' });
    const settlePassword = await changes['keepUnanswered']({ oauthpassword: 'pass-5' });
    // The address was first in the list when it was kept and is second by now, so it has to be
    // found by its content.
    await settleEmail(false); // while the password is on its way
    expect(await possible()).toEqual(['old pass-5', 'old pass-4', 'new pass-1', 'new pass-5', 'new pass-4']);
    TestBed.inject(UserService).reset();
    secrets.clear();
    // An answer that comes after the log-out must not write any secret back.
    await settlePassword(true);
    expect(secrets.size).toBe(0);
  });
});
