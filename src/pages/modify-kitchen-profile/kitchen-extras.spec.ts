/*
 * Runs KitchenExtras against a fresh form, with mocks in place of the dialogs, pages and toasts it
 * calls. What a mock resolves to plays the host's answer, and undefined stands for a closed
 * dialog. The clock is faked, so tests move the delayed work on by hand before they look at the
 * form or the page. The row states of house rules are tested directly through modifySetting and
 * settingChanged.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { ICurrency } from '../../consumer/interfaces/currency';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { Prompts } from '../../consumer/services/dialogs/prompts';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';
import { Overlays } from '../../navigation/overlays';
import { modifySetting, settingChanged } from './house-rules';
import { KitchenExtras } from './kitchen-extras';
import { newForm } from './kitchen-form';

const takeInputInAlert = vi.fn();
const actionSheet = vi.fn();
const open = vi.fn();
const show = vi.fn();
const say = vi.fn();
/**
 * The textareas are looked up inside this element, which stands for the component's own and needs
 * no place in the document.
 */
const page = document.createElement('main');
let extras: KitchenExtras;

beforeEach(() => {
  // A fixed time makes dateUpdated predictable, and fake timers hold back the delays and animation
  // frames.
  vi.useFakeTimers({ now: new Date('2026-12-24T10:00:00Z') });
  // The mocks are shared by all tests, so calls and answers left by one would spoil the counts of
  // the next.
  for (const mock of [takeInputInAlert, actionSheet, open, show, say]) mock.mockReset();
  TestBed.configureTestingModule({
    providers: [
      KitchenExtras,
      provideTranslateService(),
      { provide: ElementRef, useValue: new ElementRef(page) },
      { provide: NavStack, useValue: {} },
      { provide: Modals, useValue: { open } },
      { provide: Overlays, useValue: { actionSheet } },
      { provide: Prompts, useValue: { takeInputInAlert } },
      { provide: AlertService, useValue: {} },
      { provide: ToastService, useValue: { show, say } },
    ],
  });
  extras = TestBed.inject(KitchenExtras);
  // The class doesn't create its form; it has to be assigned before a method reads it.
  extras.form = newForm('Mia');
});
afterEach(() => vi.useRealTimers());

it('takes the currency from the sheet or the page, and keeps it when either is closed', async () => {
  const [dollar, euro] = ['US Dollar', 'Euro'].map((currencyName) => ({ currencyName }) as ICurrency);
  extras.form.selectedCurrency = dollar;
  extras.lstCurrencies = [dollar, euro];

  actionSheet.mockImplementationOnce(async ({ buttons }) => buttons[1].data);
  await extras.openSelectCurrency();
  expect(extras.form.selectedCurrency).toBe(euro);
  const { buttons } = actionSheet.mock.calls[0][0];
  expect(buttons.map(({ text }: { text: string }) => text)).toEqual(['US Dollar', 'Euro', 'Cancel']);

  open.mockResolvedValueOnce(dollar);
  await extras.selectCurrency();
  // The marks are set before the page opens, so they still show the euro although the dollar has
  // been picked since.
  expect([dollar.isSelected, euro.isSelected]).toEqual([false, true]);
  // After the one prepared answer the mocks resolve to nothing, as when the host closes the page
  // or the sheet, and the dollar must stay.
  await extras.selectCurrency();
  await extras.openSelectCurrency();
  expect(extras.form.selectedCurrency).toBe(dollar);
});

// Leading digits count, so "8 or so" gives 8. Text without a number leaves the earlier choice of
// 20 selected, which is why "many" is still valid. Zero is taken over as the choice but then fails
// the validation.
it.each([
  { typed: '12', customValue: '12', isValid: true },
  { typed: '8 or so', customValue: '8', isValid: true },
  { typed: '0', customValue: '0', isValid: false },
  { typed: 'many', customValue: '', isValid: true },
  { typed: undefined, customValue: '', isValid: true },
])('takes "$typed" for the number of seats', async ({ typed, customValue, isValid }) => {
  const [twenty] = extras.form.seatingOptions;
  const other = { value: 'other', customValue: '', isSelected: false };
  extras.form.seatingOptions.push(other);
  takeInputInAlert.mockResolvedValue(typed);
  await extras.selectSeatingOption(other);
  // The text "0" is truthy, so the row with zero expects "other" to be selected too.
  expect([twenty.isSelected, other.isSelected]).toEqual([!customValue, !!customValue]);
  expect(other.customValue).toBe(customValue);
  expect(extras.validateStep3()).toBe(isValid);
  expect(show).toHaveBeenCalledTimes(isValid ? 0 : 1);

  await extras.selectSeatingOption(twenty);
  expect([twenty.isSelected, other.isSelected]).toEqual([true, false]);
  // With no option selected at all, the step is refused as well.
  extras.deselectSeatingOptions();
  expect(extras.validateStep3()).toBe(false);
});

