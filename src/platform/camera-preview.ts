import { DOCUMENT, Injectable, inject } from '@angular/core';
import { base64Of } from './base64';
import { type JpegOptions, toJpeg } from './jpeg';
import { Permissions } from './permissions';
import { Profile } from './profile';

export interface PreviewOptions {
  camera: 'front' | 'rear';
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What the camera sees, behind the pages: they must be transparent there. */
@Injectable({ providedIn: 'root' })
export class CameraPreview {
  private readonly document = inject(DOCUMENT);
  private readonly isEmulated = inject(Profile).kind === 'emulated';
  private readonly permissions = inject(Permissions);
  private video?: HTMLVideoElement;

  /** Resolves once it runs. */
  async start({ camera, x, y, width, height }: PreviewOptions): Promise<void> {
    this.stop();
    const video = Object.assign(this.document.createElement('video'), { muted: true, playsInline: true });
    const place = `position: fixed; z-index: -1; inset: ${y}px auto auto ${x}px; width: ${width}px; height: ${height}px`;
    // People know themselves from the mirror.
    video.style.cssText = `${place}; object-fit: cover; transform: scaleX(${camera === 'front' ? -1 : 1})`;
    this.video = video;

    const stream = await this.open(camera);
    video.srcObject = stream;
    if (this.video !== video) {
      release(video);
      throw new Error('Stopped before it ran');
    }
    this.document.body.prepend(video);
    await video.play();
  }

  /** Goes on after the app was in the background. */
  show(): void {
    this.video?.play().catch(() => undefined);
  }

  /** Base64 data of a JPEG. */
  async takePicture(options: JpegOptions): Promise<string> {
    if (!this.video) throw new Error('The camera is off');
    return base64Of(await toJpeg(this.video, options));
  }

  stop(): void {
    if (this.video) release(this.video);
    this.video = undefined;
  }

  private async open(camera: PreviewOptions['camera']): Promise<MediaStream> {
    const facingMode = camera === 'front' ? 'user' : 'environment';
    const stream = () => navigator.mediaDevices.getUserMedia({ video: { facingMode, width: 1280, height: 960 } });
    if (SANDBOX && this.isEmulated) {
      if ((await this.permissions.request('camera')) !== 'authorized') throw new Error('The camera is not allowed');
      return stream().catch(async () => (await import('./emulated/drawn-camera')).drawnCamera(camera));
    }
    return stream();
  }
}

function release(video: HTMLVideoElement): void {
  (video.srcObject as MediaStream | null)?.getTracks().forEach((track) => track.stop());
  video.remove();
}
