/*
 * Tries out the assets and the equipment of farms as managers, administrators and employees use
 * them, above all when the connection drops. The helpers book fresh records on the server, under
 * names that hold the time or on a farm made for the test, so that a search or a count meets just
 * those. The pages then do the work, with the browser context switched offline so that writes wait
 * and are sent later. Where the result matters beyond the screen, a request of its own asks the
 * server what was really booked.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { addDays, today } from '../src/lib/dates'
import { answerDialog, button, sheet, typeDate } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, DISMISSED, openFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * The holder in these journeys: what is handed to him can be opened and changed by the login
 * 'employee'.
 */
const HASSAN = 'حسن المالكي'

type Server = Awaited<ReturnType<typeof serverAs>>
/**
 * Takes the first match of a search by name, so it fails on the missing id if nobody by that name
 * exists.
 */
const hassansId = async (server: Server) =>
  (await server('GET', `/employees?search=${encodeURIComponent(HASSAN)}`)).data[0].id

/**
 * The code holds the current time, and the name holds the code, so a search for the name finds
 * this asset alone. Fields in `more` replace the defaults; the result is the booked asset together
 * with the server connection that made it.
 */
async function createAsset(request: APIRequestContext, more = {}) {
  const server = await serverAs(request, 'admin')
  const asset_code = `J${Date.now()}`
  const asset = { asset_code, name: `مولد ${asset_code}`, asset_type: 'generator', price: 4321 }
  return { ...(await server('POST', '/assets', { ...asset, ...more })), server }
}

async function openAsset(page: Page, name: string) {
  await page.goto('/assets')
  await page.getByPlaceholder('بحث في الأصول...').fill(name)
  // Waits until the search has narrowed the list to one; a click before that could meet a list
  // that is still changing. The sheet that is returned is looked up anew at each use, so it still
  // works after the page has been loaded again.
  await expect(page.getByLabel('إجمالي الأصول: 1', { exact: true })).toBeVisible()
  await page.getByText(name, { exact: true }).click()
  return sheet(page, name)
}

/**
 * Fills in the hand-over but leaves it unsaved, so that the caller can change a field or break the
 * connection before pressing the button.
 */
async function enterHandOver(page: Page, opener: string, employee: string) {
  await page.getByRole('tab', { name: 'الإسناد' }).click()
  await button(page, opener).click()
  await page.getByRole('combobox', { name: 'الموظف: اختر الموظف...' }).click()
  const employees = sheet(page, 'اختر الموظف')
  const search = employees.getByPlaceholder(/بحث/)
  // Someone who was dismissed must not be offered as a holder. The second search then shows that
  // the list fills again after an empty result.
  await search.fill(DISMISSED)
  await expect(employees.getByText('لا يوجد موظفون')).toBeVisible()
  await search.fill(employee)
  await employees.getByText(employee).click()
  await expect(employees).toBeHidden()
  await typeDate(page, 'تاريخ التسليم', today())
}

