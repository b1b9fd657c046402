/*
 * Covers a farm's sheep and cows: sales from a herd by number, sales and deaths of registered
 * animals, births, transfers and monthly weights. The tests start from farmWithSheep, use its
 * server function and path to add what they need, and its records function to read back the sales
 * that were booked. Many of them cut the connection, refuse a request or end the app between two
 * steps, and then check that the page's counts and the server's rows still come out right.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import {
  answerDialog,
  confirm,
  endRoutes,
  fieldWith,
  group as card,
  lastButton,
  lastTab,
  loseAnswer,
} from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, listRefusedFromSheet, openFarm, showHerds } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * When several fields match, the last in the document is used, which keeps an action from failing
 * as ambiguous.
 */
const lastField = (page: Page, part: string) => fieldWith(page, part).last()

/** A farm with 2 rams, 20 ewes and 8 lambs, whose page has the tab for herds. */
async function farmWithSheep(request: APIRequestContext) {
  const farm = await createManagedFarm(request, 'القطيع')
  const { id, name, server } = farm
  await showHerds(farm)
  const sheep = await server('POST', `/farms/${id}/projects`, {
    name: 'غنم الوادي',
    project_type: 'sheep',
    quantity: 30,
    data: { sheep: { total_count: 30, rams: 2, ewes: 20, lambs: 8 } },
  })
  // The herd's address on the server, from which those for mothers, births and herd sales are
  // built; its last part is the project's id.
  const path = `/farms/${id}/projects/${sheep.id}`
  return {
    id,
    name,
    server,
    path,
    // Reads anew at each call, so it can be handed to expect.poll. The record booked last comes
    // first.
    records: async () => (await server('GET', `/daily-records?farm_id=${id}`)).records,
    // Signs in as well, so a test calls it once and afterwards goes on by tabs.
    async open(page: Page, farmTab = 'الثروة الحيوانية') {
      await signIn(page, 'farm_manager')
      await openFarm(page, name)
      await lastTab(page, farmTab).click()
    },
  }
}

test('cows and ewes are sold from their herds, and every count falls', async ({
  page,
  request,
}) => {
  const { id, server, records, open } = await farmWithSheep(request)
  await server('POST', `/farms/${id}/projects`, {
    name: 'بقر الوادي',
    project_type: 'cows',
    quantity: 50,
    data: { cows: { total_count: 50, bulls: 0, cows: 50, calves: 0 } },
  })
  await open(page)
  await expect(lastButton(page, 'بيع من القطيع — ثيران')).toBeDisabled()

  // left is the former count less the sale: 50 − 3 = 47 cows and 20 − 5 = 15 ewes. entry is the
  // field's name in the herd's own form, which differs for ewes.
  for (const [herd, kind, count, left, entry] of [
    ['بقر الوادي', 'أبقار', 3, 47, 'أبقار'],
    ['غنم الوادي', 'نعاج', 5, 15, 'نعاج (إناث)'],
  ] as const) {
    await lastButton(page, `بيع من القطيع — ${kind}`).click()
    // 51 is more than either herd has of its kind, so the sale can't be confirmed.
    await lastField(page, 'العدد').fill('51')
    await expect(lastButton(page, 'تأكيد البيع')).toBeDisabled()
    await lastField(page, 'العدد').fill(String(count))
    await lastField(page, 'السعر الإجمالي').fill('9,000')
    await lastButton(page, 'تأكيد البيع').click()
    await lastButton(page, 'حسناً').click()
    await expect(card(page, herd).getByLabel(`${kind}: ${left}`)).toBeVisible()

    await lastButton(card(page, herd), 'عرض سجل المبيعات الكامل (1)').click()
    await expect(page.getByText(`مبيعات ${kind} (${count} رأس)`)).toBeVisible()
    await lastButton(page, 'إغلاق').click()
    await expect(page.getByRole('heading', { name: 'تفاصيل المبيعات' })).toBeHidden()
    await lastButton(page, `تعديل ${herd}`).click()
    await expect(lastField(page, entry)).toHaveValue(String(left))
    await lastButton(page, 'إغلاق').click()
    await expect(lastField(page, entry)).toBeHidden()
  }
  // The ewes were sold second and so come first.
  expect(await records()).toMatchObject([
    { sale_quantity: 5, total_revenue: 9000 },
    { sale_quantity: 3, total_revenue: 9000 },
  ])

  await lastTab(page, 'المشاريع').click()
  await page.getByRole('button', { name: 'غنم الوادي،' }).click()
  await expect(page.getByLabel('عدد الرؤوس: 25')).toBeVisible()
})

