import {
  Component,
  ElementRef,
  Injector,
  type OnInit,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChildren,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonNav } from '@ionic/angular/ion-nav';
import { TranslatePipe } from '@ngx-translate/core';
import { NavStack, type PageHook } from './nav-stack';
import { type PageToOpen, takeSoughtPage } from './pages';

export type Tab = PageToOpen & {
  /** Key of the text on the tab's button. */
  label: string;
  icon: string;
};

const HOOKS: PageHook[] = ['ionViewWillEnter', 'ionViewDidEnter', 'ionViewWillLeave', 'ionViewDidLeave'];

/**
 * Tabs that each keep a stack of pages of their own, created when the tab is first opened. A place in the list without
 * a tab takes what stands inside this element, except what is marked to stand above the bar. Pages above the first one
 * of a tab lie over the bar.
 */
@Component({
  selector: 'app-tab-frame',
  imports: [IonIcon, IonNav, NavStack, TranslatePipe],
  template: `
    <div class="stacks">
      @for (tab of opened(); track tab) {
        <ion-nav navStack [firstPage]="tab" [class.off]="tab !== current()" (ionNavDidChange)="pageCame(tab)" />
      }
    </div>
    <div class="above-bar" [class.off]="barHidden()" [inert]="isCovered()"><ng-content select="[aboveBar]" /></div>
    <nav class="tab-bar" [class.off]="barHidden()" [inert]="isCovered()">
      <div role="tablist">
        @for (tab of tabs(); track $index) {
          @if (tab && !hidden().includes($index)) {
            <button
              class="tab"
              role="tab"
              type="button"
              [style.order]="$index"
              [class.selected]="tab === current()"
              [attr.aria-selected]="tab === current()"
              (click)="select($index)"
            >
              <ion-icon aria-hidden="true" [name]="tab === current() ? tab.icon : tab.icon + '-outline'" />
              {{ tab.label | translate }}
              @if (badges()[$index]; as badge) {
                <span class="badge">{{ badge }}</span>
              }
            </button>
          }
        }
      </div>
      @if (tabs().includes(null)) {
        <div class="own" [style.order]="tabs().indexOf(null)"><ng-content /></div>
      }
    </nav>
  `,
  styles: `
    :host {
      flex: 1;
      min-block-size: 0;
      display: flex;
      flex-direction: column;
    }
    .stacks {
      position: relative;
      flex: 1;
    }
    .above-bar,
    .tab-bar {
      z-index: 1;
    }
    .above-bar {
      position: relative;
    }
    .off {
      display: none;
    }
    /* To the eye what is no tab stands among the tabs. */
    [role='tablist'] {
      display: contents;
    }
    .own {
      display: grid;
    }
  `,
})
export class TabFrame implements OnInit {
  readonly tabs = input.required<readonly (Tab | null)[]>();
  readonly firstIndex = input(0);
  /** Texts in the red mark of a tab, by the tab's index. */
  readonly badges = input<Record<number, string>>({});
  /** Tabs that are not offered now, by index. */
  readonly hidden = input<readonly number[]>([]);
  readonly barHidden = input(false);
  readonly tabChange = output<number>();

  private readonly first = computed(() => this.tabs()[this.firstIndex()]!);
  protected readonly current = linkedSignal(() => this.first());
  protected readonly opened = linkedSignal(() => [this.first()]);
  protected readonly currentStack = computed(() => this.stackOf(this.current()));

  protected readonly isCovered = computed(() => !!this.currentStack()?.isDeep());

  private readonly stacks = viewChildren(NavStack); // in the order of opened()
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  ngOnInit() {
    // When the page around the tabs is covered or comes back, the page in the current tab is told too.
    // Not at the very first enter: its own ion-nav tells it then.
    const page = this.element.closest('.ion-page')!;
    const passOn = (hook: PageHook) => page.addEventListener(hook, () => this.currentStack()?.callHook(hook));
    page.addEventListener('ionViewDidEnter', () => HOOKS.forEach(passOn), { once: true });
    this.goOn();
  }

  /** Opens a tab; the current one goes back to its first page. */
  async select(index: number): Promise<void> {
    const tab = this.tabs()[index];
    if (!tab) return;
    const leaving = this.currentStack();
    const entering = this.stackOf(tab); // none yet if the tab is opened for the first time
    void entering?.openFirst();
    if (tab === this.current()) {
      await leaving?.popToRoot();
      return;
    }

    leaving?.callHook('ionViewWillLeave');
    entering?.callHook('ionViewWillEnter');
    if (!entering) this.opened.update((tabs) => [...tabs, tab]);
    this.current.set(tab);
    this.tabChange.emit(index);

    const shown = () => {
      entering?.callHook('ionViewDidEnter');
      leaving?.callHook('ionViewDidLeave');
    };
    afterNextRender(shown, { injector: this.injector });
  }

  /** A page that came too late, when its tab had been left, is told that nobody sees it. */
  protected pageCame(tab: Tab): void {
    if (tab === this.current()) return;
    const stack = this.stackOf(tab);
    stack?.callHook('ionViewWillLeave');
    stack?.callHook('ionViewDidLeave');
  }

  /** The user has tapped this tab before the app started anew for it. */
  private goOn(): void {
    const sought = takeSoughtPage();
    const index = this.tabs().findIndex((tab) => tab && tab.page === sought);
    if (index >= 0) setTimeout(() => void this.select(index));
  }

  private stackOf(tab: Tab): NavStack | undefined {
    return this.stacks()[this.opened().indexOf(tab)];
  }
}
