import tests from './playwright.config';

/** Measures the app instead of testing it: `npm run bench`. */
export default {
  ...tests,
  testMatch: '*.bench.ts',
  timeout: 180_000,
  workers: 1,
  reporter: 'dot',
  use: { ...tests.use, trace: 'off' }, // copies the page at each step
};
