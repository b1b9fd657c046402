/*
 * Checks what investors and clients get to see of a farm: money that a manager books, figures that
 * staff hide, and the phases in which a farm is established. The first two tests run several
 * signed-in pages side by side, one changing the farm and another reading it. portfolioOf is
 * called before and after a change and the differences are compared, so other farms in the
 * portfolio don't matter.
 */
import type { Page } from '@playwright/test'
import { button, fact, field, group, visibleText, tab } from './steps/controls'
import { enterHarvest, openLog, saveRecord } from './steps/harvest-steps'
import { expect, test } from './steps/own-server'
import { createInvestorsFarm, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

const NOT_THEIRS = 'لم تعد هذه المزرعة ضمن مزارعك'

/** Revenue, costs and net of the portfolio, in whole dollars, on a freshly opened list. */
async function portfolioOf(page: Page) {
  await page.goto('/investor-farms')
  // Everything but the digits 0 to 9 is dropped, so a figure of 1,500 becomes the number 1500. A
  // minus sign would be lost as well, so the sums must not be negative.
  const dollars = async (label: string) =>
    Number((await fact(page, new RegExp(`^${label}: `)).innerText()).replace(/\D/g, ''))
  return [
    await dollars('إجمالي الإيرادات'),
    await dollars('إجمالي التكاليف'),
    await dollars('صافي الربح'),
  ]
}

test('money that a manager enters shows on the investor’s card, and as dollars in the portfolio', async ({
  page,
  request,
  otherPhone,
}) => {
  const farm = await createInvestorsFarm(request)
  await farm.addProject('حقل الطماطم')
  const investor = await otherPhone('investor')
  const [revenue, costs, net] = await portfolioOf(investor)

  await signIn(page, 'farm_manager')
  await openLog(page, farm.name, 'حقل الطماطم')
  await enterHarvest(page, '1000', 'كغ', 'بيع كامل')
  await field(page, 'السعر للوحدة (ر.س)').fill('7.5')
  await field(page, 'المبلغ (ر.س)').fill('1875')
  await saveRecord(page)
  await tab(page, 'ملخص مالي').click()
  for (const amount of ['إيرادات: 7,500', 'تكاليف: 1,875', 'الصافي: 5,625'])
    await expect(fact(page, amount)).toBeVisible()

  // 3.75 riyals make a dollar: 7,500 is 2,000, 1,875 is 500 and 5,625 is 1,500. Adding whole
  // dollars leaves the rounding of the former sums as it was, so exact equality holds.
  expect(await portfolioOf(investor)).toEqual([revenue! + 2000, costs! + 500, net! + 1500])
  await investor.getByText(farm.name).click()
  await button(investor, 'عرض الكل').click()
  const project = group(investor, 'حقل الطماطم')
  for (const amount of ['الإيرادات: 7,500 ر.س', 'التكاليف: 1,875 ر.س', 'الأرباح: 5,625 ر.س'])
    await expect(project.getByLabel(amount)).toBeVisible()

  await project.getByRole('button').click()
  await tab(investor, 'السجل اليومي').click()
  await expect(investor.getByRole('dialog').getByLabel('الإيرادات: 7,500 ر.س')).toBeVisible()
  // Looked up after the dialog shows its revenue, because a page that has not loaded has no such
  // buttons either.
  await expect(button(investor, /^(إضافة|تعديل|حذف)/)).toHaveCount(0)
})

test('no figure reveals to an investor what a manager hides, and nobody opens another customer’s farm', async ({
  page,
  request,
  otherPhone,
}) => {
  const farm = await createInvestorsFarm(request)
  // The odd cents make the first field's costs and its net, 9,000 − 4,321.25 = 4,678.75, easy to
  // recognise in a reply. Both fields together have a net of 5,428.75, shown as 5,429.
  for (const [name, total_revenue, costs_amount] of [
    ['الحقل المكتوم', 9000, 4321.25],
    ['الحقل المكشوف', 1500, 750],
  ] as const) {
    const { id } = await farm.addProject(name)
    const place = { farm_id: farm.id, project_id: id, record_date: '2026-01-05' }
    await farm.server('POST', '/daily-records', { ...place, total_revenue, costs_amount })
  }
  const investor = await otherPhone('investor')
  const [revenue, costs, net] = await portfolioOf(investor)
  await investor.getByText(farm.name).click()
  await expect(fact(investor, 'صافي الربح: 5,429 ر.س')).toBeVisible()
  await tab(investor, 'الملفات').click()

  await signIn(page, 'admin')
  await openFarm(page, farm.name)
  await tab(page, 'العميل / المستثمر').click()
  // first() takes the topmost switch of that name. The wait for the PATCH begins before the press,
  // as a quick answer could otherwise be missed.
  for (const name of ['تكاليف التشغيل', 'صافي الربح', 'الصور والوثائق']) {
    const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH')
    await page.getByRole('switch', { name, exact: true }).first().click()
    await saved
  }

  const answered = investor.waitForResponse(`**/api/investor/farms/${farm.id}`)
  await button(investor, 'تحديث').click()
  // The raw reply is searched, not just the page. Either number would give away the other, because
  // the revenue stays visible.
  expect(await (await answered).text()).not.toMatch(/4321\.25|4678\.75/)
  await expect(tab(investor, 'الملفات')).toBeHidden()
  // The revenue still covers both fields, but the net is 1,500 − 750 from the open field, not
  // 10,500 − 750.
  const sums = ['الإيرادات: 10,500 ر.س', 'التكاليف: 750 ر.س', 'صافي الربح: 750 ر.س']
  for (const sum of sums) await expect(fact(investor, sum)).toBeVisible()
  await tab(investor, 'مالية').click()
  for (const sum of sums) await expect(fact(investor, sum)).toBeVisible()
  await expect(group(investor, 'الحقل المكتوم')).not.toContainText('تكلفة')

  const after = await portfolioOf(investor)
  // In dollars the costs fall by 1,152.33 and the net by 1,247.67, while the revenue stays as it
  // was.
  expect(after[0]).toBe(revenue)
  // Each side is rounded to whole dollars by itself.
  expect(Math.abs(costs! - 4321.25 / 3.75 - after[1]!)).toBeLessThan(1)
  expect(Math.abs(net! - 4678.75 / 3.75 - after[2]!)).toBeLessThan(1)

  const client = await otherPhone('client')
  await client.goto(`/investor-farm-detail?farmId=${farm.id}`)
  await expect(client.getByText(NOT_THEIRS)).toBeVisible()
  await expect(client.getByText(farm.name)).toBeHidden()

  // The investor's list was read before the deletion and still has the card, so the press leads to
  // a farm that is gone.
  await farm.server('DELETE', `/farms/${farm.id}`)
  await investor.getByText(farm.name).click()
  await expect(investor.getByText(NOT_THEIRS)).toBeVisible()
  await expect(button(investor, 'إعادة المحاولة الآن')).toHaveCount(0)
  await button(investor, 'رجوع').click()
  await expect(visibleText(investor, farm.name)).toHaveCount(0)
})

test('a client sees how a farm is being established, with facts and photos of its phases', async ({
  page,
}) => {
  await signIn(page, 'client')
  await page.goto('/investor-farms')
  await page.getByText('مزرعة الرحاب', { exact: true }).click()
  await expect(tab(page, /^مراحل التأسيس/)).toHaveAttribute('aria-selected', 'true')
  await expect(fact(page, /^الإنجاز الكلي: \d+%$/)).toBeVisible()

  const tanks = group(page, 'خزنات المياه')
  const stable = group(page, 'بناء الحظيرة')
  // Each attempt scrolls 250 pixels further down and looks for up to 200 ms; the next follows
  // without a pause. It doesn't scroll back, so the phases have to be sought from top to bottom.
  const scrollTo = (phase: typeof tanks) =>
    expect(async () => {
      await page.mouse.move(180, 400)
      await page.mouse.wheel(0, 250)
      await expect(phase).toBeInViewport({ timeout: 200 })
    }).toPass({ intervals: [0] })

  await scrollTo(tanks)
  await expect(tanks.getByLabel('السعة: 450 م³')).toBeVisible()
  await scrollTo(stable)
  await expect(stable.getByLabel('الطاقة الاستيعابية: 250 رأس')).toBeVisible()
  await stable.getByRole('button', { name: 'فتح الصورة 1' }).click()
  // An image that failed to load has a natural width of 0, so this shows that the photo arrived.
  await expect(page.getByRole('dialog').locator('img')).toHaveJSProperty('naturalWidth', 480)
})
