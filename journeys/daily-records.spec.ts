/*
 * Covers a farm's daily work: harvests, eggs, costs, supplies and seedlings, and sales from the
 * store. farmWithProject gives each test a fresh farm with one project, and its `records` function
 * reads back what the server has booked. The tests enter work on the page, often offline, let a
 * colleague's API calls come between, and then compare stock, revenue and number of records. The
 * recurring rule is that work is booked once, and that a change adds to what others did and does
 * not overwrite it.
 */
import { type APIRequestContext, type Page } from '@playwright/test'
import { button, endRoutes, field, group, lastTab, sheet } from './steps/controls'
import { enterHarvest, openLog, saveRecord, sellFromStore } from './steps/harvest-steps'
import { expect, test } from './steps/own-server'
import { createManagedFarm, listRefusedFromSheet, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * Creates a managed farm with one project of the given type. The returned `place` holds both ids
 * for later API calls.
 */
async function farmWithProject(request: APIRequestContext, project_type: string) {
  const farm = await createManagedFarm(request, 'السجلات')
  const project = await farm.server('POST', `/farms/${farm.id}/projects`, {
    name: 'الحقل الأول',
    project_type,
  })
  const place = { farm_id: farm.id, project_id: project.id }
  // This is a function and not a list, so each call reads the server afresh and expect.poll can
  // repeat it until queued work has arrived.
  const records = async () =>
    (await farm.server('GET', `/daily-records?${new URLSearchParams(place)}`)).records
  return { ...farm, place, records }
}

/**
 * Takes the last match in the document, since a name can occur in more than one group.
 */
const lastGroup = (page: Page, name: string) => group(page, name).last()
const openTab = (page: Page, name: string) => lastTab(page, name).click()

/** Deletes one of two records: the one whose card has this text. */
async function removeRecord(page: Page, text: string) {
  const remove = button(page, /^حذف سجل/)
  // A sale from the store can be deleted only after the list is read from the server.
  await expect(remove).toHaveCount(2)
  // An outer div comes before the divs inside it, so the last div that holds both a delete button
  // and the text is the innermost one, the card itself. The button is then looked for only within
  // that card.
  await page.locator('div', { has: remove, hasText: text }).last().locator(remove).click()
  await button(page, 'حذف').click()
}

async function dismissAlert(page: Page) {
  await button(page, 'حسناً').click()
  // Waits until the dialog has gone, so that the next step does not act on a page that is still
  // covered.
  await expect(page.getByRole('alertdialog')).toBeHidden()
}

test('a harvest is sold in part and from the store, the second sale is deleted, and supplies are used once', async ({
  page,
  request,
}) => {
  const farm = await farmWithProject(request, 'tomato')
  await farm.server('POST', `/farms/${farm.id}/warehouse`, {
    name: 'علف',
    quantity: 20,
    unit: 'bag',
  })
  const employees = (await farm.server('GET', '/employees?search=خالد الدوسري')).data
  await farm.server('PATCH', `/farms/${farm.id}`, { assigned_engineer_id: employees[0].id })
  await signIn(page, 'field_supervisor')
  await openLog(page, farm.name)

  // Of 10 kg, 4 are sold at 2.5, typed in Arabic digits, which gives a revenue of 10. The form
  // puts the other 6 kg in store without being told.
  await enterHarvest(page, '10', 'كغ', 'بيع + تخزين')
  await field(page, 'الكمية المباعة (كغ)').fill('4')
  await field(page, 'السعر للوحدة (ر.س)').fill('٢٫٥')
  await expect(page.getByText('للمخزن تلقائياً: 6 كغ')).toBeVisible()
  await button(page, /^علف · /).click()
  await field(page, 'علف (كيس)').fill('3')
  await saveRecord(page)

  // Changes only the notes. Revenue and stock must stay at 10 and 6 kg, and the feed must not be
  // taken a second time: 20 bags less 3 leaves 17, where a repeated use would leave 14.
  await button(page, /^تعديل سجل/).click()
  await field(page, 'ملاحظات').fill('قطفة الصباح')
  await saveRecord(page)
  await expect(page.getByText('قطفة الصباح')).toBeVisible()
  await expect(page.getByLabel('الإيرادات: 10 ر.س')).toBeVisible()
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('6 كغ')

  await openTab(page, 'المخازن العامة')
  await expect(lastGroup(page, 'علف')).toContainText(/(17|١٧) كيس/)
  // Selling 2 kg at 3 brings in 6.00 and lowers the stock from 6 to 4 kg. Together with the first
  // sale, the total becomes 10 + 6 = 16.
  await sellFromStore(page, '2', '3')
  await expect(page.getByText('بيع 2 كغ بإجمالي 6.00 ر.س')).toBeVisible()
  await dismissAlert(page)
  await expect(lastGroup(page, 'الحقل الأول')).toContainText('4 كغ')

  await button(page, 'فتح الحقل الأول').click()
  await openTab(page, 'المبيعات')
  await expect(page.getByLabel('إجمالي المبيعات: 16 ر.س')).toBeVisible()
  await openTab(page, 'السجل اليومي')
  // Deleting the sale from the store returns its 2 kg, so 4 becomes 6 again. The harvest's own
  // record, with its revenue of 10, remains as the only one.
  await removeRecord(page, '2 كغ مباعة')
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('6 كغ')
  expect(await farm.records()).toMatchObject([{ total_revenue: 10, stored_quantity: 6 }])
})

test('eggs are counted in eggs, and an edit keeps a colleague’s correction and note', async ({
  page,
  request,
}) => {
  const farm = await farmWithProject(request, 'quail')
  await signIn(page, 'farm_manager')
  await openLog(page, farm.name)
  await button(page, 'إضافة سجل').click()
  // The quantity and the egg count are separate fields. The stock follows the quantity, 300, while
  // the count of 100 is kept in the extra data.
  await field(page, 'الكمية (اختياري)').fill('300')
  await button(page, 'تخزين كامل').click()
  await field(page, 'عدد البيض').fill('100')
  await saveRecord(page)
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('300 بيضة')
  await button(page, /^تعديل سجل/).click()

  // The edit form is already open and holds a count of 100 when the colleague corrects it to 90
  // and adds a note.
  const [{ id }] = await farm.records()
  await farm.server('PATCH', `/daily-records/${id}`, {
    extra_data: { egg_count: '90' },
    notes: 'عشر منها مكسورة',
  })
  await field(page, 'عدد الطيور').fill('2')
  await field(page, 'ملاحظات').fill('جُمعت صباحاً')
  await saveRecord(page)
  // Only fields touched in the form are changed: the birds are added and the colleague's 90
  // survives. Both sides wrote notes, so these are joined, the colleague's first, with a line
  // break between them.
  expect(await farm.records()).toMatchObject([
    {
      extra_data: { egg_count: '90', birds_count: '2' },
      notes: 'عشر منها مكسورة\nجُمعت صباحاً',
    },
  ])
})

test('a record saved offline is booked once, and the one being typed meanwhile stays in its form', async ({
  page,
  context,
  request,
}) => {
  const farm = await farmWithProject(request, 'tomato')
  await signIn(page, 'admin')
  await openLog(page, farm.name)

  await context.setOffline(true)
  await button(page, 'إضافة سجل').click()
  await field(page, 'المبلغ (ر.س)').fill('75')
  await saveRecord(page)
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toBeVisible()
  // The cost counts in the phone's total at once, before the server knows of it.
  await expect(page.getByLabel('التكاليف: 75 ر.س')).toBeVisible()

  await button(page, 'إضافة سجل').click()
  await field(page, 'ملاحظات').fill('السجل التالي')
  // The first record is sent while the second is being typed. This refresh in the background must
  // not empty or close the open form.
  await context.setOffline(false)
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toBeHidden()
  await expect(field(page, 'ملاحظات')).toHaveValue('السجل التالي')
  await saveRecord(page)
  await expect(page.getByText('السجلات (2)')).toBeVisible()
  // The newest record comes first. An array match also requires the same length, so a record sent
  // twice would fail here.
  expect(await farm.records()).toMatchObject([{ notes: 'السجل التالي' }, { costs_amount: 75 }])
})

test('a harvest that was stored offline is sold offline, and both are booked once', async ({
  page,
  context,
  request,
}) => {
  const farm = await farmWithProject(request, 'tomato')
  await signIn(page, 'admin')
  await openLog(page, farm.name)

  await context.setOffline(true)
  await enterHarvest(page, '10', 'صندوق', 'تخزين كامل')
  await saveRecord(page)
  // The sale draws on a harvest that the server has not heard of yet. The phone reckons 10 less 4
  // by itself and shows 6 boxes.
  await sellFromStore(page, '4', '5')
  await dismissAlert(page)
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('6 صندوق')
  await expect(page.getByText('4 صندوق مباعة')).toBeVisible()

  await context.setOffline(false)
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toHaveCount(0)
  // Once both are booked, the stock must still be 6. A sale counted both as waiting and as booked
  // would show 2.
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('6 صندوق')
  // The sale is a record of its own with a revenue of 4 × 5 = 20, while the harvest keeps the 10
  // that it stored.
  expect(await farm.records()).toMatchObject([{ total_revenue: 20 }, { stored_quantity: 10 }])

  await context.setOffline(true)
  // Deleting works offline as well, and the 4 boxes go back into the phone's count before anything
  // is sent.
  await removeRecord(page, 'مباعة')
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('10 صندوق')
})

test('a record and its supplies are each booked once, though the app ends before the answer', async ({
  page,
  request,
}) => {
  const farm = await farmWithProject(request, 'tomato')
  const supplies = `/farms/${farm.id}/warehouse`
  await farm.server('POST', supplies, { name: 'علف', quantity: 20, unit: 'bag' })
  await signIn(page, 'admin')
  await openLog(page, farm.name)
  // The request is passed on to the server, but its answer is not given to the page, as if the app
  // had ended in between. This happens once, so an attempt after the restart gets through and is
  // answered.
  await page.route('**/api/daily-records', (route) => route.fetch(), { times: 1 })

  await button(page, 'إضافة سجل').click()
  await button(page, /^علف · /).click()
  await field(page, 'علف (كيس)').fill('3')
  await button(page, 'حفظ السجل').click()
  // The reload waits until the server has the record. An earlier reload could break off the
  // request itself, which would be a different case.
  await expect.poll(farm.records).toHaveLength(1)
  await page.reload()

  // The restarted app has to finish the work that it could not confirm. The feed must end at 20
  // less 3, not at 14, and the record must not appear twice.
  await expect.poll(() => farm.server('GET', supplies)).toMatchObject([{ quantity: 17 }])
  expect(await farm.records()).toHaveLength(1)
})

test('a delivery is added to the stock that is left after a waiting use and a colleague’s', async ({
  page,
  request,
}) => {
  const farm = await farmWithProject(request, 'tomato')
  const supplies = `/farms/${farm.id}/warehouse`
  const feed = await farm.server('POST', supplies, { name: 'علف', quantity: 20, unit: 'bag' })
  await signIn(page, 'admin')
  await openLog(page, farm.name)
  // Only these requests fail, so the phone notices neither the loss of the connection nor its return.
  await page.route(/\/warehouse\/use$|\/healthz$/, (route) => route.abort())
  await button(page, 'إضافة سجل').click()
  await button(page, /^علف · /).click()
  await field(page, 'علف (كيس)').fill('3')
  await saveRecord(page)
  await expect(page.getByText('1 تغيير في الانتظار').last()).toBeVisible()

  await openTab(page, 'المخازن العامة')
  await lastGroup(page, 'علف')
    .getByRole('button', { name: /^تعديل/ })
    .click()
  // The phone counts 17 bags, 20 less the waiting 3, so typing 27 means a delivery of 10. A
  // colleague uses 5 before the form is saved. The result has to be 20 − 3 − 5 + 10 = 22. Storing
  // the typed 27 as it stands would lose the colleague's use.
  await field(page, 'الكمية').fill('27')
  const usages = [{ item_id: feed.id, quantity_used: 5 }]
  await farm.server('POST', `${supplies}/use`, { usages })
  // The blocked requests are released before saving, so the waiting use can reach the server too.
  await endRoutes(page)
  await button(page, 'حفظ التعديلات').click()
  await expect(page.getByText(/في الانتظار|بانتظار المزامنة/)).toHaveCount(0)
  await expect(lastGroup(page, 'علف')).toContainText(/(22|٢٢) كيس/)
  expect(await farm.server('GET', supplies)).toMatchObject([{ quantity: 22 }])
})

test('seedlings are added, grown and sold out, and their item can still be changed', async ({
  page,
  context,
  request,
}) => {
  const farm = await farmWithProject(request, 'nursery')
  const roses = await farm.server('POST', '/nursery/items', {
    ...farm.place,
    name: 'ورد',
    count: 10,
    cost_price: 2,
  })
  await signIn(page, 'admin')
  await openFarm(page, farm.name)
  await openTab(page, 'المخازن العامة')
  await button(page, 'فتح ورد').click()
  await openTab(page, 'التكاليف')
  // Ten seedlings at a cost of 2 make the 20 shown here, which the final profit is reckoned from.
  await expect(page.getByLabel('إجمالي التكاليف: 20 ر.س')).toBeVisible()
  await openTab(page, 'مخزون المشتل')
  await expect(page.getByLabel('شتلة متوفرة: 10')).toBeVisible()

  await context.setOffline(true)
  await button(page, 'إنتاج').click()
  // Arabic digits are typed again: 5 produced seedlings raise the count from 10 to 15 while the
  // phone is offline.
  await field(page, 'العدد المنتج').fill('٥')
  await button(page, 'تسجيل الإنتاج').click()
  await expect(page.getByLabel('شتلة متوفرة: 15')).toBeVisible()

  await button(page, 'بيع شتلات').click()
  // 16 is one more than the phone's own count, so the form refuses it without asking the server
  // and stays open. Selling 15 at 3 then empties the stock and brings in 45.
  await field(page, 'الكمية').fill('16')
  await field(page, 'سعر الوحدة (ر.س)').fill('3')
  await button(page, 'تأكيد البيع').click()
  await expect(page.getByText('الكمية (16) أكبر من المتوفر (15)').first()).toBeVisible()
  await dismissAlert(page)
  await field(page, 'الكمية').fill('15')
  await button(page, 'تأكيد البيع').click()
  await expect(button(page, 'نفد المخزون')).toBeDisabled()
  await openTab(page, 'المبيعات')
  await expect(page.getByLabel('إجمالي المبيعات: 45 ر.س')).toBeVisible()
  await context.setOffline(false)
  // The offline production and sale must have reached the server before the item is edited,
  // because the next steps start from an empty stock on both sides.
  await expect.poll(farm.records).toHaveLength(3)
  await openTab(page, 'مخزون المشتل')

  await button(page, 'تعديل ورد').click()
  await field(page, 'اسم الصنف').fill('ورد جوري')
  // Four more are found, while a colleague's new ones arrive.
  await field(page, 'العدد (شتلة)').fill('4')
  // The form takes the count from 0 to 4 while the colleague adds 6. Saving must add the
  // difference, which gives 10, and not set the count to 4.
  const grown = { quantity_added: 6, record_date: '2026-03-01' }
  await farm.server('POST', `/nursery/items/${roses.id}/restock`, grown)
  await button(page, 'حفظ التعديلات').click()
  await expect(button(page, 'تعديل ورد جوري')).toBeVisible()
  await expect(page.getByLabel('شتلة متوفرة: 10')).toBeVisible()
  await openTab(page, 'السجل المالي')
  // Sales of 45 less costs of 20 leave 25. Neither the correction nor the restocking was given a
  // cost.
  await expect(page.getByLabel('صافي الربح: 25 ر.س')).toBeVisible()
})

test('a waiting record that the server refuses comes back into its form', async ({
  page,
  context,
  request,
}) => {
  const farm = await farmWithProject(request, 'sheep')
  await signIn(page, 'admin')
  await openLog(page, farm.name)
  // The counter is compared before it is lowered: the first request finds 1 and is refused, and
  // later ones find 0 or less and go through.
  let refusals = 1
  await page.route('**/api/daily-records', (route) =>
    refusals-- > 0 ? route.fulfill({ status: 400, json: { error: 'مرفوض' } }) : route.continue(),
  )

  await context.setOffline(true)
  await button(page, 'إضافة سجل').click()
  await field(page, 'الحليب (لتر/كغ)').fill('٢٠')
  await button(page, 'مسكن').click()
  await button(page, 'تخزين كامل').click()
  await saveRecord(page)
  await context.setOffline(false)

  await listRefusedFromSheet(page)
  await expect(page.getByRole('group', { name: 'الحقل الأول' })).toContainText('إضافة سجل يومي')
  await button(page, 'تعديل وإعادة الإرسال').click()
  // The entry has to come back from the refused request with its details, so that it can be sent
  // again without retyping.
  await expect(field(page, 'تفاصيل العلاج')).toHaveValue('مسكن')
  await saveRecord(page)
  await expect(lastGroup(page, 'المخزون الحالي')).toContainText('20 لتر')
  // Sending it again must also clear the refused entry, leaving one record and no failure notice.
  await expect(page.getByText(/فشل مزامنة/)).toHaveCount(0)
  expect(await farm.records()).toMatchObject([{ extra_data: { treatment_notes: 'مسكن' } }])
})

test('waiting sales are refused if too little is left in store, and corrected in their forms', async ({
  page,
  context,
  request,
}) => {
  const farm = await farmWithProject(request, 'nursery')
  const { server, place } = farm
  const roses = await server('POST', '/nursery/items', { ...place, name: 'ورد', count: 10 })
  const wheat = await server('POST', `/farms/${farm.id}/projects`, {
    name: 'قمح',
    project_type: 'wheat',
  })
  // The farm, the wheat project and the date are shared by the stored harvest and by the
  // colleague's sale from it.
  const field2 = { farm_id: farm.id, project_id: wheat.id, record_date: '2026-03-01' }
  await server('POST', '/daily-records', {
    ...field2,
    production_quantity: 10,
    stored_quantity: 10,
    sale_status: 'stored',
  })
  await signIn(page, 'admin')
  await openFarm(page, farm.name)
  await openTab(page, 'المخازن العامة')
  await button(page, 'فتح ورد').click()
  await openTab(page, 'مخزون المشتل')
  await expect(page.getByLabel('شتلة متوفرة: 10')).toBeVisible()

  await context.setOffline(true)
  await button(page, 'بيع شتلات').click()
  // Selling 8 of the 10 seedlings leaves 2 on the phone. For the wheat no quantity is typed, so
  // the form's own proposal is used, which turns out below to be all 10.
  await field(page, 'الكمية').fill('8')
  await field(page, 'سعر الوحدة (ر.س)').fill('3')
  await field(page, 'ملاحظات (اختياري)').fill('للبلدية')
  await button(page, 'تأكيد البيع').click()
  await expect(page.getByLabel('شتلة متوفرة: 2')).toBeVisible()
  await button(sheet(page, 'الحقل الأول'), 'إغلاق').click()
  await button(lastGroup(page, 'قمح'), 'بيع مباشر من المخزن').click()
  await field(page, 'السعر للوحدة (ر.س)').fill('2')
  await button(page, 'تأكيد البيع').click()
  await dismissAlert(page)

  // Meanwhile the colleague sells 5 seedlings and 4 of the wheat. The server is left with 5 and 6,
  // so the waiting sales of 8 and 10 are both too large.
  const sold = { sale_price_per_unit: 1, sold_at: '2026-03-01' }
  await server('POST', `/nursery/items/${roses.id}/sell`, { ...sold, quantity_sold: 5 })
  await server('POST', '/sell-from-storage', { ...field2, ...sold, sale_quantity: 4 })
  await context.setOffline(false)

  await listRefusedFromSheet(page)
  await button(lastGroup(page, 'ورد'), 'تعديل وإعادة الإرسال').click()
  // The reopened form must show the server's 5, neither the old 10 nor the phone's 2, while the
  // note typed offline is kept.
  await expect(page.getByText(/المتوفر: 5 شتلة/)).toBeVisible()
  await expect(field(page, 'ملاحظات (اختياري)')).toHaveValue('للبلدية')
  await field(page, 'الكمية').fill('5')
  await button(page, 'تأكيد البيع').click()
  await listRefusedFromSheet(page)
  await button(page.getByRole('group', { name: /— قمح$/ }), 'تعديل وإعادة الإرسال').click()
  // The wheat sale returns with its own quantity and price. It is lowered to the 6 that are left.
  await expect(field(page, 'الكمية')).toHaveValue('10')
  await expect(field(page, 'السعر للوحدة (ر.س)')).toHaveValue('2')
  await field(page, 'الكمية').fill('6')
  await button(page, 'تأكيد البيع').click()
  await dismissAlert(page)
  await expect(page.getByText(/فشل مزامنة/)).toHaveCount(0)
  const { records } = await server('GET', `/daily-records?farm_id=${farm.id}`)
  const revenues = records.map((record: { total_revenue: number | null }) => record.total_revenue)
  // The corrected sales bring 5 × 3 = 15 and 6 × 2 = 12. Other records of the farm are in the list
  // too, so only the presence of these two is checked, not their order.
  expect(revenues).toEqual(expect.arrayContaining([15, 12]))
})
