import { Component, ElementRef, Injectable, inject, viewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { ModalController } from '@ionic/angular/modal-controller';
import { openOverlays } from './free-pages';
import { NavStack } from './nav-stack';
import { Openings } from './openings';
import { type PageAnswer, type PageName, type PageToOpen, type ParamsOf, loadPage } from './pages';
import { MODAL_TRANSITIONS, type ModalTransition } from './transitions';

interface ModalChoices {
  enter?: ModalTransition;
  leave?: ModalTransition;
}

/**
 * Gives the page in a modal a stack, so that it can open further pages there. A modal tells only its frame that it
 * closes, and ion-nav tells its pages nothing when it is taken away with them.
 */
@Component({
  selector: 'app-modal-frame',
  imports: [IonNav, NavStack],
  host: {
    class: 'ion-page',
    '(ionViewWillLeave)': "stack().callHook('ionViewWillLeave')",
    '(ionViewDidLeave)': "stack().callHook('ionViewDidLeave')",
  },
  template: `<ion-nav navStack [firstPage]="first" (ionNavDidChange)="takeName()" />`,
})
class ModalFrame {
  first!: PageToOpen;

  protected readonly stack = viewChild.required(NavStack);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Screen readers call the dialog what its page is called. */
  protected takeName(): void {
    const dialog = this.element.parentElement?.shadowRoot?.querySelector('[role=dialog]');
    const heading = this.element.querySelector('ion-nav > :last-child h1');
    dialog?.setAttribute('aria-label', heading?.textContent?.trim() || document.title);
  }
}

@Injectable({ providedIn: 'root' })
export class Modals {
  private readonly controller = inject(ModalController);
  private readonly openings = inject(Openings);

  /** Opens a page in a modal and waits for the value it is dismissed with: undefined if the user just closes it. */
  async open<Name extends PageName>(
    page: Name,
    params?: ParamsOf<Name>,
    choices?: ModalChoices,
  ): Promise<PageAnswer<Name> | undefined> {
    const modal = await this.present(page, params, choices);
    return (await modal?.onDidDismiss<PageAnswer<Name>>())?.data;
  }

  /** Opens a page in a modal and waits until it stands; undefined if it is on its way already. */
  present<Name extends PageName>(
    page: Name,
    params?: ParamsOf<Name>,
    { enter, leave }: ModalChoices = {},
  ): Promise<HTMLIonModalElement | undefined> {
    return this.openings.once(page, async () => {
      await loadPage(page); // fails here rather than in an open, empty modal
      const created = await this.controller.create({
        component: ModalFrame,
        componentProps: { first: { page, params } },
        htmlAttributes: { 'data-page': page },
        enterAnimation: enter && MODAL_TRANSITIONS[enter],
        leaveAnimation: leave && MODAL_TRANSITIONS[leave],
      });
      await created.present();
      return created;
    });
  }

  /** Something lies over the pages and waits for the user. */
  get isAnyOpen(): boolean {
    return openOverlays().some((overlay) => !overlay.matches('.loader'));
  }

  /** The modal that was opened with this page. */
  find(page: PageName): HTMLIonModalElement | null {
    return document.querySelector(`ion-modal[data-page="${page}"]`);
  }

  /** Closes the pages in modals as if the user did. */
  closeAll(): void {
    const frames = document.querySelectorAll('ion-modal > app-modal-frame');
    for (const frame of frames) void (frame.parentElement as HTMLIonModalElement).dismiss();
  }
}
