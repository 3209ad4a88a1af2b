import { ElementRef, inject } from '@angular/core';
import { NavStack } from './nav-stack';

type ClosePage<Answer = undefined> = (value?: Answer) => Promise<boolean>;

/**
 * For a page's own field: gives what closes this very page, whatever lies on top of it. The first page of a modal or
 * popover takes that with it and hands the value back; any other page leaves its stack. A page that has gone already,
 * for instance while it waited for an answer, closes nothing else.
 *
 * `closePage<PageAnswer<'CategoriesSelectionPage'>>()` for a page that hands something back.
 */
export function closePage<Answer = undefined>(): ClosePage<Answer> {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const stack = inject(NavStack, { optional: true });

  return async (value) => {
    if (await stack?.remove(page)) return true;
    const overlay = page.closest<HTMLIonModalElement | HTMLIonPopoverElement>('ion-modal, ion-popover');
    return overlay ? overlay.dismiss(value) : false;
  };
}
