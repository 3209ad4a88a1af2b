const STRIPS = '.chips, .card-strip, .guests, .slides';
/** A mouse that moves less has clicked. */
const CLICK = 5;

/** Lets a mouse push the strips that fingers swipe; its wheel turns those that stand above a list. */
export function dragStrips(): void {
  document.addEventListener('wheel', ({ target, deltaX, deltaY }) => {
    const strip = (target as Element).closest('.chips');
    if (strip && !deltaX) strip.scrollLeft += document.dir === 'rtl' ? -deltaY : deltaY;
  });
  document.addEventListener('pointerdown', ({ pointerType, button, target, clientX }) => {
    const strip = (target as Element).closest<HTMLElement>(STRIPS);
    if (pointerType !== 'mouse' || button || !strip || strip.scrollWidth <= strip.clientWidth) return;

    const start = strip.scrollLeft + clientX;
    let isDragged = false;
    const released = new AbortController();
    const { signal } = released;
    const drag = (move: PointerEvent) => {
      isDragged ||= Math.abs(move.clientX - clientX) > CLICK;
      if (!isDragged) return;
      strip.style.scrollSnapType = 'none';
      strip.scrollLeft = start - move.clientX;
    };
    const drop = () => {
      released.abort();
      if (!isDragged) return;
      strip.style.scrollSnapType = '';
      // The click that ends a push is none; there may be none, when the mouse has left the strip.
      const swallow = (click: Event) => click.stopPropagation();
      strip.addEventListener('click', swallow, { capture: true, once: true });
      setTimeout(() => strip.removeEventListener('click', swallow, { capture: true }));
    };
    document.addEventListener('pointermove', drag, { signal });
    document.addEventListener('pointerup', drop, { signal });
    strip.addEventListener('dragstart', (event) => event.preventDefault(), { signal });
  });
}
