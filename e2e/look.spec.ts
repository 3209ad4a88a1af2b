/*
 * Measures the layout in the browser: texts that are cut off, things that move when data arrives,
 * and lines that break or begin at the wrong place. Most checks plant long names or enlarge the
 * root font, wait until the page shows its data, and then compare rectangles read with
 * getBoundingClientRect or from a Range. Measuring does not wait by itself, so an assertion or a
 * poll has to come first, or an empty page would pass. `cutTexts` is shared by several tests and
 * runs inside the page.
 */
import { type Locator, type Page } from '@playwright/test';
import { expect, test } from './support/test';

/**
 * Names match in part, so "Home" also fits "Home Chefs"; the first one in the page is taken.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).first().click();

/** Texts that reach the edge of the screen or leave their box, unless they end in dots or can be scrolled to. */
function cutTexts(): string[] {
  // Playwright sends this function to the page as text, so it can use nothing declared outside it.
  // The walker visits the texts of the document itself and does not enter shadow roots.
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const isCut = ({ parentElement }: Node, { left, right }: DOMRect) => {
    let hasDots = true; // of the line that the text is in
    let box = parentElement;
    // Climbs from the text outwards, and the first box that scrolls or clips it decides. A box
    // that leaves its overflow visible, or that the text fits into, passes the question on to the
    // next.
    while (box) {
      const { display, overflowX, textOverflow } = getComputedStyle(box);
      if (/auto|scroll/.test(overflowX)) return false;
      const edges = box.getBoundingClientRect();
      // One pixel is left for rounding. Dots excuse the cut only if the box is wider than 40
      // pixels: in one of 200 the text passes, in one of 30 it counts as cut.
      if (overflowX !== 'visible' && (left < edges.left - 1 || right > edges.right + 1))
        return !(hasDots && textOverflow === 'ellipsis' && edges.width > 40);
      // Dots apply to the line that belongs to the box itself. Once the climb has left a block,
      // flex or other box that is not inline, an ellipsis further out no longer helps this text.
      hasDots &&= display === 'inline';
      // Follows the page as it is drawn: into the slot that shows the element, then to the parent,
      // then from a shadow root to its host. At the top of the document there is no host, and the
      // loop ends.
      box = box.assignedSlot ?? box.parentElement ?? ((box.getRootNode() as ShadowRoot).host as HTMLElement);
    }
    // Nothing clips the text, so the screen does, with a margin of 8 pixels. At a width of 320, a
    // text that ends at 313 is too far right, since the limit is 312.
    return left < 8 || right > innerWidth - 8;
  };
  const cut: string[] = [];
  while (texts.nextNode()) {
    const text = texts.currentNode;
    const range = document.createRange();
    // A range measures the text itself, where the element could be far wider than its words.
    range.selectNodeContents(text);
    const place = range.getBoundingClientRect();
    // Hidden and transparent texts do not count, nor do blanks between tags, which have no width.
    const isShown = text.parentElement!.checkVisibility({ visibilityProperty: true, opacityProperty: true });
    if (place.width && isShown && isCut(text, place)) cut.push(text.textContent!.trim());
  }
  return cut;
}

/**
 * `open` is left out where the query alone leads to the page. `shows` must match something that
 * comes with the data, as the test waits for it before it measures.
 */
const PAGES: { name: string; query: string; open?: (page: Page) => Promise<void>; shows: string }[] = [
  { name: 'the payment history', query: 'as=customer&open=BillingHistoryPage', shows: 'item-billing-history' },
  { name: 'orders', query: 'as=customer', open: (page) => tab(page, 'Orders'), shows: 'page-my-offers .price' },
  { name: 'kitchens', query: 'as=customer', open: (page) => tab(page, 'Home Chefs'), shows: 'list-place-item' },
  { name: 'addresses', query: 'as=customer&open=ShippingAddressesPage', shows: 'address-lines' },
  {
    name: 'a dish of the host',
    query: 'as=host',
    open: (page) => page.locator('.dish-row .open').first().click(),
    shows: 'page-offers-detail .figures',
  },
  { name: "the host's orders", query: 'as=host', open: (page) => tab(page, 'Orders'), shows: '.order-when' },
  { name: "the host's sums", query: 'as=host', open: (page) => tab(page, 'Billing'), shows: '.money-summary' },
  {
    name: "a dish's hours",
    query: 'as=host',
    open: async (page) => {
      const dish = page.locator('.dish-row', { hasText: 'Falafel Box' }); // nobody ordered it
      await dish.getByRole('button', { name: 'Edit' }).click();
      // Three clicks lead from the first step to the fourth, where the hours are.
      for (let step = 1; step < 4; step++) await page.getByRole('button', { name: 'Next' }).click();
    },
    shows: 'page-create-dish .times',
  },
];

