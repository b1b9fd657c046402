import { expect, type Locator, type Page, type Route } from '@playwright/test'

type Name = string | RegExp

type Role = Parameters<Page['getByRole']>[0]

const withRole = (role: Role) => (within: Page | Locator, name: Name) =>
  within.getByRole(role, { name, exact: true })

const withPartOfName = (role: Role) => (within: Page | Locator, part: string) =>
  within.getByRole(role, { name: part })

export const button = withRole('button')
export const field = withRole('textbox')
export const group = withRole('group')
export const link = withRole('link')
export const sheet = withRole('dialog')
export const tab = withRole('tab')

/** These take a part of the name, such as «اليوميون» of «اليوميون (1)». */
export const fieldWith = withPartOfName('textbox')
export const tabWith = withPartOfName('tab')

/** These take the last of several with this name: the one on the topmost sheet. */
export const lastButton = (within: Page | Locator, name: Name) => button(within, name).last()
export const lastTab = (within: Page | Locator, name: Name) => tab(within, name).last()

/** What has this label, with any value. Visited screens and tabs stay in the page, hidden. */
export const labelled = (page: Page, label: string) =>
  page.getByLabel(new RegExp(`^${label.replace(/[$()]/g, '\\$&')}: `)).filter({ visible: true })

export const visibleText = (page: Page, text: string) =>
  page.getByText(text).filter({ visible: true })

export const exactText = (page: Page, words: Name) =>
  page.getByText(words, { exact: true }).filter({ visible: true })

/** What has this label and this value: «المساحة: 12». */
export const fact = (page: Page, label: Name) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true })

export const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name }).click()

/** Reads what the dialog says, and presses one of its buttons. */
export async function answerDialog(page: Page, says: Name, press = 'حسناً') {
  const dialog = page.getByRole('alertdialog').filter({ hasText: says })
  await button(dialog, press).click()
  await expect(dialog).toBeHidden()
}

/** Saves the open form, which closes on success alone. */
export async function save(page: Page, label: string) {
  await button(page.getByRole('dialog'), label).click()
  await expect(page.getByRole('dialog')).toBeHidden()
}

export async function typeDate(within: Page | Locator, label: string, day: string) {
  const parts = day.split('-')
  for (const [index, box] of ['السنة', 'الشهر', 'اليوم'].entries())
    await within.getByLabel(`${label}، ${box}`).fill(parts[index]!)
}

export async function openFromMore(page: Page, name: string) {
  await page.getByRole('tab', { name: 'المزيد' }).click()
  await page.getByRole('link', { name }).first().click()
}

/** For `page.route`: the server books the request, and its answer never reaches the app. */
export const loseAnswer = (route: Route) => route.fetch().then(() => route.abort())

/** Removes the page's routes. A request that one of them holds at that moment is sent on by itself. */
export const endRoutes = (page: Page) => page.unrouteAll({ behavior: 'ignoreErrors' })