test('an asset is handed over and repaired, and its holder changes its status', async ({
  page,
  otherPhone,
  request,
}) => {
  const { id, name, server } = await createAsset(request)
  await signIn(page, 'farm_manager')
  const managers = await openAsset(page, name)
  await enterHandOver(page, '+ إسناد لموظف', HASSAN)
  // A hand-over can't lie in the future: tomorrow is refused with a message, the form stays open,
  // and the same form is accepted with today's date.
  await typeDate(page, 'تاريخ التسليم', addDays(today(), 1))
  await button(managers, 'حفظ').click()
  await answerDialog(page, 'اختر اليوم أو يوماً قبله')
  await typeDate(page, 'تاريخ التسليم', today())
  await button(managers, 'حفظ').click()
  await expect(managers.getByText(/^منذ /)).toBeVisible()

  await page.getByRole('tab', { name: 'سجل الصيانة' }).click()
  await button(page, '+ تسجيل صيانة').click()
  await typeDate(page, 'تاريخ الصيانة', today())
  await page.getByLabel('نوع الصيانة').fill('إصلاح')
  // Arabic digits with the Arabic decimal sign have to arrive as the number 120.5, which the log
  // shows below.
  await page.getByLabel('التكلفة', { exact: true }).fill('١٢٠٫٥')
  // A next maintenance set for today already counts as due, so the list must mark the asset once
  // the sheet is closed.
  await typeDate(page, 'موعد الصيانة القادمة (اختياري)', today())
  await button(managers, 'حفظ').click()
  await expect(managers.getByText('التكلفة: 120.5 $')).toBeVisible()
  await button(managers, 'إغلاق').click()
  await expect(page.getByText('صيانة مستحقة')).toBeVisible()
  await expect(page.getByRole('button', { name: HASSAN })).toContainText('4,321 $')

  const employee = await otherPhone('employee')
  const holders = await openAsset(employee, name)
  // The exact list of tabs shows that a holder gets no tab for hand-overs. It also waits for the
  // sheet: the count of zero prices below would hold just as well on a screen that is not drawn
  // yet.
  await expect(holders.getByRole('tab')).toHaveText(['المعلومات', 'سجل الصيانة'])
  await expect(employee.getByText(/السعر|4,321/)).toHaveCount(0)
  await button(holders, 'تحت الصيانة').click()
  await expect(holders.getByRole('group', { name: 'الحالة' })).toContainText('تحت الصيانة')

  // The address by which the calendar opens an asset.
  await page.goto(`/assets?openId=${id}`)
  await expect(managers.getByRole('group', { name: 'الحالة' })).toContainText('تحت الصيانة')

  // The manager marks the asset as lost before the holder's offline change is sent.
  await employee.context().setOffline(true)
  await button(holders, 'قيد الاستخدام').click()
  await expect(holders.getByText('بانتظار المزامنة')).toBeVisible()
  await button(managers, 'مفقود').click()
  // The manager's change has to be in place before the holder is online again. In the other order
  // the holder's change could be sent first, and there would be no conflict to test.
  await expect(managers.getByRole('group', { name: 'الحالة' })).toContainText('مفقود')
  await employee.context().setOffline(false)
  // The holder's waiting change loses: the sheet takes over the manager's status, a notice tells
  // of the failed write, and the server keeps the asset as lost.
  await expect(holders.getByRole('group', { name: 'الحالة' })).toContainText('مفقود')
  await expect(employee.getByText(/فشل مزامنة/)).toBeVisible()
  expect((await server('GET', `/assets/${id}`)).status).toBe('lost')
})

test('a fault reported offline is booked once, and does not count as maintenance', async ({
  page,
  context,
  otherPhone,
  request,
}) => {
  const farm = await createManagedFarm(request, 'المعدات')
  const list = `/farms/${farm.id}/equipment`
  const name = `مضخة ${Date.now()}`
  const { id } = await farm.server('POST', list, {
    name,
    assigned_employee_id: await hassansId(farm.server),
  })
  // A dated repair serves as the yardstick. The manager must still see 04/03/2025 as the last
  // maintenance at the end, although the fault is reported later.
  await farm.server('POST', `${list}/${id}/maintenance-logs`, {
    date: '2025-03-04',
    type: 'repair',
    cost: '75',
  })

  await signIn(page, 'employee')
  await page.goto('/assets')
  // The list has to be loaded before the connection goes, because the pump is opened from it
  // offline.
  await expect(page.getByText(name)).toBeVisible()
  await context.setOffline(true)
  await page.getByText(name).click()
  await button(page, 'إبلاغ عن مشكلة').click()
  await page.getByLabel('وصف المشكلة').fill('صوت احتكاك في المحور')
  await button(page, 'إرسال البلاغ').click()
  await button(page, 'حسناً').click()
  await expect(sheet(page, name).getByText('بانتظار المزامنة')).toBeVisible()
  await expect(page.getByText('صوت احتكاك في المحور')).toBeVisible()

  await context.setOffline(false)
  // The pump was first opened offline, so its earlier repair is awaited only now that the server
  // can be reached.
  await expect(page.getByText('التكلفة: 75 ر.س')).toBeVisible()
  await expect(page.getByText('بانتظار المزامنة')).toHaveCount(0)

  const manager = await otherPhone('farm_manager')
  await openFarm(manager, farm.name)
  await manager.getByRole('tab', { name: 'المعدات' }).click()
  await manager.getByText('آخر صيانة: 04/03/2025').click()
  await manager.getByRole('tab', { name: 'سجل الصيانة' }).click()
  // Exactly one entry: the waiting copy must give way to the booked one, and sending must not book
  // the report twice.
  await expect(manager.getByText('صوت احتكاك في المحور')).toHaveCount(1)
})

