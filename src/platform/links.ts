import { Injectable } from '@angular/core';

/** What is known of the link that opened the app. */
export interface LinkData {
  /** A campaign's link. */
  '+clicked_branch_link': boolean;
  '~campaign'?: string;
  offerKey?: string;
  businessKey?: string;
  customerKey?: string;
  source?: string;
  /** Any other link. */
  '+non_branch_link'?: string;
}

const NO_LINK: LinkData = { '+clicked_branch_link': false };

/** Links that open the app. Each is handed out once. */
@Injectable({ providedIn: 'root' })
export class Links {
  private next?: Promise<LinkData>;

  /** The link that the app was opened with since the last call. */
  take(): Promise<LinkData> {
    this.next ??= SANDBOX ? linkInAddress() : this.launchLink();
    const link = this.next;
    this.next = Promise.resolve(NO_LINK);
    return link;
  }

  private async launchLink(): Promise<LinkData> {
    const { App } = await import('@capacitor/app');
    await App.addListener('appUrlOpen', ({ url }) => (this.next = Promise.resolve(plainLink(url))));
    const launch = await App.getLaunchUrl();
    return launch ? plainLink(launch.url) : NO_LINK;
  }
}

async function linkInAddress(): Promise<LinkData> {
  const id = new URLSearchParams(location.search).get('link');
  if (!id) return NO_LINK;
  const reply = await fetch(`/links/${encodeURIComponent(id)}`);
  return reply.ok ? reply.json() : NO_LINK;
}

function plainLink(url: string): LinkData {
  return { '+clicked_branch_link': false, '+non_branch_link': url };
}
