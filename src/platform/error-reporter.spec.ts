/*
 * Runs the real reporter against a stubbed fetch, feeds it things that must stay private, and then
 * searches what was sent.
 */
import { startReporter } from './error-reporter';

it('reports an error without what came before it and without the address of its user', async () => {
  const send = vi.fn<typeof fetch>(async () => new Response());
  vi.stubGlobal('fetch', send);
  const reporter = startReporter('https://key@reports.example.com/1');
  await fetch('/feed?latitude=45.5231');
  console.log('Table for Ana');
  // Both are for the app's own hook.
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: { url: '/feed?latitude=45.5231' } }));
  window.addEventListener('error', () => undefined, { once: true });
  document.addEventListener('tap', () => {
    throw new Error('/feed?latitude=45.5231');
  });
  document.dispatchEvent(new Event('tap'));
  reporter.captureException(new Error('No table'));

  // Joins the bodies alone: the test's own request to /feed has none, so its address cannot spoil
  // the search.
  const reports = () => send.mock.calls.map(([, options]) => String(options?.body)).join();
  // Sending takes a moment, and the checks for absence would pass if nothing had been sent yet.
  await vi.waitFor(() => expect(reports()).toContain('No table'));
  vi.unstubAllGlobals();
  expect(reports()).toContain('"infer_ip":"never"');
  expect(reports()).not.toMatch(/latitude|Table for Ana/);
});
