/*
 * Checks the reports screen: its totals by currency, its period filter, its export, its behaviour
 * on a failed request, and its loading and layout. The first two journeys make farms with a
 * project in a chosen currency, enter sales or costs, and compare the figures shown with sums
 * worked out beforehand. The last two need no records of their own: one feeds the screen invented
 * rows, the other only scrolls.
 */
import { readFile } from 'node:fs/promises'
import type { APIRequestContext, Page } from '@playwright/test'
import { addMonths, lastDayOf, monthOf, today } from '../src/lib/dates'
import { button, endRoutes, fact, field } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

const openTab = (page: Page, name: string) =>
  page.getByRole('tab', { name, exact: true }).first().click()

/**
 * The result keeps the farm's own id, name and server. The project's id goes into `place` alone,
 * which has the two fields that a daily record needs to be booked on this project.
 */
async function farmWithProject(request: APIRequestContext, currency: string) {
  const farm = await createManagedFarm(request, 'التقرير')
  await farm.server('PATCH', `/farms/${farm.id}`, { currency })
  const project = { name: 'حقل التقرير', project_type: 'tomato' }
  const { id } = await farm.server('POST', `/farms/${farm.id}/projects`, project)
  return { ...farm, place: { farm_id: farm.id, project_id: id } }
}

/**
 * Takes the first run of digits, commas and points from the card and drops the commas, so
 * «1,250.5» becomes 1250.5. A card without a digit makes the match null, and the journey fails
 * there.
 */
async function figureOf(page: Page, label: string) {
  const card = page.getByLabel(`${label}: `).filter({ visible: true })
  return Number((await card.innerText()).match(/[\d,.]+/)![0].replaceAll(',', ''))
}

/**
 * Only the day box is clicked. The digits then run on without a pause, 2026-02-01 as 01022026, so
 * this works only if the focus moves on by itself from day to month to year.
 */
async function typeDateByKeys(page: Page, label: string, date: string) {
  const [year, month, day] = date.split('-')
  await field(page, `${label}، اليوم`).click()
  await page.keyboard.type(`${day}${month}${year}`)
}

async function exported(page: Page) {
  // The wait begins before the click, because a download that starts at once would otherwise be
  // missed.
  const saved = page.waitForEvent('download')
  await button(page, 'تصدير').click()
  return readFile(await (await saved).path(), 'utf8')
}

test('the projects report has the same sales as the farms, with totals in riyals and in dollars', async ({
  page,
  request,
}) => {
  test.slow()
  // Ten units are sold on each farm, which makes 10 × 70 = 700 riyals and 10 × 3 = 30 dollars. The
  // costs differ from the sales, so a mix-up of the two would show.
  const sales = [
    { ...(await farmWithProject(request, 'SAR')), symbol: 'ر.س', price: 70, costs: 250 },
    { ...(await farmWithProject(request, 'USD')), symbol: '$', price: 3, costs: 12 },
  ]
  // Opens the screen anew at each call, so that the second reading takes in the sales saved in
  // between. Only the difference between the readings is judged, as other farms may already add to
  // both totals.
  const totals = async () => {
    await page.goto('/reports')
    await expect(button(page, 'تصدير')).toBeVisible()
    await openTab(page, 'المشاريع')
    const riyals = await figureOf(page, 'إجمالي الإيرادات (ريال)')
    return { riyals, dollars: await figureOf(page, 'إجمالي الإيرادات (دولار)') }
  }
  await signIn(page, 'farm_manager')
  const before = await totals()

  for (const { name, symbol, price, costs } of sales) {
    await openFarm(page, name)
    await openTab(page, 'إدخال يومي')
    await button(page, 'حقل التقرير').click()
    await button(page, 'إضافة سجل').click()
    await field(page, 'الكمية (اختياري)').fill('10')
    await field(page, 'الوحدة').fill('كغ')
    await button(page, 'بيع كامل').click()
    await field(page, `السعر للوحدة (${symbol})`).fill(`${price}`)
    await page.getByRole('textbox', { name: 'المبلغ' }).fill(`${costs}`)
    await button(page, 'حفظ السجل').click()
    // The form must be gone, and the record with it saved, before the next tab is opened.
    await expect(button(page, 'حفظ السجل')).toBeHidden()
    await openTab(page, 'ملخص مالي')
    await expect(fact(page, `الإيرادات: ${10 * price} ${symbol}`)).toBeVisible()
    await expect(fact(page, `المصاريف التشغيلية: ${costs} ${symbol}`)).toBeVisible()
  }

  const after = await totals()
  expect(after.riyals - before.riyals).toBeCloseTo(700)
  expect(after.dollars - before.dollars).toBeCloseTo(30)
  for (const { name, symbol, price, costs } of sales) {
    // Inside brackets the $ stands for itself and not for the end of the text, and the point in
    // «ر.س» is a plain point too.
    await expect(page.getByLabel(`المزرعة: ${name}،`)).toHaveAccessibleName(
      new RegExp(`الإيرادات: ${10 * price} [${symbol}]+، التكاليف: ${costs} [${symbol}]+،`),
    )
  }
})

