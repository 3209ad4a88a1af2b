/*
 * Paints an invented town for any view without stored map data. Every street, park and building
 * comes from its grid position through a fixed hash, so neighbouring views fit together and a
 * redraw gives the same picture. Seven kinds of street form nested grids, each four times wider
 * than the last, and the scale decides which of them are drawn. Positions are counted in blocks,
 * shifted and bent in world units, and turned into pixels last. The order of painting decides what
 * covers what.
 */
import { metresToUnits, projection } from './geometry';

/** What is seen: the world point in the middle, pixels for one world unit, the size in pixels. */
export interface View {
  x: number;
  y: number;
  scale: number;
  width: number;
  height: number;
}

const palettes = {
  roadmap: {
    land: '#f6f0ea',
    building: '#ece2d9',
    park: '#dfe6cd',
    water: '#cbdfe3',
    street: '#ffffff',
    kerb: '#e8ddd4',
    road: '#fbe9c0',
  },
  satellite: {
    land: '#7f806c',
    building: '#a1998a',
    park: '#586a4c',
    water: '#40596a',
    street: '#b0aa9b',
    kerb: '#6e705d',
    road: '#cdc5b1',
  },
};

/** Side of a block in world units, some 130 m in the middle latitudes. */
const block = 1.2 / 1024;
/** Each kind of street is this many times rarer than the next smaller one. */
const step = 4;
const kinds = 7;
const riverEvery = block * 150;
const forestPark = { lat: 45.509, lng: -122.716, metres: 400 };

/**
 * Mixes three integers into a number from 0 up to, but not including, 1. Equal input gives equal
 * output, and the third argument separates the uses: two questions about one cell need different
 * values there, or their answers would be the same.
 */
function chance(a: number, b: number, c: number): number {
  let value = Math.imul(a, 374761393) ^ Math.imul(b, 668265263) ^ Math.imul(c, 2246822519);
  value = Math.imul(value ^ (value >>> 13), 1274126177);
  return ((value ^ (value >>> 16)) >>> 0) / 4294967296;
}

/** Where a street lies, counted in blocks: not all blocks are of one size. */
const shift = (street: number, kind: number) =>
  Number.isInteger(street) ? street + (chance(street, kind, 7) - 0.5) * 0.4 : street;

// Streets bend, all of them the same way, so that blocks stay blocks.
const bendX = (y: number) => (Math.sin(y / block / 8) * 0.5 + Math.sin(y / block / 29) * 3) * block;
const bendY = (x: number) => (Math.sin(x / block / 10) * 0.45 + Math.sin(x / block / 33) * 2.6) * block;
const riverBend = (y: number) => (Math.sin(y / block / 41) * 11 + Math.sin(y / block / 15) * 3) * block;

