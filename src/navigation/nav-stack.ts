import { DestroyRef, Directive, ElementRef, type OnInit, inject, input, signal } from '@angular/core';
import { stepBackIn } from './on-back-key';
import { Openings } from './openings';
import { PageFocus } from './page-focus';
import { type PageTransition, PageTransitions } from './page-transitions';
import { type PageName, type PageParams, type PageToOpen, type ParamsOf, loadPage } from './pages';

export type PageHook = 'ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave';

type View = NonNullable<Awaited<ReturnType<HTMLIonNavElement['getActive']>>>;

const stacks = new WeakMap<Element, NavStack>();

/** The outermost stack that is shown within an element. */
export function stackIn(container: Element): NavStack | undefined {
  const nav = [...container.querySelectorAll('ion-nav')].find((element) => element.offsetParent);
  return nav && stacks.get(nav);
}

/** The pages of one ion-nav. A page that injects NavStack gets the stack it is in. */
@Directive({
  selector: 'ion-nav[navStack]',
  hostDirectives: [PageFocus],
  host: { '(ionNavDidChange)': 'measure()' },
})
export class NavStack implements OnInit {
  readonly firstPage = input<PageToOpen>();

  /** Whether a page lies above the first one. */
  readonly isDeep = signal(false);

  private readonly nav = inject<ElementRef<HTMLIonNavElement>>(ElementRef).nativeElement;
  private readonly transitions = inject(PageTransitions);
  private readonly destroyRef = inject(DestroyRef);
  private readonly pushes = new Openings();
  private lastStep: Promise<unknown> = Promise.resolve();

  constructor() {
    stacks.set(this.nav, this);
  }

  async ngOnInit() {
    await this.openFirst();
  }

  /** Opens the first page, unless it is there: its code may not have arrived before. */
  openFirst(): Promise<boolean> {
    return this.inOrder(async () => {
      const first = this.firstPage();
      return !!first && !(await this.nav.getLength()) && this.replaceAll(first.page, first.params);
    });
  }

  /** The page comes and goes as pages do at the moment, unless it has a way of its own. */
  async push<Name extends PageName>(
    name: Name,
    params?: ParamsOf<Name>,
    transition?: PageTransition,
  ): Promise<boolean> {
    const step = async () => {
      const page = await loadPage(name, params);
      if (this.destroyRef.destroyed) return false;
      this.isDeep.set((await this.nav.getLength()) > 0); // at once, not only when the page has slid in
      // Nothing in our pages needs the frame that ion-nav would wait for each of their parts.
      const options = { animationBuilder: this.transitions.animation(transition), deepWait: false };
      return this.nav.push(page.component, page.params, options);
    };
    return (await this.pushes.once(name, () => this.inOrder(step))) ?? false;
  }

  /** Replaces all pages by this one. */
  setRoot<Name extends PageName>(name: Name, params?: ParamsOf<Name>): Promise<boolean> {
    return this.inOrder(() => this.replaceAll(name, params));
  }

  pop(): Promise<boolean> {
    return this.inOrder(() => this.nav.pop());
  }

  /**
   * Goes back in the page that the user sees, which may lie in a stack within this one, or leaves it; false if there is
   * none before it.
   */
  goBack(): Promise<boolean> {
    return this.inOrder(async () => {
      const top = this.nav.lastElementChild;
      if (top && ((await stackIn(top)?.goBack()) || stepBackIn(top))) return true;
      return (await this.nav.canGoBack()) && this.nav.pop();
    });
  }

  /** Whether this page lies on top. */
  async isOnTop(name: PageName): Promise<boolean> {
    const [top, { component }] = await Promise.all([this.nav.getActive(), loadPage(name)]);
    return top?.component === component;
  }

  popToRoot(): Promise<boolean> {
    return this.inOrder(() => this.nav.popToRoot());
  }

  /** Removes this page, wherever it lies; false if it is the first one or has gone already. */
  remove(page: Element): Promise<boolean> {
    return this.inOrder(async () => {
      const index = await this.lastIndex((view) => view.element === page);
      return index > 0 && this.nav.removeIndex(index);
    });
  }

  /** Removes the nearest page of this name beneath the top one; false if there is none. */
  removeBeneath(name: PageName): Promise<boolean> {
    return this.inOrder(async () => {
      const [{ component }, top] = await Promise.all([loadPage(name), this.nav.getActive()]);
      const index = await this.lastIndex((view) => view !== top && view.component === component);
      return index >= 0 && this.nav.removeIndex(index);
    });
  }

  /** Calls a hook of the top page, for what ion-nav does not see: a switch of tabs. */
  callHook(hook: PageHook): void {
    this.nav.lastElementChild?.dispatchEvent(new CustomEvent(hook));
  }

  protected async measure(): Promise<void> {
    this.isDeep.set((await this.nav.getLength()) > 1);
  }

  private async replaceAll(name: PageName, params?: PageParams): Promise<boolean> {
    const options = { animated: true, direction: 'forward', animationBuilder: this.transitions.animation() } as const;
    const page = await loadPage(name, params);
    if (this.destroyRef.destroyed) return false;
    return this.nav.setRoot(page.component, page.params, options);
  }

  private async lastIndex(isWanted: (view: View) => boolean): Promise<number> {
    for (let index = (await this.nav.getLength()) - 1; index >= 0; index--) {
      const view = await this.nav.getByIndex(index);
      if (view && isWanted(view)) return index;
    }
    return -1;
  }

  /** Page code may arrive in another order than it was asked for, so each step waits for the one before. */
  private async inOrder<T>(step: () => Promise<T>): Promise<T> {
    const result = this.lastStep.then(step);
    this.lastStep = result.catch(() => undefined);
    // That catch marks result as handled. The promise of this async function is another, so its errors are reported.
    return result;
  }
}
