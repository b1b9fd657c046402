/*
 * Checks the home dashboard and the screens behind its figures, for different roles. The helpers
 * read a number out of a spoken label and wait until it reaches an expected value, so tests can
 * compare a figure before and after a change made through the API. Intercepted requests stand for
 * failures, long lists and special permissions. Tables of labels drive the repeated checks: what
 * each tab shows, which field feeds a count, and where each link leads.
 */
import type { Page } from '@playwright/test'
import { seedId } from '../server/seed/rows'
import { addDays, today } from '../src/lib/dates'
import { button, confirm, endRoutes, labelled, link, exactText } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, loseConnection, openFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

// Tests in this file may run at the same time, so none of them can rely on the order or the data
// of another.
test.describe.configure({ mode: 'parallel' })

/**
 * Only the first tab list on the page is searched. The tab back home is looked up in the whole
 * page by goHome.
 */
const openTab = (page: Page, name: string) =>
  page.getByRole('tablist').first().getByRole('tab', { name }).click()
const goHome = (page: Page) => page.getByRole('tab', { name: 'لوحة التحكم' }).click()

/** The number that is shown with a label. */
async function figure(page: Page, label: string) {
  // The label is cut off first, so that digits in it are not taken for the figure. The first run
  // of digits and points is the number, and text around it is ignored. A thousands comma ends the
  // run: 1,200 would be read as 1, so use this for figures written without one.
  const spoken = await labelled(page, label).getAttribute('aria-label')
  return Number(spoken!.slice(label.length).match(/[\d.]+/)![0])
}

/**
 * Repeats the reading until it fits, because figures change only after the app has loaded them.
 * The comparison allows for rounding in the decimals.
 */
const expectFigure = (page: Page, label: string, value: number) =>
  expect.poll(() => figure(page, label)).toBeCloseTo(value)

/** Goes from home to each place that shows the company's costs, in thousands of dollars. */
async function atEveryTotal(page: Page, look: (place: number) => Promise<unknown>) {
  await page.goto('/dashboard')
  await link(page, 'الملخص المالي الشامل').click()
  // `look` receives the place's number, 0 to 3, in the order of the visits. Callers use it as an
  // index to compare a place with its own earlier reading.
  await look(0)
  await button(page, 'عرض التفاصيل الكاملة').click()
  await expect(exactText(page, 'تحليل مفصّل')).toBeVisible()
  await look(1)
  await button(page, 'رجوع').click()
  // Waits until the address has changed back, so that the next tab is not looked for on the screen
  // being left.
  await expect(page).toHaveURL('/admin-kpi')
  await openTab(page, 'المالية')
  await look(2)
  await button(page, 'عرض الملخص المالي التفصيلي').click()
  await expect(exactText(page, 'تفاصيل التكاليف')).toBeVisible()
  await look(3)
}

test('a cost in riyals counts in dollars in every total, until its farm is archived', async ({
  page,
  request,
}) => {
  // The totals of a small company show every thousand.
  const { id: farm_id, name, server } = await createManagedFarm(request, 'الدولار', 'subscriber')
  // These 7,500 riyals are already included in the first readings. They are worth 2,000 dollars,
  // so they account for 2 in a total shown in thousands.
  await server('POST', '/general-daily-entry', { farm_id, kind: 'cost', amount: 7500, note: 'بئر' })
  await signIn(page, 'subscriber')
  const before: number[] = []
  await atEveryTotal(page, async () => before.push(await figure(page, 'إجمالي التكاليف')))

  await openFarm(page, name)
  await page.getByRole('tab', { name: 'ملخص مالي' }).click()
  await expect(page.getByLabel('المصاريف التشغيلية: 7,500 ر.س', { exact: true })).toBeVisible()
  await button(page, 'إضافة تكاليف عامة').click()
  await page.getByRole('textbox', { name: 'المبلغ' }).fill('3750')
  await page.getByRole('textbox', { name: 'البيان' }).fill('سماد')
  await button(page, 'حفظ').click()
  await button(page, 'حسناً').click()
  // The farm's own summary stays in riyals: 7,500 + 3,750 = 11,250. The company's totals rise by
  // 1, since 3,750 riyals are 1,000 dollars.
  await expect(page.getByLabel('المصاريف التشغيلية: 11,250 ر.س', { exact: true })).toBeVisible()
  await atEveryTotal(page, (place) => expectFigure(page, 'إجمالي التكاليف', before[place]! + 1))

  await server('DELETE', `/farms/${farm_id}`)
  // Archiving the farm takes away both costs, 2 + 1 thousand. The earlier reading contained only
  // the first, so the total ends 2 below it.
  await atEveryTotal(page, (place) => expectFigure(page, 'إجمالي التكاليف', before[place]! - 2))
})

