import tests from './playwright.config';

/** Measures the app instead of testing it: `npm run bench`. */
export default (async () => {
  const config = await tests;
  return {
    ...config,
    testMatch: '*.bench.ts',
    timeout: 180_000,
    workers: 1,
    reporter: 'dot',
    use: { ...config.use, trace: 'off' }, // copies the page at each step
  };
})();
