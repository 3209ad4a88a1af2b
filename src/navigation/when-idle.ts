/** For work that no one waits for. */
export function whenIdle(task: () => void): void {
  const soon = window.requestIdleCallback ?? ((later: () => void) => setTimeout(later, 500)); // Safari lacks it
  soon(task);
}
