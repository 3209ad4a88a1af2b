import { Component, Injectable, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavStack } from './nav-stack';
import { type PageName, type PageParams, loadPage } from './pages';
import { MODAL_TRANSITIONS, type ModalTransition } from './transitions';

export interface ModalChoices {
  enter?: ModalTransition;
  leave?: ModalTransition;
}

/** Gives the page in a modal a stack, so that it can open further pages there. */
@Component({
  selector: 'app-modal-frame',
  imports: [IonNav, NavStack],
  host: { class: 'ion-page' },
  template: `<ion-nav navStack [rootPage]="page" [rootParams]="params" />`,
})
class ModalFrame {
  page!: PageName;
  params!: PageParams;
}

@Injectable({ providedIn: 'root' })
export class Modals {
  private readonly controller = inject(ModalController);
  private readonly coming = new Set<PageName>();

  /**
   * Opens a page in a modal and waits for the value it is dismissed with: undefined if the user just closes it, and for
   * the second tap of a double tap.
   */
  async open<T>(page: PageName, params: PageParams = {}, choices: ModalChoices = {}): Promise<T | undefined> {
    if (this.coming.has(page)) return undefined;
    this.coming.add(page);
    const modal = await this.present(page, params, choices).finally(() => this.coming.delete(page));
    return (await modal.onDidDismiss<T>()).data;
  }

  private async present(page: PageName, params: PageParams, { enter, leave }: ModalChoices) {
    await loadPage(page); // fails here rather than in an open, empty modal
    const modal = await this.controller.create({
      component: ModalFrame,
      componentProps: { page, params },
      enterAnimation: enter && MODAL_TRANSITIONS[enter],
      leaveAnimation: leave && MODAL_TRANSITIONS[leave],
    });
    await modal.present();
    return modal;
  }
}
