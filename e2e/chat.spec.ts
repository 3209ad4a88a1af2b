/*
 * Plays a customer and a host who write to each other, with two browser contexts standing for two
 * phones and the sandbox for the store between them. Most steps check both ends: bubbles, ticks
 * and notices on the screens, and documents in the store. The ready conversation starts with four
 * messages, and the counts of bubbles build on that. Rules and the offline switch disturb the
 * sending, and have to be set before the message is written.
 */
import { type Browser, type Locator, type Page } from '@playwright/test';
import { pullToRefresh } from './support/home';
import { type Sandbox } from './support/sandbox';
import { allowPosition, expect, shown, test } from './support/test';

/**
 * Document path of the ready conversation. Its messages lie below it under /messages/, and the
 * part after the slash is the id that the chat page takes.
 */
const TALK = 'conversations/parlavo_C-1001_KC-1002_K-101';

/**
 * Where several chat pages are in the document at once, the last one is used.
 */
const chat = (page: Page) => page.locator('page-open-chat').last();
const list = (page: Page) => page.locator('page-chatlist');
const bubbles = (page: Page) => chat(page).locator('.bubble');

/**
 * Sends the texts one after the other without waiting for delivery, so a caller can pile up
 * messages while the store is held, dropped or offline.
 */
async function say(page: Page, ...texts: string[]): Promise<void> {
  for (const text of texts) {
    await chat(page).getByRole('textbox', { name: 'Message' }).fill(text);
    await chat(page).getByRole('button', { name: 'Send' }).click();
  }
}

/** Another phone, with the ready host or customer signed in. */
async function phoneOf(browser: Browser, who: 'host' | 'customer', page = ''): Promise<Page> {
  // A new context has its own storage, so this sign-in does not replace the one in the test's own
  // page.
  const phone = await (await browser.newContext()).newPage();
  await allowPosition(phone);
  // The page goes into the address as it is and comes last, which lets openTalk bring its own
  // params along.
  await phone.goto(`/?ionic:animated=false&as=${who}&open=${page}`);
  return phone;
}

/** Moves a finger over it from its end to its start. */
async function swipe(entry: Locator): Promise<void> {
  // Gives null for an entry that is not visible, so the entry must be on the screen before the
  // swipe.
  const { x, y, width } = (await entry.boundingBox())!;
  // Playwright's touchscreen only taps, so the drag is sent through the DevTools protocol, which
  // ties this helper to Chromium.
  const client = await entry.page().context().newCDPSession(entry.page());
  // The offset counts from the left edge of the entry. An end of touch must carry no points, which
  // is what leaving out the offset does.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: at === undefined ? [] : [{ x: x + at, y: y + 20 }] });
  await touch('touchStart', width - 40);
  // For an entry 400 wide the finger starts at 360 and moves through 350, 340 and so on to 260:
  // ten steps, 100 pixels to the left.
  for (let at = width - 50; at > width - 150; at -= 10) await touch('touchMove', at);
  await touch('touchEnd');
}

/**
 * Value for the open parameter together with the params that follow it. It already contains an
 * ampersand and encoded JSON, so it must not be encoded again.
 */
const openTalk = `OpenChatPage&params=${encodeURIComponent(JSON.stringify({ id: TALK.split('/')[1] }))}`;

/** What the store holds of the talk, in its order. */
async function stored(sandbox: Sandbox): Promise<string[]> {
  const all = await sandbox.control<{ id: string; data: { content: string; created: { $time: Time } } }[]>(
    'GET',
    '/state/documents',
  );
  // The prefix with /messages/ leaves out the document of the conversation itself.
  const messages = all.filter(({ id }) => id.startsWith(`${TALK}/messages/`)).map(({ data }) => data);
  // Puts both parts into one number to sort by: 2 seconds and 5 nanoseconds become 2000000005.
  const at = ({ created: { $time } }: (typeof messages)[0]) => $time.seconds * 1e9 + $time.nanoseconds;
  return messages.sort((a, b) => at(a) - at(b)).map(({ content }) => content);
}
/**
 * A moment in the form the sandbox gives it under $time. The nanoseconds are the part beyond the
 * whole seconds, so comparing needs both.
 */
interface Time {
  seconds: number;
  nanoseconds: number;
}

