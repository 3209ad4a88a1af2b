/*
 * Times how the home tab starts, opens a dish and scrolls, and weighs its heap; the numbers are
 * printed, and none is held against a limit. One test runs the phases in turn: a visit that
 * prepares the customer, starts under delay and on a slowed CPU, then 1,000 dishes that are
 * scrolled, and repeated refreshes. Its pages share one browser context, so a warm start finds
 * what earlier pages left there.
 */
import { type CDPSession, type Page } from '@playwright/test';
import { addressOfHome, fillFeed, pullToRefresh, startOver } from './support/home';
import { test } from './support/test';

const SLOWER = 4;
/** What each request takes longer on the way to a server that is not this machine. */
const DELAY = 60;
const REFRESHES = 50;

interface Measured {
  tappedAt?: number;
  openedAfter?: number;
  frameTimes?: number[];
}

const firstDish = (page: Page) => page.locator('dish-list .dish-card').first().waitFor();

test('home tab', async ({ context, sandbox }) => {
  const print = (what: string, value: number, unit = 'ms') =>
    console.log(`${what.padEnd(42)} ${value.toFixed(unit === 'MB' ? 1 : 0).padStart(5)} ${unit}`);
  // Sets the throttles before the navigation, so that the time covers the whole start, and stops
  // when the first dish is visible.
  const open = async (
    address: string,
    { cacheDisabled = false, rate = SLOWER, latency = 0 } = {},
  ): Promise<[Page, CDPSession, number]> => {
    const page = await context.newPage();
    const browser = await context.newCDPSession(page);
    await browser.send('Network.enable');
    await browser.send('Network.setCacheDisabled', { cacheDisabled });
    await browser.send('Emulation.setCPUThrottlingRate', { rate });
    // A throughput of -1 sets no limit, so only the latency slows the requests.
    const speed = { offline: false, latency, downloadThroughput: -1, uploadThroughput: -1 };
    await browser.send('Network.emulateNetworkConditions', speed);
    const started = performance.now();
    await page.goto(address, { waitUntil: 'commit' });
    await firstDish(page);
    return [page, browser, performance.now() - started];
  };

  await startOver(sandbox);
  const [first] = await open(addressOfHome()); // leaves a known customer behind
  await first.close();
  const [far, , farTime] = await open('/?device=web', { cacheDisabled: true, rate: 1, latency: DELAY });
  print(`first dishes, ${DELAY} ms of delay per request`, farTime);
  await far.close();

  console.log(`\nOn a CPU ${SLOWER} times slower:`);
  for (const start of ['cold', 'warm']) {
    const [page, , time] = await open('/?device=web', { cacheDisabled: start === 'cold' });
    if (start === 'cold') print('first paint', await firstPaint(page));
    print(`first dishes, ${start} start`, time);
    if (start === 'warm') print('from a tap to the opened dish', await timeToOpen(page));
    await page.close();
  }

  // 33 pages of 30 and one of 10 make the 1,000 dishes that `loadAll` waits for.
  await fillFeed(sandbox, ...Array<number>(33).fill(30), 10);
  const [page, browser] = await open('/?device=web');
  await loadAll(page, 1000);
  const frames = await scroll(page, browser);
  // Needs sorted times: of 101 frames, 0.5 takes index 50, 0.95 index 95 and 1 the last and
  // longest.
  const at = (share: number) => frames[Math.floor((frames.length - 1) * share)];
  print('frame while 1,000 dishes scroll, median', at(0.5));
  print('    95th percentile', at(0.95));
  print('    longest', at(1));

  await browser.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  // The reload drops the long list and ends the frame counter, so the first heap value is that of
  // a fresh start.
  await page.reload();
  await firstDish(page);
  print('heap', await heap(browser), 'MB');
  for (let count = 0; count < REFRESHES; count++) await pullToRefresh(page);
  await firstDish(page);
  print(`heap after ${REFRESHES} refreshes`, await heap(browser), 'MB');
});

const firstPaint = (page: Page) =>
  page.evaluate(() => performance.getEntriesByName('first-contentful-paint')[0].startTime);

async function timeToOpen(page: Page): Promise<number> {
  await page.waitForTimeout(1_000); // nobody chooses a dish sooner
  await page.evaluate(() => {
    const measured = window as Measured;
    // On the window and in the capture phase, this notes the time before click handlers on the
    // card itself run.
    addEventListener('click', () => (measured.tappedAt = performance.now()), { capture: true, once: true });
    const opened = () => (measured.openedAfter = performance.now() - measured.tappedAt!);
    document.addEventListener('ionViewDidEnter', opened, { capture: true, once: true });
  });
  await page.locator('dish-list .dish-card').first().tap();
  const time = await page.waitForFunction(() => (window as Measured).openedAfter);
  return (await time.jsonValue())!;
}

/**
 * Scrolls to the last card until enough have loaded; a feed shorter than `count` would keep the
 * loop going until the test times out. It stops halfway, at index 500 of 1,000, to leave room for
 * scrolling both ways.
 */
async function loadAll(page: Page, count: number): Promise<void> {
  const dishes = page.locator('dish-list .dish-card');
  while ((await dishes.count()) < count) await dishes.last().scrollIntoViewIfNeeded();
  await dishes.nth(count / 2).scrollIntoViewIfNeeded();
  await page.waitForTimeout(500);
}

/** Gives the times between frames, the shortest first. */
async function scroll(page: Page, browser: CDPSession): Promise<number[]> {
  await page.evaluate(() => {
    const frames: number[] = ((window as Measured).frameTimes = []);
    let last = performance.now();
    const next = (now: number) => {
      frames.push(now - last);
      last = now;
      requestAnimationFrame(next);
    };
    requestAnimationFrame(next);
  });
  // Negative scrolls down, positive up: at 2,000 pixels a second this takes 3 and then 4.5
  // seconds.
  for (const yDistance of [-6000, 9000]) {
    const gesture = { x: 195, y: 500, yDistance, speed: 2000, gestureSourceType: 'mouse' } as const;
    await browser.send('Input.synthesizeScrollGesture', gesture);
  }
  const frames = await page.evaluate(() => (window as Measured).frameTimes!);
  // Without the comparison the numbers would sort as text, 100 before 16.
  return frames.sort((one, other) => one - other);
}

async function heap(browser: CDPSession): Promise<number> {
  // Garbage that still waits for collection would otherwise count as memory in use.
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  return usedSize / 1_000_000;
}
