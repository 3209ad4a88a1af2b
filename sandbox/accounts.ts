import { type Customer } from './records';
import { hashPassword } from './secrets';
import { type World } from './world';

/** Guests have no e-mail, so the salt is their serial number's: see `findByPassword`. */
export function passwordOf(
  password: string,
  { email, serialNumber }: Pick<Customer, 'email' | 'serialNumber'>,
): string {
  return email ? hashPassword(password) : hashPassword(password, `guest-${serialNumber.replaceAll(':', '')}`);
}

export function findByEmail({ store }: World, email: string): Customer | undefined {
  const wanted = email.trim().toLowerCase();
  return wanted ? store.customers.all().find((customer) => customer.email.toLowerCase() === wanted) : undefined;
}

/** The account's kitchens in order of creation. */
export const kitchensOf = ({ store }: World, { id }: Customer) =>
  store.kitchens.all().filter(({ customerId, isDeleted }) => customerId === id && !isDeleted);
