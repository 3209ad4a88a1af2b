import { ElementRef, inject } from '@angular/core';

type StepBack = () => boolean;

const pagesWithSteps = new WeakMap<Element, StepBack>();

/**
 * For the constructor of a page with steps. The phone's back key and the browser's back button run `stepBack` while the
 * page is on top; it answers whether that was all, else they leave the page.
 */
export function onBackKey(stepBack: StepBack): void {
  pagesWithSteps.set(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, stepBack);
}

export function stepBackIn(page: Element): boolean {
  return pagesWithSteps.get(page)?.() ?? false;
}
