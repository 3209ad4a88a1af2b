/*
 * Books dishes in the browser, from a dish's page through confirmation to the finished order,
 * against a sandbox server whose state, clock and failures the tests set. The locators at the top
 * are looked up anew at each use, so they hold no page state. chooseTime and orderUnheard bring a
 * booking to a known point, and sentOrders then reads from the server's log what was really sent.
 * Rules and state changes must be in place before the step they are to affect, so their position
 * among the clicks matters.
 */
import { type Page } from '@playwright/test';
import { addressOf, openDish } from './support/dish';
import { closeFailure } from './support/failed-order';
import { FEED, openHome } from './support/home';
import { type Sandbox } from './support/sandbox';
import { allowPosition, comeBack, expect, shown, test } from './support/test';

const ORDERS = '/api/public/orders/v2';

/** Asks for no permissions above whatever a test does. */
const WEB = { query: 'device=web' };

const booking = (page: Page) => page.locator('page-reserve-menu');
/**
 * A plain name matches any part of a button's label, whatever its case, so 'Select' also finds
 * 'Select Address'. Callers that could meet several must narrow the match, because a click on more
 * than one element fails.
 */
const row = (page: Page, name: string) => booking(page).getByRole('button', { name });
const confirm = (page: Page) => row(page, 'Confirm');
/**
 * Only a visible order page counts. One that is still in the document but hidden could make the
 * locator ambiguous, or keep toHaveCount(0) from passing.
 */
const order = (page: Page) => page.locator('page-order-detail').filter({ visible: true });
/**
 * Lists the orders in the server's log, including those whose answer was dropped. The log is read
 * once and expect does not read it again, so first wait for something on the page that shows the
 * app is done; an empty list read too early proves nothing.
 */
const sentOrders = (sandbox: Sandbox) =>
  sandbox.control<{ body: Record<string, unknown> }[]>('GET', `/requests?method=POST&path=${ORDERS}`);

/**
 * Takes the hour at which the wheel opens, without turning it: 01 PM in the pickup test, 5 PM once
 * the clock stands at 16:30. The booking must already be open.
 */
async function chooseTime(page: Page): Promise<void> {
  await row(page, 'Select').filter({ hasText: 'Time' }).click();
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  await expect(page.locator('app-wheel-sheet')).toHaveCount(0);
}

/** The server takes the order, and its answer is lost. */
async function orderUnheard(page: Page, sandbox: Sandbox): Promise<void> {
  await openDish(page, sandbox, 207, WEB);
  // With 'after' the request is handled before its answer is dropped, so the order exists although
  // the app reports a failure. The booking stays open, and a caller can confirm again at once.
  await sandbox.control('POST', '/rules', { path: ORDERS, drop: 'after' });
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await closeFailure(page, 'An error has occured while placing your order.');
}

test('a pickup is ordered once, however often it is confirmed, and "back" leads to the dish', async ({
  page,
  sandbox,
}) => {
  await openDish(page, sandbox, 207, WEB);
  // The pattern is anchored at both ends and allows no second colon, so another labelled time,
  // such as one for delivery, would fail it.
  await expect(page.locator('page-offer-detail .times')).toHaveText(/^\s*Pick Up Timing:[^:]*$/); // nobody delivers it
  await page.getByRole('button', { name: 'Pick Up' }).click();
  // The s flag lets the dots cross line breaks, so the pattern checks the sequence of the rows as
  // well as their text. Nothing may stand between 'Date Today' and the price, because no hour is
  // chosen yet.
  await expect(booking(page)).toContainText(/Hello Mia.*Chicken Tinga Tacos\s*Date Today\s*\$ 11.*Cash/s);
  await confirm(page).click();
  await expect(shown(page, 'Please select a time slot to continue.')).toBeVisible();

  await chooseTime(page);
  await row(page, 'More').click();
  await booking(page).getByLabel('Special Instructions').fill('No onions');
  await expect(booking(page)).toContainText(/01 PM.*\$ 22.*491/s);
  // Two quick clicks on one button. The array compared below has exactly one element, so a second
  // request would fail the test even if its body were the same.
  await confirm(page).dblclick();
  await expect(order(page)).toBeVisible();
  await expect(booking(page)).toHaveCount(0);
  const orders = await sentOrders(sandbox);
  // The times are in UTC: 01 PM, eight hours behind it, is 21:00Z, and the end lies two hours
  // later. 'More' was tapped once, hence 2 seats and $ 22 instead of $ 11.
  expect(orders.map(({ body }) => body)).toEqual([
    expect.objectContaining({
      orderActionType: 'pickup',
      paymentMethod: 'cash',
      reservedSeats: 2,
      deliveryQuantity: 1,
      dineInStart: '2027-01-15T21:00:00.000Z',
      dineInEnd: '2027-01-15T23:00:00.000Z',
      orderDescription: 'No onions',
      serviceCharges: null,
      addressId: 0,
    }),
  ]);

  await page.goBack();
  await expect(page.locator('page-offer-detail footer')).toHaveText('Pick Up');
});

