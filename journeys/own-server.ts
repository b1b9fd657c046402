import { test as base } from '@playwright/test'
import { startLocalServer } from '../testing/local-server'

export { expect } from '@playwright/test'

/**
 * A test whose app runs on a server of its worker's own: what one journey changes, or whom it signs
 * out, disturbs no journey beside it.
 */
export const test = base.extend<object, { ownServer: string }>({
  ownServer: [
    // Playwright reads from the first argument which fixtures this one needs.
    // eslint-disable-next-line no-empty-pattern
    async ({}, provide) => {
      const server = await startLocalServer()
      // The browser counts this name among its safe origins, as in the app that people start.
      await provide(server.url.replace('127.0.0.1', 'localhost'))
      await server.stop()
    },
    { scope: 'worker' },
  ],
  baseURL: ({ ownServer }, provide) => provide(ownServer),
})
