import { Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';

export interface IBannerOptions {
  /** What the banner is about; it looks the same whatever this says. */
  type?: string;
  msg?: string;
  title?: string;
  /** A picture of who or what it is about. */
  url?: string;
  /** Milliseconds until it closes by itself; 0: never. */
  duration?: number;
  autoClose?: boolean;
  /** The id of what a tap on it opens: whoever sees that needs it no more. */
  about?: string;
}

export interface IBanner extends IBannerOptions {
  id: number;
  onTap?: () => void;
}

/** The banners at the top of the screen, the newest drawn over the older ones. */
@Injectable({ providedIn: 'root' })
export class NotificationControllerService {
  readonly banners = signal<readonly IBanner[]>([]);
  /** Each banner slides out. */
  readonly $clear = new Subject<void>();

  private lastId = 0;

  /** `onTap` runs when the user taps the banner, not when it closes by itself. */
  show(options: IBannerOptions, onTap?: () => void): void {
    const banner = { ...options, id: ++this.lastId, onTap };
    this.banners.update((banners) => [...banners, banner]);
  }

  remove(banner: IBanner): void {
    this.banners.update((banners) => banners.filter(({ id }) => id !== banner.id));
  }

  removeAbout(id: string): void {
    this.banners.update((banners) => banners.filter(({ about }) => about !== id));
  }

  /** Uncalled: */
  clearNotifications(): void {
    this.$clear.next();
  }
}
