/*
 * Loads the categories when the page is created, shows them by tab and search, and passes the
 * chosen one on to the tabs page. The list stands in a CategoryBrowser, empty at first and
 * replaced once a good reply is there. Tab changes and searches both go through selectTab, so both
 * scroll back to the top.
 */
import { Component, type OnInit, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { AppLogo } from '../../consumer/components/app-logo/app-logo.component';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import { SearchBar } from '../../consumer/components/search-bar/search-bar.component';
import type { ICategory } from '../../consumer/interfaces/category';
import { answerTo } from '../../consumer/services/backend/backend-client';
import { Constants } from '../../consumer/services/backend/constants';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { UserService } from '../../consumer/services/state/user.service';
import { NavStack } from '../../navigation/nav-stack';
import { type BrowserTab, CategoryBrowser } from './category-browser';

/** Uncalled: starts browsing the dishes from a category of food. */
@Component({
  selector: 'page-user-catergory-selection',
  imports: [AppLogo, IonContent, IonIcon, PhotoDirective, SearchBar, TranslatePipe],
  templateUrl: './user-catergory-selection.page.html',
  styleUrl: './user-catergory-selection.page.scss',
})
export class UserCatergorySelectionPage implements OnInit {
  protected readonly tabs: BrowserTab[] = ['POPULAR', 'ALL'];
  protected tab: BrowserTab = 'POPULAR';
  protected browser = new CategoryBrowser([]);
  protected selected?: ICategory;
  protected isLoading = true;
  protected isSearchOpen = false;
  protected query = '';

  private readonly content = viewChild.required(IonContent);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly stack = inject(NavStack);

  async ngOnInit(): Promise<void> {
    const reply = await answerTo(this.srvGW.subscribeCategories());
    this.isLoading = false;
    // A failed or empty reply keeps the empty browser. The loading flag is cleared before this, so
    // that the page stops waiting in that case, too.
    if (reply?.status !== 'ok' || !reply.data?.length) return;
    this.browser = new CategoryBrowser(reply.data);
    this.selectTab('POPULAR');
  }

  ionViewWillEnter(): void {
    const user = this.srvUser.get();
    user.config.isCategoriesShowed = true;
    this.srvUser.save();
  }

  ionViewWillLeave(): void {
    // Ionic keeps a page alive beneath the one pushed over it, so the mark set by openFeed would
    // still be there on return.
    this.selected = undefined;
  }

  protected selectTab(tab: BrowserTab): void {
    this.tab = tab;
    this.browser.select(tab);
    // A required view query throws until the view exists. ngOnInit gets here only after awaiting
    // the reply.
    void this.content().scrollToTop(500);
  }

  protected search(): void {
    // Comes first because it selects the tab without a search; the narrowed selection below must
    // follow or it would be undone.
    this.selectTab(this.tab);
    this.browser.select(this.tab, this.query);
  }

  /** The home tab takes the category from where it is left here. */
  protected openFeed(category: ICategory): void {
    this.selected = category;
    Constants.setTabsParams({ cat: [category], canGoBack: true });
    void this.stack.push('TabsPage');
  }
}