for (const { name, query, open, shows } of PAGES) {
  test(`large texts stay on the screen: ${name}`, async ({ page, openApp }) => {
    await openApp(query);
    await open?.(page);
    await page.locator(shows).first().click({ trial: true }); // which waits until it stands still
    // Each pair is the width in pixels and the root font in per cent: very large letters on a
    // common screen, then fairly large ones on a narrow one.
    for (const [width, size] of [
      [390, 200],
      [320, 130],
    ]) {
      await page.setViewportSize({ width, height: 844 });
      // Both style tags stay in the page. The rules are equally strong, so the later one wins, and
      // 130 replaces 200.
      await page.addStyleTag({ content: `html { font-size: ${size}% !important }` });
      // Compared with an empty list and not by its length, so that a failure prints the texts that
      // are cut.
      expect(await page.evaluate(cutTexts), `${size} % at ${width} pixels`).toEqual([]);
    }
  });
}

test('a word longer than its line pushes nothing off the screen', async ({ page, openApp, sandbox }) => {
  // 65 letters without a place to break, which is more than a line of a phone holds.
  const word = `S${'o'.repeat(60)}good`;
  await sandbox.control('PATCH', '/state/addresses/11', { address1: word });
  await sandbox.control('POST', '/state/reviews', { businessId: 101, name: 'Ann', comment: word, reply: word });
  await sandbox.control('POST', '/state/payments', { customerId: 1001, description: word });
  await sandbox.control('PATCH', '/state/cards/101', { holderName: word });
  const business = { key: '00000000-0000-4000-8000-000000000101', name: 'Omar' };
  for (const [name, params] of [
    ['ShippingAddressesPage', {}],
    ['ShippingAddressesPage', { mode: 'SELECT' }],
    ['RatingReviewsModal', { business }],
    ['BillingHistoryPage', {}],
    ['CreditCardsPage', {}],
  ] as const) {
    await openApp(`as=customer&open=${name}&params=${JSON.stringify(params)}`);
    // Without this wait the page could be measured before the word is there, and would pass for
    // the wrong reason.
    await expect(page.getByText(word).first()).toBeVisible();
    expect(await page.evaluate(cutTexts), name).toEqual([]);
  }

  await sandbox.control('PATCH', '/state/customers/1002', { firstName: word });
  await sandbox.control('PATCH', '/state/kitchens/101', { address2: word });
  await openApp('as=customer');
  await page.locator('.dish-card', { hasText: 'Chicken Shawarma Plate' }).click();
  const dish = page.locator('page-offer-detail');
  await expect(dish.locator('.host')).toContainText(word);
  expect(await page.evaluate(cutTexts), 'dish').toEqual([]);
  await dish.locator('.host .link').click();
  await expect(page.locator('page-place-details .host')).toContainText(word);
  expect(await page.evaluate(cutTexts), 'kitchen').toEqual([]);
});

