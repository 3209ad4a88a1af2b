/*
 * Builds tiny JPEGs byte by byte and checks which ones keep their data without the notes, and
 * which are turned down. The files hold just the markers and lengths that the reader walks along,
 * not a picture that could be drawn.
 */
import { base64Of } from './base64';
import { withoutNotes } from './jpeg-data';

const bytes = (...parts: (number[] | string)[]) =>
  new Uint8Array(parts.flatMap((part) => (typeof part === 'string' ? [...new TextEncoder().encode(part)] : part)));

/**
 * The length counts its own two bytes: the four of "scan" give 6. Its high byte is fixed at 0, so
 * the data may have 253 bytes at most.
 */
const segment = (kind: number, data: Uint8Array) => [0xff, kind, 0, data.length + 2, ...data];
/** One note, as iPhones write it and as Androids do. */
const bigEndian = (orientation: number) =>
  segment(0xe1, bytes('Exif\0\0MM', [0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, orientation, 0, 0]));
const littleEndian = (orientation: number) =>
  segment(0xe1, bytes('Exif\0\0II', [42, 0, 8, 0, 0, 0, 1, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, orientation, 0, 0, 0]));

const START = [0xff, 0xd8];
const COLOURS = segment(0xe2, bytes('ICC_PROFILE'));
const PICTURE = [...segment(0xda, bytes('scan')), 1, 2, 3, 0xff, 0xd9];

describe('a photo’s own data', () => {
  it.each([
    ['without notes', []],
    ['upright', bigEndian(1)],
    ['upright, with more notes', [...littleEndian(1), ...segment(0xe1, bytes('http://ns.adobe.com/xap/1.0/\0<gps>'))]],
  ])('is kept, but for the notes: %s', async (_, notes) => {
    const kept = withoutNotes(bytes(START, notes, COLOURS, PICTURE).buffer)!;
    expect(kept.type).toBe('image/jpeg');
    expect(kept.size).toBe(bytes(START, COLOURS, PICTURE).length);
    // Decoded again, so that the search runs over the bytes themselves.
    expect(atob(await base64Of(kept))).not.toMatch(/Exif|gps/);
  });

  // The cut-off file starts and ends properly, but its last segment claims 65535 bytes, so reading
  // it runs past the end.
  it.each([
    ['turned by its notes', bytes(START, bigEndian(6), PICTURE)],
    ['mirrored by its notes', bytes(START, littleEndian(2), PICTURE)],
    ['followed by a clip', bytes(START, PICTURE, 'ftypmp42')],
    ['cut off', bytes(START, COLOURS, [0xff, 0xe1, 0xff, 0xff, 0xff, 0xd9])],
    ['no JPEG', bytes('PNG')],
    ['empty', bytes()],
  ])('is not used where it is %s', (_, file) => {
    expect(withoutNotes(file.buffer)).toBeUndefined();
  });
});