test('cows that were only counted in the total can be sold, and the sale can’t be edited or deleted', async ({
  page,
  request,
}) => {
  const { id, server, open } = await farmWithSheep(request)
  // The breakdown names 1 cow of the 51, so the other 50 are known by the quantity alone. They
  // count as cows: 51 can be sold, and 51 − 10 = 41 are left.
  await server('POST', `/farms/${id}/projects`, {
    name: 'بقر الوادي',
    project_type: 'cows',
    quantity: 51,
    data: { cows: { cows: 1 } },
  })
  await open(page)
  const herd = card(page, 'بقر الوادي')
  await expect(herd.getByText('ثيران: 0')).toBeVisible()
  await lastButton(herd, 'بيع من القطيع — أبقار').click()
  await lastField(page, 'العدد (الحد الأقصى: 51)').fill('10')
  await lastButton(page, 'تأكيد البيع').click()
  await lastButton(page, 'حسناً').click()
  await expect(herd.getByLabel('الإجمالي: 41')).toBeVisible()

  await lastTab(page, 'المشاريع').click()
  await page.getByRole('button', { name: 'بقر الوادي،' }).click()
  await lastTab(page, 'السجل اليومي').click()
  // Waits for the sale to be listed before counting buttons, as an empty page would have none
  // either.
  await expect(page.getByText('10 وحدة مباعة')).toBeVisible()
  await expect(page.getByRole('button', { name: /(حذف|تعديل) سجل/ })).toHaveCount(0)
})

test('of a ewe’s twins one joins the females and one is sold', async ({ page, request }) => {
  const { records, open } = await farmWithSheep(request)
  await open(page, 'المشاريع')
  await page.getByRole('button', { name: 'غنم الوادي،' }).click()
  await lastTab(page, 'الأمهات').click()
  await lastButton(page, 'إضافة نعجة').click()
  await lastField(page, 'رقم الوسم').fill('E7')
  await lastButton(page, 'إضافة ولادة').click()
  await lastField(page, 'عدد المواليد').fill('2')

  // The ewe is stored and her birth is not: the second press must not store her again.
  const refusal = { status: 409, json: { error: 'تعذّر حفظ الولادة' } }
  await page.route('**/births', (route) => route.fulfill(refusal), { times: 1 })
  await lastButton(page, 'حفظ').click()
  await lastButton(page, 'حسناً').click()
  await lastButton(page, 'حفظ').click()
  // A second ewe stored as E7 would make this card ambiguous and fail the test.
  await expect(card(page, 'E7').getByLabel('أحياء: 2')).toBeVisible()

  await lastButton(page, 'عرض المواليد').click()
  await expect(page.getByText('مواليد الأم: E7 (1)')).toBeVisible()
  const birth = card(page, 'مولود #1')
  await lastButton(birth, 'الشهر 1').click()
  await lastField(page, 'وزن الشهر 1').fill('٦٫٥')
  await lastButton(birth, 'حفظ الوزن').click()
  await expect(lastButton(birth, 'الشهر 1: 6.5 كغ')).toBeVisible()

  await lastButton(birth, 'نقل للإناث').click()
  await confirm(page, 'نقل للإناث')
  await expect(birth.getByLabel('للإناث: 1')).toBeVisible()
  await lastButton(birth, 'بيع').click()
  // Of the 2 lambs one has joined the females, so 1 is left for the sale. The price has Arabic
  // digits and a thousands separator, and is booked as 1200.
  await lastField(page, 'إجمالي الصفقة (1 رأس)').fill('١٬٢٠٠')
  await lastButton(page, 'تأكيد البيع').click()
  await expect(birth.getByText('مُباع')).toBeVisible()
  await expect(lastButton(birth, 'بيع')).toBeHidden()
  // The page may show the sale before the server has its record, hence the polling.
  await expect.poll(records).toMatchObject([{ sale_quantity: 1, total_revenue: 1200 }])

  await lastButton(page, 'ملف الأم').click()
  await expect(page.getByText('منقول من سجل المواليد')).toBeVisible()
  await expect(page.getByLabel('الإجمالي: 2')).toBeVisible()
})

