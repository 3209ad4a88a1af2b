import {
  Component,
  ElementRef,
  Injector,
  type OnInit,
  afterNextRender,
  inject,
  input,
  linkedSignal,
  viewChildren,
} from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { TranslatePipe } from '@ngx-translate/core';
import { NavStack, type PageHook } from './nav-stack';
import type { PageName, PageParams } from './pages';

export interface Tab {
  name: string;
  /** Key of the text on the tab's button. */
  label: string;
  page: PageName;
  params?: PageParams;
}

const HOOKS: PageHook[] = ['ionViewWillEnter', 'ionViewDidEnter', 'ionViewWillLeave', 'ionViewDidLeave'];

/** Tabs that each keep a stack of pages of their own, created when the tab is first opened. */
@Component({
  selector: 'app-tab-frame',
  imports: [IonLabel, IonNav, IonTabBar, IonTabButton, NavStack, TranslatePipe],
  template: `
    <div class="stacks">
      @for (tab of opened(); track tab) {
        <ion-nav navStack [rootPage]="tab.page" [rootParams]="tab.params" [class.off]="tab !== current()" />
      }
    </div>
    <ion-tab-bar [selectedTab]="current().name">
      @for (tab of tabs(); track tab) {
        <ion-tab-button [tab]="tab.name" (ionTabButtonClick)="select(tab)">
          <ion-label>{{ tab.label | translate }}</ion-label>
        </ion-tab-button>
      }
    </ion-tab-bar>
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
    }
    .stacks {
      position: relative;
      flex: 1;
    }
    .off {
      display: none;
    }
  `,
})
export class TabFrame implements OnInit {
  readonly tabs = input.required<Tab[]>();

  protected readonly current = linkedSignal(() => this.tabs()[0]);
  protected readonly opened = linkedSignal(() => [this.tabs()[0]]);

  private readonly stacks = viewChildren(NavStack); // in the order of opened()
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  ngOnInit() {
    // When the page around the tabs is covered or comes back, the page in the current tab is told too.
    // Not at the very first enter: its own ion-nav tells it then.
    const page = this.element.closest('.ion-page')!;
    const passOn = (hook: PageHook) => page.addEventListener(hook, () => this.stackOf(this.current())?.callHook(hook));
    page.addEventListener('ionViewDidEnter', () => HOOKS.forEach(passOn), { once: true });
  }

  /** Opens a tab; the current one goes back to its first page. */
  protected async select(tab: Tab): Promise<void> {
    const leaving = this.stackOf(this.current());
    if (tab === this.current()) {
      await leaving?.popToRoot();
      return;
    }

    const entering = this.stackOf(tab); // none yet if the tab is opened for the first time
    leaving?.callHook('ionViewWillLeave');
    entering?.callHook('ionViewWillEnter');
    if (!entering) this.opened.update((tabs) => [...tabs, tab]);
    this.current.set(tab);

    const shown = () => {
      entering?.callHook('ionViewDidEnter');
      leaving?.callHook('ionViewDidLeave');
    };
    afterNextRender(shown, { injector: this.injector });
  }

  private stackOf(tab: Tab): NavStack | undefined {
    return this.stacks()[this.opened().indexOf(tab)];
  }
}
