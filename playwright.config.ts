import { defineConfig } from '@playwright/test'

/** `npm test` names the browser; by hand: `npx playwright test`, with CHROME_PATH or one from PATH. */
const port = Number(process.env.JOURNEYS_PORT ?? 4690)

export default defineConfig({
  testDir: 'journeys',
  outputDir: 'test-results',
  timeout: 90_000,
  expect: { timeout: 15_000 },
  workers: 3,
  retries: 0,
  use: {
    baseURL: `http://localhost:${port}`,
    locale: 'ar',
    viewport: { width: 360, height: 780 },
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: process.env.CHROME_PATH ?? '/usr/bin/chromium' },
  },
  webServer: {
    command: 'node scripts/start.mjs --fresh',
    url: `http://localhost:${port}/api/healthz`,
    env: { PORT: String(port), DATA_FOLDER: '.cache/journeys' },
    timeout: 300_000,
    stdout: 'pipe',
  },
})
