/*
 * Fills the customer table with the people whom the other seeds name by number: customer 1001, the
 * owner of each entry in `kitchens`, and the guests from 1014 on. Everybody goes in through `put`,
 * which lays the given details over a common pattern. Two records are patched afterwards, the host
 * 1002 and the social guest 1020, so those steps must stay behind the loops that create them.
 */
import { hashPassword, randomToken } from '../base/secrets';
import { newCustomer } from '../store/defaults';
import { type Customer } from '../store/records';
import { type World } from '../world';
import { kitchens } from './kitchens';

/** Fixed ids get fixed keys. */
export const keyOf = (id: number) => `00000000-0000-4000-8000-${String(id).padStart(12, '0')}`;

/** A social profile: the log-in adapter's dialog offers these people. */
interface SocialProfile {
  id: string;
  first_name: string;
  last_name: string;
  email?: string;
  face: string;
}

export const socialProfiles: SocialProfile[] = [
  { id: 'social-7001', first_name: 'Clara', last_name: 'Winter', email: 'clara@example.com', face: 'clara' },
  { id: 'social-7002', first_name: 'Hugo', last_name: 'Marín', face: 'hugo' },
  { id: 'social-7003', first_name: 'Sam', last_name: 'Adeyemi', email: 'sam@example.com', face: 'sam' },
];

/**
 * The position decides the id: 1014 plus the index, so Ben is 1014 and Sam, at index 6, is 1020.
 * Append new names at the end; a changed order would hand the reviews to other people.
 */
const guests: [firstName: string, lastName: string][] = [
  ['Ben', 'Carter'],
  ['Leila', 'Haddad'],
  ['Tom', 'Reyes'],
  ['Ines', 'Moreau'],
  ['Paul', 'Jensen'],
  ['Nora', 'Lindqvist'],
  ['Sam', 'Adeyemi'],
];

export function seedPeople(world: World): void {
  const { store } = world;
  const password = hashPassword(world.options.seedPassword ?? 'home-cooked');
  // Nobody knows this one: these people never log in.
  const closed = hashPassword(randomToken());
  const put = (id: number, firstName: string, lastName: string, face: string, more: Partial<Customer> = {}) =>
    store.customers.put({
      ...newCustomer(world, {
        key: keyOf(id),
        email: `${firstName.toLowerCase()}@example.com`,
        password: closed,
        firstName,
        lastName,
        thumbUrl: face && `~/cdn/people/${face}.svg`,
        phone: `+1503555${String(id).slice(-4).padStart(4, '0')}`,
        isEmailVerified: true,
        isPhoneVerified: true,
        ...more,
      }),
      id,
    });

  put(1001, 'Mia', 'Customer', 'mia', {
    email: 'customer@example.com',
    password,
    followedKitchens: [101, 102],
    followedCategories: [1, 16],
    wishList: [204],
  });
  for (const { owner } of kitchens) {
    put(owner.id, owner.firstName, owner.lastName, owner.face, { isGovernmentIdVerified: true });
  }
  Object.assign(store.customers.need(1002), { email: 'host@example.com', password });
  for (const [index, [firstName, lastName]] of guests.entries()) {
    // One guest never chose a photo.
    put(1014 + index, firstName, lastName, firstName === 'Paul' ? '' : firstName.toLowerCase());
  }
  // Profile social-7003 and guest 1020 share this email; the patch ties the two together.
  const social = socialProfiles.find(({ email }) => email === 'sam@example.com')!;
  Object.assign(store.customers.need(1020), {
    password: hashPassword(social.id),
    isSocialAccount: true,
    socialId: social.id,
  });
}