test("a branch manager finds the branch's late tasks, and a cancelled one no longer counts", async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  await signIn(page, 'branch_manager')
  const late = await figure(page, 'مهام متأخرة')
  // This figure has its label and number in separate texts. The search therefore goes up to the
  // parent and takes the text that is made of digits alone.
  const all = Number(
    await exactText(page, 'إجمالي المهام').locator('..').getByText(/^\d+$/).innerText(),
  )
  const title = `تسوية الطريق ${Date.now()}`
  const newTask = (title: string, branch: string) =>
    server('POST', '/general-tasks', {
      title,
      due_date: addDays(today(), -1),
      branch_id: seedId(`branch ${branch}`),
    })
  const task = await newTask(title, 'riyadh')
  // The second task belongs to another branch. Both the late count and the total may therefore
  // grow by 1 only, though two tasks were added.
  const elsewhere = await newTask('مهمة فرع آخر', 'qassim')
  await page.reload()
  await expectFigure(page, 'مهام متأخرة', late + 1)
  await expect(exactText(page, 'إجمالي المهام').locator('..')).toContainText(`${all + 1}`)

  await labelled(page, 'مهام متأخرة').click()
  await expect(page.getByRole('group', { name: title })).toBeVisible()
  await expect(page.getByRole('group', { name: 'جرد عهدة العمال' })).toBeHidden()
  // Both tasks are cancelled, after which the late figure must be back at its first value.
  for (const { id } of [task, elsewhere])
    await server('PATCH', `/general-tasks/${id}`, { status: 'cancelled' })
  await goHome(page)
  await expectFigure(page, 'مهام متأخرة', late)
})

/** Each tab of the key figures, with a text that shows only after its figures load. */
const TABS = {
  ملخص: 'أشرطة الأداء',
  المالية: 'إيرادات الفواتير',
  المزارع: 'مهام العناية الشهرية',
  الموظفون: 'الأعلى أداءً',
  الفروع: 'مزارع نشطة',
  الخدمات: 'نسبة الإنجاز',
  الأصول: 'قيد الاستخدام',
  تنبيهات: 'عاجل',
}

/** The company's counts by label, with their fields. The journey gives each a number of its own. */
const COUNTS = {
  'مشاريع التأسيس': 'farms_establish_count',
  'مزارع الإدارة': 'farms_manage_count',
  'الخدمات العامة': 'services_count',
  العملاء: 'customers_count',
  الموظفين: 'employees_count',
  المستثمرون: 'investors_count',
  المشتركون: 'subscribers_count',
}

test('the key figures open with few requests, and still show offline after a restart', async ({
  page,
}) => {
  // Each field gets its own number, from 11 to 17 in the order of COUNTS. If two fields were mixed
  // up on the screen, the wrong number would show it.
  const counts = Object.values(COUNTS).map((field, place) => [field, 11 + place])
  await page.route('**/dashboard/kpis', async (route) => {
    const response = await route.fetch()
    await route.fulfill({
      response,
      json: { ...(await response.json()), ...Object.fromEntries(counts) },
    })
  })
  // An answer has 1,000 rows at most, and here the first is full of late tasks.
  const late = { alert_type: 'task_overdue', severity: 'high', title: 'متأخرة', description: '' }
  await page.route('**/evaluate_smart_alerts*', (route) => {
    // The first page is answered with 1,000 made-up rows. The request for the second page is
    // turned into one for the first, so the server's real alerts follow the made-up ones.
    const url = route.request().url()
    return url.includes('offset=0')
      ? route.fulfill({ json: Array(1000).fill(late) })
      : route.continue({ url: url.replace('offset=1000', 'offset=0') })
  })
  const expectCounts = async (labels: string[]) => {
    // A label's position gives its expected number, so the labels passed in must start at the
    // beginning of COUNTS and keep its order.
    for (const [place, label] of labels.entries()) await expectFigure(page, label, 11 + place)
  }
  const openEveryTab = async () => {
    for (const [tab, words] of Object.entries(TABS)) {
      await openTab(page, tab)
      await expect(exactText(page, words).first()).toBeVisible()
    }
  }
  await signIn(page, 'admin')
  // Requests are recorded only from here on, after the sign-in, so the counts below leave out what
  // signing in needed.
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).pathname))
  await expectCounts(Object.keys(COUNTS).slice(0, 5))
  const longReads = () => asked.filter((path) => path === '/rest/v1/monthly_care_tasks').length
  await link(page, 'الملخص المالي الشامل').click()
  // Accepts 1001 to 1099 but not 1000. The number must exceed one full page, which shows that the
  // second page was read as well.
  await expect(page.getByRole('tab', { name: /^تنبيهات \(10(?!00)\d\d\)$/ })).toBeVisible()
  // Opening the key figures must cause neither the long read of care tasks nor the financial
  // summary. After every tab has been opened, the long read may have happened once.
  expect([longReads(), asked.includes('/api/dashboard/financial-summary')]).toEqual([0, false])
  await openEveryTab()
  expect(longReads()).toBe(1)
  await button(page, 'العودة للملخص').click()
  await expect(exactText(page, TABS.ملخص)).toBeVisible()
  await expectCounts(Object.keys(COUNTS))

  // The script runs at the start of each later page load, before the app's own code. The reloaded
  // app thus begins without a connection and has only its stored copy to draw on.
  await page.addInitScript(loseConnection)
  await page.reload()
  await openEveryTab()
  await goHome(page)
  await expect(labelled(page, 'الخدمات العامة')).toBeVisible()
})

