/*
 * Registers the routes for a customer's own account: sign-up, profile, e-mail and password.
 * Handlers read typed fields from the body, change the customer record in the store directly and
 * answer with `ok`, while `refuse` breaks off the request with a code. Guests and full accounts
 * share one sign-up route and differ by whether an e-mail is given. A forgotten password takes up
 * to three calls, linked by the `resetCode` kept on the customer.
 */
import { randomInt } from 'node:crypto';
import { fingerprint } from '../base/secrets';
import { toMs, toTime } from '../base/times';
import { flag, json, nullable, number, recordList, text, utcOffset } from '../http/fields';
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, idOf, originOf, pointOf } from '../http/requests';
import { sendMail } from '../post/boxes';
import { type Resource } from '../server';
import { newCustomer } from '../store/defaults';
import { type Customer } from '../store/records';
import {
  customerRecord,
  deviceFrom,
  findByEmail,
  freeEmail,
  passwordOf,
  saveDevice,
  sendVerificationMail,
} from '../town/accounts';
import { type World } from '../world';

/**
 * The text of the mail below names the 30 minutes too, so both have to change together.
 */
const CODE_LASTS_MS = 30 * 60_000;

export const account: Resource = (app, world) => {
  const { store, clock } = world;

  app.post('/api/public/customers', (request) => {
    const body = bodyOf(request);
    // A missing or empty e-mail stays an empty text and skips `freeEmail`; that is how a guest
    // signs up.
    const email = body.text('email', '') && freeEmail(world, body.text('email'));
    const password = body.text('password') || refuse('missing_fields');
    const serialNumber = body.text('serialNumber', '');
    // Read before the customer is added, so a request that fails here leaves no account behind.
    const device = deviceFrom(request);
    const { place } = store.settings;
    const customer = store.customers.add(
      newCustomer(world, {
        email,
        password: passwordOf(password, { email, serialNumber }),
        serialNumber,
        ...pointOf(body, place, world),
        country: body.text('country', '') || place.country,
        countryISO: body.text('countryISO', '') || place.countryISO,
        ...body.present({ firstName: text, lastName: text, localization: text, timezone: text }),
        timezoneOffset: body.get(nullable(utcOffset), 'timezoneOffset', null),
        isSocialAccount: body.flag('isSocialAccount', false),
        socialId: body.text('socialId', ''),
        source: body.text('source', 'default'),
        phone: body.text('phone', ''),
        ...listsOfGuest(request.caller?.customer),
      }),
    );
    saveDevice(world, customer, 'customer', serialNumber, device);
    // A guest has no address to verify.
    if (email) sendVerificationMail(world, customer, originOf(request));
    return ok({ code: 'customer_create_success', result: customerRecord(customer) });
  });

  app.get('/api/public/customers', (request) => ok(customerRecord(customerOf(request))));

  app.put('/api/public/customers/:id', (request) => {
    const customer = customerOf(request);
    // The id in the path gives no access to others: it has to be the caller's own.
    if (idOf(request) !== customer.id) refuse('not_found');
    const body = bodyOf(request);
    // Only fields that were sent end up in `changes`, and fields outside this list are dropped.
    // `countryIso` is split off because the record spells it `countryISO`.
    const { countryIso, ...changes } = body.present({
      firstName: text,
      lastName: text,
      thumbUrl: text,
      localization: text,
      timezone: text,
      timezoneOffset: nullable(utcOffset),
      latitude: number,
      longitude: number,
      country: text,
      countryIso: text,
      isPhoneVerified: flag,
      phone: text,
      governmentIdPhotos: nullable(json),
      selfie: nullable(text),
      isDoNotDisturbModeActive: flag,
      doNotDisturbFrom: text,
      doNotDisturbTo: text,
      notifyOnFirstActiveDeal: flag,
      paymentEmails: recordList,
    });
    // All fields have been read by now, so one wrong value refuses the request before anything is
    // changed.
    Object.assign(customer, changes);
    if (countryIso !== undefined) customer.countryISO = countryIso;
    // New photos have to be looked at again; only people outside the app accept or reject them.
    if (changes.governmentIdPhotos || body.values['isGovernmentIdVerified'] === null) {
      // Runs for new photos or an explicit null. Sending true or false has no effect, and clearing
      // the photos with null alone leaves the decision as it is.
      customer.isGovernmentIdVerified = null;
    }
    return ok();
  });

  app.post('/api/public/customers/resend-email', (request) => {
    const customer = customerOf(request);
    if (!customer.email) refuse('email_missing');
    if (customer.isEmailVerified) refuse('already_verified');
    sendVerificationMail(world, customer, originOf(request));
    return ok();
  });

  app.post('/api/public/customers/update-email', (request) => {
    const customer = customerOf(request);
    customer.email = freeEmail(world, bodyOf(request).text('email', ''), customer);
    customer.isEmailVerified = false;
    // Each kitchen holds its own copy of the owner's address, which would otherwise keep the old
    // one.
    for (const kitchen of store.kitchens.all()) {
      if (kitchen.customerId === customer.id) kitchen.businessEmail = customer.email;
    }
    sendVerificationMail(world, customer, originOf(request));
    return ok();
  });

  app.post('/api/public/customers/update-password', (request) => {
    const customer = customerOf(request);
    // An empty password is refused before the assignment, so the old one stays valid.
    customer.password = passwordOf(bodyOf(request).text('password', '') || refuse('invalid_password'), customer);
    return ok();
  });

  app.post('/api/public/customer-forgot-password', (request) => {
    const customer = findByEmail(world, bodyOf(request).text('email', '')) ?? refuse('email_not_registered');
    // Gives 0 to 9999, padded to four digits: 42 becomes `0042`.
    const code = String(randomInt(10_000)).padStart(4, '0');
    // Only the fingerprint is kept; the code itself goes out by mail. A second request overwrites
    // the first, whose code then no longer works.
    customer.resetCode = { hash: fingerprint(code), until: toTime(clock.now() + CODE_LASTS_MS) };
    sendMail(world, {
      to: customer.email,
      subject: 'Your code for a new password',
      text: `Enter this code in the app to choose a new password: ${code}. It is valid for 30 minutes.`,
      code,
    });
    return ok();
  });

  app.post('/api/public/customer-forgot-password/verify', (request) => {
    const body = bodyOf(request);
    // Called just for its refusal. The code is not used up, since the app sends it again with the
    // new password.
    findByCode(world, body.text('email', ''), body.text('code', ''));
    return ok();
  });

  app.post('/api/public/customer-forgot-password/update-password', (request) => {
    const body = bodyOf(request);
    const customer = findByCode(world, body.text('email', ''), body.text('code', ''));
    customer.password = passwordOf(body.text('password', '') || refuse('invalid_password'), customer);
    // Makes the code work once. An empty password is refused above, before this line, so the code
    // can then be tried again.
    delete customer.resetCode;
    return ok();
  });
};

/** Who signs up on a device keeps what its guest had marked. The guest itself stays as it is. */
function listsOfGuest(guest?: Customer): Partial<Customer> {
  // An account with an e-mail passes nothing on; the empty object adds no fields to the new
  // customer.
  if (!guest || guest.email) return {};
  const { followedKitchens, followedCategories, wishList, savedMenus, hiddenMenus, blockedKitchens } = guest;
  // Without the deep copy both accounts would share the same lists, and a mark by one would show
  // up for the other.
  return structuredClone({ followedKitchens, followedCategories, wishList, savedMenus, hiddenMenus, blockedKitchens });
}

function findByCode(world: World, email: string, code: string): Customer {
  const customer = findByEmail(world, email);
  const known = customer?.resetCode;
  // Unknown e-mail, no requested code, wrong code and expired code all end in the same refusal.
  // Spaces around the code are ignored, and it still counts at the exact moment of `until`.
  const valid = known && known.hash === fingerprint(code.trim()) && toMs(known.until) >= world.clock.now();
  return valid ? customer : refuse('invalid_code');
}
