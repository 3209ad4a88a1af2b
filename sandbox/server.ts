/**
 * One process stands in for everything outside the app.
 *
 * To add a resource: write `resources/<name>.ts` with a function `(app, world) => void` that declares its routes, and
 * name it in the list below. Handlers begin with `customerOf(request)` or `hostOf(request)` where a token is needed
 * (http/requests.ts), read their input through `Fields` (http/fields.ts) before they change anything, return `ok(data)`
 * and refuse with `refuse('code')` (http/replies.ts). Paths are written without version: /v1 and /v2 lead to the same
 * routes.
 */
import cors from '@fastify/cors';
import formBody from '@fastify/formbody';
import fastify, { type FastifyError, type FastifyInstance } from 'fastify';
import { fingerprint } from './base/secrets';
import { controlBoxes } from './control/boxes';
import { controlDocuments } from './control/documents';
import { controlOrders } from './control/orders';
import { controlPeople } from './control/people';
import { controlTraffic } from './control/traffic';
import { controlWorld } from './control/world';
import { completeAddresses, shortenAddresses } from './http/addresses';
import { compress } from './http/compression';
import { HttpError, Refusal } from './http/replies';
import { originOf } from './http/requests';
import { answerUnknownPaths } from './http/unknown-paths';
import { account } from './resources/account';
import { alerts } from './resources/alerts';
import { billing } from './resources/billing';
import { cardTokens } from './resources/card-tokens';
import { customerKitchens } from './resources/customer-kitchens';
import { customerMenus } from './resources/customer-menus';
import { customerOrders } from './resources/customer-orders';
import { devices } from './resources/devices';
import { documents } from './resources/documents';
import { hostKitchens } from './resources/host-kitchens';
import { hostMenus } from './resources/host-menus';
import { hostOrders } from './resources/host-orders';
import { links } from './resources/links';
import { lists } from './resources/lists';
import { live } from './resources/live';
import { maps } from './resources/maps';
import { media } from './resources/media';
import { phoneCodes } from './resources/phone-codes';
import { site } from './resources/site';
import { startUp } from './resources/start-up';
import { telemetry } from './resources/telemetry';
import { token } from './resources/token';
import { unreached } from './resources/unreached';
import { wallet } from './resources/wallet';
import { isControl, steerTraffic } from './traffic/traffic';
import { World, type WorldOptions } from './world';

export type Resource = (app: FastifyInstance, world: World) => void;

const resources: Resource[] = [
  account,
  alerts,
  billing,
  cardTokens,
  controlBoxes,
  controlDocuments,
  controlOrders,
  controlPeople,
  controlTraffic,
  controlWorld,
  customerKitchens,
  customerMenus,
  customerOrders,
  devices,
  documents,
  hostKitchens,
  hostMenus,
  hostOrders,
  links,
  lists,
  live,
  maps,
  media,
  phoneCodes,
  site,
  startUp,
  telemetry,
  token,
  unreached,
  wallet,
];

const BODY_LIMIT = 20 * 1024 * 1024;
/** Levels of a JSON body; no request of the app comes near, and what reads it calls itself for each. */
const DEEPEST = 100;

/** `appDir` is the folder of the built app, if it is to be served. */
export async function createServer(options: WorldOptions = {}, appDir?: string) {
  const world = new World(options);
  const app = fastify({
    bodyLimit: BODY_LIMIT,
    forceCloseConnections: true,
    rewriteUrl: routeOf,
    routerOptions: { ignoreTrailingSlash: true, maxParamLength: 500 },
  });
  await app.register(cors, {
    methods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE', 'OPTIONS'],
    allowedHeaders: ['Authorization', 'Accept-Language', 'Content-Type', 'X-Store-Key'],
    strictPreflight: false,
  });
  await app.register(formBody);
  readJsonBodies(app);
  answerErrors(app);

  app.decorateRequest('caller', null);
  app.addHook('onRequest', async (request) => {
    const bearer = /^Bearer (.+)$/i.exec(request.headers.authorization ?? '')?.[1];
    const login = bearer && world.store.logins.get(fingerprint(bearer));
    const customer = login && world.store.customers.get(login.customerId);
    if (customer) request.caller = { side: login.side, customer };
    world.freshen(customer || undefined);
  });
  steerTraffic(app, world);
  app.addHook('onSend', async (request, reply, payload) => {
    // Not when the answer has arrived: the connection may break before.
    if (request.method !== 'GET') world.store.changed();
    // Node sends a buffer much faster than a text as long as the menu feed.
    const content = typeof payload === 'string' ? Buffer.from(completeAddresses(payload, originOf(request))) : payload;
    return Buffer.isBuffer(content) ? compress(request, reply, content) : content;
  });
  app.addHook('onClose', () => world.store.close());

  await answerUnknownPaths(app, world, appDir);
  for (const resource of resources) resource(app, world);
  return { app, world };
}

/** Version prefixes lead to the same routes; a bucket may also be named by the host, as in "kitchnest-media.localhost". */
function routeOf({ url = '/', headers }: { url?: string; headers: { host?: string } }): string {
  const bucket = /^([a-z-]+)\.localhost(?::\d+)?$/.exec(headers.host ?? '')?.[1];
  return bucket ? `/bucket/${bucket}${url}` : url.replace(/^\/v[12](?=\/)/, '');
}

/** Everything that is sent as JSON, an empty body as {}. */
function readJsonBodies(app: FastifyInstance): void {
  const parse = app.getDefaultJsonParser('error', 'error');
  app.addContentTypeParser(['application/json', 'text/plain'], { parseAs: 'string' }, (request, body, done) => {
    const text = shortenAddresses(String(body), originOf(request));
    if (text.trim() === '') done(null, {});
    else parse(request, text, (error, value) => done(error || (isDeeper(value, DEEPEST) ? badRequest() : null), value));
  });
}

const badRequest = () => new HttpError(400, { status: 'error', data: { code: 'bad_request' } });

function isDeeper(value: unknown, levels: number): boolean {
  if (typeof value !== 'object' || value === null) return false;
  return levels === 0 || Object.values(value).some((entry) => isDeeper(entry, levels - 1));
}

function answerErrors(app: FastifyInstance): void {
  app.setErrorHandler((error: FastifyError | Refusal | HttpError, request, reply) => {
    if (error instanceof Refusal) {
      if (isControl(request)) reply.code(error.code === 'not_found' ? 404 : 400);
      return { status: 'error', data: { code: error.code, ...error.more } };
    }
    if (error instanceof HttpError) return reply.code(error.statusCode).send(error.body);
    const status = error.statusCode ?? 500;
    if (status >= 500) console.error(`${request.method} ${request.url}:`, error);
    return reply.code(status).send({ status: 'error', data: { code: status === 413 ? 'too_large' : 'bad_request' } });
  });
}
