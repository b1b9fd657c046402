import { defineConfig } from '@playwright/test'

export default defineConfig({
  testDir: 'journeys',
  outputDir: 'test-results',
  globalSetup: './journeys/build.ts',
  timeout: 90_000,
  expect: { timeout: 15_000 },
  workers: 3,
  // A journey that passes only at its second try is reported as flaky.
  retries: process.env.CI ? 1 : 0,
  use: {
    locale: 'ar',
    viewport: { width: 360, height: 780 },
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
    // `npm test` names the browser; by hand, CHROME_PATH does.
    launchOptions: { executablePath: process.env.CHROME_PATH ?? '/usr/bin/chromium' },
  },
})
