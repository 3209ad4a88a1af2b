import type {} from 'zone.js';

/** Zone.js keeps rejections that nobody catches from the test runner. They are bugs, so here they fail their test. */
const lost: unknown[] = [];
const handler = Zone.__symbol__('unhandledPromiseRejectionHandler');
Object.assign(Zone, { [handler]: (reason: unknown) => lost.push(reason) });

// As what ends a `beforeEach` this comes after every `afterEach`, which a failure would keep from running.
beforeEach(() => () => {
  const reasons = lost.splice(0);
  if (reasons.length) throw new Error('Nobody caught this rejection', { cause: reasons[0] });
});
