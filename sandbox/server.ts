/**
 * One process stands in for everything outside the app.
 *
 * To add a resource: write `resources/<name>.ts` with a function `(app, world) => void` that declares its routes, and
 * name it in the list below. Handlers begin with `customerOf(request)` or `hostOf(request)` where a token is needed
 * (requests.ts), read their input through `Fields` (fields.ts), return `ok(data)` and refuse with `refuse('code')`
 * (replies.ts). Paths are written without version: /v1 and /v2 lead to the same routes.
 */
import cors from '@fastify/cors';
import formBody from '@fastify/formbody';
import fastify, { type FastifyError, type FastifyInstance } from 'fastify';
import { completeAddresses, shortenAddresses } from './addresses';
import { controlOrders } from './control/orders';
import { controlBoxes } from './control/boxes';
import { controlPeople } from './control/people';
import { controlTraffic } from './control/traffic';
import { controlWorld } from './control/world';
import { originOf } from './requests';
import { HttpError, Refusal } from './replies';
import { account } from './resources/account';
import { customerMenus } from './resources/customer-menus';
import { customerKitchens } from './resources/customer-kitchens';
import { hostKitchens } from './resources/host-kitchens';
import { lists } from './resources/lists';
import { cardTokens } from './resources/card-tokens';
import { devices } from './resources/devices';
import { hostMenus } from './resources/host-menus';
import { startUp } from './resources/start-up';
import { documents } from './resources/documents';
import { links } from './resources/links';
import { live } from './resources/live';
import { maps } from './resources/maps';
import { media } from './resources/media';
import { alerts } from './resources/alerts';
import { billing } from './resources/billing';
import { customerOrders } from './resources/customer-orders';
import { hostOrders } from './resources/host-orders';
import { wallet } from './resources/wallet';
import { phoneCodes } from './resources/phone-codes';
import { site } from './resources/site';
import { telemetry } from './resources/telemetry';
import { token } from './resources/token';
import { unreached } from './resources/unreached';
import { fingerprint } from './secrets';
import { isControl, steerTraffic } from './traffic';
import { answerUnknownPaths } from './unknown-paths';
import { World, type WorldOptions } from './world';

export type Resource = (app: FastifyInstance, world: World) => void;

const resources: Resource[] = [
  token,
  account,
  customerKitchens,
  hostKitchens,
  lists,
  startUp,
  devices,
  media,
  live,
  documents,
  maps,
  unreached,
  cardTokens,
  phoneCodes,
  links,
  telemetry,
  site,
  controlBoxes,
  controlWorld,
  controlTraffic,
  controlPeople,
  controlOrders,
  customerMenus,
  hostMenus,
  customerOrders,
  hostOrders,
  wallet,
  alerts,
  billing,
];

const BODY_LIMIT = 20 * 1024 * 1024;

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
  app.addHook('onSend', async (request, _reply, payload) =>
    typeof payload === 'string' ? Buffer.from(completeAddresses(payload, originOf(request))) : payload,
  );
  app.addHook('onResponse', async (request) => {
    if (request.method !== 'GET') world.store.changed();
  });
  app.addHook('onClose', async () => world.store.close());

  await answerUnknownPaths(app, appDir);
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
    else parse(request, text, done);
  });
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