it('adds rules in the host’s own words', async () => {
  const rules = extras.form.kitchenSettings;
  // The first prompt is closed and the second is answered, in the order of the two addSetting
  // calls below.
  takeInputInAlert.mockResolvedValueOnce(undefined).mockResolvedValueOnce('No shoes');
  await extras.addSetting(rules[12]);
  // A closed prompt adds no rule and starts no editing, yet the row itself has been switched on.
  expect([rules.length, rules[12].value, rules[12].isEditing]).toEqual([13, true, false]);
  await extras.addSetting(rules[6]);
  expect(takeInputInAlert.mock.calls).toEqual([[{ title: 'ADDITIONAL_NOTES' }], [{ title: 'ADD_NEW_RULE' }]]);
  expect(rules[6].isEditing).toBe(true);
  // The new rule goes to the end, and its id is the number of rules before it was added, here 13.
  expect(rules[13]).toEqual({
    id: 13,
    dateUpdated: '2026-12-24T10:00:00.000',
    isCustom: true,
    group: 'RULE',
    type: 'text',
    label: 'No shoes',
    step: 2,
    value: true,
  });
});

// Follows one row through its states: ADD opens it for editing, DONE with a text keeps it on and
// makes it custom, and DONE with an empty text switches it off again.
it('lets an "add" row hold as long as it has a text', () => {
  const rule = extras.form.kitchenSettings[6];
  const state = () => [rule.value, rule.isEditing, rule.isCustom];
  modifySetting(rule, 'ADD');
  expect(state()).toEqual([true, true, false]);
  rule.extraValue = 'Ring twice';
  modifySetting(rule, 'DONE');
  expect(state()).toEqual([true, false, true]);
  modifySetting(rule, 'EDIT');
  rule.extraValue = '';
  modifySetting(rule, 'DONE');
  expect(state()).toEqual([false, false, false]);
  settingChanged(rule);
  expect(rule.dateUpdated).toBe('2026-12-24T10:00:00.000');
});

// Pickup may go off while delivery is on. Once both are off, the option whose handler was called
// comes back after the delay, with a single toast; the other stays off.
it('switches the last way to the food back on', () => {
  const { form } = extras;
  form.deliveryActive = true;
  form.pickupActive = false;
  extras.pickupChanged();
  vi.advanceTimersByTime(300);
  expect(form.pickupActive).toBe(false);
  form.deliveryActive = false;
  extras.deliveryChanged();
  vi.advanceTimersByTime(300);
  expect([form.pickupActive, form.deliveryActive, say.mock.calls.length]).toEqual([false, true, 1]);
});

it('suggests names, and leads on to a page for others', () => {
  extras.form.customName = 'mia & tom';
  extras.nameChange();
  expect(extras.kitchenNames).toEqual(["Mia & Tom's Home Kitchen", "Mia & Tom's Home Dining Room"]);
  extras.selectName(extras.kitchenNames[1]);
  // "Other" opens the page and must not become the name, so the one selected before is still
  // there.
  extras.selectName('Other');
  expect(extras.form.customName).toBe("Mia & Tom's Home Dining Room");
  expect(open).toHaveBeenCalledExactlyOnceWith('KitchenCustomNamePage');
});

// At most three digits stay before the point and two after it. Excess digits are cut and not
// rounded, a comma turns into a point, and a second point is dropped.
it.each([
  ['120', '120'],
  ['1200', '120'],
  ['12,5', '12.5'],
  ['12.505', '12.50'],
  ['1.2.', '1.2'],
])('makes "%s" the price "%s"', (typed, price) => {
  const field = Object.assign(document.createElement('input'), { value: typed });
  extras.keyupPrice(field);
  expect(field.value).toBe(price);
});

it('fits text areas to their texts', () => {
  page.innerHTML = '<textarea name="description"></textarea><textarea name="rule"></textarea>';
  const areas = [...page.querySelectorAll('textarea')];
  // The test page has no layout to measure, so each area is given a text height of 120. The
  // description is then held at its limit of 80, while the rule gets the full 120.
  for (const area of areas) Object.defineProperty(area, 'scrollHeight', { value: 120 });
  extras.onDescChange();
  extras.onRuleTextChange();
  extras.onAboutTextChange(); // there is none
  vi.advanceTimersToNextFrame();
  expect(areas.map(({ style }) => style.blockSize)).toEqual(['80px', '120px']);
});
