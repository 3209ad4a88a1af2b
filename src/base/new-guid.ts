/** A fresh identifier. It also serves as a guest's password, so it comes from the cryptographic random source. */
export function newGUID(): string {
  // randomUUID is missing on pages that are served without TLS.
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
