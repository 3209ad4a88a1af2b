/*
 * Checks that the text of the QR code survives writing and reading, and what comes out of texts
 * without an order id.
 */
import { extractCustomerReservationQRString, makeCustomerReservationQRString } from './reservation-qr';

const businessKey = '00000000-0000-4000-8000-000000000101';

it('reads back what it writes', () => {
  const text = makeCustomerReservationQRString(57, businessKey);
  // Two digits, one dash and the 36 characters of the key. The key has dashes itself, so only the
  // first dash may divide.
  expect(text).toHaveLength(39);
  expect(extractCustomerReservationQRString(text)).toEqual({ orderId: 57, businessKey });
});

// Without a dash the whole text becomes the key; with a leading dash there are no digits to parse.
it.each([
  ['hello', 'hello'],
  [`-${businessKey}`, businessKey],
])('finds no order in %s', (text, businessKey) => {
  expect(extractCustomerReservationQRString(text)).toEqual({ orderId: NaN, businessKey });
});
