import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { capitalize, supplant } from '../../../base/texts';
import { Overlays } from '../../../navigation/overlays';
import { type ShareContent, ShareSheet } from '../../../platform/share-sheet';
import { settings } from '../../../settings/settings';

type ShareCallback = (status: 'OK' | 'ERROR') => void;

/** What each app is given. */
const CHANNELS: Record<string, (message: string, subject: string, image: string, url: string) => ShareContent> = {
  facebook: (message, _subject, image, url) => ({ text: `${message}\n`, image, url }),
  twitter: (text, _subject, _image, url) => ({ text, url }),
  whatsapp: (message, _subject, _image, url) => ({ text: `${message}\n${url}` }),
  instagram: (message, _subject, image, url) => ({ text: `${message}\n${url}`, image }),
  sms: (_message, subject, _image, url) => ({ text: `${subject}\n${url}` }),
};

/** The only way out to the phone's sharing. One share runs at a time; others are dropped meanwhile. */
@Injectable({ providedIn: 'root' })
export class ShareService {
  isSharing = false;

  private readonly shareSheet = inject(ShareSheet);
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);

  share(message: string, subject: string, image: string, url: string, callback?: ShareCallback): void {
    void this.run(() => this.shareSheet.open({ text: `${message}\n`, subject, image, url }), callback);
  }

  /** Shares through one app, or through the one that the user chooses if it is "more". */
  canShareVia(app: string, message: string, subject: string, image: string, url: string): void {
    if (this.isSharing) return;
    if (app === 'more') this.share(message, subject, '', url);
    else if (this.shareSheet.canShareVia(app)) this.shareVia(app, message, subject, image, url);
    else this.showMissing(app);
  }

  /** Shows others the way to the app, with a sentence of the dictionary. */
  shareWebSite(key: string): void {
    this.share(this.translate.instant(key), '', '', settings.webSiteUrl);
  }

  shareVia(app: string, message: string, subject: string, image: string, url: string, callback?: ShareCallback): void {
    const content = CHANNELS[app]?.(message, subject, image, url);
    if (content) void this.run(() => this.shareSheet.shareVia(app, content), callback);
  }

  /** A second tap on a share control comes soon after the first. */
  resetFlag(): void {
    setTimeout(() => (this.isSharing = false), 300);
  }

  private async run(share: () => Promise<void>, callback?: ShareCallback): Promise<void> {
    if (this.isSharing) return;
    this.isSharing = true;
    const status = await share().then(
      () => 'OK' as const,
      (error) => {
        console.log('Nothing shared', error);
        return 'ERROR' as const;
      },
    );
    this.resetFlag();
    callback?.(status);
  }

  private showMissing(app: string): void {
    const message = this.translate.instant('CANNOT_SHARE_VIA_APPLICATION_MESSAGE');
    void this.overlays.toast({
      message: supplant(message, { name: capitalize(app) }),
      duration: 3000,
      position: 'bottom',
      buttons: [{ text: this.translate.instant('CLOSE'), role: 'cancel' }],
    });
  }
}
