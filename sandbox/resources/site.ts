/*
 * Serves the pages and files that a browser opens outside the app: legal texts, icons, a video,
 * the control page and the target of mailed links. Static files are read from the project folder
 * and its packages at each request, while pages are put together from templates. The mail link is
 * the one route here that changes data: it marks a customer's address as verified. The social
 * profiles are seed data reshaped for the log-in.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type FastifyReply } from 'fastify';
import { projectFolder } from '../base/project';
import { fingerprint } from '../base/secrets';
import { partOf, queryOf } from '../http/requests';
import { socialProfiles } from '../seed/people';
import { type Resource } from '../server';
import { controlPage } from '../site/control/page';
import { logo, notice, page } from '../site/page';
import { privacy, terms } from '../site/terms';
import { verifyEmail } from '../town/accounts';

/**
 * Reads from disk each time, so a rebuilt file shows up without a restart, and a missing one fails
 * only when it is asked for.
 */
const file = (path: string) => readFileSync(join(projectFolder, path));

const files: Record<string, [type: string, path: string]> = {
  'look.css': ['text/css', 'dist/sandbox/look.css'],
  'control.js': ['text/javascript', 'dist/sandbox/control.js'],
  'figtree.woff2': ['font/woff2', 'node_modules/@fontsource-variable/figtree/files/figtree-latin-wght-normal.woff2'],
  'logo.svg': ['image/svg+xml', 'src/assets/pictures/logo-mark.svg'],
  'verified.svg': ['image/svg+xml', 'src/assets/pictures/illustration-checked-in.svg'],
  'invalid.svg': ['image/svg+xml', 'src/assets/pictures/illustration-cancelled.svg'],
};

/** The public web site, mailed links, and the people of the social log-in. */
export const site: Resource = (app, world) => {
  const { store } = world;
  const send = (reply: FastifyReply, html: string) => reply.type('text/html; charset=utf-8').send(html);

  for (const [name, [type, path]] of Object.entries(files)) {
    // One route for each entry, so a name outside the table has no address here.
    app.get(`/site/${name}`, (_, reply) => reply.type(type).send(file(path)));
  }

  app.get('/site/icons/:name', (request, reply) => {
    const name = partOf(request, 'name');
    const path = `node_modules/ionicons/dist/svg/${name}`;
    // The name is checked before the disk is touched: small letters and hyphens with .svg at the
    // end, so add.svg passes and a name with a slash or further dots does not.
    if (!/^[a-z-]+\.svg$/.test(name) || !existsSync(join(projectFolder, path))) return reply.callNotFound();
    return reply.type('image/svg+xml').send(file(path));
  });

  app.get('/_sandbox', (_, reply) => send(reply, controlPage));

  for (const name of ['terms', 'termsandconditions', 'privacypolicy']) {
    app.get(`/site/${name}.html`, (request, reply) => {
      // privacypolicy.html shows the privacy text whatever p says; the other two names show it
      // only for p=privacy, and the terms otherwise.
      const isPrivacy = name === 'privacypolicy' || queryOf(request).text('p', '') === 'privacy';
      const title = isPrivacy ? 'Privacy Policy' : 'Terms and Conditions';
      const sections = (isPrivacy ? privacy : terms)
        .map(([heading, text]) => `<section><h2 class="heading">${heading}</h2><p class="soft">${text}</p></section>`)
        .join('');
      return send(
        reply,
        page(title, `<main class="text-page">${logo}<h1 class="display">${title}</h1>${sections}</main>`),
      );
    });
  }

  app.get('/site/videos/*', (request, reply) => {
    // Every video address gives the same clip, whatever name is asked for.
    const clip = file('sandbox/site/clip.mp4');
    reply.type('video/mp4').header('Accept-Ranges', 'bytes');
    // Some browsers play nothing that they cannot ask for in parts.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
    // Without a range of the form bytes=4-7 or bytes=4- the whole clip goes out with status 200. A
    // start of 0 is no problem, as from is a text and '0' is truthy.
    if (!from) return reply.send(clip);
    // The end of a range is inclusive, so it is capped at length - 1, and an open end means the
    // last byte. For a clip of 1000 bytes, 900- gives 900-999; subarray excludes its end, hence
    // the + 1 below.
    const last = Math.min(Number(to || clip.length), clip.length - 1);
    reply.code(206).header('Content-Range', `bytes ${from}-${last}/${clip.length}`);
    return reply.send(clip.subarray(Number(from), last + 1));
  });

  app.get('/mail/verify/:token', (request, reply) => {
    // Links are stored under the fingerprint of their token, so the token from the address has to
    // be hashed before the lookup.
    const link = store.emailLinks.get(fingerprint(partOf(request, 'token')));
    const customer = store.customers.get(link?.customerId);
    // A link belongs to the address it was mailed to. Once the customer has changed to another
    // one, the older link gets the same notice as an unknown token.
    if (!customer || customer.email !== link?.email) {
      const text = 'Ask for a new one in the app.';
      return send(reply, notice('This link is no longer valid.', text, 'invalid.svg'));
    }
    // Skipped on a repeated visit, so the customer is not told twice; the page stays the same.
    if (!customer.isEmailVerified) verifyEmail(world, customer);
    store.changed();
    return send(reply, notice('Your e-mail address is verified.', 'You can go back to the app now.', 'verified.svg'));
  });

  app.get('/social/profiles', () =>
    socialProfiles.map(({ face, ...profile }) => ({
      ...profile,
      name: `${profile.first_name} ${profile.last_name}`,
      picture: { data: { url: `~/cdn/people/${face}.svg` } },
    })),
  );
};
