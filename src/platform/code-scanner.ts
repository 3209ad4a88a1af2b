import { Injectable, NgZone, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../navigation/overlays';
import { CameraPreview } from './camera-preview';
import { Profile } from './profile';
import { codeIn } from './qr-code';

const BETWEEN_LOOKS = 150;
const LONGEST_SIDE = 960;

/** Reads QR codes from what the rear camera sees, behind the page. */
@Injectable({ providedIn: 'root' })
export class CodeScanner {
  private readonly preview = inject(CameraPreview);
  private readonly isEmulated = inject(Profile).kind === 'emulated';
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly zone = inject(NgZone);
  /** Another one with each start and stop. */
  private run = {};
  private hasCamera = true;
  private sheet?: Promise<string | undefined>;

  /** Resolves once the camera runs. Rejects if it cannot; a sandbox build then reads pictures of codes. */
  async start(): Promise<void> {
    this.stop();
    const { run } = this;
    this.hasCamera = true;
    try {
      await this.preview.start({ camera: 'rear', isReal: true });
    } catch (error) {
      if (!(SANDBOX && this.isEmulated) || run !== this.run) throw error;
      this.hasCamera = false;
    }
  }

  /**
   * The text of the next code, when the picture stands still; undefined if the user gives up. There is no answer once
   * the scanner has stopped or started anew.
   */
  async read(): Promise<string | undefined> {
    const { run } = this;
    const text = await (SANDBOX && !this.hasCamera ? this.readPicture() : this.readCamera(run));
    return run === this.run ? text : new Promise(() => undefined);
  }

  setLight(isOn: boolean): void {
    this.preview.setLight(isOn);
  }

  stop(): void {
    this.run = {};
    this.preview.stop();
  }

  private async readCamera(run: object): Promise<string | undefined> {
    this.preview.show();
    const text = await this.zone.runOutsideAngular(() => this.search(run));
    if (run === this.run) this.preview.pause();
    return text;
  }

  private async search(run: object): Promise<string | undefined> {
    while (run === this.run) {
      const picture = await this.preview.look().catch(() => undefined);
      const text = picture && codeIn(picture, LONGEST_SIDE);
      if (text) return text;
      await new Promise((resolve) => setTimeout(resolve, BETWEEN_LOOKS));
    }
    return undefined;
  }

  /** The user may leave the app to take the picture, and come back to the same sheet. */
  private async readPicture(): Promise<string | undefined> {
    const { CodePictureSheet } = await import('./emulated/code-picture-sheet.component');
    this.sheet ??= this.overlays
      .sheet<string>(CodePictureSheet, this.translate.instant('SCAN_QR_CODE'))
      .finally(() => (this.sheet = undefined));
    return this.sheet;
  }
}
