import { captureException, init } from '@sentry/browser';

/** What the user did and where it happened: requests hold the user's position, the console holds anything. */
const DIARIES = ['Breadcrumbs', 'Console'];
/** They would report errors past the app's own hook, which hears of them, too, and takes the addresses out. */
const HOOKS = ['BrowserApiErrors', 'GlobalHandlers'];

/** Reports carry the error alone. */
export function startReporter(dsn: string): { captureException: typeof captureException } {
  init({
    dsn,
    integrations: (all) => all.filter(({ name }) => ![...DIARIES, ...HOOKS].includes(name)),
    // Else the service notes the address that a report comes from.
    dataCollection: { userInfo: false },
  });
  return { captureException };
}
