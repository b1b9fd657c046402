/*
 * Cuts the connection after sign-in and checks that neither the screens of two accounts nor the
 * tabs of a farm show English words. Each screen or tab goes through one shared check, which waits
 * until loading is over and then reads the visible text.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test } from './steps/own-server'
import { createManagedFarm, loseConnection, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

async function expectArabicAlone(place: Locator, name: string) {
  const spinners = place.getByRole('progressbar', { name: /جار/ })
  await expect(spinners, name).toHaveCount(0)
  // E-mail addresses are removed first, as they are Latin in any language. Three lowercase letters
  // in a row count as English, so "PDF" passes. A soft failure lets the walk go on, so one run can
  // report several screens.
  expect.soft((await place.innerText()).replace(/\S+@\S+/g, ''), name).not.toMatch(/[a-z]{3}/)
}

async function visit(page: Page, screen: string) {
  await page.goto(`/${screen}`)
  await page.getByRole('tablist').last().waitFor()
  await expectArabicAlone(page.locator('body'), screen)
}

const SCREENS = {
  admin: 'farms tasks admin-pending-tasks calendar services employees users branches assets',
  employee: 'employee-dashboard my-tasks my-farms my-requests employee-calendar tasks',
}

for (const [account, screens] of Object.entries(SCREENS)) {
  test(`offline and without a copy, no screen of the ${account} has English words`, async ({
    page,
  }) => {
    await signIn(page, account)
    // Every goto loads a new document, so an init script has to cut the connection again each
    // time.
    await page.addInitScript(loseConnection)
    for (const screen of screens.split(' ')) await visit(page, screen)
  })
}

test('offline and without a copy, no tab of a farm has English words', async ({
  page,
  request,
}) => {
  const { name } = await createManagedFarm(request, 'الأثل')
  await signIn(page, 'admin')
  await openFarm(page, name)
  // No page load follows, so cutting the open page once is enough.
  await page.evaluate(loseConnection)
  const sheet = page.getByRole('dialog')
  for (const tab of await sheet.getByRole('tablist').first().getByRole('tab').all()) {
    await tab.click()
    await expectArabicAlone(sheet, await tab.innerText())
  }
})
