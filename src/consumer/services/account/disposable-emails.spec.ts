/*
 * Checks that the whole text between the first and second @ decides, so subdomains do not match.
 */
import { isUsingFakeEmail } from './disposable-emails';

it.each([
  ['ana@mailinator.com', true],
  ['ana@example.com', false],
  ['ana@sub.mailinator.com', false],
  ['mailinator.com', false],
  ['ana@mailinator.com@example.com', true],
])('judges %s by its domain', async (email, isFake) => {
  expect(await isUsingFakeEmail(email)).toBe(isFake);
});
