/*
 * Checks that an operator who enters a subscriber's account sees that subscriber's records, is
 * offered no way to change them, and gets the own view back on leaving. The long journey first
 * collects names that belong only to the operator, then walks through the screens, tabs and first
 * cards, and gathers violations in one list that has to be empty. Filters and a sales figure are
 * noted before each switch, to show that nothing carries over. The second journey closes the sheet
 * while the request for support mode is still held back.
 */
import type { APIRequestContext, Locator, Page } from '@playwright/test'
import { button } from './steps/controls'
import { expect, test } from './steps/own-server'
import { serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

/** The labels of buttons that change records begin with one of these. */
const WRITING =
  /^(\+ )?(إضافة|إنشاء|جديد|تعديل|حذف|أرشفة|حفظ|رفع|استعادة|تفريغ|إرسال|تسجيل (?!الخروج))/

/** Their content belongs to the signed-in person, even in support mode. */
const OWN_SCREENS = /\/(notifications|notification-settings|email-preferences|ai-assistant)$/

/** The farms, customers, employees and branches that the operator has and the subscriber hasn't. */
async function operatorsNames(request: APIRequestContext) {
  const namesOf = async (account: string) => {
    const server = await serverAs(request, account)
    const lists = ['/farms', '/customers', '/employees', '/branches'].map((path) =>
      server('GET', `${path}?limit=500`),
    )
    // The lists are fetched together and merged. Some rows carry name and others full_name, so the
    // first one present is used.
    const rows: Record<string, string>[] = (await Promise.all(lists)).flatMap(({ data }) => data)
    return rows.map(({ name, full_name }) => (name ?? full_name)!)
  }
  // The subscriber's own name is also among the operator's customers.
  const subscribers = [...(await namesOf('subscriber')), 'مزارع الواحة'].join()
  // Compares with one joined text, so a name is also dropped when it is merely part of a
  // subscriber's name. The screens are searched for substrings too, and such a name would be
  // reported wrongly.
  return (await namesOf('super_admin')).filter((name) => !subscribers.includes(name))
}

/** The sheet on top, or the page if there is none. */
async function topmost(page: Page) {
  // Counting doesn't wait, so the screen must have reacted to the last click before this is
  // called.
  const sheets = page.getByRole('dialog')
  return (await sheets.count()) > 0 ? sheets.last() : page.locator('body')
}

/** Opens the first card on the screen. Returns false if there is none. */
const openFirstCard = (page: Page) =>
  page.getByRole('button').evaluateAll((controls) => {
    // Cards are recognised by size, as they have no common label: on a screen 390 wide, a button
    // wider than 273 and higher than 64 counts.
    const card = controls.find((control) => {
      const { width, height } = control.getBoundingClientRect()
      return width > innerWidth * 0.7 && height > 64
    })
    ;(card as HTMLElement | undefined)?.click()
    return !!card
  })

test("support mode shows the subscriber's records on every screen, and offers no change to them", async ({
  page,
  request,
}) => {
  // Walking through all the screens takes long, and this triples the time limit.
  test.slow()
  const foreign = await operatorsNames(request)
  const operator = await serverAs(request, 'super_admin')
  const [own] = (await operator('GET', '/users?search=super_admin@')).data
  const setModules = (custom_modules: string[] | null) =>
    operator('PATCH', `/users/${own.id}`, { custom_modules })
  await setModules(['dashboard', 'farms', 'employees', 'customers', 'sales', 'subscriptions'])
  // The limited modules apply only during the sign-in. They are reset even if it fails, so the
  // shared account isn't left restricted for other journeys.
  await signIn(page, 'super_admin').finally(() => setModules(null))

  // The navigation bar is the last tab list on the page; a screen with tabs of its own puts them
  // before it.
  const bar = page.getByRole('tablist').last()
  const goTo = (name: string) => bar.getByRole('tab', { name }).click()
  const search = page.getByPlaceholder('بحث في المزارع...')
  await goTo('المبيعات والمتابعة')
  // The pattern asks for a digit, so reading the label waits until the figure has arrived.
  const thisMonth = page.getByLabel(/^هذا الشهر: .*\d/)
  const earned = (await thisMonth.getAttribute('aria-label'))!
  await goTo('المزارع والمشاريع')
  // This filter is left in place on purpose: support mode has to start with an empty one.
  await search.fill('الوفاء')
  await goTo('المزيد')
  await page.getByRole('link', { name: 'إدارة الاشتراكات' }).click()
  await page.getByRole('button').filter({ hasText: 'subscriber@tarvio.test' }).click()
  await button(page, 'دخول كمشترك').click()
  await button(page.getByRole('alertdialog'), 'دخول').click()
  await expect(page.getByText('تصفح حساب: سلطان الهاجري')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  // Violations are collected, so one run reports them all. Listening starts after support mode has
  // begun, because the request that starts it is itself a write.
  const faults: string[] = []
  page.on('response', (answer) => {
    const [method, { pathname }] = [answer.request().method(), new URL(answer.url())]
    const writes = pathname.startsWith('/api/') && method !== 'GET'
    if (writes || answer.status() >= 400) faults.push(`${answer.status()} ${method} ${pathname}`)
  })
  const look = async (where: string) => {
    // Gives the app one frame to draw the result of a click; without it, the check for loading
    // could pass before loading has begun.
    await page.evaluate(() => new Promise(requestAnimationFrame))
    const top = await topmost(page)
    // Only bars without a value mean loading; one with a value is content.
    await expect(top.locator('[role=progressbar]:visible:not([aria-valuenow])')).toHaveCount(0)
    if (OWN_SCREENS.test(page.url())) return
    const text = await top.innerText()
    for (const name of foreign.filter((name) => text.includes(name)))
      faults.push(`${where}: shows ${name}`)
    const writing = top.getByRole('button', { name: WRITING, disabled: false })
    // A filter chip changes no record, whatever its text.
    for (const control of await writing.and(page.locator(':not([aria-pressed])')).all())
      faults.push(`${where}: offers ${await control.ariaSnapshot()}`)
  }
  const lookAtTabs = async (where: string, tabs: Locator) => {
    for (const tab of await tabs.all()) {
      await tab.click()
      await look(`${where} › ${await tab.innerText()}`)
    }
  }
  const lookAround = async (where: string) => {
    await look(where)
    const bars = page.getByRole('tablist')
    // With a single tab list there is only the navigation bar, and walking through it here would
    // leave the screen.
    if ((await bars.count()) > 1) await lookAtTabs(where, bars.first().getByRole('tab'))
    // The check itself opens the card. Personal screens are left out before that, so nothing on
    // them is pressed.
    if (OWN_SCREENS.test(page.url()) || !(await openFirstCard(page))) return
    await look(`${where} › first card`)
    const sheet = page.getByRole('dialog')
    // A card may lead to a page and not a sheet, and then there is nothing to close.
    if ((await sheet.count()) === 0) return
    await lookAtTabs(`${where} › first card`, sheet.getByRole('tab'))
    await sheet
      .getByRole('button', { name: /^(إغلاق|رجوع)/ })
      .first()
      .click()
    // A sheet that is still open would cover the navigation that the caller uses next.
    await expect(sheet).toHaveCount(0)
  }

  await goTo('المزارع والمشاريع')
  await expect(search).toHaveValue('')
  const [farm] = (await (await serverAs(request, 'subscriber'))('GET', '/farms?flow_type=manage'))
    .data
  // The list of violations only catches wrong content, and an empty screen would pass it, so one
  // of the subscriber's own farms has to be seen.
  await expect(page.getByText(farm.name, { exact: true }).filter({ visible: true })).toBeVisible()

  for (const tab of await bar.getByRole('tab').filter({ hasNotText: 'المزيد' }).all()) {
    await tab.click()
    await lookAround(await tab.innerText())
  }
  await goTo('المزيد')
  const rows = page.getByRole('link')
  await expect(rows.filter({ hasText: 'إدارة المستخدمين' })).toBeVisible()
  await expect(rows.filter({ hasText: 'إدارة الاشتراكات' })).toBeHidden()
  for (const row of await rows.all()) {
    // The name is read before the click, because the row disappears with its screen.
    const name = await row.innerText()
    await row.click()
    await expect(page).not.toHaveURL('/more')
    await lookAround(name)
    await goTo('المزيد')
  }
  // The profile opens from a button, so the walk through the links doesn't reach it.
  await page.getByRole('button').filter({ hasText: own.email }).click()
  await expect(page).toHaveURL('/profile')
  await look('profile')
  // The list isn't read after this point, so the request that ends support mode doesn't count as a
  // violation.
  expect(faults).toEqual([])

  await goTo('المزارع والمشاريع')
  // The same check in the other direction: this filter must be gone once the operator is back.
  await search.fill(farm.name)
  await goTo('المزيد')
  await rows.filter({ hasText: 'المبيعات والمتابعة' }).click()
  await expect(thisMonth).not.toHaveAccessibleName(earned)
  // The operator's own figures show even before the server has ended support mode.
  let end = () => {}
  // Keeps the resolver outside the promise, so the held request goes on only when end() is called.
  const ended = new Promise<void>((resolve) => (end = resolve))
  await page.route('**/end-support', (route) => ended.then(() => route.continue()))
  await button(page, 'الرجوع').click()
  await expect(thisMonth).toHaveAccessibleName(earned)
  end()
  await expect(page.getByText('تصفح حساب:')).toBeHidden()
  // Checked again after the server has answered, because a late reload could bring the
  // subscriber's figure back.
  await expect(thisMonth).toHaveAccessibleName(earned)
  await goTo('المزارع والمشاريع')
  await expect(search).toHaveValue('')
  await search.fill('الوفاء')
  // The archive button shows that the operator can change records again.
  await expect(button(page, 'أرشفة مزرعة الوفاء')).toBeVisible()
  await goTo('المزيد')
  await expect(rows.filter({ hasText: 'إدارة الاشتراكات' })).toBeVisible()
})

test('support mode does not begin if the sheet is closed before the server grants it', async ({
  page,
}) => {
  await signIn(page, 'super_admin')
  await page.goto('/subscriptions')
  await page.getByRole('button').filter({ hasText: 'subscriber@tarvio.test' }).click()
  let grant = () => {}
  // The request for support mode waits on this promise, which leaves time to close the sheet and
  // move on.
  const granted = new Promise<void>((resolve) => (grant = resolve))
  await page.route('**/support-token', (route) => granted.then(() => route.continue()))
  await button(page, 'دخول كمشترك').click()
  await button(page.getByRole('alertdialog'), 'دخول').click()
  await button(page.getByRole('dialog'), 'إغلاق').click()
  await page.getByRole('tab', { name: 'الموظفون' }).click()
  const search = page.getByPlaceholder('بحث في الموظفين...')
  await search.fill('ماجد العتيبي')
  // The count of one proves that the operator's own employees are listed while the request is
  // pending.
  await expect(page.getByRole('tab', { name: 'الدائمون (1)' })).toBeVisible()
  // Registered before the request is let go, so that its answer can't slip past.
  const answered = page.waitForResponse('**/support-token')
  grant()
  await (await answered).finished()
  // By the time that this search is answered, support mode would have replaced the screen.
  await search.fill('ليس بيننا')
  await expect(page.getByRole('tab', { name: 'الدائمون (0)' })).toBeVisible()
  await expect(page.getByText('تصفح حساب')).toHaveCount(0)
})
