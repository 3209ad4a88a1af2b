import type { PushKind } from './enums';

/** What a push notification tells the app. Values that came as text are texts, ids included. */
export interface IPushPayload {
  type: PushKind;
  orderId?: string;
  /** The order's id, under the name that an alert has for it. */
  keyId?: string;
  /** "False": meant for the host. */
  isCustomer?: string;
  convId?: string;
  username?: string;
  thumbUrl?: string;
  /** The text that the notification showed. */
  msg?: string;
}

/** Reads a payload that came as a record, or as the text that the server's language prints for one. */
export function readPushPayload(raw: unknown): IPushPayload | undefined {
  if (!raw) return undefined;
  if (typeof raw === 'object') return raw as IPushPayload;
  const [, fields = ''] = /^\s*(?:new\b)?\s*\{?(.*?)\}?\s*$/s.exec(String(raw)) ?? [];
  const pairs = fields.split(',').map((pair) => {
    const [key = '', ...value] = pair.split('=');
    return [key.trim(), value.join('=').trim()];
  });
  return Object.fromEntries(pairs) as IPushPayload;
}
