/*
 * Lets tests read and empty the boxes of SMS and mails, read the pushes and send one of their own.
 * The handlers work on the very lists of the world that the rest of the sandbox fills.
 */
import { refuse } from '../http/replies';
import { bodyOf, queryOf } from '../http/requests';
import { sendPush } from '../post/boxes';
import { type Resource } from '../server';
import { type Side } from '../store/records';

/**
 * Numbers are compared by digits alone, so "+1 (503) 555" finds "1503555".
 */
const digits = (number: string) => number.replace(/\D/g, '');

/** What people outside received: SMS, mails and pushes. */
export const controlBoxes: Resource = (app, world) => {
  const { sms, mails, pushes, store } = world;

  app.get('/_sandbox/sms', (request) => {
    const number = digits(queryOf(request).text('number', ''));
    return sms.filter((message) => !number || digits(message.number) === number);
  });
  app.delete('/_sandbox/sms', () => {
    // Empties the shared list in place; a new array would leave the world with the old one.
    sms.length = 0;
    return {};
  });

  app.get('/_sandbox/mail', (request) => {
    const to = queryOf(request).text('to', '').toLowerCase();
    return mails.filter((mail) => !to || mail.to.toLowerCase() === to);
  });
  app.delete('/_sandbox/mail', () => {
    mails.length = 0;
    return {};
  });

  app.get('/_sandbox/pushes', () => pushes);
  app.post('/_sandbox/push', (request) => {
    const body = bodyOf(request);
    const side = body.text('side', 'customer');
    if (side !== 'customer' && side !== 'host') refuse('missing_fields');
    const { payload = '' } = body.values;
    // A text is passed on as it is, while an object { a: 1, b: 2 } becomes "a=1,b=2".
    const pairs =
      typeof payload === 'string' ? [payload] : Object.entries(Object(payload)).map((pair) => pair.join('='));
    const { id: customerId } = store.customers.need(body.id('customerId'));
    sendPush(world, { customerId, side: side as Side, message: body.text('message', ''), payload: pairs.join() });
    return {};
  });
};
