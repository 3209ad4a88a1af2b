import { defineConfig } from '@playwright/test';
import { findBrowser } from './e2e/support/find-browser';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.spec.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // Where other work fills the machine, the app takes its time to start.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  // A busy machine may miss a moment that a test waits for; the report names what passed only the second time.
  retries: process.env.CI ? 2 : 0,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    locale: 'en-US',
    timezoneId: 'America/Los_Angeles',
    geolocation: { latitude: 45.5231, longitude: -122.6765 },
    permissions: ['geolocation'],
    trace: process.env.CI ? 'off' : 'retain-on-failure',
    launchOptions: findBrowser(),
  },
});