test('customer and host write to each other, from a deleted conversation to a new one', async ({
  browser,
  openApp,
  page,
  sandbox,
}) => {
  const host = await phoneOf(browser, 'host', 'ChatlistPage');
  const entry = list(host).locator('.entry-main');
  // The s flag lets the dots run across the line breaks between the parts of the entry.
  await expect(entry).toHaveText(/Mia.*26 minutes ago.*Omar's Home Kitchen.*Done\. It will be ready/s);
  await swipe(entry);
  await list(host).getByLabel('Delete').click();
  await host.getByRole('button', { name: 'Continue' }).click();
  await expect(list(host)).toContainText('No Message, Yet');
  // Deleting the conversation must also remove its messages from the store, not just the entry
  // from the list.
  expect(await stored(sandbox)).toEqual([]);

  await openApp('as=customer');
  await page.getByRole('tab', { name: 'Home Chefs' }).click();
  await page.getByRole('button', { name: "Omar's Home Kitchen" }).click();
  await page.getByRole('button', { name: 'Message', exact: true }).click();
  // The tags must come out as plain text on both phones, in the list as well as in the bubbles.
  await say(page, 'Hello!', 'Two plates, <b>please</b>');
  // The 2 at the very end is the number of unread messages. After the host has read them and
  // answered, the entry must end with the text alone.
  await expect(entry).toHaveText(/Mia.*Omar's Home Kitchen.*Two plates, <b>please<\/b>.*2$/s);
  // Checked before the host opens the entry, since opening it turns both marks into Seen.
  await expect(page.getByRole('img', { name: 'Delivered' })).toHaveCount(2);

  await entry.click();
  await expect(bubbles(host)).toHaveText(['Hello!', 'Two plates, <b>please</b>']);
  await expect(page.getByRole('img', { name: 'Seen' })).toHaveCount(2);
  await say(host, 'Gladly');
  await expect(bubbles(page)).toHaveText(['Hello!', 'Two plates, <b>please</b>', 'Gladly']);
  // The customer still has the conversation open, so the answer counts as seen without a further
  // tap.
  await expect(host.getByRole('img', { name: 'Seen' })).toHaveCount(1);
  await host.goBack();
  await expect(entry).toHaveText(/Mia.*Gladly$/s);
});

test('whoever has no conversation open gets a notice, and sees what is unread', async ({ browser, openApp, page }) => {
  await openApp('as=customer');
  const more = page.getByRole('tab', { name: 'More' });
  await expect(more).toContainText('!');
  const host = await phoneOf(browser, 'host', openTalk);
  // Waits for the four ready messages, so that the host writes into a conversation that has
  // loaded.
  await expect(bubbles(host)).toHaveCount(4);
  await say(host, 'It is ready!');
  const notice = page.locator('top-notification');
  await expect(notice).toContainText(/Omar's Home Kitchen.*It is ready!/s);
  await more.click();
  // One message was unread from the start, which explains the exclamation mark above, and the new
  // one makes two.
  await expect(page.getByRole('button', { name: 'Messages' })).toContainText('2');

  await notice.getByText('It is ready!').click();
  await expect(bubbles(page)).toHaveCount(5);
  await expect(notice).toBeHidden();
  await say(host, 'Come soon');
  // The message must have arrived before the absence of a notice says anything; otherwise the next
  // check could pass too early.
  await expect(bubbles(page).last()).toHaveText('Come soon');
  await expect(notice).toBeHidden();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('button', { name: 'Messages' })).toHaveText('Messages');
  // The chat page has to be gone from the document, so that the next message finds no conversation
  // open and brings a notice again.
  await expect(chat(page)).toHaveCount(0);
  await say(host, 'Really soon');
  await expect(notice).toContainText('Really soon');
});

test('what comes while the app is closed counts as unread, also in the conversation that it showed', async ({
  browser,
  openApp,
  page,
  sandbox,
}) => {
  // Reads the conversation itself when called without a path, as the polls that pass the bare
  // function do, or a document below it.
  const find = async (path = '') => {
    const { data } = await sandbox.control<{ data: object }>('GET', `/state/documents/${TALK}${path}`);
    return data;
  };
  await openApp(`as=customer&open=${openTalk}`);
  // The app must have recorded that the customer is watching before it is closed, or the case in
  // question would not arise. The empty object stands for the second user, of whom nothing is
  // compared.
  await expect.poll(find).toMatchObject({ users: [{ isWatchingConv: true, unread_count: 0 }, {}] });
  await expect.poll(() => find('/messages/00000000-0000-4000-8000-000000000904')).toMatchObject({ seen: true });
  // Leaving for a blank page unloads the app without a tap on Back or Close, so the conversation
  // is not left in the usual way.
  await page.goto('about:blank');
  const host = await phoneOf(browser, 'host', openTalk);
  await say(host, 'It is ready!', 'Come soon');
  // Both messages must be in the store before the customer returns, or they would arrive in an
  // open app instead.
  await expect.poll(find).toMatchObject({ lastMessage: { content: 'Come soon' } });

  await openApp('device=web');
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(page.getByRole('button', { name: 'Messages' })).toContainText('2');
});

test('a message that the store refuses comes back into the field, and a lost notice is sent once more', async ({
  browser,
  openApp,
  page,
  sandbox,
}) => {
  const host = await phoneOf(browser, 'host', 'ChatlistPage');
  const entry = list(host).locator('.entry-main');
  await expect(entry).toContainText('Done. It will be ready');
  await openApp(`as=customer&open=${openTalk}`);
  await expect(bubbles(page)).toHaveCount(4);
  const refusal = { path: '/store/set', http: 403, body: { error: 'permission-denied' } };
  // One rule for each of the two messages. Holding the first leaves time to count both bubbles
  // before the refusals take them away.
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { ...refusal, hold: true });
  await sandbox.control('POST', '/rules', refusal);
  const field = chat(page).getByRole('textbox', { name: 'Message' });
  await say(page, 'Two plates', 'and bread');
  await expect(bubbles(page)).toHaveCount(6);
  await sandbox.control('POST', `/rules/${id}/release`);
  // Both refused texts return to the field in the order of writing, one per line.
  await expect(field).toHaveValue('Two plates\nand bread');
  const toast = shown(page, 'Your message could not be sent.').first();
  await expect(toast).toBeVisible();
  const [above, below] = await Promise.all([toast.boundingBox(), field.boundingBox()]);
  // The lower edge of the toast must lie above the upper edge of the field, so that the returned
  // text stays readable.
  expect(above!.y + above!.height).toBeLessThan(below!.y);
  await expect(bubbles(page)).toHaveCount(4);
  // Nothing but non-digits may follow the last message, so the refused ones have left no unread
  // count with the host.
  await expect(entry).toHaveText(/Done\. It will be ready[^\d]*$/);

  await list(host).getByRole('button', { name: 'Back' }).click();
  // Loses one push request. The notice can reach the host only if the app sends it again.
  await sandbox.control('POST', '/rules', { path: '/api/public/push', drop: true });
  // Both refusals are used up, so the text in the field goes out as a single message of two lines:
  // four bubbles become five, not six.
  await chat(page).getByRole('button', { name: 'Send' }).click();
  await expect(host.locator('top-notification')).toContainText(/Two plates\s+and bread/);
  await expect(field).toHaveValue('');
  await expect(bubbles(page)).toHaveCount(5);

  // Refused after its customer has left, it waits for the next visit.
  const late = await sandbox.control<{ id: number }>('POST', '/rules', { ...refusal, hold: true });
  await say(page, 'and rice');
  await chat(page).getByRole('button', { name: 'Back' }).click();
  // Released only after the customer has gone back, so that the refusal finds the chat page
  // closed.
  await sandbox.control('POST', `/rules/${late.id}/release`);
  await expect(toast).toBeVisible();
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Messages' }).click();
  await list(page).locator('.entry-main').click();
  await expect(field).toHaveValue('and rice');
});

test('nothing is lost, doubled or out of order when the network comes back', async ({
  browser,
  openApp,
  page,
  sandbox,
}) => {
  await openApp(`as=customer&open=${openTalk}`);
  const host = await phoneOf(browser, 'host', openTalk);
  // Both phones must have loaded the conversation before the network goes, since the later counts
  // start from these four.
  for (const phone of [page, host]) await expect(bubbles(phone)).toHaveCount(4);

  await sandbox.control('POST', '/offline', { offline: true });
  await say(page, 'one', 'two', 'three');
  await say(host, 'first', 'second');
  await expect(page.getByRole('img', { name: 'Not sent yet' })).toHaveCount(3);
  // Four old messages and the customer's own three. The two from the host cannot arrive yet.
  await expect(bubbles(page)).toHaveCount(7);
  await sandbox.control('POST', '/offline', { offline: false });

  for (const phone of [page, host]) {
    await expect(bubbles(phone)).toHaveCount(9);
    // The mark stands only at a phone's own messages. Each side has two old ones, so the customer
    // comes to 2 + 3 = 5 and the host to 2 + 2 = 4.
    await expect(phone.getByRole('img', { name: 'Seen' })).toHaveCount(phone === page ? 5 : 4);
  }
  const talks = [await stored(sandbox), await bubbles(page).allInnerTexts(), await bubbles(host).allInnerTexts()];
  // How the two writers' messages interleave is left open. Filtering by writer checks the order of
  // each, and comparing whole lists also finds a lost or doubled message.
  for (const talk of talks) {
    expect(talk.filter((text) => ['one', 'two', 'three'].includes(text))).toEqual(['one', 'two', 'three']);
    expect(talk.filter((text) => ['first', 'second'].includes(text))).toEqual(['first', 'second']);
  }
});

test('what could not be sent before the app was closed stands in the field again', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp(`as=customer&open=${openTalk}`);
  await expect(bubbles(page)).toHaveCount(4);
  // With times set to 0 each write is dropped until the rules are deleted, so further attempts
  // fail as well.
  await sandbox.control('POST', '/rules', { path: '/store/set', times: 0, drop: true });
  await say(page, 'I am late', 'by an hour');
  await expect(page.getByRole('img', { name: 'Not sent yet' })).toHaveCount(2);
  await page.goto('about:blank');
  // The store accepts writes again before the app returns. Four bubbles at the end then show that
  // the texts went into the field and were not sent unasked.
  await sandbox.control('DELETE', '/rules');
  await openApp(`open=${openTalk}`);
  await expect(chat(page).getByRole('textbox', { name: 'Message' })).toHaveValue('I am late\nby an hour');
  await expect(bubbles(page)).toHaveCount(4);
});

