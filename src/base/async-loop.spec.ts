/*
 * Runs `asyncLoop` with steps that answer late, at once or not at all, and collects indexes and
 * end reasons in one list, so that their order is checked too.
 */
import { type LoopStep, asyncLoop } from './async-loop';

describe('asyncLoop', () => {
  it('takes the steps in turn, each after the answer of the one before', () => {
    const seen: unknown[] = [];
    let waiting!: LoopStep;
    asyncLoop(
      3,
      (loop) => {
        seen.push(loop.getIndex());
        waiting = loop;
      },
      (reason) => seen.push(reason),
    );
    expect(seen).toEqual([0]);
    // Two calls bring 1 and 2, the third ends the loop; the rest come too late to count.
    waiting.next();
    waiting.next();
    waiting.next();
    waiting.next();
    waiting.break();
    expect(seen).toEqual([0, 1, 2, 'finish']);
  });

  it('ends at once without elements, and early on a break', () => {
    const ends: unknown[] = [];
    // NaN ends like 0, since `-1 < NaN - 1` is false.
    for (const count of [0, NaN]) {
      asyncLoop(
        count,
        () => ends.push('step'),
        (reason) => ends.push(reason),
      );
    }
    asyncLoop(
      3,
      (loop) => {
        ends.push(loop.iteration());
        if (loop.getIndex() === 1) loop.break();
        loop.next();
      },
      (reason) => ends.push(reason),
    );
    expect(ends).toEqual(['finish', 'finish', 0, 1, 'break']);
  });
});
