export interface LoopStep {
  /** Goes on with the next element; ends the loop after the last one. */
  next(): void;
  /** The index of the running step. */
  getIndex(): number;
  /** The same, as the customer's side calls it. */
  iteration(): number;
  break(): void;
}

/**
 * Uncalled: steps through a count, one after the other: each step ends by calling `next`, at once or when its answer
 * is there.
 */
export function asyncLoop(
  length: number,
  onIteration: (loop: LoopStep) => void,
  onCompletion?: (reason: 'finish' | 'break') => void,
): void {
  let index = -1;
  let done = false;

  const end = (reason: 'finish' | 'break') => {
    if (done) return;
    done = true;
    onCompletion?.(reason);
  };
  const loop: LoopStep = {
    next: () => {
      if (done) return;
      if (index < length - 1) {
        index++;
        onIteration(loop);
      } else {
        end('finish');
      }
    },
    getIndex: () => index,
    iteration: () => index,
    break: () => end('break'),
  };
  loop.next();
}