test('a long conversation opens at its end, and keeps its place while older messages come', async ({
  openApp,
  page,
  sandbox,
}) => {
  const { data } = await sandbox.control<{ data: { lastMessage: object } }>('GET', `/state/documents/${TALK}`);
  for (let number = 1; number <= 30; number++) {
    // The last message serves as a pattern for the remaining fields. The sandbox fills in the
    // time, and as each post is awaited, the times rise with the numbers.
    const message = { ...data.lastMessage, id: `m${number}`, content: `No. ${number}`, created: { $now: true } };
    await sandbox.control('POST', '/state/documents', { id: `${TALK}/messages/m${number}`, data: message });
  }
  await openApp(`as=customer&open=${openTalk}`);
  await expect(chat(page).getByText('No. 30', { exact: true })).toBeInViewport();
  // Only the newest ten are loaded at first, No. 21 to No. 30, which makes No. 21 the top bubble.
  await expect(bubbles(page)).toHaveCount(10);

  const first = chat(page).getByText('No. 21', { exact: true });
  await first.scrollIntoViewIfNeeded();
  const { y } = (await first.boundingBox())!;
  await pullToRefresh(page, 'page-open-chat');
  // The pull adds ten older ones in front: index 0 gives No. 11 and index 19 gives No. 30.
  await expect(bubbles(page)).toHaveText(Array.from({ length: 20 }, (_, index) => `No. ${index + 11}`));
  // The older bubbles push the content down, so the page has to scroll by as much. Polling gives
  // it time, and 30 pixels of difference are allowed.
  await expect.poll(async () => Math.abs((await first.boundingBox())!.y - y)).toBeLessThan(30);
  await expect(first).toBeInViewport();
});