test('a lamb’s transfer whose answer is lost counts once, and only the lambs that are left are sold', async ({
  page,
  request,
}) => {
  const { records, open } = await farmWithSheep(request)
  await open(page, 'المشاريع')
  await page.getByRole('button', { name: 'غنم الوادي،' }).click()
  await lastTab(page, 'المواليد').click()
  await lastButton(page, 'تسجيل حمل').click()
  await lastButton(page, 'رباعي').click()
  await lastField(page, 'نافقة').fill('١')
  await expect(lastField(page, 'أحياء')).toHaveValue('3')
  await lastButton(page, 'حفظ').click()
  const birth = card(page, 'مولود #1')

  // Stays in force until endRoutes, so repeated attempts lose their answers too.
  await page.route('**/transfer', loseAnswer)
  // Waits for a reading of the births that already includes the transfer, while the app still
  // holds it as waiting. That is the moment at which it could be counted twice.
  const holdsTransfer = page.waitForResponse(
    async (response) =>
      response.url().endsWith('/births') &&
      /"transferred_to_mothers":1/.test(await response.text()),
  )
  await lastButton(birth, 'نقل للإناث').click()
  await confirm(page, 'نقل للإناث')
  await holdsTransfer
  await expect(birth.getByText('بانتظار المزامنة')).toBeVisible()
  await lastButton(birth, 'بيع').click()
  // 3 alive − 1 transferred = 2. Taking the waiting transfer off the server's count as well would
  // leave 1.
  await lastField(page, 'إجمالي الصفقة (2 رأس)').fill('900')
  await expect(birth.getByLabel('للإناث: 1')).toBeAttached()

  await endRoutes(page)
  await lastButton(page, 'تأكيد البيع').click()
  await expect.poll(records).toMatchObject([{ sale_quantity: 2 }])
  // Once answers get through again, the transfer stops waiting and the count has to stay at 1.
  await expect(birth.getByText('بانتظار المزامنة')).toBeHidden()
  await expect(birth.getByLabel('للإناث: 1')).toBeVisible()
})

test('an app that ends while a new ewe is saved says that her birth is missing', async ({
  page,
  request,
}) => {
  const { name, open } = await farmWithSheep(request)
  const openMothers = async () => {
    await page.getByRole('button', { name: 'غنم الوادي،' }).click()
    await lastTab(page, 'الأمهات').click()
  }
  await open(page, 'المشاريع')
  await openMothers()
  await lastButton(page, 'إضافة نعجة').click()
  await lastField(page, 'رقم الوسم').fill('E9')
  await lastButton(page, 'إضافة ولادة').click()
  // The request for the ewe stays without an answer, so her birth, which is sent after her, is not
  // yet on its way when the app is left.
  await page.route('**/mothers', () => {}, { times: 1 })
  await Promise.all([page.waitForRequest('**/mothers'), lastButton(page, 'حفظ').click()])

  // Loading the page anew ends the running app, so the message about the birth must come from
  // something kept across the restart.
  await page.goto('/')
  await openFarm(page, name)
  await lastTab(page, 'المشاريع').click()
  await openMothers()
  await expect(page.getByRole('alertdialog')).toContainText('«E9»، فلم تُحفظ ولاداتها (1)')
})

test('a ram whose sale record is refused is active again, and then sold once', async ({
  page,
  request,
}) => {
  const { server, path, records, open } = await farmWithSheep(request)
  await server('POST', `${path}/mothers`, { tag: 'R1', gender: 'male' })
  await open(page)
  await lastTab(page, 'الذكور').click()
  const ram = card(page, 'R1')
  // Needs the sale sheet open, and leaves it to the caller to check the outcome.
  const sell = async () => {
    await lastField(page, 'السعر الإجمالي').fill('1500')
    await lastButton(page, 'تأكيد البيع').click()
  }

  await lastButton(ram, 'بيع').click()
  await lastButton(page, 'تأكيد البيع').click()
  await expect(page.getByRole('alertdialog')).toContainText('يرجى إدخال سعر البيع')
  await lastButton(page, 'حسناً').click()
  // An alert has the focus until it is gone.
  await expect(page.getByRole('alertdialog')).toBeHidden()
  const refusal = { status: 409, json: { error: 'الفترة المالية مغلقة' } }
  // Selling takes two requests, the status and then the record with the price. When the second is
  // refused, the first has to be taken back, so that the ram is active again.
  await page.route('**/api/daily-records', (route) => route.fulfill(refusal), { times: 1 })
  await sell()
  await expect(page.getByText('الفترة المالية مغلقة')).toBeVisible()
  await lastButton(page, 'حسناً').click()
  await lastButton(page, 'إغلاق').click()
  await expect(ram.getByText('نشطة')).toBeVisible()

  // If the status can't be set back either, the next press sends only the price.
  await page.route('**/api/daily-records', (route) => route.fulfill(refusal), { times: 1 })
  // Two calls come through here: the one that sets the ram to sold goes on, and the one that sets
  // it back contains active and is refused. Both count towards the two times, after which the
  // route is gone.
  await page.route(
    '**/mothers/*',
    (route) =>
      /active/.test(route.request().postData()!) ? route.fulfill(refusal) : route.fallback(),
    { times: 2 },
  )
  await lastButton(ram, 'بيع').click()
  await sell()
  await answerDialog(page, /لم يُسجَّل السعر وبقيت الحالة «مُباعة»/)
  // The sheet is still open with its price, so nothing has to be typed again. A single record of
  // 1500 at the end shows that the repeated attempts booked the sale once.
  await lastButton(page, 'تأكيد البيع').click()
  await expect(lastField(page, 'السعر الإجمالي')).toBeHidden()
  await expect(ram.getByText('مُباعة')).toBeVisible()
  expect(await records()).toMatchObject([{ notes: 'بيع: R1', total_revenue: 1500 }])
  await lastTab(page, 'عامة').click()
  // The sold ram takes the total from 30 to 29, and is listed as gone without a stated kind.
  await expect(page.getByLabel('الإجمالي: 29')).toBeVisible()
  await expect(page.getByText('نفقت أو بيعت، ولم يُحدَّد نوعها: 1')).toBeVisible()
})

