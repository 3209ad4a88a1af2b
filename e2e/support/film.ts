import { existsSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { create } from 'qrcode';

const WIDTH = 640;
const HEIGHT = 480;
const MODULE = 8;

/** What the browser's camera sees, if it was launched with CAMERA. */
const film = join(tmpdir(), `kitchnest-film-${process.pid}.y4m`);
process.on('exit', () => rmSync(film, { force: true }));

export const CAMERA = [
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
  `--use-file-for-fake-video-capture=${film}`,
];

/** Holds a QR code before the camera, also while it runs. */
export function holdUp(text: string): void {
  const { modules } = create(text, { errorCorrectionLevel: 'H' });
  const light = Buffer.alloc(WIDTH * HEIGHT, 200);
  const left = (WIDTH - modules.size * MODULE) / 2;
  const top = (HEIGHT - modules.size * MODULE) / 2;
  for (let y = 0; y < modules.size * MODULE; y++) {
    for (let x = 0; x < modules.size * MODULE; x++) {
      if (modules.get(Math.floor(y / MODULE), Math.floor(x / MODULE))) light[(top + y) * WIDTH + left + x] = 30;
    }
  }
  const colour = Buffer.alloc((WIDTH * HEIGHT) / 2, 128);
  const head = `YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\nFRAME\n`;
  // Always as long as before: a camera that finds the film cut short stands still from then on.
  const flag = existsSync(film) ? 'r+' : 'w';
  writeFileSync(film, Buffer.concat([Buffer.from(head), light, colour]), { flag });
}
