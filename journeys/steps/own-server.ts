import { type BrowserContext, type Page, test as base } from '@playwright/test'
import { startLocalServer } from '../../testing/server/local-server'
import { endRoutes } from './controls'
import { signIn } from './sign-in'

export { expect } from '@playwright/test'

/** Opens a phone for somebody else, and signs in if an account is named. It closes with the journey. */
type OtherPhone = (account?: string) => Promise<Page>

type OwnServer = { url: string; mailFolder: string }

type Running = { file?: string; server?: Awaited<ReturnType<typeof startLocalServer>> }

type Fixtures = {
  /** Set for files whose journeys need a server like the company's, without what only the local one offers. */
  isPlain: boolean
  ownServer: OwnServer
  otherPhone: OtherPhone
}

/**
 * A test whose app runs on a server for its file alone, so that it neither changes the records of
 * another file's journeys nor ends their sessions.
 */
export const test = base.extend<Fixtures, { running: Running }>({
  running: [
    // Playwright reads from the first argument which fixtures this one needs.
    // eslint-disable-next-line no-empty-pattern
    async ({}, provide) => {
      const running: Running = {}
      await provide(running)
      await running.server?.stop()
    },
    { scope: 'worker' },
  ],
  isPlain: [false, { option: true }],
  ownServer: [
    async ({ running, isPlain }, provide, { file }) => {
      if (running.file !== file) {
        await running.server?.stop()
        const settings: Record<string, string> = isPlain ? { PLAIN: '1' } : {}
        Object.assign(running, { file, server: await startLocalServer(settings) })
      }
      const { url, mailFolder } = running.server!
      // The name by which `npm start` offers the app, and which the browser counts among its safe origins.
      await provide({ url: url.replace('127.0.0.1', 'localhost'), mailFolder })
    },
    // The server's start does not count against the journey's own time.
    { timeout: 300_000 },
  ],
  baseURL: ({ ownServer }, provide) => provide(ownServer.url),
  page: async ({ page }, provide) => {
    await provide(page)
    // The app goes on sending requests, and one that a route still holds at the end is no failure.
    if (!page.isClosed()) await endRoutes(page)
  },
  otherPhone: async ({ browser, baseURL }, provide) => {
    const opened: BrowserContext[] = []
    await provide(async (account) => {
      const context = await browser.newContext({ baseURL })
      opened.push(context)
      const page = await context.newPage()
      if (account) await signIn(page, account)
      return page
    })
    await Promise.all(opened.flatMap((context) => context.pages().map(endRoutes)))
    await Promise.all(opened.map((context) => context.close()))
  },
})
