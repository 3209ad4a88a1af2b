/*
 * Packs a finished text reply with gzip when the request accepts that, and hands all other content
 * back unchanged, so the caller sends whatever it gets.
 */
import { promisify } from 'node:util';
import { constants, gzip } from 'node:zlib';
import { type FastifyReply, type FastifyRequest } from 'fastify';

const pack = promisify(gzip);
const TEXTS = /^(text\/|application\/(json|javascript|xml)|image\/svg)/;
/** What fits into one packet gains nothing. */
const SHORTEST = 1400;

export const takesGzip = ({ headers }: FastifyRequest): boolean => /\bgzip\b/.test(String(headers['accept-encoding']));

/** Long texts travel packed, at the level that costs least. */
export async function compress(request: FastifyRequest, reply: FastifyReply, content: Buffer): Promise<Buffer> {
  const isText = TEXTS.test(String(reply.getHeader('content-type')));
  // The content type must be set before the call, for an absent one counts as no text. 1399 bytes
  // stay plain, 1400 are packed.
  if (!isText || content.length < SHORTEST || reply.hasHeader('content-encoding') || !takesGzip(request)) {
    return content;
  }
  reply.header('Content-Encoding', 'gzip').header('Vary', 'Accept-Encoding');
  return pack(content, { level: constants.Z_BEST_SPEED });
}
