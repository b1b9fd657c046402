/*
 * Follows sales from entry to the month's total, with the browser as the sales agent and direct
 * requests as the administrator. The first journey adds up a won opportunity, a manual sale and a
 * paid invoice, then makes one source fail. The other two test what happens to a manual sale when
 * two people edit it at once, and when it is entered without a connection. Amounts are compared in
 * whole cents, as a rise over the figure read at the start.
 */
import type { Locator, Page } from '@playwright/test'
import { button, endRoutes, field, save, tabWith } from './steps/controls'
import { expect, test } from './steps/own-server'
import {
  addOpportunity,
  cardWith,
  payInvoice,
  winOpportunity,
  writeDocument,
} from './steps/sales-steps'
import { serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

const thisMonth = (page: Page) => page.getByLabel(/^هذا الشهر: /)
/**
 * Strips the label down to digits and points, so «7,003.5 $» becomes 7003.5 and then 700350.
 * Rounding is needed because 100 × 1.15, for one, comes out just under 115. A label with a dash
 * for its figure yields 0, not an error.
 */
const cents = async (figure: Locator) =>
  Math.round(100 * Number((await figure.getAttribute('aria-label'))!.replace(/[^\d.]/g, '')))

test('the month’s sales rise by a won opportunity, a manual sale and a paid invoice', async ({
  page,
  request,
}) => {
  const client = `زبون ${Date.now()}`
  await signIn(page, 'sales_agent')
  await tabWith(page, 'المبيعات والمتابعة').click()
  // Waits for a real amount, since a dash read too early would count as 0 and spoil every later
  // difference.
  await expect(thisMonth(page)).toContainText('$')
  const before = await cents(thisMonth(page))
  // Reads the figure again and again until it fits, so each check below gives the screen time to
  // catch up.
  const rise = expect.poll(async () => (await cents(thisMonth(page))) - before)

  // Typed with Arabic digits and their thousands separator. The card must show the same value as
  // 7,003 $.
  await addOpportunity(page, 'أبرار الزهراني', '٧٬٠٠٣')
  await expect(cardWith(page, '7,003 $')).toContainText('جديدة')
  // An open opportunity adds nothing to the month; only winning it does.
  await rise.toBe(0)
  await winOpportunity(cardWith(page, '7,003 $'))
  await rise.toBe(700_300)

  await button(page, /^مبيعات يدوية/).click()
  await button(page, 'تسجيل مبيعة يدوية').click()
  // A word in place of a number is refused, and the form stays open for the second try.
  await field(page, 'المبلغ ($)').fill('مئة')
  await button(page, 'تسجيل المبيعة').click()
  await expect(page.getByRole('alertdialog')).toContainText('الرجاء إدخال مبلغ صحيح')
  await button(page, 'حسناً').click()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  // The comma is a decimal sign here: 120,5 is 12,050 cents, and 700,300 + 12,050 = 712,350.
  await field(page, 'المبلغ ($)').fill('120,5')
  await save(page, 'تسجيل المبيعة')
  await rise.toBe(712_350)

  await tabWith(page, 'العروض والفواتير').click()
  await tabWith(page, 'الفواتير').first().click()
  // 200 with 15 % tax is 230, so paying the invoice adds 23,000 cents and brings the rise to
  // 735,350.
  await writeDocument(page, client, { الوصف: 'شتلات', 'سعر الوحدة': '200', 'ضريبة %': '15' })
  await payInvoice(cardWith(page, client))
  await tabWith(page, 'المبيعات والمتابعة').click()
  await rise.toBe(735_350)

  // Only the offers fail. The month's total then gives way to a dash and not to a sum that lacks a
  // part, while the count of open opportunities still shows.
  await page.route('**/rest/v1/offers?*', (route) => route.fulfill({ status: 500, json: {} }))
  await page.reload()
  const failure = button(page, /^تعذّر تحميل: العروض/)
  await expect(failure).toBeVisible()
  await expect(thisMonth(page)).toHaveAccessibleName('هذا الشهر: —')
  await expect(page.getByLabel(/^فرص مفتوحة: \d/)).toBeVisible()
  // The contracts still show, but can't be pressed, because a sales agent may not open their screen.
  await button(page, /^العقود \(/).click()
  await expect(page.getByText(/^CNT-/).first()).toBeVisible()
  await expect(page.getByRole('button').filter({ hasText: 'CNT-' })).toHaveCount(0)
  await endRoutes(page)
  await failure.click()
  await rise.toBe(735_350)

  // The address by which the calendar opens an opportunity.
  const { data } = await (await serverAs(request, 'admin'))('GET', '/sales')
  const won = data.find((row: Record<string, unknown>) => Number(row.estimated_value) === 7003)
  await page.goto(`/sales?openId=${won.id}`)
  await expect(field(page, 'القيمة المتوقعة (USD)')).toHaveValue('7003')
})

test('two people change one manual sale: both changes and its branch stay', async ({
  page,
  otherPhone,
  request,
}) => {
  const words = `جولة ${Date.now() % 1e6}`
  const openSales = async (phone: Page) => {
    await phone.goto('/sales')
    await button(phone, /^مبيعات يدوية \(/).click()
  }
  const edit = (phone: Page) => button(cardWith(phone, words), /^تعديل/).click()
  const server = await serverAs(request, 'admin')
  // Searches for the words as a part of the notes, because the stored text also carries the kind
  // of sale in front and, later, an addition behind.
  const stored = async () =>
    (await server('GET', '/sales')).data.find(({ notes }: { notes?: string }) =>
      notes?.includes(words),
    )

  await signIn(page, 'sales_agent')
  await openSales(page)
  await button(page, 'تسجيل مبيعة يدوية').click()
  await button(page, 'استشارة').click()
  await field(page, 'المبلغ ($)').fill('400')
  await field(page, 'ملاحظات / بيان').fill(words)
  await save(page, 'تسجيل المبيعة')
  const { id } = await stored()
  // A branch that is neither the agent's nor the administrator's.
  const { data: branches } = await server('GET', '/branches?search=الجوف')
  await server('PATCH', `/sales/${id}`, { branch_id: branches[0].id })

  const admin = await otherPhone('admin')
  await openSales(admin)
  // The administrator's form is opened before the agent saves and is saved after, so it still
  // holds the old amount and words when it is sent.
  await edit(admin)
  await expect(button(admin, 'استشارة')).toHaveAttribute('aria-pressed', 'true')
  await expect(field(admin, 'ملاحظات / بيان')).toHaveValue(words)
  await button(admin, 'تسويق منتجات').click()

  await edit(page)
  await field(page, 'المبلغ ($)').fill('450')
  await field(page, 'ملاحظات / بيان').fill(`${words} ثانية`)
  await save(page, 'تسجيل المبيعة')
  await save(admin, 'تسجيل المبيعة')

  // The administrator changed only the kind, the agent the amount and the words. Kind and words
  // share the one notes field, so a later save that simply replaced it would lose the agent's
  // addition.
  expect(await stored()).toMatchObject({
    notes: `تسويق منتجات — ${words} ثانية`,
    estimated_value: 450,
    branch_id: branches[0].id,
  })
})

test('a sale entered offline shows as waiting and is booked once; a refused deletion is reported', async ({
  page,
  context,
  request,
}) => {
  const words = `دفعة ${Date.now() % 1e6}`
  await signIn(page, 'sales_agent')
  await tabWith(page, 'المبيعات والمتابعة').click()
  await expect(thisMonth(page)).toContainText('$')
  await button(page, /^مبيعات يدوية \(/).click()
  const before = await cents(thisMonth(page))

  await context.setOffline(true)
  await button(page, 'تسجيل مبيعة يدوية').click()
  await field(page, 'المبلغ ($)').fill('75')
  await field(page, 'ملاحظات / بيان').fill(words)
  await save(page, 'تسجيل المبيعة')
  await expect(cardWith(page, words)).toContainText('بانتظار المزامنة')
  await expect(button(page, /^تعذّر تحميل: .*العروض/)).toBeVisible()
  // The sale that waits counts at once: 75 is 7500 cents, even though the offers can't be loaded.
  expect(await cents(thisMonth(page))).toBe(before + 7500)
  await context.setOffline(false)
  // The number appears once the server has booked the sale, so the request below must not be sent
  // earlier.
  await expect(cardWith(page, words)).toContainText('SAL-')
  const { data } = await (await serverAs(request, 'admin'))('GET', '/sales')
  expect(data.filter(({ notes }: { notes?: string }) => notes === words)).toHaveLength(1)

  // Used twice for the same card, which works only because a refused deletion leaves the card in
  // place.
  const remove = async () => {
    await button(cardWith(page, words), /^حذف/).click()
    await button(page, 'تأكيد').click()
  }
  // Answers for the server at the address of a single sale, so the first deletion never reaches
  // it. Once the route is gone, the second one does.
  await page.route('**/api/sales/*', (route) =>
    route.fulfill({ status: 403, json: { error: 'ليست لديك صلاحية' } }),
  )
  await remove()
  await expect(page.getByRole('alertdialog')).toContainText('ليست لديك صلاحية')
  await button(page, 'حسناً').click()
  await endRoutes(page)
  await remove()
  await expect(cardWith(page, words)).toHaveCount(0)
})
