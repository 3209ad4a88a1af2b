import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** A text that nobody can guess: tokens, links. Keep only its `fingerprint`. */
export const randomToken = (): string => randomBytes(32).toString('base64url');
export const fingerprint = (secret: string): string => createHash('sha256').update(secret).digest('base64url');

const derive = (password: string, salt: string) => scryptSync(password, salt, 32, { N: 4096 }).toString('base64url');

export function hashPassword(password: string, salt = randomBytes(12).toString('base64url')): string {
  return `${salt}:${derive(password, salt)}`;
}

/** Finds whose password this is. All browsers' guests share one salt, so that many of them cost one derivation. */
export function findByPassword<T extends { password: string }>(accounts: T[], password: string): T | undefined {
  const derived = new Map<string, Buffer>();
  return accounts.find((account) => {
    const [salt, hash] = account.password.split(':');
    if (!derived.has(salt)) derived.set(salt, Buffer.from(derive(password, salt)));
    return timingSafeEqual(Buffer.from(hash), derived.get(salt)!);
  });
}