test('without a copy, figures that can’t be read show an error and never zeros', async ({
  page,
}) => {
  // The key figures are refused from the first request on, so the phone has no copy of them to
  // fall back on. The server's own message must appear on the retry button.
  await page.route('**/dashboard/kpis', (route) =>
    route.fulfill({ status: 400, json: { error: 'تعذّر الحساب' } }),
  )
  await signIn(page, 'admin')
  await expect(button(page, 'تعذّر الحساب: اضغط للإعادة')).toBeVisible()
  await expect(labelled(page, 'العملاء')).toBeHidden()

  await page.addInitScript(loseConnection)
  const expectFailure = async () => {
    await expect(button(page, 'إعادة المحاولة الآن')).toBeVisible()
    // These are the texts that missing numbers could turn into: a zero, a percentage of zero, a
    // profit, a normal state or an empty list. They are looked for only after the retry button has
    // appeared, when the screen has settled.
    await expect(exactText(page, /^0%?$|0\.00|تحقيق أرباح|بشكل طبيعي|^لا يوجد \S+$/)).toHaveCount(0)
  }
  await page.goto('/admin-kpi')
  for (const tab of Object.keys(TABS)) {
    await openTab(page, tab)
    await expectFailure()
  }
  for (const screen of ['/dashboard-detail', '/financial-summary']) {
    await page.goto(screen)
    await expectFailure()
  }
})

test('a count that can’t be read shows an error, and a tap reads it again', async ({ page }) => {
  // A single failing count is enough to replace the figures with an error, so that no partial
  // dashboard passes for a full one.
  await page.route('**/rest/v1/sales_opportunities*', (route) => route.fulfill({ status: 404 }))
  await signIn(page, 'sales_agent')
  const failure = button(page, 'خطأ في تحميل بيانات لوحة التحكم: اضغط للإعادة')
  await expect(failure).toBeVisible()
  await expect(labelled(page, 'إجمالي العملاء')).toBeHidden()
  // Without this, the tap would only meet the 404 again.
  await endRoutes(page)
  await failure.click()
  await expect(labelled(page, 'إجمالي العملاء')).toBeVisible()

  // A sales agent sees figures at home, but the two detailed money screens stay closed to this
  // role even by direct address.
  for (const screen of ['/dashboard-detail', '/financial-summary']) {
    await page.goto(screen)
    await expect(exactText(page, 'غير مصرح')).toBeVisible()
  }
})

/**
 * Labels and the first part of the address that each leads to. The admin's table below extends
 * this one with quick actions.
 */
const company = {
  'مشاريع التأسيس': 'farms',
  'مزارع الإدارة': 'farms',
  'الخدمات العامة': 'services',
  العملاء: 'customers',
  الموظفين: 'employees',
  'الملخص المالي الشامل': 'admin-kpi',
}
/**
 * Investors and clients have the same ways, so both roles share this table. Two labels may lead to
 * one screen, as a figure and a quick action do.
 */