test('the sale of a ewe is corrected, and taken back when she was sold by mistake', async ({
  page,
  request,
}) => {
  const { id, server, path, open } = await farmWithSheep(request)
  await server('POST', `${path}/mothers`, { tag: 'E3', status: 'sold' })
  // The ewe's status and her sale record are stored by two requests, so a mistaken sale is also
  // taken back in two steps below: she is set to active, and the record is deleted.
  await server('POST', '/daily-records', {
    farm_id: id,
    project_id: path.split('/').pop(),
    record_date: '2026-03-01',
    project_category: 'livestock',
    sale_status: 'sold',
    sale_quantity: '1',
    sale_price_per_unit: 1500,
    notes: 'بيع: E3',
  })
  await open(page, 'المشاريع')
  await page.getByRole('button', { name: 'غنم الوادي،' }).click()
  await lastTab(page, 'السجل اليومي').click()
  await page.getByRole('button', { name: /^تعديل سجل/ }).click()
  await lastField(page, 'السعر للوحدة').fill('1300')
  await lastButton(page, 'حفظ السجل').click()
  await expect(page.getByLabel('الإيرادات: 1,300 ر.س')).toBeVisible()

  await lastTab(page, 'الأمهات').click()
  await lastButton(card(page, 'E3'), 'تعديل E3').click()
  await lastButton(page, 'نشطة').click()
  await lastButton(page, 'حفظ').click()
  await expect(lastButton(card(page, 'E3'), 'بيع')).toBeVisible()
  await lastTab(page, 'السجل اليومي').click()
  await page.getByRole('button', { name: /^حذف سجل/ }).click()
  await lastButton(page, 'حذف').click()
  await expect(page.getByLabel('الإيرادات: 0 ر.س')).toBeVisible()
})

test('a sale is booked whole though the app ends between its two writes', async ({
  page,
  request,
}) => {
  const { server, path, records, open } = await farmWithSheep(request)
  await server('POST', `${path}/mothers`, { tag: 'R2', gender: 'male' })
  await open(page)
  await lastTab(page, 'الذكور').click()
  await lastButton(card(page, 'R2'), 'بيع').click()
  await lastField(page, 'السعر الإجمالي').fill('1700')

  // The server books the status, and its answer never arrives.
  await page.route('**/mothers/*', (route) => route.fetch(), { times: 1 })
  await lastButton(page, 'تأكيد البيع').click()
  // The reload must not come before the server has the status, or there would be no half-booked
  // sale to complete.
  await expect.poll(() => server('GET', `${path}/mothers`)).toMatchObject([{ status: 'sold' }])
  await page.reload()
  // Nothing is pressed after the reload, so the record has to come from what the app kept of the
  // sale.
  await expect.poll(records).toMatchObject([{ notes: 'بيع: R2', total_revenue: 1700 }])
})

