/*
 * Gives each browser tab a long-lived event stream and ties tabs to the token of a phone. A tab
 * opens its stream first and registers later with the same client name, which is how world.live
 * can match the two. A reset of the world starts the live side over.
 */
import { HttpError, refuse } from '../http/replies';
import { bodyOf, originOf, queryOf } from '../http/requests';
import { registrationOf } from '../post/live';
import { type Resource } from '../server';

/** One stream of events for each tab, and the tokens under which pushes reach a phone. */
export const live: Resource = (app, world) => {
  world.onReset.push(() => world.live.startOver());

  app.get('/live', (request, reply) => {
    const client = queryOf(request).text('client', '');
    if (!client) throw new HttpError(400, { error: 'client is missing' });
    reply.header('Cache-Control', 'no-store').type('text/event-stream');
    return reply.send(world.live.open(client, originOf(request)));
  });

  app.post('/push/register', (request) => {
    const body = bodyOf(request);
    // An empty client is refused like a missing one, because || also catches the empty text.
    const client = body.text('client', '') || refuse('missing_fields');
    // Tabs that name the same phone get the same token and so share its pushes; a tab that names
    // none counts as a phone of its own.
    const registrationId = registrationOf(body.text('phone', '') || client);
    world.live.hear(client, registrationId);
    return { registrationId };
  });
};
