/*
 * Drives the app in a browser to check that it stays usable with a screen reader, by keyboard and
 * with large texts. Axe scans pages of customers and hosts and several dialogs, while the other
 * tests follow the focus, its outline and the width of buttons. A scan judges only what is drawn
 * at that moment, so each one comes after a wait for something that shows the page or dialog
 * stands.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { type Page } from '@playwright/test';
import { openHome } from './support/home';
import { allowPosition, expect, test } from './support/test';

async function expectNoBarriers(page: Page): Promise<void> {
  // Without frames the legacy mode sees as much, in half the time.
  const { violations } = await new AxeBuilder({ page }).setLegacyMode().analyze();
  // Axe also grades findings as minor or moderate; those do not fail a test.
  const grave = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  // Comparing a list with an empty one, instead of counting, makes a failure print each rule's id
  // with the HTML of the elements that broke it.
  expect(grave.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])).toEqual([]);
}

test('the pages of a customer have no barriers', async ({ page, sandbox, openApp }) => {
  await openApp('device=web');
  await expect(page.getByRole('button')).toHaveCount(2);
  await expectNoBarriers(page);

  await openHome(page, sandbox);
  await expect(page.locator('.dish-card').first()).toBeVisible();
  await expectNoBarriers(page);

  await page.getByRole('button', { name: 'Filter' }).click();
  await expect(page.getByRole('dialog', { name: 'Select Category' })).toBeVisible();
  await expect(page.getByRole('checkbox').first()).toBeVisible();
  await expectNoBarriers(page);
  await page.goBack();
  // The closing modal must be out of the DOM, or it could still catch the click meant for the dish
  // below.
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await page.locator('.dish-card').first().click();
  await expect(page.getByRole('button', { name: 'Pick Up' })).toBeVisible();
  await expectNoBarriers(page);
});

test("the host's tabs have no barriers", async ({ page, openApp }) => {
  await openApp('as=host&device=web');
  await expect(page.getByRole('tab')).toHaveCount(4);
  await expectNoBarriers(page);
});

test('dialogs have no barriers', async ({ page, openApp }) => {
  for (const dialog of ['Note', 'Slots', 'Wheel', 'Loader']) {
    await openApp('open=TryDialogsPage');
    await page.getByRole('button', { name: dialog, exact: true }).click();
    await expect(page.getByRole('dialog').or(page.getByRole('alertdialog'))).toBeVisible();
    // The loader fades in late, and is too pale to read until then.
    const isPale = () =>
      page.locator('ion-modal').evaluateAll((boxes) => boxes.some((box) => getComputedStyle(box).opacity !== '1'));
    // A dialog that is no ion-modal gives an empty list, for which some() is false, so the poll
    // passes at once.
    await expect.poll(isPale).toBe(false);
    await expectNoBarriers(page);
  }
});

test('the focus goes to a new page and back to what opened it', async ({ page, sandbox }) => {
  await openHome(page, sandbox);
  const dish = page.locator('.dish-card').first();
  await dish.click();
  await expect(page.locator('page-offer-detail h1')).toBeFocused();
  await page.goBack();
  await expect(dish).toBeFocused();
});

test('the focus goes to the next step of a page and back to the first', async ({ page, openApp }) => {
  await openApp('device=web&open=SignupPage');
  await page.getByRole('button', { name: 'Register with Email' }).click();
  await expect(page.getByRole('heading', { name: 'Register' })).toBeFocused();
  await page.goBack();
  await expect(page.getByRole('heading', { name: /^Pick Up Home/ })).toBeFocused();
});

test('no frame stands around the next step, also when a key brings it', async ({ page, openApp }) => {
  await openApp('as=host&device=web&open=CreateDishPage');
  await page.getByLabel('Name of the Dish').fill('Okra Stew');
  // The key matters: browsers tend to draw a focus ring after keyboard use and not after a click,
  // so only this way would an unwanted frame show.
  await page.keyboard.press('Enter');
  const step = page.getByRole('heading', { name: 'Customer Can Pick Up' });
  await expect(step).toBeFocused();
  await expect(step).toHaveCSS('outline-style', 'none');
});

test('keys show which button of a dialog they are at', async ({ page, openApp }) => {
  await openApp('open=TryDialogsPage');
  await page.getByRole('button', { name: 'Question' }).click();
  await expect(page.getByRole('alertdialog')).toBeFocused();
  // The focus starts on the dialog itself, so the first Tab has to reach Cancel and the second
  // Continue.
  for (const name of ['Cancel', 'Continue']) {
    await page.keyboard.press('Tab');
    const button = page.getByRole('button', { name });
    await expect(button).toBeFocused();
    await expect(button).toHaveCSS('outline-style', 'solid');
  }
});

test('the focus goes back to what opened the first of two dialogs', async ({ page }) => {
  await allowPosition(page);
  await page.goto('/?as=customer&open=ModifyCustomerPage'); // animated: the first closes while the second opens
  const photo = page.getByRole('button', { name: 'Add photo' });
  await photo.click();
  await page.getByRole('button', { name: 'Browse Album' }).click();
  await page.getByRole('button', { name: 'Don’t Allow' }).click();
  // The button that opened the second dialog went away with the first one, so the focus has to
  // return to the button on the page beneath.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(photo).toBeFocused();
});

test('buttons with texts of twice the size stay within a small screen', async ({ page, sandbox }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await openHome(page, sandbox);
  await page.addStyleTag({ content: 'html { font-size: 200% !important }' });
  await page.locator('.dish-card').first().click();
  const buttons = page.locator('page-offer-detail footer button');
  await expect(buttons).toHaveCount(2);
  // all() takes the buttons as they are and does not wait, hence the count before it.
  for (const button of await buttons.all()) {
    // The right edge counts: a button at x 170 with a width of 140 ends at 310 and fits into 320.
    const { x, width } = (await button.boundingBox())!;
    expect(x + width).toBeLessThanOrEqual(320);
  }
});
