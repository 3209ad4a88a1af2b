/*
 * Checks the object store the way the app uses it: fetch a grant, post a form with that grant,
 * then read the picture back by address. The grant is taken once before the tests, and form()
 * builds a valid upload from it that each test spoils in one respect. Most tests share one
 * sandbox, while the restart test runs two of its own, one after the other, on the same data file.
 * The last tests cover pictures that are drawn because nobody uploaded them.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from 'vitest';
import { startSandbox } from '../testing/sandbox';

let sandbox: Awaited<ReturnType<typeof startSandbox>>;
let grant: Record<string, string>;

beforeAll(async () => {
  sandbox = await startSandbox();
  grant = (await sandbox.guest('GET /api/aws')).data;
});
afterAll(() => sandbox.close());

const pixel = Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64');

/**
 * Builds a form that would be accepted, apart from the changes. A changed field keeps its place,
 * since spreading over an existing key does not move it, and undefined leaves the field out. Both
 * matter because the route checks the order of the fields.
 */
function form(changes: Record<string, string | undefined> = {}, file: Buffer = pixel): FormData {
  const data = new FormData();
  const fields = {
    key: 'customer-media/face.gif',
    AWSAccessKeyId: grant['Key'],
    acl: 'public-read',
    policy: grant['Base64Policy'],
    signature: grant['Signature'],
    'Content-Type': 'image/gif',
    ...changes,
  };
  for (const [name, value] of Object.entries(fields)) if (value !== undefined) data.append(name, value);
  // The file goes last, as the route demands.
  data.append('file', new Blob([new Uint8Array(file)]), 'face.gif');
  return data;
}

/**
 * The defaults are worked out at each call, so they see the sandbox and the grant that beforeAll
 * has set by then.
 */
const upload = (body: FormData, bucket = grant['Bucket'], { origin } = sandbox) =>
  fetch(`${origin}/bucket/${bucket}/`, { method: 'POST', body });

