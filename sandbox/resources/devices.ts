/*
 * Registers devices for both sides of an account, stores the badge, relays chat messages, passes
 * on support requests and tells what a shared key names. The relay is the strictest route: a
 * payload steers the receiver's app, so it is parsed with the reader from the consumer sources and
 * has to be a chat between the two people concerned. Accepted messages are handed to sendPush and
 * sendMail, the functions for the sandbox's post boxes.
 */
import { readPushPayload } from '../../src/consumer/interfaces/push-payload';
import { ok, refuse } from '../http/replies';
import { bodyOf, customerOf, hostOf, partOf } from '../http/requests';
import { sendMail, sendPush } from '../post/boxes';
import { type Resource } from '../server';
import { deviceFrom, saveDevice } from '../town/accounts';

/** A longer one would be read for minutes. */
const LONGEST_PAYLOAD = 4096;

/** Devices, the badge, the relay of chat messages, support and the lookup of shared keys. */
export const devices: Resource = (app, world) => {
  const { store } = world;

  app.put('/api/public/customer/devices/:serialNumber', (request) => {
    saveDevice(world, customerOf(request), 'customer', partOf(request, 'serialNumber'), deviceFrom(request));
    return ok();
  });

  app.put('/api/business/devices/:serialNumber', (request) => {
    const host = hostOf(request);
    const device = saveDevice(world, host, 'host', partOf(request, 'serialNumber'), deviceFrom(request));
    // Compared with null because 0 is a real offset that has to reach the kitchens. It is set on
    // every kitchen of this host.
    if (device.utcOffset !== null) {
      for (const kitchen of store.kitchens.all()) {
        if (kitchen.customerId === host.id) kitchen.timezoneOffset = device.utcOffset;
      }
    }
    return ok();
  });

  app.post('/api/public/badge', (request) => {
    customerOf(request).badge = bodyOf(request).number('badge');
    return ok();
  });

  app.post('/api/public/push', (request) => {
    const sender = customerOf(request);
    const body = bodyOf(request);
    const receiver = body.id('userId');
    const payload = body.text('payload');
    // This has to come before the payload is parsed, since parsing is what takes long. 4096
    // characters pass, 4097 don't.
    if (payload.length > LONGEST_PAYLOAD) refuse('not_allowed');
    // A payload that can't be read gives no type and is refused below.
    const { type, convId = '' } = readPushPayload(payload) ?? {};
    // The conversation names its two people: customer, kitchen owner and kitchen.
    const people = /_C-(\d+)_KC-(\d+)_K-\d+$/.exec(convId)?.slice(1).map(Number) ?? [];
    // For a convId ending in _C-1001_KC-1002_K-101 people is [1001, 1002]; the kitchen's number is
    // not captured. Without a match the list is empty and nobody is talking. The ids must also
    // differ, or a sender could message themselves.
    const areTalking = sender.id !== receiver && people.includes(sender.id) && people.includes(receiver);
    // Other kinds of notices have the receiver's app open questions and orders.
    if (type !== 'chat' || !areTalking) refuse('not_allowed');
    // The side is customer even when the receiver is the kitchen's owner.
    sendPush(world, { customerId: receiver, side: 'customer', message: body.text('message', ''), payload });
    return ok();
  });

  app.post('/api/public/support', (request) => {
    customerOf(request);
    const body = bodyOf(request);
    const [message, from] = [body.text('message').trim(), body.text('emailAddress').trim()];
    if (!message || !from) refuse('missing_fields');
    // Without an order the id reads as 0, which becomes undefined, so the mail names none.
    const orderId = body.id('orderId', 0) || undefined;
    sendMail(world, { to: 'support', from, subject: 'Message to support', text: message, orderId });
    return ok();
  });

  app.get('/api/common/:key', (request) => {
    const key = partOf(request, 'key');
    // A deleted record no longer answers to its key. Kitchens are searched before menus.
    const named = (record: { key: string; isDeleted: boolean }) => record.key === key && !record.isDeleted;
    if (store.kitchens.all().some(named)) return ok({ type: 'business', business: { key } });
    if (store.menus.all().some(named)) return ok({ type: 'offer', offer: { key } });
    return refuse('not_found');
  });
};
