import { asyncLoop } from './async-loop';

it('takes the steps in turn until one breaks it off', () => {
  const seen: unknown[] = [];
  const loop = (count: number, last = Infinity) =>
    asyncLoop(
      count,
      ({ next, iteration, break: stop }) => {
        seen.push(iteration());
        if (iteration() === last) stop();
        next();
      },
      (reason) => seen.push(reason),
    );
  loop(2);
  loop(3, 1);
  loop(NaN);
  expect(seen).toEqual([0, 1, 'finish', 0, 1, 'break', 'finish']);
});
