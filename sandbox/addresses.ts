/**
 * Addresses of our own files and links are kept as "~" and the path, and completed with the origin of whoever reads
 * them, so that records outlive a change of port. Both work on JSON text, whole bodies and replies at a time.
 */
const OWN = /^\/(?:assets|bucket|cdn|share|site)\//;

export const shortenAddresses = (json: string, origin: string): string => replaceStart(json, `"${origin}`, '"~');
export const completeAddresses = (json: string, origin: string): string => replaceStart(json, '"~', `"${origin}`);

function replaceStart(json: string, from: string, to: string): string {
  if (!json.includes(from)) return json;
  const [head, ...rest] = json.split(from);
  return head + rest.map((part) => (OWN.test(part.slice(0, 10)) ? to : from) + part).join('');
}
