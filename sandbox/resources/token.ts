/*
 * Signs a customer or a host in by password and hands out a bearer token. The handler checks the
 * grant type, then the client, then the account, and throws the first refusal, so a wrong client
 * never gets as far as a password check. Once the account is found, the token is recorded among
 * the logins with its side and customer.
 */
import { findByPassword, fingerprint, randomToken } from '../base/secrets';
import { HttpError } from '../http/replies';
import { bodyOf, queryOf } from '../http/requests';
import { type Resource } from '../server';
import { type Customer, type Side } from '../store/records';
import { findByEmail, kitchensOf } from '../town/accounts';
import { type World } from '../world';

const INCORRECT = 'The e-mail or password is incorrect.';

/**
 * Builds the error body that OAuth 2.0 defines. It returns the error, so the caller has to throw
 * it.
 */
const refused = (error: string, description: string) => new HttpError(400, { error, error_description: description });

export const token: Resource = (app, world) => {
  app.post('/oauth/token', (request) => {
    const body = bodyOf(request);
    const { clientId = '1001', clientSecret = 'sandbox-key' } = world.options;
    if (body.text('grant_type', '') !== 'password') {
      throw refused('unsupported_grant_type', 'Only the grant type "password" is supported.');
    }
    if (body.text('client_id', '') !== clientId || body.text('client_secret', '') !== clientSecret) {
      throw refused('invalid_client', 'The client is unknown or its secret is wrong.');
    }
    const userType = queryOf(request).text('user_type', '');
    const customer = findCustomer(world, userType, body.text('username', ''), body.text('password', ''));
    const side: Side = userType === 'business_manager' ? 'host' : 'customer';
    const accessToken = randomToken();
    // The record is keyed by the fingerprint, not by the token itself. Each sign-in adds its own
    // record, so earlier tokens stay valid.
    world.store.logins.put({ id: fingerprint(accessToken), side, customerId: customer.id });
    // The field as:is_active is there for hosts alone, since spreading false adds nothing.
    return {
      access_token: accessToken,
      refresh_token: randomToken(),
      token_type: 'bearer',
      expires_in: 1_209_599,
      ...(side === 'host' && { 'as:is_active': customer.isActive ? 'True' : 'False' }),
    };
  });
};

function findCustomer(world: World, userType: string, username: string, password: string): Customer {
  if (userType === 'customer') {
    // A guest has no e-mail and signs in by serial number. If several guests share one, the
    // password decides; a blank username matches none.
    const guests = world.store.customers
      .all()
      .filter(({ email, serialNumber }) => email === '' && username !== '' && serialNumber === username);
    const guest = findByPassword(guests, password);
    if (!guest) throw refused('invalid_grant', 'This device is not registered.');
    return guest;
  }
  const found = findByEmail(world, username);
  const customer = found && findByPassword([found], password);
  // An unknown user type gets the same answer as a wrong password.
  if (!customer || !['customer_email', 'business_manager'].includes(userType)) {
    throw refused('invalid_grant', INCORRECT);
  }
  // Checked after the password, so a caller who does not know it learns nothing about kitchens.
  if (userType === 'business_manager' && !kitchensOf(world, customer).length) {
    throw refused('invalid_grant', 'No kitchen belongs to this account.');
  }
  return customer;
}
