import { existsSync, readFileSync, statSync } from 'node:fs';
import { basename, extname, join, resolve, sep } from 'node:path';
import { gzipSync } from 'node:zlib';
import fastifyStatic from '@fastify/static';
import { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify';
import { type World } from '../world';
import { takesGzip } from './compression';

const TEXT_TYPES: { [extension: string]: string } = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
};
const FIRST_PAGE = 'index.html';
/** The build puts a hash of the content into these names. */
const HASHED = /-[A-Z0-9]{8}\.\w+$/;

/**
 * What no route answers: a file of the built app, its first page for addresses inside the app, else 404, or 405 where
 * only the method is wrong. Call it before the routes are declared.
 */
export async function answerUnknownPaths(app: FastifyInstance, { store }: World, appDir?: string): Promise<void> {
  const routes: { method: string; path: RegExp }[] = [];
  app.addHook('onRoute', ({ method, url }) => {
    const path = new RegExp(`^${url.replace(/:\w+/g, '[^/]+').replace('*', '.*')}/?$`);
    for (const name of [method].flat()) if (name !== 'OPTIONS') routes.push({ method: name, path });
  });

  const root = appDir && resolve(appDir);
  if (root) await app.register(fastifyStatic, { root, serve: false, cacheControl: false });

  app.setNotFoundHandler((request, reply) => {
    const [path] = request.url.split('?');
    const allowed = routes.filter((route) => route.path.test(path)).map(({ method }) => method);
    if (allowed.length && !allowed.includes(request.method)) {
      return reply.code(405).header('Allow', allowed.join(', ')).send(refusal('method_not_allowed'));
    }
    const file = root && ['GET', 'HEAD'].includes(request.method) && fileOf(root, path);
    if (!file) return reply.code(404).send(refusal('unknown_path'));
    if (basename(file) === FIRST_PAGE) enterWorld(request, reply, store.settings.worldId);
    return sendFile(request, reply, root, file);
  });
}

const refusal = (code: string) => ({ status: 'error', data: { code } });

function fileOf(root: string, path: string): string | undefined {
  if (/^\/(?:api|_sandbox)\//.test(path)) return undefined;
  const file = join(root, decodeURIComponent(path));
  if (file.startsWith(root + sep) && existsSync(file) && statSync(file).isFile()) return file;
  const firstPage = join(root, FIRST_PAGE);
  return extname(path) === '' && existsSync(firstPage) ? firstPage : undefined;
}

/**
 * A browser that comes from a world that is gone forgets what it kept there: the app cannot start with an account that
 * nobody knows. Cookies hold for all ports of a machine, so the name tells ours.
 */
function enterWorld(request: FastifyRequest, reply: FastifyReply, id: string): void {
  const name = `world-${request.port}`;
  const known = new RegExp(`\\b${name}=([\\w-]+)`).exec(request.headers.cookie ?? '')?.[1];
  if (known === id) return;
  reply.header('Set-Cookie', `${name}=${id}; Path=/; Max-Age=31536000; SameSite=Lax`);
  if (!known) return;
  reply.header('Clear-Site-Data', '"storage"');
  // The emulated phone keeps its answers there.
  reply.header('Set-Cookie', 'phone-permissions=; Path=/; Max-Age=0');
}

const packed = new Map<string, { changed: number; content: Buffer }>();

function sendFile(request: FastifyRequest, reply: FastifyReply, root: string, file: string): FastifyReply {
  reply.header('Cache-Control', HASHED.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache');
  const type = TEXT_TYPES[extname(file)];
  if (!type || !takesGzip(request)) {
    return reply.sendFile(file.slice(root.length + 1), root);
  }
  const changed = statSync(file).mtimeMs;
  if (packed.get(file)?.changed !== changed) packed.set(file, { changed, content: gzipSync(readFileSync(file)) });
  reply.header('Content-Encoding', 'gzip').header('Vary', 'Accept-Encoding').type(`${type}; charset=utf-8`);
  return reply.send(packed.get(file)!.content);
}
