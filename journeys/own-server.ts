import { type BrowserContext, type Page, test as base } from '@playwright/test'
import { startLocalServer } from '../testing/local-server'
import { signIn } from './sign-in'

export { expect } from '@playwright/test'

/** Opens a phone for somebody else, signed in where an account is named. It closes with the journey. */
type OtherPhone = (account?: string) => Promise<Page>

type OwnServer = { url: string; mailFolder: string }

/**
 * A test whose app runs on a server of its worker's own: what one journey changes, or whom it signs
 * out, disturbs no journey beside it.
 */
export const test = base.extend<{ otherPhone: OtherPhone }, { ownServer: OwnServer }>({
  ownServer: [
    // Playwright reads from the first argument which fixtures this one needs.
    // eslint-disable-next-line no-empty-pattern
    async ({}, provide) => {
      const server = await startLocalServer()
      // The browser counts this name among its safe origins, as in the app that people start.
      await provide({ ...server, url: server.url.replace('127.0.0.1', 'localhost') })
      await server.stop()
    },
    { scope: 'worker' },
  ],
  baseURL: ({ ownServer }, provide) => provide(ownServer.url),
  otherPhone: async ({ browser, baseURL }, provide) => {
    const opened: BrowserContext[] = []
    await provide(async (account) => {
      const context = await browser.newContext({ baseURL })
      opened.push(context)
      const page = await context.newPage()
      if (account) await signIn(page, account)
      return page
    })
    await Promise.all(opened.map((context) => context.close()))
  },
})