describe('object store', () => {
  it('takes a granted picture and gives it back under both addresses', async () => {
    expect((await upload(form())).status).toBe(204);

    // Both addresses lead to the same stored file: the CDN path implies the picture bucket, the
    // other one names it.
    for (const folder of [grant['CdnUrl'], `${sandbox.origin}/bucket/${grant['Bucket']}`]) {
      const response = await fetch(`${folder}/customer-media/face.gif`);
      expect(response.headers.get('content-type')).toBe('image/gif');
      expect(response.headers.get('x-content-type-options')).toBe('nosniff');
      expect(Buffer.from(await response.arrayBuffer())).toEqual(pixel);
    }
  });

  it('leaves the names of its fields in the log of requests', async () => {
    await upload(form());
    const { body } = await sandbox.guest('GET /_sandbox/requests/wait?path=/bucket/**');
    // Comparing entries instead of objects also checks the order of the fields. The signature is
    // masked, and the file shows up only as its size.
    expect(Object.entries(body.body)).toEqual([
      ['key', 'customer-media/face.gif'],
      ['AWSAccessKeyId', grant['Key']],
      ['acl', 'public-read'],
      ['policy', grant['Base64Policy']],
      ['signature', '***'],
      ['Content-Type', 'image/gif'],
      ['file', `${pixel.length} bytes`],
    ]);
  });

  it('refuses a field that is no text', async () => {
    // A part marked as JSON is parsed by the multipart plugin, so the value arrives as an object.
    // Its toString is a text and not a function, so turning it into a string carelessly would
    // throw and end in a 500 instead of a 400.
    const head = 'Content-Disposition: form-data; name="key"\r\nContent-Type: application/json';
    const response = await fetch(`${sandbox.origin}/bucket/${grant['Bucket']}/`, {
      method: 'POST',
      headers: { 'Content-Type': 'multipart/form-data; boundary=part' },
      body: `--part\r\n${head}\r\n\r\n{"toString":"x"}\r\n--part--\r\n`,
    });
    expect(response.status).toBe(400);
  });

  it('replaces a picture of the same name', async () => {
    await upload(form({ key: 'customer-media/twice.gif' }));
    await upload(form({ key: 'customer-media/twice.gif' }, Buffer.from('GIF89a')));
    // The second upload is shorter than the first, so leftovers of the old content would show in
    // the text.
    const response = await fetch(`${grant['CdnUrl']}/customer-media/twice.gif`);
    expect(await response.text()).toBe('GIF89a');
  });

  // A 403 means that the grant does not cover the upload, a 400 that the form or the name is
  // malformed. The signature ending in é has 28 characters but 29 bytes in UTF-8, so a comparison
  // by bytes meets unequal lengths and still has to answer 403.
  it.each([
    ['another key id', 403, { AWSAccessKeyId: 'somebody' }],
    ['a signature of something else', 403, { signature: 'AAAAAAAAAAAAAAAAAAAAAAAAAAA=' }],
    ['a signature with other letters', 403, { signature: `${'A'.repeat(27)}é` }],
    ['a policy that was changed', 403, { policy: Buffer.from('{"expiration":"2999-01-01"}').toString('base64') }],
    ['a private file', 403, { acl: 'private' }],
    ['a web page', 403, { 'Content-Type': 'text/html' }],
    ['a drawing, which may hold scripts', 403, { 'Content-Type': 'image/svg+xml' }],
    ['a name that climbs out of its folder', 400, { key: '../state.json' }],
    ['a missing field', 400, { acl: undefined }],
  ])('refuses %s', async (_, status, changes) => {
    expect((await upload(form(changes))).status).toBe(status);
  });

  it('refuses an empty file, a field after the file, the wrong bucket and a file that is too large', async () => {
    expect((await upload(form({}, Buffer.alloc(0)))).status).toBe(400);
    // All fields are there, but the signature comes after the file, so the order alone causes the
    // refusal.
    const late = form({ signature: undefined });
    late.append('signature', grant['Signature']!);
    expect((await upload(late)).status).toBe(400);
    // The grant was signed for the picture bucket, and a GIF is not among the types of the video
    // bucket either.
    expect((await upload(form(), grant['VideoBucket'])).status).toBe(403);
    // This bucket name is also a property of every plain object, so it must not pass as a known
    // bucket.
    expect((await upload(form(), 'constructor')).status).toBe(403);
    // One byte more than 10 MiB, the smallest size that has to fail.
    expect((await upload(form({}, Buffer.alloc(10 * 1024 * 1024 + 1)))).status).toBe(413);
  });

  it('keeps pictures and grants over a restart, and touches no other file beside the state', async () => {
    const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
    onTestFinished(() => rmSync(folder, { recursive: true }));
    mkdirSync(join(folder, 'uploads'));
    // A foreign file in a folder with a likely name; it has to survive both the uploads and the
    // reset.
    writeFileSync(join(folder, 'uploads/holiday.txt'), 'mine');
    const options = { dataFile: join(folder, 'state.json') };

    const first = await startSandbox(options);
    const { Base64Policy: policy, Signature: signature } = (await first.guest('GET /api/aws')).data;
    expect((await upload(form({ policy, signature }), grant['Bucket'], first)).status).toBe(204);
    await first.close();
    const [uploads] = readdirSync(folder).filter((name) => name.endsWith('.uploads'));
    // The empty name stands for the uploads folder itself, so its own rights are checked together
    // with those of the two files in it.
    const kept = ['', ...readdirSync(join(folder, uploads!))].map((name) => join(folder, uploads!, name));
    // Masks the rights of group and others; 0 means that only the owner has access, so mode 0o600
    // passes and 0o644 leaves 0o044.
    const open = kept.map((path) => statSync(path).mode & 0o077);
    if (process.platform !== 'win32') expect(open).toEqual([0, 0, 0]); // which keeps rights in another way

    const second = await startSandbox(options);
    // These hooks run last first, so the sandbox closes before its folder is removed.
    onTestFinished(() => second.close());
    const photo = await fetch(`${second.origin}/cdn/customer-media/face.gif`);
    expect(Buffer.from(await photo.arrayBuffer())).toEqual(pixel);
    // The grant came from the first sandbox, so whatever signs grants has to outlive the restart.
    expect((await upload(form({ policy, signature }), grant['Bucket'], second)).status).toBe(204);

    // A reset deletes uploads for good, and customer photos have no drawn substitute, hence the
    // 404 below.
    await second.guest('POST /_sandbox/reset', { seed: 'empty' });
    expect((await fetch(`${second.origin}/cdn/customer-media/face.gif`)).status).toBe(404);
    expect(readFileSync(join(folder, 'uploads/holiday.txt'), 'utf8')).toBe('mine');
  });

  it('refuses a grant that has expired', async () => {
    const { world } = sandbox;
    // Eight days ahead is past the life of the grant taken in beforeAll. The clock is put back at
    // the end because the other tests share this sandbox.
    world.clock.set(Date.now() + 8 * 86_400_000);
    expect((await upload(form())).status).toBe(403);
    world.clock.set(null);
  });

  // The rows named constructor make sure that a lookup by name does not trip over what plain
  // objects inherit: they are drawn like any unknown name.
  it.each([
    ['seed/shawarma.webp', 'image/webp'],
    ['seed/falafel.webp', 'image/webp'],
    ['seed/kitchens/omar.webp', 'image/webp'],
    ['offers-media/any.jpg', 'image/webp'],
    ['business-media/cover/B1.jpg', 'image/svg+xml'],
    ['icons/1-white.png', 'image/svg+xml'],
    ['people/mia.svg', 'image/svg+xml'],
    ['people/constructor.svg', 'image/svg+xml'],
    ['icons/constructor.svg', 'image/svg+xml'],
    ['seed/kitchens/constructor.webp', 'image/svg+xml'],
  ])('draws %s, the same every time', async (path, type) => {
    const [first, second] = await Promise.all([1, 2].map(() => fetch(`${grant['CdnUrl']}/${path}`)));
    expect(first!.headers.get('content-type')).toBe(type);
    expect(first!.headers.get('cache-control')).toContain('max-age');
    expect(await first!.text()).toBe(await second!.text());
  });

  it('draws nothing for a photo of a customer', async () => {
    // A missing customer photo has to stay visible as missing, where other folders get a drawing.
    expect((await fetch(`${grant['CdnUrl']}/customer-media/nobody.jpg`)).status).toBe(404);
  });
});
