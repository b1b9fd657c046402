import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'

/** Only what is broken takes this long, also on a busy machine. */
const TIMEOUT_MS = 60_000

/** These start first. Otherwise they would still run when the other browsers are done. */
const longest = /\/(dashboards|livestock|work|employee-portal)\.spec\.ts$/

export default defineConfig({
  testDir: 'journeys',
  outputDir: 'test-results',
  globalSetup: './journeys/build.ts',
  timeout: 5 * TIMEOUT_MS,
  expect: { timeout: TIMEOUT_MS },
  // Each has a browser and a server, which wait for each other most of the time.
  workers: Math.max(2, Math.round(availableParallelism() * 0.75)),
  // A journey that passes only at its second try is reported as flaky.
  retries: process.env.CI ? 1 : 0,
  projects: [
    { name: 'long', testMatch: longest },
    { name: 'short', testIgnore: longest },
  ],
  use: {
    locale: 'ar',
    viewport: { width: 360, height: 780 },
    // Sheets are there at once, as for everybody who asks their phone for less motion.
    contextOptions: { reducedMotion: 'reduce' },
    actionTimeout: TIMEOUT_MS,
    navigationTimeout: TIMEOUT_MS,
    screenshot: 'only-on-failure',
    // Recording every step of every journey would take a third of their time.
    trace: 'on-first-retry',
    // `npm test` names the browser; by hand, CHROME_PATH does.
    launchOptions: { executablePath: process.env.CHROME_PATH ?? '/usr/bin/chromium' },
  },
})
