import { Injectable, inject } from '@angular/core';
import { BrowserWindow } from '../../../platform/browser-window';
import { Profile } from '../../../platform/profile';
import { settings } from '../../../settings/settings';

@Injectable({ providedIn: 'root' })
export class WebPages {
  private readonly safari = inject(BrowserWindow);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** Shows a page of the web without leaving the app; the app's own web site without an address. */
  openSafari(url = settings.webSiteUrl): void {
    if (this.isMobileWeb) return;
    this.safari.open(checkURL(url)).catch((failure) => console.error('The page did not open', failure));
  }

  /** Uncalled: the front page of the app's own web site. */
  openTermsAndConditions(): void {
    this.openSafari();
  }
}

/** A link that somebody typed may lack the scheme. */
export function checkURL(link: string): string {
  return link.includes('http') ? link : `http://${link}`;
}