test('a long name leaves the label and the mark beside it whole', async ({ page, openApp, sandbox }) => {
  const order = { orderId: 3001, businessName: "Amina and Leila's Traditional Home Kitchen" };
  await openApp(`as=customer&open=ContactSupportPage&params=${encodeURIComponent(JSON.stringify({ order }))}`);
  const sizeOf = async (part: Locator) => (await part.boundingBox())!;
  const labels = page.locator('page-contact-support dt');
  // A label that the long name had pressed into two lines would be higher than the first one.
  expect((await sizeOf(labels.last())).height).toBe((await sizeOf(labels.first())).height);

  const name = { firstName: 'Maria Fernanda', lastName: 'Gonzalez Rodriguez de la Vega' };
  await sandbox.control('PATCH', '/state/customers/1002', name);
  await openApp('as=customer');
  await tab(page, 'Home Chefs');
  await page.getByRole('button', { name: "Omar's Home Kitchen" }).click();
  const mark = page.locator('page-place-details').getByRole('img', { name: 'Account Verified' });
  // In a row with a long name the mark could be squeezed; it has to keep its 20 pixels.
  expect((await sizeOf(mark)).width).toBe(20);
});

test('a long e-mail address breaks where its line ends', async ({ page, openApp, sandbox }) => {
  await sandbox.control('POST', '/rules', { path: '/api/public/customer-forgot-password', data: {} });
  await openApp('open=ForgotPasswordPage');
  // 45 letters before the @ without a space or hyphen, so the address fits only if it may break
  // inside a word.
  const email = `${'maria'.repeat(9)}@example.com`;
  await page.getByLabel('Your email').fill(email);
  await page.getByRole('button', { name: 'Request Code' }).click();
  await expect(page.getByText(email)).toBeVisible();
  expect(await page.evaluate(cutTexts)).toEqual([]);
});

// What stands below, or takes the place of, what is still to come
const LATE = [
  { as: 'customer', tab: 'Orders', request: '/api/public/orders', mark: 'page-my-offers :is(.order, .list-entry)' },
  { as: 'customer', tab: 'Home Chefs', request: '/api/public/business-feed', mark: 'page-place-list .kitchen-card' },
  {
    as: 'host',
    tab: 'Menu',
    request: '/api/business/offers/GetTodayMenu',
    mark: 'page-offers-list :is(.menu, .dish-row)',
  },
  { as: 'host', tab: 'Billing', request: '/api/business/billing', mark: 'page-kitchen-billing .ticks' },
];

// `mark` is looked up both before and after the answer, so it must match something in either
// state; that is why some selectors name two classes.
for (const { as, tab: name, request, mark } of LATE) {
  test(`nothing moves when what ${name} waited for arrives`, async ({ page, openApp, sandbox }) => {
    const rule = await sandbox.control<{ id: number }>('POST', '/rules', { path: request, hold: true });
    await openApp(`as=${as}`);
    await tab(page, name);
    const place = () => page.locator(mark).first().boundingBox();
    const placeholder = page.locator('.placeholder').filter({ visible: true });
    // Makes sure that the first measurement is taken while the page still waits. The second is
    // taken only when no visible placeholder is left.
    await expect(placeholder.first()).toBeVisible();
    const before = await place();
    await sandbox.control('POST', `/rules/${rule.id}/release`);
    await expect(placeholder).toHaveCount(0);
    const after = await place();
    // The shifts across and down are added up: half a pixel each way passes, one pixel each way
    // makes 2 and fails. The height may differ a little more, as real texts replace the
    // placeholders.
    expect(Math.abs(after!.x - before!.x) + Math.abs(after!.y - before!.y)).toBeLessThan(2);
    expect(Math.abs(after!.height - before!.height)).toBeLessThan(8);
  });
}

test("the buttons over a dish's photo stand on a white bar once the photo has gone", async ({ page, openApp }) => {
  const dish = page.locator('page-offers-detail');
  // No locator reaches a pseudo-element, so its style is read in the page. The opacity comes as a
  // string, hence '0' and '1' below.
  const bar = () => dish.locator('header').evaluate((head) => getComputedStyle(head, '::before').opacity);
  await openApp('as=host');
  await page.locator('.dish-row .open').first().click();
  await expect(dish.locator('.figures')).toBeVisible();
  await expect.poll(bar).toBe('0'); // all of the page fits the screen
  // Now the page is higher than the screen but still stands at its top, so the bar must stay
  // unseen until the figures are scrolled up.
  await page.setViewportSize({ width: 390, height: 400 });
  await expect.poll(bar).toBe('0');
  await dish.locator('.figures').evaluate((figures) => figures.scrollIntoView());
  await expect.poll(bar).toBe('1');
});