test('a second pump like the first has its own card: waiting, booked, and after a restart', async ({
  page,
  context,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'المضختين')
  const list = `/farms/${id}/equipment`
  const pumps = page.getByText('مضخة غاطسة', { exact: true }).filter({ visible: true })
  const add = async () => {
    await button(page, 'إضافة معدة جديدة').click()
    await sheet(page, 'إضافة معدة').getByLabel('اسم المعدة').fill('مضخة غاطسة')
    await button(page, 'حفظ').click()
    await expect(sheet(page, 'إضافة معدة')).toBeHidden()
  }
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'المعدات' }).click()
  // Both waits are set up before the pump is added, since an answer that came sooner would be
  // missed. Asking for a list of length one passes over the empty list from before and the answer
  // to the write itself.
  const listed = page.waitForResponse(
    async (answer) => answer.url().endsWith(list) && (await answer.json()).data?.length === 1,
  )
  const booked = page.waitForRequest(
    (sent) => sent.method() === 'POST' && sent.url().endsWith(list),
  )
  await add()
  await listed
  // Only the name was typed, so this pins down what the form sends by itself: its first values for
  // type and status, and null for what was left empty.
  expect((await booked).postDataJSON()).toEqual({
    name: 'مضخة غاطسة',
    type: 'tractor',
    status: 'available',
    price: null,
    assigned_employee_id: null,
  })

  await context.setOffline(true)
  await add()
  // Two cards with the same name, one booked and one waiting. Matching them by name would merge
  // them into one.
  await expect(pumps).toHaveCount(2)
  await expect(page.getByText('بانتظار المزامنة')).toHaveCount(1)

  // The write is booked, but the list can't be read after it.
  await page.route(`**${list}`, (route) =>
    route.request().method() === 'GET' ? route.abort() : route.fallback(),
  )
  await context.setOffline(false)
  await expect(page.getByText('بانتظار المزامنة')).toHaveCount(0)
  // The waiting mark is gone although the list could not be read again, so the second card must
  // neither vanish with its mark nor appear twice.
  await expect(pumps).toHaveCount(2)

  // Reading the list is still blocked on this page, so both cards have to come from what the app
  // kept. The request to the server below goes past the page and its block.
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'المعدات' }).click()
  await expect(page.getByRole('button', { name: /مضخة غاطسة/ })).toHaveCount(2)
  expect((await server('GET', list)).data).toHaveLength(2)
})