test('a delivery goes to the default address and is paid with the default card', async ({ page, sandbox }) => {
  await allowPosition(page);
  // The app is opened at this address only by goto, after the rule for the cards is set. Opened
  // earlier, it could have its cards before the failure was in place.
  const address = await addressOf(page, sandbox, 204, WEB);
  // The cards did not come with the log-in.
  await sandbox.control('POST', '/rules', { path: '/api/public/cards/10', http: 500 });
  await page.goto(address);
  await page.getByRole('button', { name: 'Get it Deliver' }).click();
  await expect(booking(page)).toContainText(/\*\*\*\* 4242.*1830 NW Flanders.*Free.*\$ 1\.25.*\$ 15\.25/s);
  await confirm(page).click();
  await expect(shown(page, 'Please select delivery time')).toBeVisible();
  await chooseTime(page);
  await confirm(page).click();
  await expect(order(page)).toBeVisible();
  const [{ body }] = await sentOrders(sandbox);
  const deliveryHour = '2027-01-15T21:00:00.000Z';
  expect(body).toMatchObject({ orderActionType: 'delivery', addressId: 11, cardId: 101, serviceCharges: 1.25 });
  // A delivery has no stay: start and end are both the hour of delivery, and no seats are
  // reserved.
  expect(body).toMatchObject({ deliveryHour, dineInStart: deliveryHour, dineInEnd: deliveryHour, reservedSeats: 0 });
});

test('a price that the host has changed is shown before anything is ordered, and in the list', async ({
  page,
  sandbox,
}) => {
  await allowPosition(page);
  await openHome(page, sandbox);
  const dish = page.locator('page-offers').getByRole('button', { name: 'Lamb Karahi' });
  await expect(dish).toContainText('$ 14');
  await dish.click();
  await page.getByRole('button', { name: 'Get it Deliver' }).click();
  await chooseTime(page);
  await row(page, 'More').click();
  await expect(booking(page)).toContainText(/\$ 14.*Free.*\$ 29\.25/s);
  await sandbox.control('PATCH', '/state/menus/204', { discountedPrice: 18 });
  // The fee is given in hundredths, so 250 shows as $ 2.5, while the 18 above is in whole dollars.
  await sandbox.control('PATCH', '/state/kitchens/102', { deliveryFee: 250 });
  await confirm(page).click();
  await expect(page.locator('ion-alert')).toContainText('The price has changed.');
  // Two portions at the new price are 36; with 2.5 for delivery and 1.25 for service that makes
  // 39.75. Before the change it was 2 × 14 + 1.25 = 29.25.
  await expect(booking(page)).toContainText(/\$ 18.*01 PM.*\$ 2\.5.*\$ 39\.75/s);
  expect(await sentOrders(sandbox)).toEqual([]);

  await page.getByRole('button', { name: 'OK' }).click();
  await confirm(page).click();
  await expect(order(page)).toContainText('$ 39.75');
  await order(page).getByRole('button', { name: 'Back' }).click();
  await page.locator('page-offer-detail').getByRole('button', { name: 'Back' }).click();
  await expect(dish).toContainText('$ 18');
});

