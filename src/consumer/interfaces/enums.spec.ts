/*
 * Runs `codeFrom` over a table of code lists and received texts.
 */
import { EReservationStatus, OrderStatus, codeFrom } from './enums';

// 'PENDING' is a key of `OrderStatus`, whose text is 'pending', so the third row expects
// undefined.
it.each([
  [EReservationStatus, 'reserved', EReservationStatus.PENDING],
  [EReservationStatus, 'disputed', undefined],
  [OrderStatus, 'PENDING', undefined],
  [OrderStatus, null, undefined],
])('knows only the codes of its own kind', (codes, text, code) => expect(codeFrom(codes, text)).toBe(code));