/** Draws a quiet town: always the same streets, parks and rivers at the same place. */
export function drawCity(context: CanvasRenderingContext2D, view: View, type: string): void {
  const palette = palettes[type === 'satellite' ? type : 'roadmap'];
  const { scale, width, height } = view;
  const left = view.x - width / 2 / scale;
  const top = view.y - height / 2 / scale;
  const right = left + width / scale;
  const bottom = top + height / scale;
  const toX = (x: number) => (x - left) * scale;
  const toY = (y: number) => (y - top) * scale;
  // Bends move a street by up to 3.5 blocks and the shift adds 0.2, so streets whose straight line
  // lies outside the view can still reach into it.
  const slack = block * 5;
  // Curves are sampled every 40 pixels. Starting at a multiple of that distance keeps the sample
  // points in place while the map is dragged; starting at the edge would make the bends tremble.
  const pace = 40 / scale;
  const firstY = Math.floor(top / pace) * pace;
  const firstX = Math.floor(left / pace) * pace;

  const sideOf = (kind: number) => block * step ** kind;
  // The finest grid with at least 16 pixels between streets. At scale 4096 a block is 4.8 pixels
  // and kind 1 measures 19.2, so 1 is chosen. When even the widest grid is too dense the result is
  // 7, and no streets are drawn.
  const smallest = Array.from({ length: kinds }, (_, kind) => kind).find((kind) => sideOf(kind) * scale >= 16) ?? kinds;

  const downwards = (path: Path2D, x: (y: number) => number) => {
    path.moveTo(toX(x(firstY)), toY(firstY));
    for (let y = firstY + pace; y < bottom + pace; y += pace) path.lineTo(toX(x(y)), toY(y));
  };
  const across = (path: Path2D, y: (x: number) => number) => {
    path.moveTo(toX(firstX), toY(y(firstX)));
    for (let x = firstX + pace; x < right + pace; x += pace) path.lineTo(toX(x), toY(y(x)));
  };

  /** The streets of one kind, without those that are of a bigger one. */
  const streets = (kind: number) => {
    const path = new Path2D();
    const side = sideOf(kind);
    const isBigger = (index: number) => kind + 1 < kinds && index % step === 0;
    for (let index = Math.floor((left - slack) / side); index * side < right + slack; index++) {
      const x = shift(index * step ** kind, 0) * block;
      if (!isBigger(index)) downwards(path, (y) => x + bendX(y));
    }
    for (let index = Math.floor((top - slack) / side); index * side < bottom + slack; index++) {
      const y = shift(index * step ** kind, 1) * block;
      if (!isBigger(index)) across(path, (x) => y + bendY(x));
    }
    if (kind === 2) {
      const slope = 0.62;
      const every = side * 3.3;
      // The slanted lines start at x = index * every where y is 0. The range runs from the one
      // that meets the lower left corner to the one that meets the upper right.
      for (let index = Math.floor((left - slope * bottom) / every); index * every < right - slope * top; index++) {
        downwards(path, (y) => index * every + slope * y);
      }
    }
    return path;
  };

  const drawStreets = (kind: number) => {
    const rank = kind - smallest;
    const near = Math.min(sideOf(smallest) * scale, 64) / 64;
    // One width for each of the four ranks that are drawn at once; the loop at the end must not go
    // beyond them. With 16 pixels between the smallest streets, near is 0.25 and the widths run
    // from 2.45 to 7.
    const wide = [1.2 + near * 5, 2.5 + near * 6, 4 + near * 7, 5 + near * 8][rank]!;
    const path = streets(kind);
    context.strokeStyle = palette.kerb;
    context.lineWidth = wide + 1.5;
    // The kerb goes under the street and shows 0.75 pixels on either side.
    context.stroke(path);
    context.strokeStyle = rank > 1 ? palette.road : palette.street;
    context.lineWidth = wide;
    context.stroke(path);
  };

  /** A piece of the ground between streets, given in blocks. */
  const ground = (x: number, y: number, wide: number, high: number) => {
    const path = new Path2D();
    for (const [column, row] of [
      [x, y],
      [x + wide, y],
      [x + wide, y + high],
      [x, y + high],
    ] as const) {
      // Only whole block numbers are shifted, as the streets are, so parks follow their streets
      // while the corners of buildings inside a block stay at their fraction.
      const cx = shift(column, 0) * block;
      const cy = shift(row, 1) * block;
      path.lineTo(toX(cx + bendX(cy)), toY(cy + bendY(cx)));
    }
    path.closePath();
    return path;
  };

  const everyCell = (side: number, visit: (x: number, y: number) => void) => {
    for (let x = Math.floor((left - slack) / side); x * side < right + slack; x++) {
      for (let y = Math.floor((top - slack) / side); y * side < bottom + slack; y++) visit(x, y);
    }
  };

  const buildings = () => {
    if (block * scale < 60) return;
    context.fillStyle = palette.building;
    everyCell(block, (x, y) => {
      // Two or three columns in two rows, with about a fifth of the places left empty. With three
      // columns, part 4 stands in the second row at 0.16 + 0.24 = 0.4 of the block.
      const columns = 2 + Math.floor(chance(x, y, 1) * 2);
      for (let part = 0; part < columns * 2; part++) {
        if (chance(x, y, part + 10) < 0.2) continue;
        const column = x + 0.16 + ((part % columns) * 0.72) / columns;
        const row = y + (part < columns ? 0.17 : 0.55);
        context.fill(ground(column, row, 0.56 / columns, 0.2 + chance(x, y, part + 20) * 0.1));
      }
    });
  };

  const parks = () => {
    context.fillStyle = context.strokeStyle = palette.park;
    context.lineWidth = Math.min(8, block * scale * 0.2);
    for (const kind of [1, 2, 3, 4]) {
      // Parks measure one or two streets of the next smaller kind.
      const side = step ** (kind - 1);
      if (side * block * scale < 7) continue;
      everyCell(sideOf(kind), (x, y) => {
        if (chance(x, y, kind + 100) > 0.33) return;
        // The offset is 0 to 2 and the size at most 2, so a park ends within the four streets of
        // its cell and does not cross a bigger one.
        const column = x * step + Math.floor(chance(x, y, kind + 200) * 3);
        const row = y * step + Math.floor(chance(x, y, kind + 300) * 3);
        const wide = chance(x, y, kind + 400) < 0.4 ? 2 : 1;
        const path = ground(column * side, row * side, wide * side, side);
        context.fill(path);
        // Rounds the corners.
        context.stroke(path);
      });
    }
    const middle = projection.fromLatLngToPoint(forestPark);
    context.beginPath();
    context.arc(toX(middle.x), toY(middle.y), metresToUnits(forestPark.metres, forestPark.lat) * scale, 0, 7);
    context.fill();
  };

  const rivers = () => {
    // Rivers are 150 blocks apart and are left out when that is less than 40 pixels.
    if (riverEvery * scale < 40) return;
    const path = new Path2D();
    const reach = block * 20;
    for (let index = Math.floor((left - reach) / riverEvery); index * riverEvery < right + reach; index++) {
      downwards(path, (y) => (index - 0.09) * riverEvery + riverBend(y));
    }
    context.strokeStyle = palette.water;
    context.lineWidth = Math.max(block * 2.4 * scale, 1.5);
    context.stroke(path);
  };

  context.fillStyle = palette.land;
  context.fillRect(0, 0, width, height);
  context.lineJoin = 'round';
  buildings();
  // The smallest streets come before the parks, which cover them.
  if (smallest < kinds) drawStreets(smallest);
  parks();
  rivers();
  // The bigger streets cross parks and rivers.
  for (let kind = smallest + 1; kind < Math.min(kinds, smallest + 4); kind++) drawStreets(kind);
}
