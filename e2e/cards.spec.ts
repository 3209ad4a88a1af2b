/*
 * Adds, chooses, defaults and deletes payment cards in the browser while the sandbox server
 * refuses, delays or loses answers. A failure is set as a rule for a path, then the page is used,
 * and the result is read from the list on the page, the server's state or its request log. Tests
 * that wait out a minute install a fake clock before the app opens, because the app's timers must
 * start on it.
 */
import type { Page } from '@playwright/test';
import { answer, ask, askAgain } from './support/ask';
import { holdBack } from './support/hold-back';
import { expect, test } from './support/test';

async function fillCard(page: Page, number = '5555 5555 5555 4444'): Promise<void> {
  await page.getByRole('textbox', { name: 'Name on card' }).fill('Mia Customer');
  await page.getByRole('textbox', { name: 'Card number' }).fill(number);
  await page.getByRole('textbox', { name: 'MM/YY' }).fill('04 / 30');
  await page.getByRole('textbox', { name: 'CCV' }).fill('123');
}

test('a card is added, told why if it is refused, made the default and deleted', async ({ openApp, page, sandbox }) => {
  await openApp('as=customer&open=CreditCardsPage');
  await page.getByRole('button', { name: 'Add Payment Card' }).click();
  const fill = async (number: string) => {
    await page.getByRole('textbox', { name: 'Name on card' }).fill('Mia Customer');
    // pressSequentially adds to what is there, so the field is emptied first; the form is filled
    // again after a refusal. Typing key by key also puts the field's own formatting to work.
    const field = page.getByRole('textbox', { name: 'Card number' });
    await field.fill('');
    await field.pressSequentially(number);
    for (const expiry of ['04/2030', '0430']) {
      await page.getByRole('textbox', { name: 'MM/YY' }).fill(expiry);
      await expect(page.getByRole('textbox', { name: 'MM/YY' })).toHaveValue('04 / 30');
    }
    await page.getByRole('textbox', { name: 'CCV' }).fill('123');
    await page.getByRole('button', { name: 'Save' }).click();
  };
  // Hides the imported function of the same name within this test. It waits until the message is
  // gone, so that the next fill does not meet it.
  const answer = async (text: string) => {
    const dialog = page.getByRole('alertdialog').or(page.getByRole('dialog')).filter({ hasText: text });
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(dialog).toBeHidden();
  };
  await fill('4000000000000002');
  await answer('Your card was declined.');
  await fill('4242424242424242');
  await answer('You already have this payment card in your cards list.');
  await fill('5555555555554444');
  const cards = page.locator('.pay-card');
  // An array must match the cards in number and sequence. The new card stands first and is the
  // default, although two others were there before.
  await expect(cards).toHaveText([/MasterCard.*Default.*4444/s, /4242/, /0341/]);
  const requests = JSON.stringify(await sandbox.control('GET', '/requests'));
  expect(requests).toContain('stripeToken');
  expect(requests).not.toContain('5555555555554444');

  // The server makes the change but its answer is lost. The list must still show the new default
  // on top, 4242, and so move 4444 to the end, where deleteLast finds it.
  await sandbox.control('POST', '/rules', { path: '/api/public/cards/*', method: 'PUT', drop: 'after' });
  await cards.nth(1).getByRole('button', { name: 'Visa' }).click();
  await page.getByRole('button', { name: 'Set as default' }).click();
  await expect(cards).toHaveText([/Default.*4242/s, /0341/, /4444/]);
  const deleteLast = async () => {
    await cards.last().getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
  };
  await sandbox.control('POST', '/rules', { path: '/api/public/cards/10', http: 500 }); // the list after it is lost
  await deleteLast();
  await expect(cards).toHaveText([/4242/, /0341/]);
  await sandbox.control('POST', '/rules', { path: '/api/public/cards/*', method: 'DELETE', drop: 'after' });
  await deleteLast();
  await expect(cards).toHaveText([/4242/]);
});

test('an Arabic keyboard writes numbers, too, in the digits that cards have', async ({ openApp, page }) => {
  await openApp('as=customer&open=AddCardPage');
  // Digits are converted only where a card needs them: the name keeps its Arabic 2, while the
  // number becomes Latin digits in groups of four, so five of them give '4242 5'. The last row
  // uses the Persian forms, which are different characters.
  for (const [name, keys, text] of [
    ['Name on card', 'ليلى ٢', 'ليلى ٢'],
    ['Card number', '٤٢٤٢٥', '4242 5'],
    ['CCV', '۱۲۳', '123'],
  ]) {
    const field = page.getByRole('textbox', { name });
    await field.pressSequentially(keys);
    await expect(field).toHaveValue(text);
  }
});

test('a card that was deleted on another phone leaves the list once it is tapped', async ({
  openApp,
  page,
  sandbox,
}) => {
  await openApp('as=customer&open=CreditCardsPage');
  const cards = page.locator('.pay-card');
  await expect(cards).toHaveText([/4242/, /0341/]);
  // Changes the server behind the page's back: the list still shows the card ending in 0341 until
  // setting it as default fails and the list is renewed.
  await sandbox.control('DELETE', '/state/cards/102');
  await cards.last().getByRole('button', { name: 'Visa' }).click();
  await page.getByRole('button', { name: 'Set as default' }).click();
  await expect(page.getByText('Error, Please try again later')).toBeVisible();
  await expect(cards).toHaveText([/4242/]);
});

