import { Injectable } from '@angular/core';
import { type Animation, type AnimationBuilder, type TransitionOptions, createAnimation } from '@ionic/core/components';

export type PageTransition = 'wp-transition' | 'ios-transition';

/** How pages come and go: rising into place, or sliding in from the side. */
@Injectable({ providedIn: 'root' })
export class PageTransitions {
  private current: PageTransition = 'wp-transition';

  use(transition: PageTransition): void {
    this.current = transition;
  }

  /** Undefined: Ionic's own, which slides. */
  animation(transition = this.current): AnimationBuilder | undefined {
    return transition === 'wp-transition' ? risingPage : undefined;
  }
}

function risingPage(_: HTMLElement, { enteringEl, leavingEl, direction }: TransitionOptions): Animation {
  const isBack = direction === 'back';
  const moving = createAnimation().addElement(isBack ? leavingEl! : enteringEl);
  const [from, to] = isBack ? ['in', 'out'] : ['out', 'in'];
  const place = { in: 'translateY(0)', out: 'translateY(24px)' } as const;
  const strength = { in: '1', out: '0' } as const;
  moving
    .fromTo('transform', place[from as 'in' | 'out'], place[to as 'in' | 'out'])
    .fromTo('opacity', strength[from as 'in' | 'out'], strength[to as 'in' | 'out']);
  return createAnimation()
    .duration(isBack ? 160 : 220)
    .easing('cubic-bezier(0.2, 0.7, 0.2, 1)')
    .beforeRemoveClass('ion-page-invisible')
    .addAnimation(moving);
}