const portfolio = {
  مزارعي: 'investor-farms',
  'عقودي الفعالة': 'contracts',
  'مشاريع نشطة': 'investor-farms',
  'طلبات معلقة': 'investor-requests',
  طلباتي: 'investor-requests',
  عقودي: 'contracts',
}

/** Where each figure and quick action leads, by its label. */
const WAYS: Record<string, Record<string, string>> = {
  admin: { ...company, 'إضافة خدمة': 'services', 'إضافة موظف': 'employees', التقارير: 'reports' },
  super_admin: { 'إرسال إشعار': 'send-notification', 'إدارة المستخدمين': 'users' },
  farm_manager: { الموظفين: 'employees', 'إدارة المستخدمين': 'users', التقارير: 'reports' },
  branch_manager: {
    'مزارع الفرع': 'farms',
    'موظفو الفرع': 'employees',
    'خدمات جارية': 'services',
    المهام: 'tasks',
    'الخدمات الزراعية': 'services',
    'الأصول والمعدات': 'assets',
  },
  sales_agent: {
    'إجمالي العملاء': 'customers',
    'عروض معلقة': 'offers',
    'عملاء محتملون': 'customers',
    'إضافة عميل': 'customers',
    'إنشاء عرض سعر': 'offers',
    'خط المبيعات': 'sales',
    العملاء: 'customers',
  },
  investor: portfolio,
  client: portfolio,
}

for (const [role, ways] of Object.entries(WAYS)) {
  // Makes one test per role, so a failure names the role it belongs to.
  test(`the figures and quick actions of the ${role} open their screens`, async ({ page }) => {
    await signIn(page, role)
    // Waits for a link that ends in a number, which means that the figures have loaded, before any
    // links are collected.
    await expect(page.getByRole('link', { name: /: \d+$/ }).first()).toBeVisible()
    for (const [label, screen] of Object.entries(ways)) {
      // A figure's name is its label with a number, a quick action's is the label alone, and both
      // must match. The anchors keep out longer names that merely begin with the same words.
      const links = page.getByRole('link', { name: new RegExp(`^${label}(: [\\d,]+)?$`) })
      await expect(links.first()).toBeVisible()
      // The list of links is taken as it stands, without waiting, which is why the first one is
      // awaited above. Coming home after each click makes the next link available again.
      for (const way of await links.all()) {
        await way.click()
        await expect(page).toHaveURL(new RegExp(`/${screen}(\\?|$)`))
        await goHome(page)
      }
    }
  })
}

// Follows the quick action through the choice of an existing farm to manage, until the field for
// the farm's name appears.
test('a farm manager adds a farm from home, and is offered no screen that is closed to them', async ({
  page,
}) => {
  await signIn(page, 'farm_manager')
  await expect(link(page, 'إدارة المستخدمين')).toBeVisible()
  await expect(link(page, 'إرسال إشعار')).toBeHidden()
  await link(page, 'إضافة مزرعة').click()
  await page.getByText('إدارة مزرعة قائمة').click()
  await expect(page.getByRole('textbox', { name: 'اسم المزرعة' })).toBeVisible()
})

test("an investor's counts agree with their farms, requests and contracts", async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'investor')
  const contracts: { status: string }[] = (await server('GET', '/contracts')).data
  await signIn(page, 'investor')
  // The expected number is counted from the contracts that the API gives this same investor, so
  // the figure is checked against a separate source.
  const active = contracts.filter(({ status }) => status === 'active')
  await expectFigure(page, 'عقودي الفعالة', active.length)

  // Both figures are read before home is left, then compared with the heading of the farm list and
  // with the number of requests that are new or awaiting review.
  const [farms, pending] = [await figure(page, 'مزارعي'), await figure(page, 'طلبات معلقة')]
  await labelled(page, 'مزارعي').click()
  await expect(exactText(page, /^مرحباً، .* 👋$/)).toBeVisible()
  await expect(exactText(page, `مزارعي (${farms})`)).toBeVisible()
  await page.getByRole('tab', { name: 'طلباتي' }).click()
  await expect(exactText(page, /^(جديد|بانتظار المراجعة)$/)).toHaveCount(pending)
})

/** Signs in as if an administrator had given this person the dashboard and these modules. */
async function giveDashboard(page: Page, role: string, modules: string[]) {
  // The modules are added to the answer on its way to the page, and the stored profile stays as it
  // is. The answer may be a list of rows or a single row, and both are handled. The route has to
  // be in place before the sign-in, so that the first read of the profile already carries the
  // modules.
  await page.route('**/rest/v1/profiles*', async (route) => {
    const response = await route.fetch()
    const own = (row: object) => ({ ...row, custom_modules: ['dashboard', ...modules] })
    const found = await response.json()
    await route.fulfill({ response, json: Array.isArray(found) ? found.map(own) : own(found) })
  })
  await signIn(page, role)
  await goHome(page)
}