for (const { as, side, params } of [
  { as: 'customer', side: 'public', params: {} },
  { as: 'host', side: 'business', params: { isForCashOnDelivery: true } },
]) {
  test(`a new card of a ${as} is added once, whatever answers are lost`, async ({ openApp, page, sandbox }) => {
    await page.clock.install();
    await openApp(`as=${as}&device=web&open=AddCardPage&params=${encodeURIComponent(JSON.stringify(params))}`);
    await fillCard(page, '4111 1111 1111 1111');
    const save = page.getByRole('button', { name: 'Save' });
    const readFailure = async () => {
      await expect(page.locator('ion-alert')).toContainText('Unknown error occured. Please try again.');
      await page.getByRole('button', { name: 'Ok' }).click();
      await expect(page.locator('ion-alert')).toHaveCount(0);
    };
    const path = `/api/${side}/cards`;
    // Stops the first save between page and server. The minute that runs on the fake clock makes
    // the app give up, while the caught request can still be sent later.
    const { caught } = await holdBack(page, `**${path}`);
    await save.click();
    const first = await caught;
    await page.clock.runFor(60_000);
    await readFailure();

    // The delay barely matters in itself: this rule uses up one request for the list, so that the
    // two failures set below for the same path meet later ones. Set after them, it would not keep
    // the first request from failing.
    await sandbox.control('POST', '/rules', { path: `${path}/10`, delay: 1 });
    await sandbox.control('POST', '/rules', { path, drop: 'after' });
    await sandbox.control('POST', '/rules', { path: `${path}/10`, http: 500, times: 2 });
    await save.click();
    await readFailure();
    await save.click(); // sends nothing before the list tells what the server has
    await readFailure();
    await first.fetch(); // arrives after all
    await save.click();
    await expect(page.locator('page-add-card')).toHaveCount(0);
    const cards = await sandbox.control<{ last4: string }[]>('GET', '/state/cards');
    // Two saves have reached the server by now, the one that lost its answer and the late first
    // one, yet there is one card.
    expect(cards.filter(({ last4 }) => last4 === '1111')).toHaveLength(1);
  });
}

test('cards that did not come are not "none", and a new one stands there at once', async ({
  openApp,
  page,
  sandbox,
}) => {
  const path = '/api/public/cards/10';
  await sandbox.control('POST', '/rules', { path, http: 500, times: 0 });
  await openApp('as=customer&device=web&open=CreditCardsPage');
  const list = page.locator('page-credit-cards');
  await expect(list).toContainText('Unknown error occured. Please try again.');
  // A negative check passes at once on a page that is still loading, so it has to follow the check
  // that the error is shown.
  await expect(list).not.toContainText('You have not added any credit card yet');
  await sandbox.control('DELETE', '/rules');
  await list.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.locator('.pay-card')).toHaveCount(2);

  await list.getByRole('button', { name: 'Add Payment Card' }).click();
  await fillCard(page);
  await sandbox.control('POST', '/rules', { path, delay: 1 });
  // This answer is never released, so the new card must appear without the renewed list.
  await sandbox.control('POST', '/rules', { path, hold: true });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('.pay-card').first()).toContainText('4444');
});

test('whoever saves a card while nobody answers can go on after a minute', async ({ openApp, page, sandbox }) => {
  await page.clock.install();
  await openApp('as=customer&device=web&open=AddCardPage');
  await fillCard(page);
  // Nothing releases this request either. Only the minute on the fake clock can end the loader and
  // bring the message.
  await sandbox.control('POST', '/rules', { path: '/cards/tokens', hold: true });
  await page.getByRole('button', { name: 'Save' }).click();
  const loader = page.getByRole('dialog', { name: 'Loading' });
  await expect(loader).toBeVisible();
  await page.clock.runFor(60_000);
  await expect(page.locator('ion-alert')).toContainText('Unknown error occured. Please try again.');
  await expect(loader).toBeHidden();
});

test('a card can be added though the start could not load the app data', async ({ openApp, page, sandbox }) => {
  await sandbox.control('POST', '/rules', { path: '/api/public/customers/app-data', drop: true, times: 0 });
  await openApp('as=customer&device=web&open=AddCardPage');
  await fillCard(page);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('ion-alert')).toContainText('Unknown error occured. Please try again.');
  await page.getByRole('button', { name: 'Ok' }).click();
  await sandbox.control('DELETE', '/rules');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('page-add-card')).toHaveCount(0);
  // One request for two taps on 'Save': without the app data the first attempt failed before it
  // sent a card.
  expect(await sandbox.control('GET', '/requests?method=POST&path=/api/public/cards')).toHaveLength(1);
});

test('an order is paid in cash or with the card that was chosen', async ({ openApp, page }) => {
  const chooser = { mode: 'SELECT', selectPaymentMethod: true, cashOnDeliveryActive: true };
  await ask(page, openApp, 'CreditCardsPage', {
    ...chooser,
    selectedPayment: { descp: 'credit_card', last4cardNum: '0341' },
  });
  await expect(page.getByRole('radio', { checked: true })).toHaveText(/0341/);
  await page.getByRole('radio', { name: '4242' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(answer(page)).toHaveText(/"last4": "4242"/);

  await askAgain(page);
  await page.getByRole('radio', { name: 'Cash' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  // Cash is handed back as a plain string, a card as an object with its last4. The string given to
  // toHaveText must match the whole answer.
  await expect(answer(page)).toHaveText('Answer: "cash"');
});