test('a menu that a host has made can be put into the cart until it is there', async ({ openApp, page, sandbox }) => {
  const { data } = await sandbox.control<{ data: { lastMessage: object } }>('GET', `/state/documents/${TALK}`);
  // In floating point 3 * 0.1 is 0.30000000000000004, yet the card must show 0.3 for the item and
  // for the total.
  const variations = [{ title: 'Naan', price: 0.1, qty: 3 }];
  // This is JSON inside JSON: metaData is a string within params, which is itself a string in the
  // message.
  const metaData = JSON.stringify({ variations, currency: 'USD', isGrabbed: false });
  const params = JSON.stringify({ id: 201, price: 0.3, metaData });
  const message = { ...data.lastMessage, id: 'menu', type: 'custom_menu', params, created: { $now: true } };
  await sandbox.control('POST', '/state/documents', { id: `${TALK}/messages/menu`, data: message });
  // Fails one request for the dish, so the first attempt ends in an error and the second goes
  // through.
  await sandbox.control('POST', '/rules', { path: '/api/public/offers/201', http: 500 });

  await openApp(`as=customer&open=${openTalk}`);
  await expect(chat(page).locator('menu-card')).toHaveText(/3x\s*Naan\s*\$ 0\.3\s*Total\s*\$ 0\.3/);
  const add = chat(page).getByRole('button', { name: 'Add To Cart' });
  const cart = page.locator('page-shopping-cart');
  await add.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await cart.getByRole('button', { name: 'Back' }).click();
  await add.click();
  await expect(cart).toContainText('Chicken Shawarma Plate');
  await cart.getByRole('button', { name: 'Back' }).click();
  await expect(chat(page).locator('menu-card')).toBeVisible();
  // A button that has not been drawn yet counts as hidden too, hence the check before it that the
  // card is there.
  await expect(add).toBeHidden();
  // The menu must still count as taken after the app has loaded afresh.
  await page.reload();
  await expect(chat(page).locator('menu-card')).toBeVisible();
  await expect(add).toBeHidden();
});
