import { defineConfig, devices } from '@playwright/test';
import { findBrowser } from './e2e/support/find-browser';

const url = 'http://127.0.0.1:4310';

export default (async () =>
  defineConfig({
    testDir: 'e2e',
    fullyParallel: true,
    reporter: 'list',
    use: {
      ...devices['Pixel 7'],
      baseURL: url,
      launchOptions: { executablePath: await findBrowser() },
    },
    webServer: { command: 'npx vite preview --outDir dist/app/browser --host 127.0.0.1 --port 4310 --strictPort', url },
  }))();
