/** The text of the QR code that a customer shows and a host scans: the order's id, "-", the kitchen's key. */
export function makeCustomerReservationQRString(orderId: number, businessKey: string): string {
  return `${orderId}-${businessKey}`;
}

/** Takes any text: `orderId` is NaN if it does not begin with a number. */
export function extractCustomerReservationQRString(text: string): { orderId: number; businessKey: string } {
  const dash = text.indexOf('-');
  return { orderId: dash < 0 ? NaN : parseInt(text.slice(0, dash), 10), businessKey: text.slice(dash + 1) };
}
