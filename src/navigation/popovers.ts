import { Injectable, inject } from '@angular/core';
import { PopoverController } from '@ionic/angular/popover-controller';
import { Openings } from './openings';
import { type PageAnswer, type PageName, type ParamsOf, loadPage } from './pages';

/**
 * A popover is as large as its page, and an ion-nav has no size of its own: the page gets no stack.
 * It hands back a value, and the page that opened it does the rest.
 */
@Injectable({ providedIn: 'root' })
export class Popovers {
  private readonly controller = inject(PopoverController);
  private readonly openings = inject(Openings);

  /** Opens a page next to an element, or to what was clicked, and waits for the value it is dismissed with. */
  async open<Name extends PageName>(
    page: Name,
    anchor: Element | Event,
    params?: ParamsOf<Name>,
  ): Promise<PageAnswer<Name> | undefined> {
    // Of the event, Ionic only reads what it happened to.
    const event = anchor instanceof Event ? anchor : ({ target: anchor } as unknown as Event);
    const control = event.target as Element;
    const htmlAttributes = { role: 'dialog', 'aria-label': control.ariaLabel || control.textContent.trim() };
    const popover = await this.openings.once(page, async () => {
      const { component, params: componentProps } = await loadPage(page, params);
      const created = await this.controller.create({ component, componentProps, event, htmlAttributes });
      await created.present();
      return created;
    });
    return (await popover?.onDidDismiss<PageAnswer<Name>>())?.data;
  }
}