test('two people edit one pump, and both edits stay; offline it can be changed, but not deleted', async ({
  page,
  context,
  request,
}) => {
  const { id: farmId, name, server } = await createManagedFarm(request, 'المضخة')
  const list = `/farms/${farmId}/equipment`
  const pump = await server('POST', list, {
    name: 'مضخة البئر',
    type: 'pump',
    model: 'غاطسة',
    price: 900,
  })
  const stored = async () => (await server('GET', list)).data
  const edit = async (label: string, text: string) => {
    await button(page, 'تعديل المعدة').click()
    const field = sheet(page, 'تعديل المعدة').getByLabel(label)
    // A click waits until the sheet has stopped moving; the key that empties a field needs the focus.
    await field.click()
    await field.fill(text)
    await expect(field).toHaveValue(text)
  }
  const save = async () => {
    await button(page, 'حفظ').click()
    await expect(sheet(page, 'تعديل المعدة')).toBeHidden()
  }
  const open = () => page.getByRole('button', { name: /مضخة البئر/ }).click()

  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'المعدات' }).click()
  await open()
  // The Arabic thousands separator must not be taken for a decimal sign: the total below is 1,500,
  // not 1.5.
  await edit('السعر / التكلفة (اختياري)', '١٬٥٠٠')
  // Someone else adds notes while the form is open, and this write still carries the old price of
  // 900. Saving the form must change the price and leave the notes, which it has never seen.
  await server('PUT', `${list}/${pump.id}`, { ...pump, notes: 'تحتاج إلى فحص' })
  await save()
  await expect(page.getByLabel('إجمالي قيمة المعدات (1): 1,500 ر.س')).toBeVisible()
  expect(await stored()).toMatchObject([{ model: 'غاطسة', notes: 'تحتاج إلى فحص' }])

  await context.setOffline(true)
  // Two edits of one pump wait at the same time, one of which empties a field. The second must
  // build on the first, and the empty text must be sent as a change, not skipped as a missing
  // value.
  for (const [label, text] of [
    ['الموديل', ''],
    ['الرقم التسلسلي', 'P-77'],
  ] as const) {
    await open()
    await edit(label, text)
    await save()
  }
  await open()
  // Deleting is confirmed, then answered with a message, and must leave nothing waiting. The final
  // check asks for a list of exactly one pump, so a deletion sent after all would fail it.
  await button(page, 'حذف المعدة').click()
  await button(page, 'حذف').click()
  await button(page, 'حسناً').click()
  await context.setOffline(false)
  await expect
    .poll(stored)
    .toMatchObject([{ model: '', serial_number: 'P-77', notes: 'تحتاج إلى فحص' }])
})

test('a refused hand-over changes neither form nor holder, and another asset’s form begins empty', async ({
  page,
  request,
}) => {
  const other = await createAsset(request)
  const { name } = await createAsset(request, { assigned_to: await hassansId(other.server) })
  await signIn(page, 'admin')
  const opened = await openAsset(page, name)
  await enterHandOver(page, 'تغيير الموظف', 'سعد المطيري')
  await opened.getByLabel('الموقع', { exact: true }).fill('عند البوابة')
  // The page itself answers with a conflict, so the hand-over never reaches the server and the
  // asset keeps its first holder.
  await page.route('**/custody-logs', (route) =>
    route.fulfill({ status: 409, json: { error: 'الموظف في إجازة' } }),
  )
  await button(opened, 'حفظ').click()
  await expect(page.getByText('الموظف في إجازة')).toBeVisible()
  await button(page, 'حسناً').click()
  // After the refusal the typed place is still there to be sent again, while the holder and the
  // empty history are back as they were before the attempt.
  await expect(opened.getByLabel('الموقع', { exact: true })).toHaveValue('عند البوابة')
  await expect(opened.getByText(HASSAN).filter({ visible: true })).toHaveCount(1)
  await expect(opened.getByText('لا يوجد سجل إسناد')).toBeVisible()

  await button(opened, 'إغلاق').click()
  await page.getByPlaceholder('بحث في الأصول...').fill(other.name)
  // The first asset has to leave the list before the other is opened. The form must then be empty,
  // because what was typed belongs to the first asset.
  await expect(page.getByText(name, { exact: true })).toHaveCount(0)
  await page.getByText(other.name, { exact: true }).click()
  await button(page, '+ إسناد لموظف').click()
  await expect(page.getByLabel('الموقع', { exact: true })).toHaveValue('')
})

