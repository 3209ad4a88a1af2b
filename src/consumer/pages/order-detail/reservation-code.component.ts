/*
 * Draws its text as a QR code and shows it as an image. An effect draws again whenever the text
 * changes; until the first drawing is done, the fixed square stays empty, so nothing around it
 * moves.
 */
import { Component, effect, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toString as drawCode } from 'qrcode';

/** The QR code that the host scans. */
@Component({
  selector: 'reservation-code',
  imports: [TranslatePipe],
  template: `
    @if (image()) {
      <img width="120" height="120" [alt]="'QR_CODE' | translate" [src]="image()" />
    }
  `,
  styles: `
    :host {
      display: block;
      inline-size: 120px;
      block-size: 120px;
    }
  `,
})
export class ReservationCodeComponent {
  readonly text = input.required<string>();

  protected readonly image = signal('');

  constructor() {
    effect(() => void this.draw(this.text()));
  }

  private async draw(text: string): Promise<void> {
    const color = { dark: '#292c2f', light: '#ffffff' };
    const drawing = await drawCode(text, { type: 'svg', errorCorrectionLevel: 'H', margin: 0, color });
    // Encoding is needed because the '#' of the colours would otherwise cut the URL short.
    this.image.set(`data:image/svg+xml,${encodeURIComponent(drawing)}`);
  }
}
