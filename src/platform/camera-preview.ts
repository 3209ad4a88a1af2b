import { Injectable } from '@angular/core';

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
  /** Resolves once it runs. */
  start!: (options: PreviewOptions) => Promise<void>;
  show!: () => void;
  /** Base64 data of a JPEG. Quality from 1 to 100. */
  takePicture!: (options: { width: number; height: number; quality: number }) => Promise<string>;
  stop!: () => void;
}