test("titles stand below the phone's status bar", async ({ page, openApp }) => {
  // The insets of a phone are set through the DevTools protocol, which only Chromium offers. They
  // are set before the app opens, and 47 pixels is then the least that a title's top may have.
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47, topMax: 47 } });
  for (const [as, tabs] of [
    ['customer', ['Home', 'Orders', 'Home Chefs', 'More']],
    ['host', ['Menu', 'Orders', 'Billing', 'More']],
  ] as const) {
    await openApp(`as=${as}`);
    for (const name of tabs) {
      await tab(page, name);
      const title = page.locator('h1').filter({ visible: true }).first();
      await expect.poll(async () => (await title.boundingBox())?.y, `${name} of the ${as}`).toBeGreaterThanOrEqual(47);
    }
  }
  await openApp('as=customer');
  await page.getByRole('button', { name: 'Search' }).click();
  await expect(page.locator('page-offers app-logo')).not.toBeInViewport(); // the search row took its place
});

test("the state of a host's order stands beside its hour on a small phone", async ({ page, openApp }) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await openApp('as=host');
  await tab(page, 'Orders');
  const order = page.locator('.order-when', { hasText: 'Completed' }).first();
  const stateBelowHour = () =>
    order.evaluate((line) => {
      // Negative when the state begins above the lower edge of the hour, which means that they
      // share a line: a top of 104 and a bottom of 120 give -16. A state pushed below gives 0 or
      // more.
      const [hour, state] = ['order-due', '.status'].map((part) => line.querySelector(part)!.getBoundingClientRect());
      return state.top - hour.bottom;
    });
  await expect.poll(stateBelowHour).toBeLessThan(0);
});

test('the icons of the tabs stand in one row, also where a label takes two lines', async ({ page, openApp }) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await openApp('as=customer');
  await page.addStyleTag({ content: 'html { font-size: 130% !important }' });
  const tabs = page.getByRole('tab');
  // evaluateAll takes what is there at that moment, so all four tabs have to be present first.
  await expect(tabs).toHaveCount(4);
  const tops = await tabs
    .locator('ion-icon')
    .evaluateAll((icons) => icons.map((icon) => icon.getBoundingClientRect().y));
  // Equal heights collapse in the set, so one entry means one row.
  expect(new Set(tops).size).toBe(1);
});

test.describe('in Spanish', () => {
  test.use({ locale: 'es' });

  for (const { name, query, open, labels, last } of [
    {
      name: 'an address',
      query: 'as=customer&open=ShippingAddressesPage',
      open: (page: Page) => page.getByText('520 SW Yamhill Street').click(),
      labels: 'page-add-shipping-address label',
      last: 'C. postal',
    },
    {
      name: "the host's orders",
      query: 'as=host',
      open: (page: Page) => tab(page, 'Pedidos'),
      labels: 'page-deliverable-orders [role=tab]',
      last: /domicilio\s+\(1\)/,
    },
  ]) {
    test(`labels keep to one line: ${name}`, async ({ page, openApp }) => {
      await openApp(query);
      await open(page);
      // Waits for the last label in its Spanish wording, as the measurement below would also
      // accept an empty list.
      await expect(page.locator(labels).last()).toHaveText(last);
      const broken = await page.locator(labels).evaluateAll((elements) => {
        // Counts the different upper edges of the text's rectangles. Tops of 100 and 118 make two
        // lines, while 99.9 and 100.2 round to the same one.
        const lines = (element: Element) => {
          const text = document.createRange();
          text.selectNodeContents(element);
          return new Set([...text.getClientRects()].map(({ top }) => Math.round(top))).size;
        };
        return elements.filter((element) => lines(element) > 1).map((element) => element.textContent);
      });
      expect(broken).toEqual([]);
    });
  }
});

