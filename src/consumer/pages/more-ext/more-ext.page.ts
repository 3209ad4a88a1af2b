/*
 * Shows one of two lists of links, depending on moreType, and opens what is tapped: a page on the
 * stack, a web page or the share dialog. The version number is fetched in the background and
 * filled in when it comes.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { PageTransitions } from '../../../navigation/page-transitions';
import { Profile } from '../../../platform/profile';
import { settings } from '../../../settings/settings';
import { PageHead } from '../../components/page-head/page-head.component';
import { DeviceInfo } from '../../services/device/device-info';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { ShareService } from '../../services/dialogs/share.service';
import { WebPages } from '../../services/dialogs/web-pages';

/** What lies behind "Payments" and "About" of the More tab. */
@Component({
  selector: 'page-more-ext',
  imports: [IonContent, IonIcon, PageHead, TranslatePipe],
  templateUrl: './more-ext.page.html',
  styles: `
    .version {
      margin-block-start: var(--space-6);
      text-align: center;
    }
  `,
})
export class MoreExtPage implements OnInit {
  /**
   * MorePage passes this when it pushes the page; without it the payment list is meant.
   */
  moreType: 'payment' | 'about' = 'payment';

  protected buildVersion = '';
  /**
   * The path brings its own slash, so webSiteUrl has to end without one. The same goes for the
   * line below.
   */
  protected readonly termsUrl = `${settings.webSiteUrl}/terms.html?p=termsconditions`;
  protected readonly privacyUrl = `${settings.webSiteUrl}/terms.html?p=privacy`;
  protected readonly close = closePage();

  private readonly stack = inject(NavStack);
  private readonly transitions = inject(PageTransitions);
  private readonly webPages = inject(WebPages);
  private readonly srvShare = inject(ShareService);
  private readonly device = inject(DeviceInfo);
  private readonly profile = inject(Profile);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    this.ga.trackView('MoreExtPage');
    // Not awaited, so the page does not wait for the version.
    void this.getBuildVersion();
  }

  protected openPage(page: 'BillingHistoryPage' | 'ContactSupportPage' | 'CreditCardsPage'): void {
    // Chosen before the push, so that it is in place when the navigation starts. Other platforms
    // keep their usual transition.
    if (this.profile.isIos) this.transitions.use('ios-transition');
    void this.stack.push(page);
  }

  protected openSite(url: string): void {
    this.webPages.openSafari(url);
  }

  protected shareApp(): void {
    this.srvShare.shareWebSite('THIS_APP_LETS_YOU_MAKE_MONEY_SHARE_TEXT');
  }

  private async getBuildVersion(): Promise<void> {
    // In a mobile browser the app info is not asked for, and buildVersion stays empty.
    if (this.profile.isMobileWeb) return;
    this.buildVersion = (await this.device.getAppInfo()).versionCode;
  }
}
