/*
 * Builds the animations with which Ionic swaps pages. PageTransitions keeps the transition in use
 * for the whole app, and animation() turns it, or the one asked for, into a builder. The builder
 * then moves one page, chosen by direction: the leaving one on the way back, the entering one
 * otherwise.
 */
import { Injectable } from '@angular/core';
import { type AnimationBuilder, type TransitionOptions, createAnimation } from '@ionic/core/components';

export type PageTransition = 'wp-transition' | 'ios-transition';

/** How pages come and go: rising into place, or sliding in from the side. */
@Injectable({ providedIn: 'root' })
export class PageTransitions {
  private current: PageTransition = 'wp-transition';

  use(transition: PageTransition): void {
    this.current = transition;
  }

  /**
   * The default is read at each call, so use() affects later calls, while an argument overrides it
   * for one call.
   */
  animation(transition = this.current): AnimationBuilder {
    return transition === 'wp-transition' ? risingPage : slidingPage;
  }
}

/**
 * Pixels, for the starting offset and for the shadow that fills the strip above it.
 */
const RISE = 24;

/** Covers the page before at once, also where it has not yet risen to, and sinks away from it. */
const risingPage: AnimationBuilder = (_, pages: TransitionOptions) =>
  pages.direction === 'back'
    ? leave(pages, 'translateY(100%)').duration(200).easing('cubic-bezier(0.4, 0, 1, 1)')
    : enter(pages, `translateY(${RISE}px)`)
        .duration(220)
        .easing('cubic-bezier(0.2, 0.7, 0.2, 1)')
        .beforeStyles({ 'box-shadow': `0 -${RISE}px var(--surface)` });

const slidingPage: AnimationBuilder = (_, pages: TransitionOptions) => {
  const side = `translateX(${document.dir === 'rtl' ? '-100%' : '100%'})`;
  const sliding = pages.direction === 'back' ? leave(pages, side) : enter(pages, side);
  return sliding.duration(300).easing('cubic-bezier(0.3, 0.7, 0.1, 1)');
};

/**
 * The class hides the page until the animation starts; left on, the page would move unseen.
 */
const enter = ({ enteringEl }: TransitionOptions, from: string) =>
  move(enteringEl, from, 'translate(0)').beforeRemoveClass('ion-page-invisible');

const leave = ({ leavingEl }: TransitionOptions, to: string) => move(leavingEl!, 'translate(0)', to);

const move = (page: HTMLElement, from: string, to: string) =>
  createAnimation()
    .addElement(page)
    .fromTo('transform', from, to)
    .beforeStyles({ 'box-shadow': 'var(--shadow-float)' })
    .afterClearStyles(['box-shadow']);
