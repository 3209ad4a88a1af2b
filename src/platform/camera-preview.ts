import { DOCUMENT, Injectable, inject } from '@angular/core';
import { base64Of } from './base64';
import { type JpegOptions, toJpeg } from './jpeg';
import { Permissions } from './permissions';
import { Profile } from './profile';

interface PreviewOptions {
  camera: 'front' | 'rear';
  /** How far it reaches down from the top, in pixels; the whole screen if left out. */
  height?: number;
  /** Rejects on a computer without a camera, instead of drawing what a sandbox build shows there. */
  isReal?: boolean;
}

/** What the camera sees, behind the pages: they must be transparent there. */
@Injectable({ providedIn: 'root' })
export class CameraPreview {
  private readonly document = inject(DOCUMENT);
  private readonly isEmulated = inject(Profile).kind === 'emulated';
  private readonly permissions = inject(Permissions);
  private video?: HTMLVideoElement;

  /** Resolves once it runs. */
  async start({ camera, height, isReal }: PreviewOptions): Promise<void> {
    this.stop();
    const video = Object.assign(this.document.createElement('video'), { muted: true, playsInline: true });
    const place = `position: fixed; z-index: -1; inset: 0 0 auto; width: 100%; height: ${height ? `${height}px` : '100%'}`;
    // People know themselves from the mirror.
    video.style.cssText = `${place}; object-fit: cover; transform: scaleX(${camera === 'front' ? -1 : 1})`;
    this.video = video;

    const stream = await this.open(camera, isReal);
    video.srcObject = stream;
    if (this.video !== video) {
      release(video);
      throw new Error('Stopped before it ran');
    }
    this.document.body.prepend(video);
    await video.play();
  }

  /** Goes on after a pause, or after the app was in the background. */
  show(): void {
    this.video?.play().catch(() => undefined);
  }

  /** Stands still. */
  pause(): void {
    this.video?.pause();
  }

  /** Does nothing where the camera has no lamp. */
  setLight(isOn: boolean): void {
    const [camera] = (this.video?.srcObject as MediaStream | null)?.getVideoTracks() ?? [];
    const lamp: MediaTrackConstraintSet & { torch: boolean } = { torch: isOn };
    camera?.applyConstraints({ advanced: [lamp] }).catch(() => undefined);
  }

  /** The next picture. None comes during a pause, nor once it is stopped. */
  async look(): Promise<ImageBitmap> {
    const { video } = this;
    if (!video) throw new Error('The camera is off');
    await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
    return createImageBitmap(video);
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

  private async open(camera: PreviewOptions['camera'], isReal?: boolean): Promise<MediaStream> {
    const facingMode = camera === 'front' ? 'user' : 'environment';
    const stream = () => navigator.mediaDevices.getUserMedia({ video: { facingMode, width: 1280, height: 960 } });
    if (SANDBOX && this.isEmulated) {
      if ((await this.permissions.request('camera')) !== 'authorized') throw new Error('The camera is not allowed');
      if (!isReal) return stream().catch(async () => (await import('./emulated/drawn-camera')).drawnCamera(camera));
    }
    return stream();
  }
}

function release(video: HTMLVideoElement): void {
  (video.srcObject as MediaStream | null)?.getTracks().forEach((track) => track.stop());
  video.remove();
}
