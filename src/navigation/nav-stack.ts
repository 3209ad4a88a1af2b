import { Directive, ElementRef, type OnInit, inject, input, signal } from '@angular/core';
import { type PageTransition, PageTransitions } from './page-transitions';
import { type PageName, type PageParams, loadPage } from './pages';

export type PageHook = 'ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave';

/** The pages of one ion-nav. A page that injects NavStack gets the stack it is in. */
@Directive({ selector: 'ion-nav[navStack]', host: { '(ionNavDidChange)': 'measure()' } })
export class NavStack implements OnInit {
  readonly rootPage = input<PageName>();
  readonly rootParams = input<PageParams>();

  /** Whether a page lies above the first one. */
  readonly isDeep = signal(false);

  private readonly nav = inject<ElementRef<HTMLIonNavElement>>(ElementRef).nativeElement;
  private readonly transitions = inject(PageTransitions);
  private readonly coming = new Set<PageName>();
  private lastStep: Promise<unknown> = Promise.resolve();

  async ngOnInit() {
    const page = this.rootPage();
    if (page) await this.setRoot(page, this.rootParams());
  }

  /**
   * The page comes and goes as pages do at the moment, unless it has a way of its own. While it is still coming, it
   * does not open again: a double tap means one page.
   */
  async push(name: PageName, params: PageParams = {}, transition?: PageTransition): Promise<boolean> {
    if (this.coming.has(name)) return false;
    this.coming.add(name);
    const opened = this.inOrder(async () => {
      const page = await loadPage(name, params);
      this.isDeep.set((await this.nav.getLength()) > 0); // at once, not only when the page has slid in
      return this.nav.push(page.component, page.params, { animationBuilder: this.transitions.animation(transition) });
    });
    return opened.finally(() => this.coming.delete(name));
  }

  /** Replaces all pages by this one. */
  setRoot(name: PageName, params: PageParams = {}): Promise<boolean> {
    return this.inOrder(async () => {
      const options = {
        animated: true,
        direction: 'forward',
        animationBuilder: this.transitions.animation(),
      } as const;
      const page = await loadPage(name, params);
      return this.nav.setRoot(page.component, page.params, options);
    });
  }

  pop(): Promise<boolean> {
    return this.inOrder(() => this.nav.pop());
  }

  /** Whether this page lies on top. */
  async isOnTop(name: PageName): Promise<boolean> {
    const [top, { component }] = await Promise.all([this.nav.getActive(), loadPage(name)]);
    return top?.component === component;
  }

  canGoBack(): Promise<boolean> {
    return this.nav.canGoBack();
  }

  popToRoot(): Promise<boolean> {
    return this.inOrder(() => this.nav.popToRoot());
  }

  /** Removes the nearest page of this name beneath the top one; false if there is none. */
  removeBeneath(name: PageName): Promise<boolean> {
    return this.inOrder(async () => {
      const { component } = await loadPage(name);
      for (let index = (await this.nav.getLength()) - 2; index >= 0; index--) {
        if ((await this.nav.getByIndex(index))?.component === component) return this.nav.removeIndex(index);
      }
      return false;
    });
  }

  /** Calls a hook of the top page, for what ion-nav does not see: a switch of tabs. */
  callHook(hook: PageHook): void {
    this.nav.lastElementChild?.dispatchEvent(new CustomEvent(hook));
  }

  protected async measure(): Promise<void> {
    this.isDeep.set((await this.nav.getLength()) > 1);
  }

  /** Page code may arrive in another order than it was asked for, so each step waits for the one before. */
  private async inOrder<T>(step: () => Promise<T>): Promise<T> {
    const result = this.lastStep.then(step);
    this.lastStep = result.catch(() => undefined);
    // That catch marks result as handled. The promise of this async function is another, so its errors are reported.
    return result;
  }
}
