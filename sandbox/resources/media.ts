/*
 * Plays an object store that takes uploads by form and serves them back. The app first fetches a
 * grant, a policy with its signature for each bucket, and sends it along with every file; the
 * upload route checks the form, then the grant, then the name before it saves. Reading goes
 * through one send function, which prefers an upload and falls back to a drawn picture. The
 * records of uploads are in the world's store, and a reset clears the uploads.
 */
import multipart from '@fastify/multipart';
import { type FastifyReply, type FastifyRequest } from 'fastify';
import { entryOf, text } from '../http/fields';
import { ok } from '../http/replies';
import { originOf, partOf } from '../http/requests';
import { pictureFor } from '../pictures/pictures';
import { type Resource } from '../server';
import { Uploads, accessKeyId, buckets, largestUpload } from '../store/uploads';

/**
 * The exact order in which an upload has to send its fields, with the file last.
 */
const order = ['key', 'AWSAccessKeyId', 'acl', 'policy', 'signature', 'Content-Type', 'file'];
const pictureTypes = /^image\/(jpeg|png|gif|webp)$/;
/**
 * The video bucket also takes JPEG, but no other still pictures.
 */
const videoTypes = /^(image\/jpeg|video\/(mp4|quicktime|webm|3gpp))$/;

const fail = (reply: FastifyReply, status: number, code: string) =>
  reply.code(status).type('application/xml').send(`<Error><Code>${code}</Code></Error>`);

interface Form {
  names: string[];
  values: Record<string, string>;
  file: Buffer;
}

/** Reads everything, also what is refused afterwards: a form that is cut off looks like a lost connection. */
async function readForm(request: FastifyRequest): Promise<Form> {
  const form: Form = { names: [], values: {}, file: Buffer.alloc(0) };
  for await (const part of request.parts()) {
    // Names are kept in order of arrival, repeats included, because values alone would hide a
    // field that was sent twice.
    form.names.push(part.fieldname);
    // toBuffer fails with a 413 once the file exceeds the limit set at registration. A value that
    // cannot be read as text becomes an empty one.
    if (part.type === 'file') form.file = await part.toBuffer();
    else form.values[part.fieldname] = text.read(part.value) ?? '';
  }
  // For the log of requests.
  request.body = Object.fromEntries(form.names.map((name) => [name, form.values[name] ?? `${form.file.length} bytes`]));
  return form;
}

/** The object store: photos and videos that the app uploads, and drawn pictures where nothing was uploaded. */
export const media: Resource = (app, world) => {
  const uploads = new Uploads(world.store, world.clock);
  world.onReset.push(() => uploads.clear());
  // The limit on files makes a second file in one form fail while it is being read.
  void app.register(multipart, { limits: { fileSize: largestUpload, files: 1 } });

  app.get('/api/aws', (request) => {
    const pictures = uploads.grant(buckets.image);
    const videos = uploads.grant(buckets.video);
    return ok({
      Bucket: buckets.image,
      Key: accessKeyId,
      Base64Policy: pictures.policy,
      Signature: pictures.signature,
      CdnUrl: `${originOf(request)}/cdn`,
      VideoBucket: buckets.video,
      VideoBucketBase64Policy: videos.policy,
      VideoBucketSignature: videos.signature,
    });
  });

  app.post('/bucket/:bucket', async (request, reply) => {
    const bucket = partOf(request, 'bucket');
    const { names, values, file } = await readForm(request);
    // Comparing the joined names catches missing, extra, repeated and misplaced fields at once. It
    // also ensures that the values taken out below are present, which the ! marks rely on.
    if (names.join() !== order.join() || !file.length) return fail(reply, 400, 'InvalidArgument');
    const { key, AWSAccessKeyId, acl, policy, signature, 'Content-Type': type } = values;
    // An unknown bucket gives no pattern, so types?.test yields undefined and the upload is
    // denied.
    const types = entryOf({ [buckets.image]: pictureTypes, [buckets.video]: videoTypes }, bucket);
    const isAllowed = AWSAccessKeyId === accessKeyId && acl === 'public-read' && types?.test(type!);
    if (!isAllowed || !uploads.allows(bucket, policy!, signature!)) return fail(reply, 403, 'AccessDenied');
    // Exactly one folder of small letters and hyphens, one slash, and a file name:
    // customer-media/face.gif passes, ../state.json does not.
    if (!/^[a-z-]+\/[A-Za-z0-9._-]+$/.test(key!)) return fail(reply, 400, 'InvalidArgument');
    // Bucket and key together form the id, so a second upload under the same name replaces the
    // first, and send finds it by the same id.
    await uploads.save({ id: `${bucket}/${key}`, type: type! }, file);
    return reply.code(204).send();
  });

  async function send(reply: FastifyReply, bucket: string, path: string) {
    reply.header('X-Content-Type-Options', 'nosniff');
    const upload = world.store.uploads.get(`${bucket}/${path}`);
    const content = upload && (await uploads.read(upload));
    // An upload can be replaced under its name, so browsers have to ask again each time. A drawing
    // stays the same and may be kept for 604,800 seconds, which is 7 days.
    if (content) return reply.header('Cache-Control', 'no-cache').type(upload.type).send(content);
    const picture = pictureFor(path);
    if (!picture) return fail(reply, 404, 'NoSuchKey');
    return reply.header('Cache-Control', 'public, max-age=604800').type(picture.type).send(picture.content);
  }

  // This path reads the picture bucket only; videos are reached through the bucket route below.
  app.get('/cdn/*', (request, reply) => send(reply, buckets.image, partOf(request, '*')));
  app.get('/bucket/:bucket/*', (request, reply) => send(reply, partOf(request, 'bucket'), partOf(request, '*')));
};
