import { type Animation, type AnimationBuilder, createAnimation } from '@ionic/core/components';

/** Each style with its first and its last value. */
type Change = Record<string, [from: number | string, to: number | string]>;

interface Moves {
  /** The box that floats over the page. */
  box: Change;
  /** The page within the box. */
  page?: Change;
  backdrop?: Change;
}

const FADED_OUT: Change = { opacity: [1, 0] };

/** The side from which pages come: the end of a line of text. */
const offSide = () => (document.dir === 'rtl' ? 'translateX(-100%)' : 'translateX(100%)');

/** Ways for a modal to come and go; whoever opens it may choose them by name. */
export const MODAL_TRANSITIONS = {
  'modal-scale-up-enter': unhurried(() => ({ box: { transform: ['scale(0)', 'scale(1)'] } })),
  'modal-scale-up-leave': unhurried(() => ({
    box: { transform: ['scale(1)', 'scale(0)'], ...FADED_OUT },
    page: FADED_OUT,
  })),
  'slide-in-modal': unhurried(() => ({ box: { transform: [offSide(), 'translateX(0)'] } })),
  'slide-out-modal': unhurried(() => ({ box: { transform: ['translateX(0)', offSide()] }, page: FADED_OUT })),
} satisfies Record<string, AnimationBuilder>;

export type ModalTransition = keyof typeof MODAL_TRANSITIONS;

/** For small boxes in the middle of the screen. */
export const appear: AnimationBuilder = (modal) =>
  animate(modal, {
    box: { transform: ['scale(1.1)', 'scale(1)'], opacity: [0.01, 1] },
    backdrop: { opacity: [0.01, 'var(--backdrop-opacity)'] },
  }).duration(200);

export const vanish: AnimationBuilder = (modal) =>
  animate(modal, {
    box: { transform: ['scale(1)', 'scale(0.95)'], opacity: [0.99, 0] },
    backdrop: { opacity: ['var(--backdrop-opacity)', 0] },
  }).duration(150);

function unhurried(moves: () => Moves): AnimationBuilder {
  return (modal) => animate(modal, moves()).duration(500).easing('cubic-bezier(.1, .7, .1, 1)');
}

function animate(modal: HTMLElement, { box, page = {}, backdrop = {} }: Moves): Animation {
  const frame = modal.shadowRoot!;
  return createAnimation().addAnimation([
    change(frame.querySelector('.modal-wrapper')!, box).beforeStyles({ opacity: 1 }),
    change(modal.querySelector('.ion-page')!, page),
    change(frame.querySelector('ion-backdrop')!, backdrop),
  ]);
}

function change(element: Element, styles: Change): Animation {
  const animation = createAnimation().addElement(element);
  for (const [style, [from, to]] of Object.entries(styles)) animation.fromTo(style, from, to);
  return animation;
}
