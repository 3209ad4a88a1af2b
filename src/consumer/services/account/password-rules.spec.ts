/*
 * Checks that blanks at the ends do not count, that six characters suffice, and which field is
 * blamed.
 */
import { refusalOf } from './password-rules';

it.each([
  ['olives', 'olives', undefined],
  ['  olives ', 'olives', undefined],
  ['olive', 'olive', 'password'],
  ['      ', '      ', 'password'],
  ['olives', 'Olives', 'again'],
  ['olives', '', 'again'],
])('a new password "%s", then "%s": refuses %s', (password, again, field) => {
  expect(refusalOf(['password', password], ['again', again])?.field).toBe(field);
});
