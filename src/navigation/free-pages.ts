/** What can lie over the pages. */
export const OVERLAYS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet';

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
