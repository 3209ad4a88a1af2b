const WIDTH = 1280;
const HEIGHT = 960;

/** Stands in for the camera of a computer that has none: a face in front of it, an identity card behind. */
export async function drawnCamera(side: 'front' | 'rear'): Promise<MediaStream> {
  const portrait = new Image();
  portrait.src = 'assets/pictures/person-amna.webp';
  await portrait.decode();

  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
  const context = canvas.getContext('2d')!;
  const box = (color: string, x: number, y: number, width: number, height: number) => {
    context.fillStyle = color;
    context.fillRect(x, y, width, height);
  };
  const draw = () => {
    box('#8d7f70', 0, 0, WIDTH, HEIGHT);
    if (side === 'front') {
      context.drawImage(portrait, (WIDTH - 700) / 2, (HEIGHT - 700) / 2, 700, 700);
      return;
    }
    box('#fdf8f0', 240, 250, 800, 460);
    context.drawImage(portrait, 280, 350, 250, 250);
    [520, 380, 440, 300].forEach((length, row) => box('#5b5148', 570, 370 + row * 62, length * 0.8, 22));
  };

  // A stream has a new picture only when its canvas was drawn on.
  const stream = canvas.captureStream();
  const [track] = stream.getVideoTracks();
  const frames = setInterval(() => (track.readyState === 'live' ? draw() : clearInterval(frames)), 200);
  draw();
  return stream;
}
