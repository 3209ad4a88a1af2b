/*
 * Keeps the rules for customer accounts: how passwords are hashed, which e-mail addresses are
 * free, what an owner gets to read, and which device receives the pushes. The functions work on
 * the records of the world's store and change them in place, without calling `changed()`
 * themselves. An address goes through `freeEmail` before it is kept, and a verification mail
 * leaves behind a link record that leads back to the account.
 */
import { type FastifyRequest } from 'fastify';
import { fingerprint, hashPassword, randomToken } from '../base/secrets';
import { nullable, text, utcOffset } from '../http/fields';
import { refuse } from '../http/replies';
import { bodyOf, phoneOf } from '../http/requests';
import { sendMail, sendPush } from '../post/boxes';
import { type Customer, type Device, type Side } from '../store/records';
import { type World } from '../world';

const LONGEST_EMAIL = 254;

/** Guests have no e-mail, so the salt is their serial number's: see `findByPassword`. */
export function passwordOf(
  password: string,
  { email, serialNumber }: Pick<Customer, 'email' | 'serialNumber'>,
): string {
  // The e-mail decides the branch, so a hash fits only the kind of account it was made for: a
  // guest who gets an address needs the password hashed again. For a guest with the serial number
  // "a1:b2" the salt is "guest-a1b2".
  return email ? hashPassword(password) : hashPassword(password, `guest-${serialNumber.replaceAll(':', '')}`);
}

export function findByEmail({ store }: World, email: string): Customer | undefined {
  // Guests are stored with an empty e-mail. Without the check for an empty text, a search for ""
  // would find the first guest.
  const wanted = email.trim().toLowerCase();
  return wanted ? store.customers.all().find((customer) => customer.email.toLowerCase() === wanted) : undefined;
}

/** The address as it is kept; refused when it is none, or when another account has it. */
export function freeEmail(world: World, email: string, own?: Customer): string {
  // The length first: the pattern would read a very long text for minutes.
  if (email.length > LONGEST_EMAIL || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email.trim())) refuse('invalid_email');
  const holder = findByEmail(world, email);
  if (holder && holder !== own) refuse('email_exists');
  return email.trim();
}

/** The account's kitchens in order of creation. */
export const kitchensOf = ({ store }: World, { id }: Customer) =>
  store.kitchens.all().filter(({ customerId, isDeleted }) => customerId === id && !isDeleted);

/** The account as its owner reads it. */
export function customerRecord(customer: Customer) {
  // Written out field by field, so that a new field of the record does not reach the app by
  // itself. The wish list, for one, is kept with the customer but not sent here.
  return {
    id: customer.id,
    key: customer.key,
    email: customer.email,
    firstName: customer.firstName,
    lastName: customer.lastName,
    thumbUrl: customer.thumbUrl,
    localization: customer.localization,
    timezone: customer.timezone,
    timezoneOffset: customer.timezoneOffset,
    latitude: customer.latitude,
    longitude: customer.longitude,
    country: customer.country,
    countryISO: customer.countryISO,
    city: customer.city,
    region: customer.region,
    state: customer.state,
    zipCode: customer.zipCode,
    isSocialAccount: customer.isSocialAccount,
    isEmailVerified: customer.isEmailVerified,
    isPhoneVerified: customer.isPhoneVerified,
    phone: customer.phone,
    governmentIdPhotos: customer.governmentIdPhotos,
    selfie: customer.selfie,
    isGovernmentIdVerified: customer.isGovernmentIdVerified,
    notifyOnFirstActiveDeal: customer.notifyOnFirstActiveDeal,
    paymentEmails: customer.paymentEmails,
  };
}

/**
 * Only the fingerprint of the token is stored; the token itself goes out in the link. Whoever
 * handles the link has to take the fingerprint again to find the record. The address is kept with
 * it, because the account's own may change before the link is opened.
 */
export function sendVerificationMail(world: World, { id: customerId, email }: Customer, origin: string): void {
  const token = randomToken();
  world.store.emailLinks.put({ id: fingerprint(token), customerId, email });
  const link = `${origin}/mail/verify/${token}`;
  sendMail(world, {
    to: email,
    subject: 'Please verify your e-mail address',
    text: `Welcome to Kitchnest. Open this link to verify your e-mail address: ${link}`,
    link,
  });
}

/** What the mailed link does. */
export function verifyEmail(world: World, customer: Customer): void {
  // Looks at no token, so the caller must have matched the link to this customer first. Opening a
  // link is a GET, after which the caller also has to call `store.changed()`.
  customer.isEmailVerified = true;
  sendPush(world, {
    customerId: customer.id,
    side: 'customer',
    message: 'Your e-mail address is verified.',
    payload: 'type=email_verified',
  });
}

/** What a device says about itself. */
export const deviceFrom = (request: FastifyRequest): Partial<Device> => ({
  phone: phoneOf(request),
  ...bodyOf(request).present<Partial<Device>>({
    deviceToken: text,
    appVersion: text,
    appVersionCode: text,
    osVersion: text,
    voipToken: nullable(text),
    deviceModel: text,
    deviceChannel: text,
    deviceUuid: text,
    utcOffset: nullable(utcOffset),
    timezone: text,
  }),
});

/** From now on this device gets the pushes of the account, and none of whoever had it before, on either side. */
export function saveDevice(
  { store }: World,
  owner: Customer,
  side: Side,
  serialNumber: string,
  told: Partial<Device>,
): Device {
  // One push token belongs to one account: when another customer's record holds the same token, it
  // is emptied but the record stays. The owner's own records keep theirs, so both sides of one
  // account can share a device.
  const devices = store.devices.all();
  for (const device of devices) {
    if (device.deviceToken === told.deviceToken && device.customerId !== owner.id) device.deviceToken = '';
  }
  const own = devices.filter(
    (device) => device.customerId === owner.id && device.side === side && device.serialNumber === serialNumber,
  );
  // The record with the same phone comes first, then one that has no phone yet and now takes this
  // one. If the only record has phone A and the device reports B, neither fits and a second record
  // is added.
  const known = own.find(({ phone }) => phone === told.phone) ?? own.find(({ phone }) => !phone);
  // Overwrites just the fields that `told` contains; the others keep their stored values.
  if (known) return Object.assign(known, told);
  return store.devices.add({
    customerId: owner.id,
    side,
    serialNumber,
    deviceToken: '',
    appVersion: '',
    appVersionCode: '',
    osVersion: '',
    voipToken: null,
    deviceModel: '',
    deviceChannel: '',
    deviceUuid: '',
    utcOffset: null,
    timezone: '',
    ...told,
  });
}