test('an hour that has begun since it was chosen is not ordered', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 207, WEB);
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  await expect(booking(page)).toContainText('01 PM');
  const now = '2027-01-15T16:30:00-08:00';
  // Server and page must agree on the time, so both clocks are set. The offset is in minutes: -480
  // is eight hours behind UTC. setFixedTime holds the date still but lets timers run on.
  await sandbox.control('POST', '/clock', { now, timezoneOffset: -480 });
  await page.clock.setFixedTime(now);
  await confirm(page).click();
  // At 16:30 the chosen 01 PM has passed, so the app asks for an hour again instead of ordering.
  // The next one on offer is 5 PM.
  await expect(shown(page, 'Please select a time slot to continue.')).toBeVisible();
  expect(await sentOrders(sandbox)).toEqual([]);

  await chooseTime(page);
  await confirm(page).click();
  await expect(order(page)).toContainText('5 PM');
});

// In each case the booked day stops being possible after its hour was chosen. With a weekday
// schedule, Saturday the 16th leads on to Monday the 18th; with the 15th taken off, the next day
// is tomorrow. happen returns a promise that must be awaited before confirming, or the old day
// might still be accepted.
for (const { event, happen, day } of [
  {
    event: 'left open overnight',
    happen: async (page: Page, sandbox: Sandbox) => {
      await sandbox.control('PATCH', '/state/menus/207', { repeatSchedule: 'weekday' });
      const now = '2027-01-16T10:00:00-08:00'; // a Saturday
      await sandbox.control('POST', '/clock', { now, timezoneOffset: -480 });
      await page.clock.setFixedTime(now);
      // The wait is set up before the return that causes the response. Set up afterwards, it could
      // miss the response and hang until the time limit.
      const renewed = page.waitForResponse(`**${FEED}?*`); // the last that a return brings
      await comeBack(page);
      await renewed;
    },
    day: 'Jan 18',
  },
  {
    event: 'of a dish that its host takes off today',
    happen: (_: Page, sandbox: Sandbox) => sandbox.control('PATCH', '/state/menus/207', { offOn: '2027-01-15' }),
    day: 'Tomorrow',
  },
]) {
  test(`a booking ${event} leads back to the dish, which is ordered for its next day`, async ({ page, sandbox }) => {
    await openDish(page, sandbox, 207, WEB);
    await page.getByRole('button', { name: 'Pick Up' }).click();
    await chooseTime(page);
    await happen(page, sandbox);
    await confirm(page).click();
    await expect(page.locator('ion-alert')).toContainText('This menu has been expired.');
    await page.getByRole('button', { name: 'OK' }).click();

    await page.getByRole('button', { name: 'Pick Up' }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
    await expect(booking(page)).toContainText(day);
    await chooseTime(page);
    await confirm(page).click();
    await expect(order(page)).toContainText(day);
  });
}

test('the service charge is counted in the currency of the kitchen, though its rate came late', async ({
  page,
  sandbox,
}) => {
  const address = await addressOf(page, sandbox, 216, WEB);
  await sandbox.control('POST', '/rules', { path: '/api/currencies/get-all', http: 500 });
  await page.goto(address);
  await page.getByRole('button', { name: 'Pick Up' }).click();
  // The total less the charge, 1,381 - 181, leaves 1,200 for the dish. The rule fails a request
  // for the rates, so the right amount can come only from a later one.
  await expect(booking(page)).toContainText(/Service Charges\s*¥ 181.*¥ 1,381/s);
});

test('a refused order changes nothing about the dish, and can be tried again', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 204, WEB);
  // Without a times value the rule is spent on one request: the second order below goes through
  // although nothing deletes the rule.
  await sandbox.control('POST', '/rules', { path: ORDERS, code: 'invalid_card' });
  await page.getByRole('button', { name: 'Get it Deliver' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await closeFailure(page, 'The selected payment method is invalid.');

  await page.goBack();
  await expect(page.locator('page-offer-detail footer')).toHaveText('Get it Deliver Pick Up');
  await page.getByRole('button', { name: 'Get it Deliver' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await expect(order(page)).toBeVisible();
});

test('an order whose answer was lost is found, not placed again', async ({ page, sandbox }) => {
  await orderUnheard(page, sandbox);

  await confirm(page).click();
  await expect(order(page)).toBeVisible();
  expect(await sentOrders(sandbox)).toHaveLength(1);
});

test('the message about a failed order goes when it is closed, whatever else the app does', async ({
  page,
  sandbox,
}) => {
  await openDish(page, sandbox, 207, WEB);
  await sandbox.control('POST', '/rules', { path: ORDERS, http: 500 });
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await expect(page.locator('ion-alert')).toBeVisible();
  // From here the page's timers stand still, so the click alone must close the message. The alert
  // has to be visible first, since the steps up to it may need timers. pauseAt only jumps forward,
  // so its time must lie after the one the page has reached.
  await page.clock.pauseAt('2027-01-15T12:00:01-08:00'); // no timer may have to help
  await closeFailure(page, 'An error has occured while placing your order.');
});

test('after a lost answer, who confirms something else is asked whether both are wanted', async ({ page, sandbox }) => {
  await orderUnheard(page, sandbox);

  // Two portions differ from the one in the lost order, so the app cannot take that order for this
  // one and has to ask. 'Cancel' opens the earlier order, which still has 1 item, and sends
  // nothing.
  await row(page, 'More').click();
  await confirm(page).click();
  await expect(page.locator('ion-alert')).toContainText('Your earlier order was placed.');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(order(page)).toContainText(/Items\s*1/);
  expect(await sentOrders(sandbox)).toHaveLength(1);

  // The customer has seen it: the next one is another order.
  await page.goBack();
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await expect(order(page)).toBeVisible();
  expect(await sentOrders(sandbox)).toHaveLength(2);
});

test('an order whose answer was lost is not placed again unasked after the app was closed', async ({
  page,
  sandbox,
}) => {
  await orderUnheard(page, sandbox);
  // Reloading clears what the page held in memory, so the app can know of the earlier order only
  // from something that outlives the page. Without a reload, repeating the same choice opens that
  // order at once; here it brings the question first.
  await page.reload();

  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await expect(page.locator('ion-alert')).toContainText('Your earlier order was placed.');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(order(page)).toBeVisible();
  expect(await sentOrders(sandbox)).toHaveLength(1);
});

test('an order that is on its way when its customer goes back is not placed twice, and comes by itself', async ({
  page,
  sandbox,
}) => {
  await openDish(page, sandbox, 207, WEB);
  const dish = page.locator('page-offer-detail footer').getByRole('button');
  const book = async () => {
    await dish.click();
    await chooseTime(page);
  };
  /** Confirms, and goes back before the answer. Gives what lets it come. */
  const leaveEarly = async () => {
    // The id is kept because the release is addressed to this one rule. The order hangs until the
    // returned function is called, which lets each step below choose its own moment.
    const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { path: ORDERS, hold: true });
    await book();
    const sent = page.waitForRequest((request) => request.url().endsWith(ORDERS));
    await confirm(page).click();
    // Going back before the request has left would be another case, with nothing on its way.
    await sent;
    await page.goBack();
    await expect(booking(page)).toHaveCount(0);
    return () => sandbox.control('POST', `/rules/${id}/release`);
  };
  const expectOrder = async (items: number, sent: number) => {
    await expect(order(page)).toContainText(new RegExp(`Items\\s*${items}`));
    expect(await sentOrders(sandbox)).toHaveLength(sent);
    await page.goBack();
    await expect(dish).toBeVisible();
  };

  const answerFirst = await leaveEarly();
  await answerFirst();
  await expectOrder(1, 1);

  // The same choice is confirmed again while its order hangs, and that adds no request: the total
  // goes from 1 to 2 through leaveEarly alone.
  const answerSecond = await leaveEarly();
  await book();
  await confirm(page).click();
  await answerSecond();
  await expectOrder(1, 2);

  // leaveEarly brings the total to 3. Two items make a different order, so once the held answer is
  // in the app asks, and 'Continue' sends the fourth.
  const answerThird = await leaveEarly();
  await book();
  await row(page, 'More').click();
  await confirm(page).click();
  await answerThird();
  await expect(page.locator('ion-alert')).toContainText('Do you want to place this one too?');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expectOrder(2, 4);
  await expect(order(page)).toHaveCount(0);
});

test('nothing is ordered before the kitchen has told whether it wants an ID', async ({ page, sandbox }) => {
  const address = await addressOf(page, sandbox, 212, WEB);
  const KITCHEN = '/api/public/business/*';
  // The failures last into the first confirmation, which therefore ends in an error. The second
  // one learns that an ID is wanted, and the 'Confirm' button gives way to the question.
  await sandbox.control('POST', '/rules', { path: KITCHEN, http: 500, times: 3 });
  await allowPosition(page);
  await page.goto(address);
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  await confirm(page).click();
  await expect(shown(page, 'Unknown error occured. Please try again.')).toBeVisible();

  await confirm(page).click();
  await expect(shown(page, 'Verification Required')).toBeVisible();
  await expect(confirm(page)).toHaveCount(0);
  expect(await sentOrders(sandbox)).toEqual([]);
  await row(page, 'Yes').click();
  await expect(page.locator('page-pages-id-verfication')).toBeVisible();
});

test('confirming asks for a verified e-mail address and phone, and keeps what was chosen', async ({
  page,
  sandbox,
}) => {
  const address = await addressOf(page, sandbox, 207, WEB);
  const setCustomer = (flags: object) => sandbox.control('PATCH', '/state/customers/1001', flags);
  await setCustomer({ isEmailVerified: false, isPhoneVerified: false });
  await allowPosition(page);
  await page.goto(address);
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await chooseTime(page);
  // The first confirmation gets no answer, and the second learns that the e-mail address is
  // unverified. The loop below depends on that sequence of its two reasons.
  await sandbox.control('POST', '/rules', { path: '/api/public/customers/app-data', drop: true });
  for (const reason of ['Unknown error occured.', 'Your email is not verified yet.']) {
    await confirm(page).click();
    await expect(page.locator('ion-alert')).toContainText(reason);
    await page.getByRole('button', { name: 'OK' }).click();
  }

  await setCustomer({ isEmailVerified: true });
  await confirm(page).click();
  await expect(page.locator('page-phone-authentication')).toBeVisible();
  await page.goBack();
  await expect(shown(page, 'You cannot reserve a seat prior to your number verification.')).toBeVisible();
  await expect(booking(page)).toContainText('01 PM');
  expect(await sentOrders(sandbox)).toEqual([]);
});

test('a guest gets an account, a card and an address on the way, and loses no choice', async ({ page, sandbox }) => {
  test.slow();
  const fill = (name: string, text: string) => page.getByRole('textbox', { name, exact: true }).fill(text);
  // exact also makes upper and lower case count, so 'Ok' and 'OK' are different names. The visible
  // filter leaves out buttons of the same name that are in the document but hidden.
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
  const address = await addressOf(page, sandbox, 204, WEB);
  await allowPosition(page);
  await page.goto(address.replace('as=customer', ''));
  await tap('Get it Deliver');
  await row(page, 'More').click();
  await booking(page).getByLabel('Special Instructions').fill('Ring twice');
  await chooseTime(page);

  await confirm(page).click();
  await tap('Register with Email');
  await fill('First Name', 'Gus');
  await fill('Last Name', 'Guest');
  await fill('Email', 'gus@example.com');
  await fill('Password', 'secret12');
  await tap('Register');
  await expect(booking(page)).toContainText('Hello Gus');
  await confirm(page).click();
  await expect(page.locator('ion-alert')).toContainText('Your email is not verified yet.');
  await tap('Ok');
  const customers = await sandbox.control<{ id: number; email: string }[]>('GET', '/state/customers');
  const { id } = customers.find(({ email }) => email === 'gus@example.com')!;
  await sandbox.control('POST', `/customers/${id}/email`, { verified: true });

  await confirm(page).click();
  await page.getByPlaceholder('Enter your cell number').fill('5035550199');
  await tap('Send');
  await page.getByRole('textbox', { name: 'Enter Verification Code' }).fill('000000');
  await expect(page.locator('ion-alert')).toContainText('Select Payment Method');
  await tap('Ok');
  await tap('Add Payment Card');
  await fill('Name on card', 'Gus Guest');
  await fill('Card number', '4242 4242 4242 4242');
  await fill('MM/YY', '04 / 30');
  await fill('CCV', '123');
  await tap('Save');
  await page.getByRole('radio', { name: '4242' }).click();
  await tap('Done');

  await confirm(page).click();
  await expect(shown(page, 'Please select delivery address')).toBeVisible();
  await row(page, 'Select Address').click();
  await tap('Add Delivery Address');
  await tap('Select this Location');
  await expect(page.getByRole('textbox', { name: 'City' })).toHaveValue('Portland');
  await fill('Address', '7 Mill Lane');
  await tap('Save');
  // What was chosen as a guest has survived registration, card and address: the hour, and two
  // portions, whose 2 × 14 plus 1.25 for service make 29.25.
  await expect(booking(page)).toContainText(/01 PM.*4242.*7 Mill Lane.*\$ 29\.25/s);
  await confirm(page).click();
  await expect(order(page)).toContainText('Ring twice');
});

test('a host who signs in on the way to an own dish is led back', async ({ page, sandbox }) => {
  const address = await addressOf(page, sandbox, 201, WEB);
  await allowPosition(page);
  await page.goto(address.replace('as=customer', ''));
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await row(page, 'Payment Method').click();
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await page.getByRole('textbox', { name: 'Email' }).fill('host@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill('home-cooked');
  await page.getByRole('button', { name: 'Log In', exact: true }).click();
  await expect(page.locator('ion-alert')).toContainText('You cannot reserve seat at your own dining room.');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(booking(page)).toHaveCount(0);
  await expect(page.locator('page-offer-detail')).toContainText("You can't reserve menu hosted by your own");
});

test('an ID that waits for its approval keeps the order waiting until the decision', async ({ page, sandbox }) => {
  const address = await addressOf(page, sandbox, 212, WEB);
  const customer = { governmentIdPhotos: '["front.jpg","back.jpg"]', selfie: 'selfie.jpg' };
  await sandbox.control('PATCH', '/state/customers/1001', customer);
  await allowPosition(page);
  await page.goto(address);
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await expect(booking(page)).toContainText('You can only reserve this Lasagne when your ID is verified');
  // While the decision is open there is nothing to confirm and nothing to hand in. 'Yes' comes
  // back once the ID is refused, 'Confirm' once it is accepted.
  await expect(confirm(page)).toHaveCount(0);
  await expect(row(page, 'Yes')).toHaveCount(0);

  // Refused while the customer was elsewhere
  await sandbox.control('POST', '/customers/1001/identity', { accepted: false });
  await comeBack(page);
  await expect(row(page, 'Yes')).toBeVisible();

  // null takes the refusal back, so that the booking waits for a decision again.
  await sandbox.control('PATCH', '/state/customers/1001', { ...customer, isGovernmentIdVerified: null });
  await page.goto(address);
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await expect(booking(page)).toContainText('when your ID is verified');
  await page.goBack();
  await sandbox.control('POST', '/customers/1001/identity', { accepted: true });
  await page.getByRole('button', { name: 'Pick Up' }).click();
  await expect(confirm(page)).toBeVisible();
});

test('the default address comes too late for a customer who has chosen another', async ({ page, sandbox }) => {
  await openDish(page, sandbox, 204, WEB);
  await expect(page.getByRole('button', { name: 'Get it Deliver' })).toBeVisible();
  const path = '/api/public/addresses';
  const { id } = await sandbox.control<{ id: number }>('POST', '/rules', { method: 'GET', path, hold: true });
  await page.getByRole('button', { name: 'Get it Deliver' }).click();
  await row(page, 'Select Address').click();
  await page.getByRole('radio', { name: '520 SW Yamhill' }).click();
  await chooseTime(page);
  // The late answer must have arrived before the order is confirmed. Otherwise the order could
  // leave first, and the test would pass without the default ever competing with the choice.
  const answer = page.waitForResponse((response) => response.url().endsWith(path));
  await sandbox.control('POST', `/rules/${id}/release`);
  await answer;
  await confirm(page).click();
  await expect(order(page)).toBeVisible();
  // 12 is the address that was tapped; the default one is 11, as the delivery test above shows.
  expect(await sentOrders(sandbox)).toMatchObject([{ body: { addressId: 12 } }]);
});
