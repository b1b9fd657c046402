/*
 * Drives a farm's money pages in a browser and compares the totals, lists and sales they show with
 * known amounts. Each test gets its own farm with one project from farmWith, so the expected sums
 * follow from what the test itself puts in. Mere preconditions are posted through the farm's
 * server function, while the behaviour under test is typed into the page after signing in as
 * farm_manager. A figure entered in one tab is then looked up in the others.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { button, fact, exactText } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, openFarm, showHerds } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * The Swedish locale writes dates as YYYY-MM-DD, and the day is that of the local time zone,
 * unlike toISOString, which gives the UTC day.
 */
const today = new Date().toLocaleDateString('sv')

/**
 * The result keeps the farm's id, name and server function, and adds place, the pair of ids that
 * later requests spread into their bodies or turn into a query.
 */
async function farmWith(request: APIRequestContext, name: string, project_type: string) {
  const farm = await createManagedFarm(request, 'الحساب')
  await showHerds(farm)
  const project = await farm.server('POST', `/farms/${farm.id}/projects`, {
    name,
    project_type,
    quantity: 20,
  })
  return { ...farm, place: { farm_id: farm.id, project_id: project.id } }
}

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click()

/**
 * Needs a tab open that has the button for general costs; the summary and the archive both do. An
 * entry made offline gets the same success message, so the helper serves there too.
 */
async function enterGeneralCost(page: Page, amount: string, note: string) {
  await button(page, 'إضافة تكاليف عامة').click()
  await page.getByRole('textbox', { name: 'المبلغ' }).fill(amount)
  await page.getByRole('textbox', { name: 'البيان' }).fill(note)
  await button(page, 'حفظ').click()
  await expect(page.getByText('تم تسجيل التكلفة العامة بنجاح')).toBeVisible()
  await button(page, 'حسناً').click()
}

test('a general cost and a daily record of costs count once in every list, and are no sales', async ({
  page,
  request,
}) => {
  const { name } = await farmWith(request, 'حقل الطماطم', 'tomato')
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await openTab(page, 'إدخال يومي')
  await button(page, 'حقل الطماطم').click()
  await button(page, 'إضافة سجل').click()
  await page.getByRole('textbox', { name: 'المبلغ' }).fill('250')
  await page.getByRole('textbox', { name: 'التفاصيل' }).fill('أجور')
  await button(page, 'حفظ السجل').click()
  await expect(button(page, 'حفظ السجل')).toBeHidden()

  await openTab(page, 'ملخص مالي')
  // Arabic digits and separator, to be read as 1500: together with the 250 from the daily record
  // they make costs of 1,750, while the 250 also stays visible by itself.
  await enterGeneralCost(page, '١٬٥٠٠', 'فاتورة كهرباء')
  await expect(fact(page, 'المصاريف التشغيلية: 1,750 ر.س')).toBeVisible()
  await expect(page.getByText('القيود العامة (1)')).toBeVisible()
  await expect(fact(page, 'تكاليف: 250')).toBeVisible()

  await openTab(page, 'تكاليف المزرعة')
  await expect(fact(page, 'إجمالي التكاليف: 1,750.00 ر.س')).toBeVisible()
  await expect(page.getByText('عدد القيود (2)')).toBeVisible()
  await button(page, 'عامة').click()
  await expect(fact(page, 'البيان: فاتورة كهرباء')).toBeVisible()
  await expect(fact(page, 'البيان: أجور')).toBeHidden()

  await openTab(page, 'السجل المالي')
  await expect(exactText(page, '2 سجل')).toBeVisible()
  // Both entries are costs, so both have to be marked as not sold.
  await expect(page.getByText('لم يُباع')).toHaveCount(2)
  await expect(exactText(page, '1,500.00')).toHaveCount(1)

  await openTab(page, 'مبيعات المزرعة')
  await expect(page.getByText('لا توجد مبيعات')).toBeVisible()
})

