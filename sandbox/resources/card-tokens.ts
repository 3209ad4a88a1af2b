/*
 * Validates a card and swaps it for a random token. The brand, last four digits, expiry, holder
 * name and a behaviour are stored under the token's fingerprint, while the full number and the
 * token itself are not kept, so the reply is the one place where the token appears. The tables at
 * the top decide what a number leads to: its brand, a refusal right here, or a token with a
 * behaviour other than works.
 */
import { fingerprint, randomToken } from '../base/secrets';
import { HttpError } from '../http/replies';
import { bodyOf } from '../http/requests';
import { type Resource } from '../server';
import { type CardBehaviour } from '../store/records';

/**
 * No two patterns match the same number, so the order of the rows does not matter.
 */
const brands: [start: RegExp, brand: string][] = [
  [/^4/, 'Visa'],
  [/^(5[1-5]|2[2-7])/, 'MasterCard'],
  [/^3[47]/, 'American Express'],
  [/^3[0689]/, 'Diners Club'],
  [/^(6011|64[4-9]|65)/, 'Discover'],
  [/^35/, 'JCB'],
];

const refused: Record<string, string> = {
  '4000000000000002': 'Your card was declined.',
  '4000000000000069': 'Your card has expired.',
  '4000000000000127': "Your card's security code is incorrect.",
};

const behaviours: Record<string, CardBehaviour> = {
  '4000000000009995': 'refused',
  '4000000000009979': 'order_refused',
  '4000000000000341': 'charge_fails',
};

/** The last digit of a card number follows from the others. */
function hasCheckDigit(number: string): boolean {
  if (!/^\d{12,19}$/.test(number)) return false;
  // Counting from the right, every second digit is doubled, and 9 comes off when that gives two
  // digits. 4242424242424242 makes eight pairs of 2 + 8, so 80, which divides by ten.
  const sum = [...number].reverse().reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0;
}

const problem = (status: number, message: string) => new HttpError(status, { error: { message } });

/** Turns card details into a token, so that the backend never sees a number. */
export const cardTokens: Resource = (app, { store, clock }) => {
  app.post('/cards/tokens', (request) => {
    if (request.headers.authorization !== `Bearer ${store.settings.stripeKey}`) {
      throw problem(401, 'Invalid API key provided.');
    }
    const body = bodyOf(request);
    const number = body.text('number', '').replace(/[\s-]/g, '');
    const expMonth = body.number('expMonth', 0);
    const year = body.number('expYear', 0);
    const expYear = year < 100 ? 2000 + year : year;
    const today = new Date(clock.now());
    // Counting in months lets one comparison cover year and month; getUTCMonth starts at 0, hence
    // the 1. In May 2031 today is 2031 * 12 + 5 = 24377: a card for 5/2031 is equal and still
    // good, one for 4/2031 gives 24376 and is past.
    const isPast = expYear * 12 + expMonth < today.getUTCFullYear() * 12 + today.getUTCMonth() + 1;

    // The first failing check gives the message, so the refused table is reached only by cards
    // that are valid in every other way.
    const message =
      (!hasCheckDigit(number) && 'Your card number is incorrect.') ||
      (!(expMonth >= 1 && expMonth <= 12) && "Your card's expiration month is invalid.") ||
      (isPast && "Your card's expiration year is invalid.") ||
      (!/^\d{3,4}$/.test(body.text('cvc', '')) && "Your card's security code is invalid.") ||
      refused[number];
    if (message) throw problem(402, message);

    const token = `tok_${randomToken()}`;
    store.cardTokens.put({
      id: fingerprint(token),
      brand: brands.find(([start]) => start.test(number))?.[1] ?? 'Unknown',
      last4: number.slice(-4),
      holderName: body.text('name', ''),
      expMonth,
      expYear,
      behaviour: behaviours[number] ?? 'works',
    });
    return { id: token };
  });
};
