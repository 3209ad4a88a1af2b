import { type LoopStep, asyncLoop as loopOfApp } from './globals';

export interface SharedLoopStep extends Pick<LoopStep, 'next' | 'break'> {
  /** The index of the running step. */
  iteration(): number;
}

/** The app-wide loop, for steps that ask for their index under the name `iteration`. */
export function asyncLoop(
  count: number,
  onIteration: (loop: SharedLoopStep) => void,
  onCompletion?: (reason: 'finish' | 'break') => void,
): void {
  loopOfApp(count, (loop) => onIteration({ ...loop, iteration: loop.getIndex }), onCompletion);
}
