import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../navigation/close-page';
import { SHARE_APPS, type ShareContent } from './share-sheet';

const APPS = [
  { app: 'whatsapp', label: 'WhatsApp', icon: 'logo-whatsapp' },
  { app: 'sms', label: 'SMS', icon: 'chatbubble-ellipses-outline' },
  { app: 'facebook', label: 'Facebook', icon: 'logo-facebook' },
  { app: 'twitter', label: 'X', icon: 'logo-x' },
];

/** The share sheet where there is none: on the emulated phone and in browsers that cannot share. */
@Component({
  selector: 'app-share-options',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './share-options.component.html',
  styleUrl: './share-options.component.scss',
})
export class ShareOptions {
  content: ShareContent = { text: '' };

  protected readonly apps = APPS;
  protected readonly close = closePage<true>();

  protected address(app: string): string {
    return SHARE_APPS[app](this.content);
  }

  protected async copy(): Promise<void> {
    const text = this.content.text + (this.content.url ?? '');
    // Browsers inside other apps refuse it, and without a safe connection there is none.
    if (navigator.clipboard) await navigator.clipboard.writeText(text).catch(() => copyAsUser(text));
    else copyAsUser(text);
    await this.close(true);
  }
}

/** As if the user had copied this from the page. */
function copyAsUser(text: string): void {
  const exchange = (event: ClipboardEvent) => {
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
  };
  document.addEventListener('copy', exchange);
  document.execCommand('copy');
  document.removeEventListener('copy', exchange);
}
