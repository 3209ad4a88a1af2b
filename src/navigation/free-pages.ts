/** What can lie over the pages. */
export const OVERLAYS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet';

/** The top one last. */
export function openOverlays(): HTMLIonModalElement[] {
  return [...document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)].filter(isOpen);
}

/** Ionic lets touches through as soon as an overlay begins to close: they are meant for what lies beneath. */
function isOpen({ classList, style }: HTMLElement): boolean {
  return !classList.contains('overlay-hidden') && style.pointerEvents !== 'none';
}

/**
 * Ionic hides the pages from screen readers while something lies over them. If two of those close at the same time, each
 * takes the other for open, and the pages would stay hidden.
 */
export function freePages(): void {
  const free = ({ target }: Event) => {
    const others = [...document.querySelectorAll(OVERLAYS)].filter((overlay) => overlay !== target);
    if (others.some((overlay) => !overlay.classList.contains('overlay-hidden'))) return;
    document.getElementById('ion-view-container-root')?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  };
  for (const kind of ['Modal', 'Popover', 'Alert', 'ActionSheet']) {
    document.addEventListener(`ion${kind}DidDismiss`, free);
  }
}
