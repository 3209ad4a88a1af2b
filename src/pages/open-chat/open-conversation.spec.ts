/*
 * Tests the state behind an open chat against a message service whose store calls are replaced by
 * recorders. Two subjects play the store: one delivers the conversation record, the other its
 * messages, and each test decides when they emit. What the conversation writes is collected in
 * order in one list, pushes to the other side in a second. Sending is left pending until a test
 * confirms or refuses it, which is how the time between writing and confirmation is examined.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { BusinessService } from '../../biz/providers/business.service';
import type { IChatMessage, IChatUser, IConversation } from '../../consumer/interfaces/conversation';
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { MessagesService } from '../../consumer/services/chat/messages.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { UserService } from '../../consumer/services/state/user.service';
import { DocumentStore } from '../../platform/document-store/document-store';
import { OpenConversation } from './open-conversation';
import { RefusedTexts } from './refused-texts';

const ID = 'parlavo_C-1_KC-2_K-3';
const ME = { id: 1, username: 'Mia', unread_count: 0 } as IChatUser;
const HOST = { id: 2, username: 'Omar’s', isKitchen: true, unread_count: 0 } as IChatUser;

const message = (id: string, user: IChatUser, seconds: number, seen = true) =>
  ({ id, content: id, user, seen, delivered: seen, created: { seconds, nanoseconds: 0 } }) as IChatMessage;

describe('OpenConversation', () => {
  let stored: Subject<IConversation | undefined>;
  let news: Subject<IChatMessage>;
  let older: IChatMessage[];
  /** What was written, and what the listener was started from. */
  let did: string[];
  let pushes: string[];
  let kitchens: object[];
  // These two settle the latest message sent; a further send replaces them, and the earlier
  // message then stays pending.
  let sent: () => void;
  let refuse: () => void;
  const say = vi.fn();
  let chat: OpenConversation;
  const conversation = { id: ID, creator: ME, users: [ME, HOST] } as IConversation;
  // Messages sent by the code under test get long generated ids, so they are shown by their text;
  // the short ids made up here are shown as they are.
  const shown = () => chat.lstMsgs.map(({ id, content }) => (id.length > 9 ? content : id)).join(' ');
  // A timer fires after the promise callbacks already queued, so loading and sending have moved on
  // by then.
  const settle = () => new Promise((resolve) => setTimeout(resolve));

  beforeEach(() => {
    localStorage.clear();
    stored = new Subject();
    news = new Subject();
    older = [message('a', ME, 10), message('b', HOST, 20)];
    did = [];
    pushes = [];
    kitchens = [];
    TestBed.configureTestingModule({
      providers: [
        OpenConversation,
        { provide: DocumentStore, useValue: {} },
        { provide: ToastService, useValue: { say } },
        { provide: UserService, useValue: { get: () => ({ id: 1, firstName: 'Mia' }) } },
        { provide: BusinessService, useValue: { getAll: () => kitchens } },
        {
          provide: GullwingApiService,
          useValue: { sendChatPush: (...[, to, text]: unknown[]) => (pushes.push(`${to}: ${text}`), of({})) },
        },
      ],
    });
    Object.assign(TestBed.inject(MessagesService), {
      getConvById: () => stored,
      // Answers with the newest entries up to the limit, oldest first, as the last part of the
      // list.
      getConversationMessages: async (_: string, limit: number) => older.slice(-limit),
      // Notes the time that listening starts from, since a wrong start would lose messages or
      // depend on the phone's clock.
      listen: (_: string, since?: { seconds: number }) => (did.push(`listen from ${since?.seconds}`), news),
      createConversation: async ({ id }: IConversation) => void did.push(`create ${id}`),
      changeUserWatchStatus: (_: string, isWatching: boolean) => did.push(isWatching ? 'watch' : 'leave'),
      messageSeen: (_: string, id: string) => did.push(`saw ${id}`),
      addMessage: ({ content }: IChatMessage) => {
        did.push(`send ${content}`);
        return new Promise<void>((resolve, reject) => ([sent, refuse] = [resolve, reject]));
      },
    });
    chat = TestBed.inject(OpenConversation);
  });

  async function openIt() {
    chat.open(ID);
    stored.next(conversation);
    await settle();
    // The user in this record isn't marked as watching, so opening it writes that mark. It is
    // dropped here to keep the other expectations short.
    did = did.filter((step) => step !== 'watch');
  }

  it('shows each message once, marks those of the other side as seen, and listens by the clock of the store', async () => {
    await openIt();
    // Listening starts at the oldest message loaded, second 10, so the store delivers "a" and "b"
    // a second time.
    for (const one of [...older, message('c', HOST, 30, false), message('d', HOST, 31, false)]) news.next(one);
    // The repeated "c" is still unseen, yet "saw c" may be written just once.
    news.next({ ...message('c', HOST, 30, false), delivered: true }); // the mark was still on its way
    expect(shown()).toBe('a b c d');
    expect(did).toEqual(['listen from 10', 'saw c', 'saw d']);
  });

  it('keeps what the store has not confirmed at the end, and tells the other side only then', async () => {
    await openIt();
    chat.send('one');
    chat.send('two');
    news.next(message('c', HOST, 30));
    expect(shown()).toBe('a b c one two');
    expect(pushes).toEqual([]);
    // The fourth entry, after a, b and c. It comes back below with the same id and a time from the
    // store, which is what confirms it.
    const [, , , one] = chat.lstMsgs;
    news.next({ ...one, created: { seconds: 40, nanoseconds: 0 } });
    news.next(message('d', HOST, 41));
    // "one" now has second 40 and sorts before "d" with 41. "two" has no confirmed time and stays
    // last.
    expect(shown()).toBe('a b c one d two');
    sent();
    await settle();
    // Confirms "two", the latest send. The promise for "one" is still open, so its push hasn't
    // gone out although the message has come back.
    expect(pushes).toEqual(['2: two']);
  });

  it('says that the store has refused a message, and hands its text back', async () => {
    await openIt();
    chat.send('one');
    refuse();
    await settle();
    const refused = TestBed.inject(RefusedTexts).take(ID);
    // A refused message leaves the list, and the other side is never told of it.
    expect([shown(), refused, pushes]).toEqual(['a b', ['one'], []]);
    expect(say).toHaveBeenCalledExactlyOnceWith('MESSAGE_REFUSED');
  });

  it('hands back what the store had not got when the app was closed', async () => {
    await openIt();
    for (const text of ['one', 'two', 'three']) chat.send(text);
    // Settles "three" alone; "one" and "two" are still open when the app is taken to be closed.
    sent();
    await settle();
    const [, , , two] = chat.lstMsgs;
    // A second instance plays the app after a restart: it hasn't sent anything itself and must
    // know the texts from what outlived the first.
    const afterStart = TestBed.runInInjectionContext(() => new RefusedTexts());
    // "two" is passed in as a message that is still accounted for, and "three" was confirmed,
    // which leaves "one" as lost. The first instance hands nothing back, as its sends are still
    // running.
    for (const texts of [TestBed.inject(RefusedTexts), afterStart]) texts.recover(ID, [two]);
    expect(TestBed.inject(RefusedTexts).take(ID)).toEqual([]);
    expect(afterStart.take(ID)).toEqual(['one']);
  });

  it('puts older messages before those that are shown', async () => {
    older = Array.from({ length: 24 }, (_, index) => message(`m${index}`, HOST, index));
    await openIt();
    expect(chat.lstMsgs).toHaveLength(10);
    news.next(message('new', HOST, 99));
    await chat.loadOlder();
    // Ten loaded and one new make 11 shown. The next load reaches back to m3, so it asked for 21
    // of the 24, ten more than were on screen.
    expect(shown()).toMatch(/^m3 m4 .* m13 m14 .* m23 new$/);
    await chat.loadOlder();
    // Everything is there after the second load, so this one must add nothing and repeat nothing.
    await chat.loadOlder();
    expect(shown()).toMatch(/^m0 m1 .* m23 new$/);
    expect(chat.lstMsgs).toHaveLength(25);
  });

  it('shows at once all that was missed', async () => {
    older = Array.from({ length: 24 }, (_, index) => message(`m${index}`, HOST, index));
    // The 15 unread messages exceed the usual first load of 10, so the larger number wins. The
    // record is passed in, so nothing has to come from the store first.
    chat.open(ID, { ...conversation, users: [{ ...ME, unread_count: 15 }, HOST] });
    await settle();
    expect(chat.lstMsgs).toHaveLength(15);
  });

  it('shows nobody the conversation of others', async () => {
    chat.open(ID);
    // The signed-in user has id 1 and isn't among the participants 5 and 2, so nothing is loaded,
    // listened to or written.
    stored.next({ ...conversation, users: [{ ...ME, id: 5 }, HOST] });
    await settle();
    expect([shown(), did, chat.isLoading]).toEqual(['', [], false]);
  });

  it('starts a conversation only with somebody', async () => {
    chat.open(ID);
    stored.next(undefined);
    chat.send('Hello?');
    expect(did).toEqual([]);
    expect(chat.isLoading).toBe(false);

    // The first instance had nobody to write to, so it stayed silent. The single create below
    // comes from this one, which was given the other user.
    const other = TestBed.runInInjectionContext(() => new OpenConversation());
    other.open(ID, undefined, HOST);
    stored.next(undefined);
    expect(did).toEqual([`create ${ID}`]);
  });

  it('loses nothing that is written after the other side has deleted it', async () => {
    await openIt();
    stored.next(undefined);
    // The deletion by itself triggers no write; the conversation is created again when there is
    // something to send.
    expect(did).toEqual(['listen from 10']);
    chat.send('Hello?');
    // The order matters: the conversation has to exist before the message is added to it.
    expect(did.slice(1)).toEqual([`create ${ID}`, 'send Hello?']);
  });

  it('is looked at as long as it is open, also if the other side has begun it anew', async () => {
    const users = (isWatchingConv: boolean) => [{ ...ME, isWatchingConv }, HOST];
    chat.open(ID);
    // Both records that say "not watching" are answered with a new mark, and the one in between
    // needs none.
    for (const isWatching of [false, true, false]) stored.next({ ...conversation, users: users(isWatching) });
    expect(did.filter((step) => step === 'watch')).toHaveLength(2);
  });

  it('knows whether the other side is typing', async () => {
    await openIt();
    const typing = (user: object | null, status = true, id = ID) =>
      TestBed.inject(MessagesService).$typing.next({ ...conversation, id, typing: { status, user } });
    // Three signals that must not count: one from another conversation, one from the user's own
    // side and one without a user.
    typing(HOST, true, 'parlavo_C-1_KC-2_K-4');
    typing(ME);
    typing(null);
    expect(chat.isOtherTyping).toBe(false);
    typing(HOST);
    expect(chat.isOtherTyping).toBe(true);
    typing({}, false); // a message has come
    expect(chat.isOtherTyping).toBe(false);
  });

  it('speaks for the kitchen of the conversation, and offers its menus', async () => {
    // The first kitchen has the same id as the host's user, 2, so a mix-up of user and kitchen ids
    // would pick the wrong one.
    kitchens = [
      { id: 2, businessCurrency: 'USD', profileCover: 'other.jpg' },
      { id: 3, businessCurrency: 'USD', profileCover: 'cover.jpg' },
    ];
    // The conversation was begun by the other user, which puts the signed-in user on the kitchen's
    // side.
    chat.open(ID, { ...conversation, creator: HOST });
    await settle();
    expect([chat.myKitchen, chat.parties]).toEqual([kitchens[1], { customerId: 1, kitchenId: 3 }]);
    // A string inside the offer, so reading the menu back takes two rounds of parsing: first the
    // message's params, then this.
    const metaData = JSON.stringify({ variations: [{ title: 'Naan', price: 2, qty: 3 }], currency: 'USD' });
    chat.send('Here it is');
    chat.sendMenu({ id: 7, price: 6, metaData } as IHostOffer);
    const [text, menu] = chat.lstMsgs.slice(-2);
    // The host's messages carry the kitchen's cover as their portrait, and a plain text has no
    // menu.
    expect([text.user.thumb, text.menu]).toEqual(['cover.jpg', undefined]);
    expect(menu).toMatchObject({ type: 'custom_menu', menu: { offer: { id: 7, price: 6 }, currency: 'USD' } });
    // The menu message also has a fixed text as its content, beside the menu in its params.
    expect(did.at(-1)).toBe('send Special menu as per your request.');
  });
});
