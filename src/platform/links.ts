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
  private read = SANDBOX ? linkInAddress : () => this.launchLink();

  /** The link that opened the app since the last call. One that could not be read is there for the next call. */
  async take(): Promise<LinkData> {
    const link = await this.read();
    this.read = async () => NO_LINK;
    return link;
  }

  private async launchLink(): Promise<LinkData> {
    const { App } = await import('@capacitor/app');
    await App.addListener('appUrlOpen', ({ url }) => (this.read = async () => plainLink(url)));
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