test('a death and a herd sale entered offline show at once, and are booked later', async ({
  page,
  context,
  request,
}) => {
  const { server, path, open } = await farmWithSheep(request)
  await server('POST', `${path}/mothers`, { tag: 'E1' })
  // Opens the farm's sales first, so that this tab has been read before the connection goes.
  await open(page, 'مبيعات المزرعة')
  await expect(page.getByText('لا توجد مبيعات', { exact: true })).toBeVisible()
  await lastTab(page, 'الثروة الحيوانية').click()
  await lastTab(page, 'الأمهات').click()
  const ewe = card(page, 'E1')
  await expect(ewe).toBeVisible()

  await context.setOffline(true)
  await lastButton(ewe, 'نفق').click()
  await expect(page.getByRole('alertdialog')).toContainText('«النفوق» في السجل اليومي')
  await lastButton(page, 'تسجيل كنافق').click()
  await expect(ewe.getByText('نافقة')).toBeVisible()
  await expect(ewe.getByText('بانتظار المزامنة')).toBeVisible()
  await expect(lastButton(ewe, 'بيع')).toBeHidden()

  await lastTab(page, 'عامة').click()
  await lastButton(page, 'بيع من القطيع — حملان').click()
  await lastField(page, 'العدد').fill('3')
  await lastButton(page, 'تأكيد البيع').click()
  await lastButton(page, 'حسناً').click()
  await expect(page.getByLabel('حملان: 5')).toBeVisible()
  await lastTab(page, 'مبيعات المزرعة').click()
  await expect(page.getByLabel('الكمية المباعة: 3 رأس')).toBeVisible()
  await lastTab(page, 'الثروة الحيوانية').click()

  await context.setOffline(false)
  // 30 less the 3 lambs is 27; the ewe's death is not taken off this total. The lambs stay at 8 −
  // 3 = 5, where taking off the sale a second time would show 2.
  await expect(page.getByLabel('الإجمالي: 27')).toBeVisible()
  await expect(page.getByLabel('حملان: 5')).toBeVisible()
})

test('a waiting herd sale is refused if too few animals are left, and corrected in its form', async ({
  page,
  context,
  request,
}) => {
  const { server, path, records, open } = await farmWithSheep(request)
  await open(page)
  // Waits until the counts are loaded, as they could not be read offline.
  await expect(page.getByLabel('نعاج: 20')).toBeVisible()
  await context.setOffline(true)
  await lastButton(page, 'بيع من القطيع — نعاج').click()
  await lastField(page, 'العدد').fill('15')
  await lastField(page, 'السعر الإجمالي').fill('9000')
  await lastButton(page, 'تأكيد البيع').click()
  await lastButton(page, 'حسناً').click()
  // Sent past the offline browser, this leaves 20 − 10 = 10 ewes, too few for the 15 that wait.
  await server('POST', `${path}/livestock-sale`, { sale_type: 'ewe', count: 10, price: 6000 })
  await context.setOffline(false)

  await listRefusedFromSheet(page)
  await lastButton(page, 'تعديل وإعادة الإرسال').click()
  // The form comes back with the refused 15 beside the new limit of 10.
  await expect(lastField(page, 'العدد (الحد الأقصى: 10)')).toHaveValue('15')
  await expect(lastField(page, 'السعر الإجمالي')).toHaveValue('9000')
  await lastField(page, 'العدد').fill('10')
  await lastButton(page, 'تأكيد البيع').click()
  await lastButton(page, 'حسناً').click()
  await expect(page.getByLabel('نعاج: 0')).toBeVisible()
  await expect(page.getByText(/فشل مزامنة/)).toHaveCount(0)
  // Both sales are there, the corrected one first because it was booked later.
  expect(await records()).toMatchObject([{ total_revenue: 9000 }, { total_revenue: 6000 }])
})

test('the server is asked once to fill an empty register, and not after its last animal is deleted', async ({
  page,
  request,
}) => {
  const { server, path, open } = await farmWithSheep(request)
  // The register of ewes starts with an animal, so it becomes empty through the deletion below,
  // while the one for males is empty from the start.
  await server('POST', `${path}/mothers`, { tag: 'E1' })
  let fillRequests = 0
  page.on('request', (sent) => {
    if (sent.method() === 'POST' && sent.url().endsWith('/sync-livestock')) fillRequests++
  })
  await open(page)
  const filled = page.waitForResponse('**/sync-livestock')
  await lastTab(page, 'الذكور').click()
  await filled
  await lastTab(page, 'الأمهات').click()
  await lastButton(card(page, 'E1'), 'حذف E1').click()
  const reloaded = page.waitForResponse('**/mothers')
  await lastButton(page, 'حذف').click()
  await reloaded
  await expect(page.getByText('لا توجد سجلات نعاج بعد')).toBeVisible()
  // This comparison is made at once and not repeated, so the reading after the deletion and the
  // empty text are awaited first.
  expect(fillRequests).toBe(1)
})