test('a holder who is entered or removed in an asset’s form shows in its custody history', async ({
  page,
  context,
  request,
}) => {
  const { server } = await createAsset(request)
  const { id, name } = await createAsset(request, { assigned_to: await hassansId(server) })
  const stored = () => server('GET', `/assets/${id}`)
  const saveForm = async () => {
    await button(page, 'حفظ').click()
    await expect(sheet(page, 'تعديل أصل')).toBeHidden()
  }
  await signIn(page, 'admin')
  // Opening the sheet also leaves the list narrowed to this asset, which the following steps rely
  // on when they press its buttons.
  const opened = await openAsset(page, name)
  await button(opened, 'إغلاق').click()

  await button(page, `تعديل ${name}`).click()
  await page.getByLabel('الموديل').fill('بيركنز')
  await page.getByRole('combobox', { name: /^الموظف المسؤول/ }).click()
  await sheet(page, 'اختر الموظف').getByText('سعد المطيري').click()
  await saveForm()
  const first = { from_employee_name: HASSAN, to_employee_name: 'سعد المطيري' }
  // A holder changed in the asset's form is booked as a hand-over dated today. The history has
  // this one entry, so the holder given when the asset was created is not part of it.
  expect(await stored()).toMatchObject({
    model: 'بيركنز',
    assigned_to_name: 'سعد المطيري',
    custody_logs: [{ ...first, transfer_date: today() }],
  })

  await context.setOffline(true)
  await page.getByText(name, { exact: true }).click()
  await enterHandOver(page, 'تغيير الموظف', HASSAN)
  await button(opened, 'حفظ').click()
  // Once as the holder, and once in the history.
  await expect(opened.getByText(HASSAN, { exact: true }).filter({ visible: true })).toHaveCount(2)
  await button(opened, 'إغلاق').click()
  await button(page, `تعديل ${name}`).click()
  await page.getByRole('combobox', { name: /^الموظف المسؤول/ }).click()
  await sheet(page, 'اختر الموظف').getByText('إزالة الموظف').click()
  await saveForm()
  await context.setOffline(false)
  // The newest comes first: the removal from Hassan, the hand-over back to him, and the one booked
  // online. The two offline changes have to be sent in the order in which they were made, or the
  // chain of holders would not fit together.
  await expect.poll(stored).toMatchObject({
    assigned_to: null,
    custody_logs: [{ from_employee_name: HASSAN }, { from_employee_name: 'سعد المطيري' }, first],
  })
})

test('an asset created offline under a code that is taken comes back into its form', async ({
  page,
  context,
  request,
}) => {
  const { asset_code, server, ...older } = await createAsset(request)
  const work = { maintenance_date: today(), maintenance_type: 'oil_change' }
  await server('POST', `/assets/${older.id}/maintenance-logs`, work)
  const name = `خزان ${asset_code}`
  await signIn(page, 'admin')
  await page.goto('/assets')
  const readOlderLog = async () => {
    await page.getByText(older.name).click()
    await page.getByRole('tab', { name: 'سجل الصيانة' }).click()
    await expect(page.getByText('تغيير زيت')).toBeVisible()
    await button(page, 'إغلاق').click()
  }
  // Read once while online, so that the log can be shown again offline, when the new asset is
  // already waiting.
  await readOlderLog()
  await context.setOffline(true)
  await button(page, 'إضافة أصل').click()
  // The code belongs to the older asset, but the clash comes to light only when the server gets
  // the write.
  await page.getByLabel('رمز الأصل').fill(asset_code)
  await page.getByLabel('الاسم', { exact: true }).fill(name)
  await button(page, 'حفظ').click()
  await expect(page.getByText('بانتظار المزامنة')).toBeVisible()
  await expect(sheet(page, 'إضافة أصل')).toBeHidden()
  // The new asset does not take the place of one that is opened meanwhile.
  await readOlderLog()

  await context.setOffline(false)
  await page.getByText(/فشل مزامنة/).click()
  await button(page, 'تعديل وإعادة الإرسال').click()
  // The refused asset comes back with what was typed, so only the code needs changing. The server
  // must then list exactly one asset under the new code.
  await expect(page.getByLabel('الاسم', { exact: true })).toHaveValue(name)
  await page.getByLabel('رمز الأصل').fill(`${asset_code}-2`)
  await button(page, 'حفظ').click()
  await expect
    .poll(async () => (await server('GET', `/assets?search=${asset_code}-2`)).data)
    .toMatchObject([{ name }])
})