test('the offers screen lists the quotes and invoices that a figure counted', async ({ page }) => {
  await giveDashboard(page, 'contracts_officer', ['offers'])
  // Invoices and quotes are told apart by the pattern of their numbers. As many must be listed as
  // the figure said, which shows that the tap opens the list with the matching selection.
  const counted = { 'فواتير غير مدفوعة': /^# INV-\d+$/, 'عروض معلقة': /^# OFR-\d+$/ }
  for (const [label, number] of Object.entries(counted)) {
    const count = await figure(page, label)
    await labelled(page, label).click()
    await expect(page).toHaveURL(/\/offers/)
    await expect(exactText(page, number)).toHaveCount(count)
    await goHome(page)
  }
})

test("an engineer's tasks are those of their login and of their employee record, even if no farm can be read", async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  await giveDashboard(page, 'engineer', ['my_tasks'])
  const before = await figure(page, 'مهامي المفتوحة')
  const tasks = []
  // One task is assigned to the login's id and the other to the id of the employee record. Both
  // must be listed and counted, hence the rise of 2.
  for (const assigned_to of [seedId('account engineer'), seedId('employee layla')])
    tasks.push(await server('POST', '/general-tasks', { title: 'قياس الملوحة', assigned_to }))
  await labelled(page, 'مهامي المفتوحة').click()
  await expect(exactText(page, 'قياس الملوحة')).toHaveCount(2)
  await goHome(page)
  await expectFigure(page, 'مهامي المفتوحة', before + 2)

  // With the farms unreadable, the task figure has to keep its value. The farm figure is left out
  // and not shown as 0.
  await page.route('**/rest/v1/farms?*', (route) => route.fulfill({ status: 403 }))
  await page.reload()
  await expectFigure(page, 'مهامي المفتوحة', before + 2)
  await expect(labelled(page, 'المزارع')).toBeHidden()
  for (const { id } of tasks) await server('DELETE', `/general-tasks/${id}`)
})

test('an employee has neither figures nor the quick actions of an administrator', async ({
  page,
}) => {
  // Having the dashboard among the modules is not enough: the role itself must still be refused,
  // and without the quick actions.
  await giveDashboard(page, 'employee', ['services'])
  await expect(exactText(page, 'غير مصرح')).toBeVisible()
  await expect(exactText(page, 'إجراءات سريعة')).toBeHidden()
})

test("support mode shows the subscriber's figures, and nothing from the operator's tables", async ({
  page,
  request,
}) => {
  // The subscriber's own figures are read directly, to compare them later with what the operator
  // sees in support mode.
  const theirs = await (await serverAs(request, 'subscriber'))('GET', '/dashboard/kpis')
  await signIn(page, 'super_admin')
  await link(page, 'الملخص المالي الشامل').click()
  // The operator's alerts are loaded with their count before the switch. This makes the later
  // check meaningful: in support mode the same tab must have no count, so the operator's alerts
  // were not carried over.
  await expect(page.getByRole('tab', { name: /^تنبيهات \(/ })).toBeVisible()
  await labelled(page, 'المشتركون').click()
  await page.getByRole('button').filter({ hasText: 'subscriber@tarvio.test' }).click()
  await button(page, 'دخول كمشترك').click()
  await confirm(page, 'دخول')
  await expect(page.getByText('تصفح حساب:')).toBeVisible()

  await goHome(page)
  await expectFigure(page, 'الموظفين', theirs.employees_count)
  await expect(link(page, 'إضافة مزرعة')).toBeHidden()
  await link(page, 'الملخص المالي الشامل').click()
  await expectFigure(page, 'مزارع الإدارة', theirs.farms_manage_count)
  await expect(page.getByRole('tab', { name: 'تنبيهات', exact: true })).toBeVisible()
  // Staff and alerts have nothing to show for a subscriber here, so each tab must say that it
  // cannot be viewed in support mode, and not show the operator's rows.
  for (const tab of ['الموظفون', 'تنبيهات']) {
    await openTab(page, tab)
    await expect(exactText(page, 'لا يمكن العرض في وضع الدعم')).toBeVisible()
  }
})