test('a register that is empty only in the phone’s copy is not filled', async ({
  page,
  request,
}) => {
  const { name, server, path, open } = await farmWithSheep(request)
  await open(page)
  const filled = page.waitForResponse('**/sync-livestock')
  await lastTab(page, 'الذكور').click()
  await filled
  await expect(page.getByText('لا توجد سجلات كباش بعد')).toBeVisible()
  // Closes the app, which may still be reading the register: its copy must lack the ram.
  await page.goto('about:blank')
  await server('POST', `${path}/mothers`, { tag: 'R1', gender: 'male' })

  // Starts here, so that the filling on the first visit is not counted.
  let fillRequests = 0
  page.on('request', (sent) => {
    if (sent.method() === 'POST' && sent.url().endsWith('/sync-livestock')) fillRequests++
  })
  await openFarm(page, name)
  await lastTab(page, 'الثروة الحيوانية').click()
  const read = page.waitForRequest('**/mothers')
  let answer = () => {}
  // Holds the register's reading and puts its release into answer, so the page is left with the
  // phone's empty copy for as long as the check needs.
  await page.route('**/mothers', (route) => void (answer = () => void route.continue()), {
    times: 1,
  })
  await lastTab(page, 'الذكور').click()
  await read
  // The empty copy is on the screen, and still no request to fill the register may go out; the
  // held answer then brings the ram.
  await expect(page.getByText('لا توجد سجلات كباش بعد')).toBeVisible()
  answer()
  await expect(card(page, 'R1')).toBeVisible()
  expect(fillRequests).toBe(0)
})

test('a month’s weight is created once, even if it could not be read or is corrected offline', async ({
  page,
  context,
  request,
}) => {
  const { server, path, open } = await farmWithSheep(request)
  const birth = await server('POST', `${path}/births`, { birth_date: '2026-02-01' })
  const weights = `${path}/births/${birth.id}/weights`
  // Sent directly, so it is not in sent, which listens to the page. Its date is checked at the
  // end: the change to 6 has to keep it.
  await server('POST', weights, { month_num: 1, weight_kg: 5, weighed_at: '2026-03-01' })
  const sent: string[] = []
  // Collects the page's writes in the order in which they are answered, and leaves out its
  // readings.
  page.on('response', (answer) => {
    const asked = answer.request()
    if (asked.url().includes('/weights') && asked.method() !== 'GET')
      sent.push(`${asked.method()} ${asked.postDataJSON().weight_kg}`)
  })
  const weigh = async (month: number, kilograms: string) => {
    // A colon or the end must follow the number, so month 1 doesn't match a longer number, and the
    // button is found with or without a weight.
    await page.getByRole('button', { name: new RegExp(`^الشهر ${month}(:|$)`) }).click()
    await lastField(page, `وزن الشهر ${month}`).fill(kilograms)
    await lastButton(page, 'حفظ الوزن').click()
    await expect(lastButton(page, `الشهر ${month}: ${kilograms} كغ`)).toBeVisible()
    // The next weight is saved by a button of the same name, so this one has to be gone first.
    await expect(lastButton(page, 'حفظ الوزن')).toBeHidden()
  }

  // While the weights can't be read, month 1 shows a question mark instead of its 5 kg. Entering 6
  // must nevertheless change the stored row and not add another.
  await page.route('**/weights', (route) => route.fulfill({ status: 500, json: { error: 'عطل' } }))
  await open(page)
  await lastTab(page, 'المواليد').click()
  await expect(lastButton(page, 'الشهر 1')).toContainText('؟')
  await endRoutes(page)
  await weigh(1, '6')

  await context.setOffline(true)
  await weigh(2, '80')
  await weigh(3, '11')
  // Month 2 is corrected while its first value still waits. The 80 goes out as a POST and the 8 as
  // a PATCH, behind the 11, so there are three rows in the end and not four.
  await weigh(2, '8')
  await context.setOffline(false)
  await expect.poll(() => sent).toEqual(['PATCH 6', 'POST 80', 'POST 11', 'PATCH 8'])
  expect(await server('GET', weights)).toMatchObject([
    { weight_kg: 6, weighed_at: '2026-03-01' },
    { weight_kg: 8 },
    { weight_kg: 11 },
  ])
})
