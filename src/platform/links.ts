import { Injectable, NgZone, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { settings } from '../settings/settings';
import { Profile } from './profile';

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
  /** A link has come since the start. What a campaign's link stands for is known a moment after it was opened. */
  readonly arrivals = new Subject<void>();

  private readonly zone = inject(NgZone);
  private readonly isPhone = inject(Profile).kind === 'device';
  private link?: LinkData;
  private lastClick?: string;
  private start?: Promise<void>;

  /** The link that opened the app since the last call. One that could not be read is there for the next call. */
  async take(): Promise<LinkData> {
    this.start ??= this.isPhone ? this.listen() : this.readAddress();
    await this.start.catch((error) => {
      this.start = undefined;
      throw error;
    });
    const link = this.link ?? NO_LINK;
    this.link = undefined;
    return link;
  }

  private async listen(): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.addListener('appUrlOpen', ({ url }) => this.opened(url));
    if (settings.branch.key) await this.listenForCampaigns();
    const launch = await App.getLaunchUrl();
    if (launch) this.opened(launch.url);
  }

  private async listenForCampaigns(): Promise<void> {
    const { BranchDeepLinks } = await import('capacitor-branch-deep-links');
    await BranchDeepLinks.addListener('init', async () => {
      // An iPhone's event lacks half of it.
      const { referringParams: link } = await BranchDeepLinks.getLatestReferringParams();
      // Each return to the app reports the last link again, and plain ones are known already.
      const click = `${link['~referring_link']} ${link['+click_timestamp']}`;
      if (!link['+clicked_branch_link'] || click === this.lastClick) return;
      this.lastClick = click;
      this.arrive(link);
    });
  }

  private opened(url: string): void {
    const isCampaign = settings.branch.linkHost && url.includes(`//${settings.branch.linkHost}/`);
    if (!isCampaign) this.arrive({ '+clicked_branch_link': false, '+non_branch_link': url });
  }

  private arrive(link: LinkData): void {
    this.link = link;
    this.zone.run(() => this.arrivals.next());
  }

  /** The sandbox's way to open the app by a link. */
  private async readAddress(): Promise<void> {
    const id = SANDBOX && new URLSearchParams(location.search).get('link');
    if (!id) return;
    const reply = await fetch(`/links/${encodeURIComponent(id)}`);
    if (reply.ok) this.link = await reply.json();
  }
}
