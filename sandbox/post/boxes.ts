/*
 * Describes the messages the sandbox sends out and records them in the world, stamped with the
 * sandbox clock. Mails are only stored, while a push is also handed to the live streams.
 */
import { type Time } from '../base/times';
import { type Side } from '../store/records';
import { type World } from '../world';

export interface Sms {
  number: string;
  code: string;
  at: Time;
}

export interface Mail {
  to: string;
  subject: string;
  text: string;
  code?: string;
  link?: string;
  from?: string;
  orderId?: number;
  at: Time;
}

export interface Push {
  id: number;
  customerId: number;
  side: Side;
  message: string;
  /** Pairs `key=value` joined by ",". */
  payload: string;
  sentAt: Time;
}

export function sendMail(world: World, mail: Omit<Mail, 'at'>): void {
  // Newest first, so a search from the front finds the latest mail to an address.
  world.mails.unshift({ ...mail, at: world.clock.time() });
}

/** Reaches every device of the account that told its push token for this side. */
export function sendPush({ pushes, clock, store, live }: World, push: Omit<Push, 'id' | 'sentAt'>): void {
  const sent = { ...push, id: pushes.length + 1, sentAt: clock.time() };
  pushes.push(sent);
  const devices = store.devices
    .all()
    .filter(({ customerId, side }) => customerId === push.customerId && side === push.side);
  // The set keeps a token shared by several devices from getting the push twice; devices without a
  // token are skipped.
  for (const token of new Set(devices.map(({ deviceToken }) => deviceToken))) if (token) live.push(token, sent);
}
