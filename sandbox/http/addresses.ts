/**
 * Addresses of our own files and links are kept as "~" and the path, and completed with the origin of whoever reads
 * them, so that records outlive a change of port. Both work on JSON text, whole bodies and replies at a time.
 */
const OWN_PATH = '(?=/(?:assets|bucket|cdn|share|site)/)';
const SHORT = new RegExp(`"~${OWN_PATH}`, 'g');

export const completeAddresses = (json: string, origin: string): string => json.replace(SHORT, () => `"${origin}`);

export function shortenAddresses(json: string, origin: string): string {
  const start = `"${origin.replace(/[^\w:/-]/g, '\\$&')}`;
  return json.replace(new RegExp(start + OWN_PATH, 'g'), '"~');
}