test('a general cost entered offline shows as waiting, and is booked once', async ({
  page,
  context,
  request,
}) => {
  const { id, name, server } = await farmWith(request, 'حقل القمح', 'wheat')
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  // Both tabs are opened while there is a connection, and their empty texts show that they have
  // been read before the offline entry is added.
  await openTab(page, 'السجل المالي')
  await expect(exactText(page, 'لا توجد سجلات')).toBeVisible()
  await openTab(page, 'ملخص مالي')
  await expect(page.getByText('لم يتم إدخال بيانات مالية بعد')).toBeVisible()

  await context.setOffline(true)
  await enterGeneralCost(page, '75', 'تعبئة وقود')
  const waiting = exactText(page, 'بانتظار المزامنة')
  for (const tab of ['السجل المالي', 'تكاليف المزرعة', 'ملخص مالي']) {
    await openTab(page, tab)
    // Exactly one: none would mean that the tab overlooks the waiting entry, two that it lists it
    // twice.
    await expect(exactText(page, 'تعبئة وقود')).toHaveCount(1)
    await expect(waiting).toHaveCount(1)
  }
  const costs = fact(page, 'المصاريف التشغيلية: 75 ر.س')
  await expect(costs).toBeVisible()
  await expect(fact(page, 'قيود عامة: 75 ر.س')).toBeVisible()
  await openTab(page, 'السجل المالي')
  await expect(fact(page, 'السجلات: 1')).toBeVisible()
  await openTab(page, 'ملخص مالي')

  await context.setOffline(false)
  // The sum has to stay at 75 when the mark goes; counting the waiting entry beside the booked one
  // would make it 150.
  await expect(waiting).toBeHidden()
  await expect(costs).toBeVisible()
  expect((await server('GET', `/farm-history/${id}/summary`)).general_entries).toHaveLength(1)
})

test('a registered ewe is sold: the sales name her and her buyer, and the revenue rises', async ({
  page,
  request,
}) => {
  const { id, name, server, place } = await farmWith(request, 'غنم الوادي', 'sheep')
  await server('POST', `/farms/${id}/projects/${place.project_id}/mothers`, {
    tag: 'A-102',
    gender: 'female',
  })
  // A revenue that is no sale of an animal. It makes the starting figure 100, to which the ewe's
  // 1,350 is added for 1,450 at the end.
  await server('POST', '/general-daily-entry', {
    ...place,
    kind: 'revenue',
    amount: 100,
    note: 'سماد',
  })
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await openTab(page, 'ملخص مالي')
  await expect(fact(page, 'الإيرادات: 100 ر.س')).toBeVisible()

  await openTab(page, 'الثروة الحيوانية')
  await openTab(page, 'الأمهات')
  await page.getByRole('group', { name: 'A-102' }).getByRole('button', { name: 'بيع' }).click()
  await page.getByRole('textbox', { name: 'السعر الإجمالي' }).fill('1,350')
  await page.getByRole('textbox', { name: 'المشتري' }).fill('أبو سالم')
  await button(page, 'تأكيد البيع').click()
  await expect(button(page, 'تأكيد البيع')).toBeHidden()

  await openTab(page, 'مبيعات المزرعة')
  await expect(fact(page, 'الإيراد الإجمالي: 1,350.00 ر.س')).toBeVisible()
  await expect(fact(page, 'المشتري: أبو سالم')).toBeVisible()
  await expect(exactText(page, 'A-102')).toBeVisible()
  await expect(exactText(page, 'ملاحظة')).toBeHidden()
  await expect(fact(page, 'البيان: سماد')).toBeVisible()
  await openTab(page, 'ملخص مالي')
  await expect(fact(page, 'الإيرادات: 1,450 ر.س')).toBeVisible()
})

test('seedlings sold from the finance tab are taken from their own item, and are among the sales', async ({
  page,
  request,
}) => {
  const { name, server, place } = await farmWith(request, 'المشتل', 'nursery')
  // Two items with equal stock, so that a sale taken from the wrong one shows in the counts at the
  // end.
  for (const item of ['زيتون', 'رمان'])
    await server('POST', '/nursery/items', { ...place, name: item, count: 100 })
  const spraying = { title: 'رش', scheduled_date: today, service_type: 'spraying', cost: 60 }
  await server('POST', '/services', { farm_id: place.farm_id, ...spraying })
  await signIn(page, 'farm_manager')
  await openFarm(page, name)

  await openTab(page, 'ملخص مالي')
  await button(page, 'الملخص الشامل').click()
  await expect(fact(page, 'المصاريف التشغيلية: 60 ر.س')).toBeVisible()
  await button(page, 'السجل اليومي').click()
  const stock = page.getByRole('group', { name: 'المشتل — رمان' })
  // No name is given, so the group has to hold exactly one button, or the click fails as
  // ambiguous.
  await stock.getByRole('button').click()
  await page.getByRole('textbox', { name: 'الكمية' }).fill('30')
  await page.getByRole('textbox', { name: 'السعر للوحدة' }).fill('8')
  await button(page, 'تأكيد البيع').click()
  await button(page, 'حسناً').click()
  // 100 − 30 = 70 seedlings are left, and 30 × 8 makes the 240.00 among the sales.
  await expect(stock).toContainText('70 شتلة')

  await openTab(page, 'مبيعات المزرعة')
  await expect(fact(page, 'إجمالي الإيرادات: 240.00 ر.س')).toBeVisible()
  await expect(fact(page, 'الكمية المباعة: 30 شتلة')).toBeVisible()
  await expect(exactText(page, 'رمان')).toBeVisible()
  const items = await server('GET', `/nursery/items?${new URLSearchParams(place)}`)
  expect(items).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ name: 'زيتون', count: 100 }),
      expect.objectContaining({ name: 'رمان', count: 70 }),
    ]),
  )
})

