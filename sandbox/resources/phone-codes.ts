/*
 * Sends six-digit codes and verifies them, with a list of open codes held in memory. Asking adds
 * an entry to that list and a message to the world's SMS list; verifying finds the entry, compares
 * code and age, and removes it. A reset empties the list of codes.
 */
import { randomInt, randomUUID } from 'node:crypto';
import { HttpError } from '../http/replies';
import { bodyOf } from '../http/requests';
import { type Resource } from '../server';

const validMs = 10 * 60_000;

interface SentCode {
  verificationId: string;
  number: string;
  code: string;
  until: number;
}

const problem = (message: string) => new HttpError(400, { error: { message } });
/**
 * Numbers are compared by digits alone, so '+1 503 555 0101' and '15035550101' are the same.
 */
const digits = (number: string) => number.replace(/\D/g, '');

/** Codes that prove who holds a phone number. */
export const phoneCodes: Resource = (app, world) => {
  const { clock, sms, store } = world;
  /** Newest first; a code that was used is gone. */
  let sent: SentCode[] = [];
  world.onReset.push(() => (sent = []));

  app.post('/sms/codes', (request) => {
    const number = bodyOf(request).text('number', '');
    if (!/^\d{7,15}$/.test(digits(number))) throw problem('The phone number is not valid.');
    // Padding keeps small numbers at six digits: 42 becomes 000042.
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const verificationId = randomUUID();
    sent.unshift({ verificationId, number: digits(number), code, until: clock.now() + validMs });
    sms.unshift({ number, code, at: clock.time() });
    return { verificationId };
  });

  app.post('/sms/verify', (request) => {
    const body = bodyOf(request);
    const id = body.text('verificationId', '');
    const number = digits(body.text('number', ''));
    // The browser build goes to the code step without asking for a code.
    const found = sent.find((entry) => (id ? entry.verificationId === id : entry.number === number));
    // The fixed code from the settings counts only without an id and with no open code for the
    // number. An unknown id leaves nothing to expect and is refused.
    const expected = found?.code ?? (id ? undefined : store.settings.webSmsCode);
    if (!expected || body.text('code', '') !== expected) throw problem('The SMS verification code is invalid.');
    // Comes after the check of the code, so only someone with the right code learns that it has
    // expired. An expired entry stays in the list and gets the same answer again.
    if (found && found.until < clock.now()) throw problem('The SMS verification code has expired.');
    // Removes the used entry only. With the fixed code nothing was found, so nothing goes and it
    // can be used again.
    sent = sent.filter((entry) => entry !== found);
    return {};
  });
};
