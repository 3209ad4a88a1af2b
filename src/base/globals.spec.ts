/*
 * Checks the text helpers by tables of input and result, and the loop by one list that gathers
 * indexes and end reasons in the order they come.
 */
import { type LoopStep, asyncLoop, capitalize, supplant } from './globals';

describe('supplant', () => {
  // The rows hold the edge cases: 0 is filled in because the type decides, not truthiness; true,
  // lists and null leave the placeholder; of two opening braces only the inner one starts a match.
  it.each([
    ['Hello {name}', { name: 'Ana' }, 'Hello Ana'],
    ['{min} to {max}', { min: 2.5, max: 0 }, '2.5 to 0'],
    ['{a}{b}{c}{d}', { a: true, b: ['x'], c: null }, '{a}{b}{c}{d}'],
    ['{ name } {}', { ' name ': 'spaces count', '': 'empty name' }, 'spaces count empty name'],
    ['{{name}', { name: 'Ana' }, '{Ana'],
    ['{name}', { name: "{other} $& $1 $'", other: 'x' }, "{other} $& $1 $'"],
    ['{name}', undefined, '{name}'],
  ])('fills "%s" from %j', (template, values, text) => {
    // Values go in through a function and are not scanned again, so `$&` or `{other}` inside one
    // stays literal.
    expect(supplant(template, values)).toBe(text);
  });
});

describe('capitalize', () => {
  it('keeps every space and all but the first letters', () => {
    expect(capitalize('  new  yORK 2nd élan ')).toBe('  New  YORK 2nd Élan ');
  });
});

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
    waiting.next();
    waiting.next();
    waiting.next();
    waiting.next();
    waiting.break();
    expect(seen).toEqual([0, 1, 2, 'finish']);
  });

  it('ends at once without elements, and early on a break', () => {
    const ends: unknown[] = [];
    asyncLoop(
      0,
      () => ends.push('step'),
      (reason) => ends.push(reason),
    );
    asyncLoop(
      3,
      (loop) => {
        ends.push(loop.getIndex());
        if (loop.getIndex() === 1) loop.break();
        // Also runs right after the break at index 1, where it must do nothing: no 2 and no second
        // end reason.
        loop.next();
      },
      (reason) => ends.push(reason),
    );
    expect(ends).toEqual(['finish', 0, 1, 'break']);
  });
});