test('on a page that stayed open overnight, new entries begin with the new day', async ({
  page,
  request,
}) => {
  const { name } = await farmWith(request, 'المشتل', 'nursery')
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await openTab(page, 'المشاريع')
  await page.getByRole('button', { name: 'المشتل،' }).click()
  // Both tabs are shown once on the old day, so that a date they keep from then comes to light
  // after the clock has moved.
  await openTab(page, 'مخزون المشتل')
  await expect(button(page, 'تسجيل تكلفة')).toBeVisible()
  await openTab(page, 'السجل اليومي')
  await expect(button(page, 'إضافة سجل')).toBeVisible()

  const tomorrow = new Date(Date.now() + 86_400_000)
  // The fixed time changes what the page reads as now, while its timers go on running. The
  // expected day comes from the test's own process, so the two have to agree on the time zone.
  await page.clock.setFixedTime(tomorrow)
  const day = page.getByLabel('التاريخ، اليوم')
  for (const [tab, entry] of [
    ['السجل اليومي', 'إضافة سجل'],
    ['مخزون المشتل', 'تسجيل تكلفة'],
  ] as const) {
    await openTab(page, tab)
    await button(page, entry).click()
    await expect(day).toHaveValue(String(tomorrow.getDate()).padStart(2, '0'))
    await button(page, 'إغلاق').last().click()
    // The same locator serves both forms, so the first has to be gone before the second is opened.
    await expect(day).toBeHidden()
  }
})

test('the archive goes on showing its stock and summary while another page loads', async ({
  page,
  request,
}) => {
  const { name, server, place } = await farmWith(request, 'حقل البصل', 'tomato')
  const harvest = { ...place, record_date: today, stored_quantity: 1, production_unit: 'كغ' }
  // 21 records of 1 kg are one more than the first page holds. They are posted in turn, so that
  // the first harvest is the oldest and lands on the second page.
  for (let count = 1; count <= 21; count++)
    await server('POST', '/daily-records', { ...harvest, notes: `قطفة ${count}` })
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await openTab(page, 'السجل المالي')
  await expect(fact(page, 'السجلات: 21')).toBeVisible()

  // The Promise constructor runs its function at once, so answer is already the real resolve when
  // the route is set up. Requests with offset=20 then wait until it is called.
  let answer = () => {}
  const allowed = new Promise<void>((resolve) => (answer = resolve))
  await page.route(/farm-archive.*offset=20/, (route) => allowed.then(() => route.continue()))
  await button(page, 'الصفحة التالية').click()
  await expect(page.getByText('جار التحميل...')).toBeVisible()
  await expect(fact(page, 'السجلات: 21')).toBeVisible()
  await expect(page.getByRole('group', { name: 'حقل البصل' })).toContainText('21 كغ')
  answer()
  // An exact match is needed, because the notes of harvests 10 to 19 begin with the same text.
  await expect(exactText(page, 'قطفة 1')).toBeVisible()
  await expect(button(page, 'الصفحة التالية')).toBeDisabled()

  await enterGeneralCost(page, '10', 'حبال')
  // 21 + 1 = 22 entries still make two pages, and the list has gone back to the first.
  await expect(exactText(page, '1/2')).toBeVisible()
  await button(page, 'تصفية').click()
  await button(page, 'تكاليف').click()
  await expect(exactText(page, '1 سجل')).toBeVisible()
  await expect(page.getByText('حبال')).toBeVisible()
})
