const START = 0xffd8;
const END = 0xffd9;
const SCAN = 0xffda;
const NOTES = 0xffe1;
const EXIF = 0x45786966;
const LITTLE_ENDIAN = 0x4949;
const ORIENTATION = 0x0112;
const UPRIGHT = 1;

/**
 * The data of a JPEG without what the camera noted beside the picture, such as the place. undefined if the picture needs
 * its notes to stand upright, or if the file is more than a picture: phones append clips.
 */
export function withoutNotes(file: ArrayBuffer): Blob | undefined {
  const data = new DataView(file);
  try {
    if (data.getUint16(0) !== START || data.getUint16(file.byteLength - 2) !== END) return undefined;
    const kept = [file.slice(0, 2)];
    let place = 2;
    while (data.getUint16(place) !== SCAN) {
      const end = place + 2 + data.getUint16(place + 2);
      if (data.getUint16(place) !== NOTES) kept.push(file.slice(place, end));
      else if (isTurned(new DataView(file, place + 4, end - place - 4))) return undefined;
      place = end;
    }
    return new Blob([...kept, file.slice(place)], { type: 'image/jpeg' });
  } catch {
    return undefined; // a damaged file ends where something should stand
  }
}

function isTurned(notes: DataView): boolean {
  if (notes.getUint32(0) !== EXIF) return false;
  const isLittle = notes.getUint16(6) === LITTLE_ENDIAN;
  const table = 6 + notes.getUint32(10, isLittle);
  const count = notes.getUint16(table, isLittle);
  for (let entry = table + 2; entry < table + 2 + 12 * count; entry += 12) {
    if (notes.getUint16(entry, isLittle) === ORIENTATION) return notes.getUint16(entry + 8, isLittle) !== UPRIGHT;
  }
  return false;
}
