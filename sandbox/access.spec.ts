/*
 * Checks who may call which endpoint of the sandbox: anyone, customers or hosts. Three lists of
 * "METHOD path" lines feed three parametrised tests, and each line becomes a test of its own. They
 * share one server, started before the first test and closed after the last, so what one request
 * changes is there for the next. Only the HTTP status is compared; what a reply says in its body
 * is not looked at here.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startSandbox } from './testing/sandbox';

/**
 * The type is taken from startSandbox itself, so the callers guest, customer and host stay in step
 * with it.
 */
let sandbox: Awaited<ReturnType<typeof startSandbox>>;
// The void makes the hook resolve to undefined. Vitest treats a function returned from beforeAll
// as clean-up, so hooks here return nothing.
beforeAll(async () => void (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

/**
 * Builds a record's key from its number by padding it to the twelve digits of the last group:
 * key(101) is 00000000-0000-4000-8000-000000000101. An id in a path can then be recognised at
 * sight.
 */
const key = (id: number) => `00000000-0000-4000-8000-${String(id).padStart(12, '0')}`;
/**
 * Splitting takes the spaces around each line break along, so the lists below can be indented.
 * Without the trim, the breaks after the opening and before the closing backtick would add an
 * empty request at both ends.
 */
const lines = (text: string) => text.trim().split(/\s*\n\s*/);

/**
 * The method counts as much as the path: POST /api/public/customers is open, while GET on the same
 * path stands in the list for customers.
 */
const open = lines(`
  GET /api/geolocation
  GET /api/aws
  GET /api/currencies
  GET /api/currencies/get-all
  GET /api/categories
  GET /api/common/${key(101)}
  POST /api/public/customers
  POST /api/public/customer-forgot-password
  POST /api/public/customer-forgot-password/verify
  POST /api/public/customer-forgot-password/update-password
`);

/**
 * The path alone does not tell the side. POST /api/businesses belongs here, while PUT
 * /api/businesses/101 belongs to the hosts, so a new endpoint has to be put in the list of those
 * whose token it takes.
 */
const forCustomers = lines(`
  GET /api/public/customers
  PUT /api/public/customers/1001
  POST /api/public/customers/resend-email
  POST /api/public/customers/update-email
  POST /api/public/customers/update-password
  GET /api/public/customers/app-data
  PUT /api/public/customer/devices/serial
  POST /api/public/badge
  POST /api/public/push
  POST /api/public/support
  GET /api/public/offers-feed/get-total-offers-feed-count
  GET /api/public/offer-categories
  GET /api/public/offers-feed/v4
  GET /api/public/offers/201
  GET /api/public/reward-offers/201
  GET /api/public/offers/key/${key(201)}
  GET /api/public/offers/201/confirmed-customers
  POST /api/public/offers/201/viewed
  GET /api/public/business-feed
  GET /api/public/business/${key(101)}
  GET /api/public/business/v2/${key(101)}
  GET /api/public/business/101/${key(1011)}/feed
  GET /api/public/business/101/${key(1011)}/history-feed
  GET /api/public/business/${key(101)}/ratings
  GET /api/public/business/${key(101)}/reviews
  GET /api/public/business-categories
  POST /api/public/subscriptions/add
  POST /api/public/subscriptions/delete
  POST /api/public/subscriptions/key/${key(101)}
  GET /api/public/subscriptions
  GET /api/public/category/subscription/
  POST /api/public/category/subscription
  GET /api/public/wishlist
  POST /api/public/wishlist
  DELETE /api/public/wishlist/201
  DELETE /api/public/customer-offers/201
  POST /api/public/offers/201/block
  POST /api/public/offers/201/unblock
  GET /api/public/offers/blocked
  POST /api/public/block-business
  POST /api/public/block-business/delete
  GET /api/public/block-business
  POST /api/public/orders/v2
  POST /api/public/orders
  GET /api/public/orders
  GET /api/public/orders/3001
  PUT /api/public/orders/3001/v2/cancel
  POST /api/public/orders/confirmed-order-reply
  POST /api/public/rate-business/${key(101)}
  GET /api/public/customer/deliveries/qoute
  GET /api/public/cards/10
  POST /api/public/cards
  PUT /api/public/cards/101
  DELETE /api/public/cards/101
  GET /api/public/addresses
  POST /api/public/addresses
  PUT /api/public/addresses/11
  DELETE /api/public/addresses/11
  GET /api/public/payments
  GET /api/public/customer-alerts
  DELETE /api/public/customer-alerts/1
  DELETE /api/public/customer-alerts/delete-all
  POST /api/public/customer-alerts/mark-all-checked
  POST /api/business/temp/update
  POST /api/businesses
  POST /api/public/customer/temp
  POST /api/public/customer/temp/verify-phone
  POST /api/public/customer/temp/resend-code
  GET /api/public/coming-soon-offers/v2
  GET /api/public/offers/active-count
  GET /api/public/offers/v2/201
  GET /api/public/reward-offers/key/${key(201)}
  POST /api/public/offers/201/notify-when-available
  POST /api/public/offers/201/grab
  POST /api/public/reward-offers/201/grab
  POST /api/public/offers/201/redeem
  POST /api/public/auto-redeemed-offers
  GET /api/public/loyalities
  POST /api/public/suggest-business
  POST /api/public/disputes
  POST /api/branch/url-data
  GET /api/public/share-url/app
`);

/**
 * The same records appear under several paths, such as menu 201 with and without v2. Each form is
 * listed, because access is checked per request line and not per record.
 */
const forHosts = lines(`
  PUT /api/business/devices/serial
  GET /api/businesses/check-status
  POST /api/business/managers/update-active-business
  PUT /api/businesses/101
  POST /api/business/managers/remove
  POST /api/business/offers/v2
  POST /api/business/offers
  PUT /api/business/offers/v2/201
  PUT /api/business/offers/201
  GET /api/business/offers/201
  GET /api/business/offers
  GET /api/business/offers/GetTodayMenu
  GET /api/business/offers-media/201/media
  PUT /api/business/offers/media/201
  POST /api/business/offers/SuspendOrActivate
  POST /api/business/offers/201/SuspendOrActivate
  GET /api/business/offers/offer-confirmed-customers/201
  POST /api/business/offers/custom
  DELETE /api/business/offers/203
  GET /api/business/ratings/unique
  GET /api/business/orders/active
  GET /api/business/orders/3004
  POST /api/business/orders/confirm
  POST /api/business/orders/reject-order
  POST /api/business/orders/delivered
  POST /api/business/orders/check-in-confirmed
  POST /api/business/orders/add-action-order
  POST /api/business/orders/update-status
  POST /api/business/orders/confirmed-order-reply
  GET /api/business/orders/customer
  GET /api/business/shipping-history/3004
  GET /api/business/rate-customer/${key(1001)}/reviews
  POST /api/business/rate-customer/${key(1001)}
  GET /api/business/billing
  POST /api/business/payouts
  GET /api/business/cards/10
  POST /api/business/cards
  GET /api/business/payments
  GET /api/business/business-alerts
  GET /api/business/locations
  PUT /api/business/locations/1011
  POST /api/network/push
`);

/**
 * GET requests go without a body; the others send an empty object, which has none of the fields an
 * endpoint may read. That is enough here, since the tests are about the token.
 */
const body = (request: string) => (request.startsWith('GET') ? undefined : {});

// A single call without a token is the whole proof, as an endpoint that is open to guests does not
// depend on who asks.
test.each(open)('%s needs no token', async (request) => {
  expect((await sandbox.guest(request, body(request))).http).toBe(200);
});

// A host's token has to fail just like no token at all, so being logged in is not enough.
test.each(forCustomers)('%s is for customers', async (request) => {
  expect((await sandbox.guest(request, body(request))).http).toBe(401);
  expect((await sandbox.host(request, body(request))).http).toBe(401);
  // The accepted call comes last and shows that the path exists and takes this body. The two 401
  // replies before it are therefore due to the caller and not to a mistyped line.
  expect((await sandbox.customer(request, body(request))).http).toBe(200);
});

// The mirror image of the test above, with a customer's token as the one that must be turned down.
test.each(forHosts)('%s is for hosts', async (request) => {
  expect((await sandbox.guest(request, body(request))).http).toBe(401);
  expect((await sandbox.customer(request, body(request))).http).toBe(401);
  expect((await sandbox.host(request, body(request))).http).toBe(200);
});
