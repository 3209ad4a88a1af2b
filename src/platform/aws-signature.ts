/**
 * Signs a request with Web Crypto: its canonical text is hashed, a key is derived from the secret,
 * and that key signs the hash together with time and scope. The headers must include x-amz-date,
 * which gives both the time and the scope's date. The session token takes no part in the
 * calculation.
 */
export interface AwsCredentials {
  AccessKeyId: string;
  SecretKey: string;
  SessionToken: string;
}

type Keys = Pick<AwsCredentials, 'AccessKeyId' | 'SecretKey'>;

const ALGORITHM = 'AWS4-HMAC-SHA256';

/** The "Authorization" of a POST to "/" (AWS Signature Version 4). The headers' names are in lower case. */
export async function authorization(
  headers: Record<string, string>,
  body: string,
  [region, service]: [string, string],
  { AccessKeyId, SecretKey }: Keys,
): Promise<string> {
  const names = Object.keys(headers).sort();
  const lines = names.map((name) => `${name}:${headers[name]}\n`).join('');
  // The empty third entry is the query string. The header lines end in a newline of their own, so
  // the join leaves the blank line the format requires.
  const request = ['POST', '/', '', lines, names.join(';'), await digest(body)].join('\n');

  const time = headers['x-amz-date'];
  const scope = [time.slice(0, 8), region, service, 'aws4_request'];
  let key: BufferSource = encode(`AWS4${SecretKey}`);
  // Each result is the key for the next part, so the order of the scope matters.
  for (const part of scope) key = await hmac(key, part);
  const signature = await hmac(key, [ALGORITHM, time, scope.join('/'), await digest(request)].join('\n'));

  const credential = [AccessKeyId, ...scope].join('/');
  return `${ALGORITHM} Credential=${credential}, SignedHeaders=${names.join(';')}, Signature=${hex(signature)}`;
}

const encode = (text: string) => new TextEncoder().encode(text);
const hex = (bytes: ArrayBuffer) => [...new Uint8Array(bytes)].map((it) => it.toString(16).padStart(2, '0')).join('');
const digest = async (text: string) => hex(await crypto.subtle.digest('SHA-256', encode(text)));

async function hmac(key: BufferSource, text: string): Promise<ArrayBuffer> {
  const algorithm = { name: 'HMAC', hash: 'SHA-256' };
  return crypto.subtle.sign(
    'HMAC',
    await crypto.subtle.importKey('raw', key, algorithm, false, ['sign']),
    encode(text),
  );
}
