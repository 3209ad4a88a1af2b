import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../navigation/overlays';
import { Profile } from './profile';

export interface ShareContent {
  text: string;
  subject?: string;
  /** Address of a picture. */
  image?: string;
  url?: string;
}

/** Milliseconds until a share goes out without its picture. */
const LONGEST_WAIT = 4000;

const encode = encodeURIComponent;

/** Addresses that open an app with something to send, on phones as in browsers. */
export const SHARE_APPS: Record<string, (content: ShareContent) => string> = {
  whatsapp: ({ text, url = '' }) => `https://wa.me/?text=${encode(text + url)}`,
  sms: ({ text, url = '' }) => `sms:?&body=${encode(text + url)}`,
  facebook: ({ url = '' }) => `https://www.facebook.com/sharer/sharer.php?u=${encode(url)}`,
  twitter: ({ text, url = '' }) => `https://x.com/intent/post?text=${encode(text)}&url=${encode(url)}`,
};

/** The phone's way to hand something on to another app. */
@Injectable({ providedIn: 'root' })
export class ShareSheet {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly kind = inject(Profile).kind;

  /** Rejects if nothing was shared. */
  async open(content: ShareContent): Promise<void> {
    const { subject: title, text, image } = content;
    const url = content.url || undefined; // phones refuse an empty one, and browsers take it for the app's own address
    if (this.kind === 'device') {
      const { Share } = await import('@capacitor/share');
      const file = image && (await copyToDevice(image));
      await Share.share({ title, text, url, files: file ? [file] : undefined });
    } else if (this.kind === 'web' && 'share' in navigator) {
      await navigator.share({ title, text, url });
    } else {
      const { ShareOptions } = await import('./share-options.component');
      const shared = await this.overlays.sheet(ShareOptions, this.translate.instant('SHARE'), { content });
      if (!shared) throw new Error('Share canceled');
    }
  }

  canShareVia(app: string): boolean {
    return Object.hasOwn(SHARE_APPS, app);
  }

  async shareVia(app: string, content: ShareContent): Promise<void> {
    window.open(SHARE_APPS[app](content), '_blank', 'noopener');
  }
}

/** Phones share only pictures that they hold themselves. undefined if it does not come in time. */
async function copyToDevice(image: string): Promise<string | undefined> {
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const file = { path: 'shared.jpg', directory: Directory.Cache };
  const copy = Filesystem.downloadFile({ url: image, ...file }).then(() => Filesystem.getUri(file));
  const tooLate = new Promise<undefined>((resolve) => setTimeout(resolve, LONGEST_WAIT));
  return Promise.race([copy.then(({ uri }) => uri).catch(() => undefined), tooLate]);
}