test('the daily report is exported with its period, the farms report without one, and a failed summary shows no totals', async ({
  page,
  request,
}) => {
  // The month before the present one is complete whatever the day, so today always lies outside
  // the period.
  const month = addMonths(monthOf(today()), -1)
  const [first, last] = [`${month}-01`, lastDayOf(month)]
  // No other farm has francs as its currency.
  const { server, place } = await farmWithProject(request, 'CHF')
  // Each day fills a decimal place of its own, so a total tells which days were counted: 1 + 20 +
  // 300 + 4000 = 4321 without a period, 4320 from the first of the month, 320 with the end set as
  // well.
  const costs = { [lastDayOf(addMonths(month, -1))]: 1, [first]: 20, [last]: 300, [today()]: 4000 }
  for (const [record_date, costs_amount] of Object.entries(costs))
    await server('POST', '/daily-records', { ...place, record_date, costs_amount })

  await signIn(page, 'farm_manager')
  await page.goto('/reports')
  await openTab(page, 'السجل اليومي')
  await expect(fact(page, 'إجمالي التكاليف (CHF): 4,321')).toBeVisible()
  const asked: string[] = []
  // Listens only after the first total is shown, so the request without a period isn't in the
  // list. The comparison below then allows one request for each finished date, and none for a date
  // half typed.
  page.on('request', (sent) => {
    if (sent.url().includes('/daily-summary')) asked.push(new URL(sent.url()).search)
  })
  await typeDateByKeys(page, 'من', first)
  await expect(fact(page, 'إجمالي التكاليف (CHF): 4,320')).toBeVisible()
  await typeDateByKeys(page, 'إلى', last)
  await expect(fact(page, 'إجمالي التكاليف (CHF): 320')).toBeVisible()
  expect(asked).toEqual([`?date_from=${first}`, `?date_from=${first}&date_to=${last}`])

  const daily = await exported(page)
  expect(daily).toContain(`\n📆 الفترة: ${first} إلى ${last}\n`)
  expect(daily).toContain('\nإجمالي التكاليف (CHF): 320\n')
  await openTab(page, 'المزارع')
  await expect(fact(page, /^إجمالي المزارع: /)).toBeVisible()
  const farms = await exported(page)
  expect(farms).toMatch(/^📊 تقرير المزارع\n📅 [\d/]+\n\nإجمالي المزارع: \d+\n/)

  // Set before the period changes, so that the next summary asked for is the one that fails.
  await page.route('**/daily-summary*', (route) => route.fulfill({ status: 500, json: {} }))
  await openTab(page, 'السجل اليومي')
  // Without an end and with the start moved to the second, the period loses the 20 but regains
  // today's costs. After the retry that gives 300 + 4000 = 4300.
  await button(page, 'مسح إلى').click()
  await field(page, 'من، اليوم').fill('02')
  await expect(page.getByText('حدث خطأ', { exact: true })).toBeVisible()
  // The total of the former period must not stay in view beside the error.
  await expect(fact(page, /^إجمالي التكاليف/)).toHaveCount(0)
  await expect(button(page, 'تصدير')).toBeHidden()

  // The retry would meet the same false answer if the route were still in place.
  await endRoutes(page)
  await button(page, 'إعادة المحاولة الآن').click()
  await expect(fact(page, 'إجمالي التكاليف (CHF): 4,300')).toBeVisible()
  // A day without month and year is no date yet, but clearing the period has to empty that box
  // too.
  await field(page, 'إلى، اليوم').fill('5')
  await button(page, 'مسح الفترة').click()
  for (const day of ['من', 'إلى']) await expect(field(page, `${day}، اليوم`)).toHaveValue('')
  await server('DELETE', `/farms/${place.farm_id}`)
})

test('a report that is left while it loads reads no further page', async ({ page }) => {
  await signIn(page, 'admin')
  await page.goto('/reports')
  await expect(button(page, 'تصدير')).toBeVisible()
  let pages = 0
  // Leaves the report while its first request is still held, and only then answers with 1000 rows,
  // enough to look like a full page with more to follow.
  await page.route('**/rest/v1/assets?*', async (route) => {
    if (++pages === 1) await openTab(page, 'المزارع')
    await route.fulfill({ json: Array(1000).fill({}) })
  })
  const answered = page.waitForResponse('**/rest/v1/assets?*')
  await openTab(page, 'الأصول')
  await (await answered).finished()
  // Waiting for the total of yet another report gives a stray second request time to be counted.
  await openTab(page, 'الموظفون')
  await expect(fact(page, /^إجمالي الموظفين: /)).toBeVisible()
  expect(pages).toBe(1)
})

test('a wide report keeps its first column in sight', async ({ page }) => {
  await signIn(page, 'admin')
  await page.goto('/reports')
  await expect(button(page, 'تصدير')).toBeVisible()
  await openTab(page, 'المشاريع')
  const ofColumn = (title: string) => page.getByText(title, { exact: true }).last()
  await expect(ofColumn('السجلات')).toBeAttached()
  await expect(ofColumn('السجلات')).not.toBeInViewport()
  await ofColumn('اسم المشروع').scrollIntoViewIfNeeded()
  // The wheel acts on what lies under the pointer, so the pointer goes over the table first. The
  // negative step scrolls left, towards the later columns of a right-to-left table.
  await page.mouse.move(180, 500)
  await page.mouse.wheel(-2000, 0)
  for (const title of ['السجلات', 'اسم المشروع']) await expect(ofColumn(title)).toBeInViewport()
})
