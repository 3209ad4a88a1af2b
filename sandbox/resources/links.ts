/*
 * Keeps links in memory under random ids, so that the app can ask after its start what was tapped.
 * Share paths store their own address as a plain link and redirect to the app with the id; the
 * sandbox route stores a plain or a campaign link and returns the address that opens it. A reset
 * empties the map.
 */
import { randomUUID } from 'node:crypto';
import { bodyOf, originOf, partOf } from '../http/requests';
import { type Resource } from '../server';

type Link = Record<string, unknown>;

/** Links that open the app: what was tapped is told once the app has started. */
export const links: Resource = (app, world) => {
  const made = new Map<string, Link>();
  world.onReset.push(() => made.clear());

  const make = (link: Link): string => {
    const id = randomUUID();
    made.set(id, link);
    return id;
  };
  const plain = (address: string): Link => ({ '+clicked_branch_link': false, '+non_branch_link': address });

  app.get('/links/:id', (request) => made.get(partOf(request, 'id')) ?? { '+clicked_branch_link': false });

  for (const path of ['/share/business/:key', '/share/offers/:key', '/l/:key']) {
    app.get(path, (request, reply) => reply.redirect(`/?link=${make(plain(originOf(request) + request.url))}`));
  }

  app.post('/_sandbox/links', (request) => {
    const body = bodyOf(request);
    const address = body.text('address', '');
    const { campaign, ...keys } = body.values;
    // A leading ~ stands for the origin of the request. Without an address, the other body fields
    // become the link's keys.
    const link = address
      ? plain(address.replace(/^~/, originOf(request)))
      : { '+clicked_branch_link': true, '~campaign': campaign, ...keys };
    const id = make(link);
    return { id, url: `${originOf(request)}/?link=${id}` };
  });
};
