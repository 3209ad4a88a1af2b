import { type Injector, afterNextRender } from '@angular/core';

/**
 * To be called before rows come in above those that the user looks at: these stay where they are, which not every engine
 * sees to. At the top, the new ones are what the user wants to see.
 */
export function holdPlace(rows: Element, scroller: HTMLElement, injector: Injector): void {
  if (!scroller.scrollTop) return;
  const start = scroller.getBoundingClientRect().top;
  const topOf = (row: Element) => row.getBoundingClientRect().top;
  const seen = [...rows.children].map((row) => ({ row, top: topOf(row) })).filter(({ top }) => top >= start);
  const moveBack = () => {
    const held = seen.find(({ row }) => row.isConnected);
    if (held) scroller.scrollTop += topOf(held.row) - held.top;
  };
  afterNextRender({ read: moveBack }, { injector });
}
