import { faultIn } from './new-account-rules';

const GOOD = { firstName: 'Ida', lastName: 'Lund', email: 'ida@example.com', password: 'olives' };

it.each([
  { is: {}, fault: undefined },
  { is: { firstName: 'Al' }, fault: { field: 'firstName', message: 'ENTER_FIRST_NAME' } },
  { is: { lastName: 'x'.repeat(21) }, fault: { field: 'lastName', message: 'ENTER_LAST_NAME' } },
  { is: { firstName: '   ' }, fault: { field: 'firstName', message: 'ENTER_FIRST_NAME', stays: true } },
  { is: { lastName: '   ' }, fault: { field: 'lastName', message: 'ENTER_LAST_NAME', stays: true } },
  { is: { email: '' }, fault: { field: 'email', message: 'ENTER_VALID_EMAIL' } },
  { is: { email: 'ida@' }, fault: { field: 'email', message: 'ENTER_VALID_EMAIL' } },
  { is: { password: 'olive' }, fault: { field: 'password', message: 'INVALID_PASSWORD' } },
])('finds $fault.message in $is', ({ is, fault }) => {
  expect(faultIn({ ...GOOD, ...is })).toEqual(fault);
});
