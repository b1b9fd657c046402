/*
 * Signs in with one account per role and checks which screens the app offers and which it
 * withholds. A table describes the roles, and a loop turns each row into a journey from the
 * landing screen through the tabs, a refused address and the More screen to signing out. Two
 * further journeys look at the banner for a lost connection and at moving back or to an unknown
 * address.
 */
import { expect, test } from './steps/own-server'
import { signIn } from './steps/sign-in'

// Lets the journeys of this file spread over several workers. The server belongs to the worker, so
// each worker that takes part starts one for itself.
test.describe.configure({ mode: 'parallel' })

/**
 * Shared by several roles. The order counts, because the tabs are compared by their position.
 */
const manager = ['لوحة التحكم', 'المزارع والمشاريع', 'الموظفون', 'العملاء / المستثمرون']
const worker = ['لوحة الموظف', 'مهامي', 'الأصول والمعدات', 'طلباتي', 'تقويمي']
const customer = ['لوحة التحكم', 'مزارعي', 'أصولي ومعداتي']

/**
 * What one role should meet. Screens are written as paths without the leading slash, and `tabs`
 * leaves out the More tab, which the journey adds itself. Landing and refusal are kept apart
 * because they can differ: an engineer lands on notifications but is sent from a refused screen to
 * my-farms.
 */
type Person = {
  role: string
  lands: string
  tabs: string[]
  /** Rows of the More screen that are special to the role. */
  more: string[]
  /** A screen that the role may not open, and the one that opens instead. */
  refused: [screen: string, to: string]
}

const people: Person[] = [
  {
    role: 'admin',
    lands: 'dashboard',
    tabs: [...manager, 'العقود والاتفاقيات'],
    more: ['المبيعات والمتابعة', 'إدارة الاشتراكات', 'سجل النشاط'],
    refused: ['my-tasks', 'dashboard'],
  },
  {
    role: 'super_admin',
    lands: 'dashboard',
    tabs: [...manager, 'العقود والاتفاقيات'],
    more: ['التقارير', 'مركز البريد'],
    refused: ['my-farms', 'dashboard'],
  },
  {
    role: 'farm_manager',
    lands: 'dashboard',
    tabs: [...manager, 'العقود والاتفاقيات'],
    more: ['العروض والفواتير', 'المهام غير المنجزة'],
    refused: ['subscriptions', 'dashboard'],
  },
  {
    role: 'branch_manager',
    lands: 'dashboard',
    tabs: [...manager, 'الخدمات الزراعية'],
    more: ['المهام العامة', 'إدارة الأقسام والمحتوى'],
    refused: ['sales', 'dashboard'],
  },
  {
    role: 'engineer',
    lands: 'notifications',
    tabs: ['مزارعي', 'لوحة الموظف', 'مهامي', 'الأصول والمعدات', 'تقويمي'],
    more: ['المزارع والمشاريع', 'التقويم الموحد'],
    refused: ['employees', 'my-farms'],
  },
  {
    role: 'field_supervisor',
    lands: 'notifications',
    tabs: worker,
    more: ['المهام العامة', 'طلبات الموظفين'],
    refused: ['contracts', 'employee-dashboard'],
  },
  {
    role: 'employee',
    lands: 'notifications',
    tabs: worker,
    more: ['ملفات المزرعة والوسائط', 'إعدادات الإشعارات'],
    refused: ['farms', 'employee-dashboard'],
  },
  {
    role: 'sales_agent',
    lands: 'dashboard',
    tabs: [
      'لوحة التحكم',
      'العملاء / المستثمرون',
      'المبيعات والمتابعة',
      'العروض والفواتير',
      'الإشعارات',
    ],
    more: ['إعدادات الإشعارات'],
    refused: ['admin-kpi', 'dashboard'],
  },
  {
    role: 'contracts_officer',
    lands: 'contracts',
    tabs: ['العقود والاتفاقيات', 'العروض والفواتير', 'العملاء / المستثمرون', 'الإشعارات'],
    more: ['إعدادات البريد الإلكتروني'],
    refused: ['dashboard', 'contracts'],
  },
  {
    role: 'investor',
    lands: 'dashboard',
    tabs: [...customer, 'طلباتي'],
    more: ['العقود والاتفاقيات'],
    refused: ['farms', 'dashboard'],
  },
  {
    role: 'client',
    lands: 'dashboard',
    tabs: customer,
    more: ['طلباتي', 'العقود والاتفاقيات'],
    refused: ['users', 'dashboard'],
  },
]

for (const { role, lands, tabs, more, refused } of people) {
  test(`${role} finds the screens of their role, and can't open another's`, async ({ page }) => {
    await signIn(page, role)
    await expect(page).toHaveURL(`/${lands}`)
    const bar = page.getByRole('tablist').getByRole('tab')
    // Bound at the start only, so a tab still matches if its name goes on after the title, for
    // instance with a count.
    const names = [...tabs, 'المزيد'].map((name) => new RegExp(`^${name}`))
    // The loop below looks only at the positions it expects, so this count is what catches a tab
    // too many. An employee has five tabs and More, which makes six.
    await expect(bar).toHaveCount(names.length)
    for (const [index, name] of names.entries()) {
      await expect(bar.nth(index)).toHaveAccessibleName(name)
    }

    const [screen, to] = refused
    // Goes by the address, since hiding a tab alone would not keep the role out of the screen.
    await page.goto(`/${screen}`)
    await expect(page).toHaveURL(`/${to}`)

    // The loop has shown that the last tab is More.
    await bar.last().click()
    await expect(page).toHaveURL('/more')
    for (const row of more) {
      // The name is matched as a part, so several links may fit, and one in sight is enough.
      await expect(page.getByRole('link', { name: row }).first()).toBeVisible()
    }

    await page.getByRole('button', { name: 'تسجيل الخروج' }).click()
    await expect(page).toHaveURL('/login')
    // Asks for the landing screen again, to prove that the session has ended and not just that the
    // form was shown.
    await page.goto(`/${lands}`)
    await expect(page).toHaveURL('/login')
  })
}

test('a banner shows while the connection is lost', async ({ page, context }) => {
  await signIn(page, 'employee')
  const lost = page.getByText('لا يوجد اتصال بالإنترنت')
  await expect(lost).toBeHidden()
  await context.setOffline(true)
  await expect(lost).toBeVisible()
  await expect(page.getByText('غير متصل', { exact: true })).toBeVisible()
  await context.setOffline(false)
  await expect(lost).toBeHidden()
  // Nothing was entered while offline, so the return of the connection must not announce a sync.
  await expect(page.getByText('تمت المزامنة بنجاح')).toBeHidden()
})

test('back leads to the screen before, and a mistyped address leads home', async ({ page }) => {
  await signIn(page, 'sales_agent')
  await page.getByRole('tab', { name: 'المبيعات والمتابعة' }).click()
  // Each address is awaited before the next press, so that the history holds both screens in this
  // order when the journey goes back.
  await expect(page).toHaveURL('/sales')
  await page.getByRole('tab', { name: 'العروض والفواتير' }).click()
  await expect(page).toHaveURL('/offers')
  await page.goBack()
  await expect(page).toHaveURL('/sales')

  await page.goto('/no-such-page')
  await expect(page.getByText('هذه الصفحة غير موجودة')).toBeVisible()
  await page.getByRole('link', { name: 'العودة إلى الصفحة الرئيسية' }).click()
  await expect(page).toHaveURL('/dashboard')
})
