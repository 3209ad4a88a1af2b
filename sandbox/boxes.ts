/*
 * Keeps what the sandbox sends in lists in memory instead of delivering it, stamped with the
 * sandbox's own clock.
 */
import { type Side } from './records';
import { type Time } from './times';
import { type World } from './world';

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
  // The newest mail comes first.
  world.mails.unshift({ ...mail, at: world.clock.time() });
}

export function sendPush(world: World, push: Omit<Push, 'id' | 'sentAt'>): void {
  // Pushes are kept oldest first, and their ids count up from 1 with the length of the list.
  world.pushes.push({ ...push, id: world.pushes.length + 1, sentAt: world.clock.time() });
}
