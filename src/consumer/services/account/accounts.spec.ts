/*
 * Checks Accounts together with the real UserService, whose user record the tests change in place.
 * Only the alert service is replaced, to see what the user is told.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { Accounts } from './accounts';

/**
 * One mock serves all tests, so its calls are cleared before each.
 */
const tell = vi.fn(() => Promise.resolve());
let accounts: Accounts;

beforeEach(() => {
  tell.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: AlertService, useValue: { tell } }] });
  accounts = TestBed.inject(Accounts);
});

// Quotes allow a space in the name, and accents pass before the @ but not in the domain. The line
// break must fail too, which it does because the pattern has no multiline flag.
it.each([
  ['Ana.Lopez@Example.Co', true],
  ['"ana lopez"@example.com', true],
  ['ana@[10.0.0.1]', true],
  ['josé@example.com', true],
  ['ana@exámple.com', false],
  ['ana@example.c', false],
  ['ana..lopez@example.com', false],
  ['ana lopez@example.com', false],
  ['ana@example.com\nbcc', false],
  ['ana@example', false],
  ['', false],
])('the e-mail address %j is valid: %s', (address, valid) => {
  expect(accounts.ValidateEmail(address)).toBe(valid);
});

it('tells the user to verify the e-mail address, unless asked not to', () => {
  expect(accounts.isAccountVerified(false)).toBeFalsy();
  expect(tell).not.toHaveBeenCalled();
  expect(accounts.isAccountVerified()).toBeFalsy();
  expect(tell).toHaveBeenCalledWith('UNVERIFIED_EMAIL');

  TestBed.inject(UserService).get().isEmailVerified = true;
  expect(accounts.isAccountVerified()).toBe(true);
  // Still the one call from before: a verified user is told nothing.
  expect(tell).toHaveBeenCalledOnce();
});

it.each([
  [true, false],
  [false, true],
  [null, true],
])('an account whose isActive is %s is blocked: %s', (isActive, blocked) => {
  TestBed.inject(UserService).get().isActive = isActive;
  expect(accounts.isAccountBlocked()).toBe(blocked);
});