test.describe('in Arabic', () => {
  test.use({ locale: 'ar' });

  test('a sum stands at the end of its line, and a name at its start', async ({ page, openApp, sandbox }) => {
    await openApp('as=customer&open=BillingHistoryPage');
    const entry = page.locator('item-billing-history').first();
    // Arabic runs from right to left, so a line ends at the left edge, and the sum has to begin
    // within 24 pixels of it.
    const { x } = (await entry.boundingBox())!;
    expect((await entry.locator('.price').boundingBox())!.x - x).toBeLessThan(24);

    await sandbox.control('PATCH', '/state/kitchens/101', { address2: 'Apartment 12, North Building' });
    await sandbox.control('PATCH', '/state/customers/1002', { lastName: 'Gonzalez Rodriguez de la Vega' });
    await openApp('as=customer');
    await tab(page, 'طهاة المنازل');
    await page.locator('page-place-list .kitchen-card .open').first().click();
    /** Between the start of a line and that of its text, of which the last row may be the shortest. */
    const missing = (line: Locator) =>
      line.evaluate((element) => {
        const text = document.createRange();
        text.selectNodeContents(element.firstElementChild!);
        // The row that starts furthest from the right edge decides. In a line that ends at 380,
        // rows starting at 380 and 300 give 80, so one row out of place is enough to fail.
        const starts = [...text.getClientRects()].map(({ right }) => right);
        return element.getBoundingClientRect().right - Math.min(...starts);
      });
    const kitchen = page.locator('page-place-details');
    expect(await missing(kitchen.locator('.where'))).toBeLessThan(2);
    expect(await missing(kitchen.locator('.host > .heading'))).toBeLessThan(2);
    await kitchen.locator('.strip-card').first().click();
    expect(await missing(page.locator('page-offer-detail .address'))).toBeLessThan(2);
  });

  test('what large texts push to a line of its own begins where Arabic does', async ({ page, openApp }) => {
    await page.setViewportSize({ width: 320, height: 640 });
    await openApp('as=customer');
    await page.addStyleTag({ content: 'html { font-size: 150% !important }' });
    await page.locator('.dish-card', { hasText: 'Chicken Shawarma Plate' }).click();
    const missing = (link: Locator, box: string) =>
      link.evaluate((element, selector) => {
        const text = document.createRange();
        text.selectNodeContents(element);
        return element.closest(selector)!.getBoundingClientRect().right - text.getClientRects()[0].right;
      }, box);
    const kitchen = page.locator('page-offer-detail .host .link');
    expect(await missing(kitchen, '.host')).toBeLessThan(2);
    await kitchen.click();
    expect(await missing(page.locator('page-place-details .rating-line .link'), '.rating-line')).toBeLessThan(2);
  });

  test('the English text of a notice begins where Arabic does, and takes the whole line', async ({
    page,
    openApp,
    sandbox,
  }) => {
    await openApp('as=customer');
    // A push can reach the customer only after the app has registered its device, so this waits
    // until there is exactly one, and it belongs to 1001.
    await expect.poll(() => sandbox.control('GET', '/state/devices')).toMatchObject([{ customerId: 1001 }]);
    // Long enough to fill several lines, as a short text would not show whether it takes the whole
    // width.
    const message = 'Your order was accepted, and accepted. '.repeat(10);
    await sandbox.control('POST', '/push', { customerId: 1001, message, payload: 'type=order,orderId=3003' });
    const words = page.locator('top-notification').getByText('Your order was accepted');
    const lines = await words.evaluate((element) => {
      const text = document.createRange();
      text.selectNodeContents(element);
      const line = element.closest('.text')!.getBoundingClientRect();
      // `missing` is the gap at the right, where an Arabic line starts, though the words are
      // English. `width` is the share of the line that the text's box takes, and 1 means all of
      // it.
      return { missing: line.right - text.getClientRects()[0].right, width: element.clientWidth / line.width };
    });
    expect(lines.missing).toBeLessThan(2);
    expect(lines.width).toBe(1);
  });
});
