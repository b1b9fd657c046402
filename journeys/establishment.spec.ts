/*
 * Playwright journeys through the establishment of a farm, where the infrastructure sections that
 * people fill in have to agree with the phases that carry status, progress and cost. A test
 * prepares its farm through the API, enters data in the page as a signed-in role, and then reads
 * the server's records, so that both the display and the stored data are checked. Route handlers
 * and offline mode interrupt the writes at chosen moments. Handlers and request listeners must
 * therefore be in place before the step that they are to catch.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { button, confirm, group as card, loseAnswer } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { chooseFiles, photo } from './steps/work-steps'

/** A farm of the journey's own that is being established, with these phases. */
async function createFarm(request: APIRequestContext, kind: string, phases: object[] = []) {
  const { id, name, server } = await createManagedFarm(request, kind)
  const path = `/farms/${id}`
  // The helper creates a managed farm, so it has to be switched to establishment before the
  // journey can find it under the establishment tab.
  await server('PATCH', path, { flow_type: 'establish', status: 'active' })
  await server('POST', `${path}/phases/bulk`, { phases })
  // Reads the farm's records past the page, so an expectation on them can't be met by something
  // that only the screen shows.
  const read = (what: string) => server('GET', `${path}/${what}`)
  return { path, name, server, read }
}

/**
 * Searches for the farm by name in the list and waits for the progress heading, so later steps
 * find the sheet open. The search text stays in the field, which the handover journey at the end
 * relies on.
 */
async function openEstablishment(page: Page, account: string, name: string) {
  await signIn(page, account)
  await page.goto('/farms')
  await page.getByRole('tab', { name: 'مزارع التأسيس' }).click()
  await page.getByPlaceholder('بحث في المزارع...').fill(name)
  await page.getByText(name, { exact: true }).click()
  await expect(page.getByText('تقدم التأسيس')).toBeVisible()
}

/**
 * Limited to the dialog, because the farms page beneath the sheet has tabs of its own.
 */
const openTab = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('tab', { name, exact: true }).click()

/**
 * Edits one section of the open infrastructure tab. Without a status, the one that the section has
 * is left alone. It waits only until the form has closed, not until the server has the data, so it
 * also works offline; callers poll for the stored result.
 */
async function saveSection(page: Page, name: string, cost: string, status?: string) {
  const section = card(page, name)
  await section.getByRole('button', { name: `تعديل ${name}` }).click()
  if (status) await section.getByRole('button', { name: status, exact: true }).click()
  await section.getByLabel('التكلفة (ر.س)').fill(cost)
  await section.getByRole('button', { name: 'حفظ' }).click()
  await expect(section.getByRole('button', { name: 'إلغاء' })).toBeHidden()
}

test('costs that a manager enters in the checklist count once, in the phases and in the finances', async ({
  page,
  request,
}) => {
  // This phase exists before its section does, so the first cost entered for the roads must go to
  // it instead of creating a second roads phase.
  const stepped = { phase_type: 'roads', title: 'الطرقات', completion_pct: 30 }
  const { path, name, server, read } = await createFarm(request, 'السياج', [stepped])
  await openEstablishment(page, 'farm_manager', name)
  await openTab(page, 'البنية التحتية')
  await saveSection(page, 'سياج المزرعة', '1,500', 'مكتمل')
  // Pumps and filters are two sections of one phase, pumps_filters: its cost is their sum, and a
  // later correction of one must not drop the other.
  await saveSection(page, 'المضخات', '600', 'مكتمل')
  await saveSection(page, 'الفلاتر', '150', 'قيد التنفيذ')
  await saveSection(page, 'الطرقات', '100')

  // Correcting a cost leaves the progress that was entered for the phase.
  for (const { id } of [(await read('phases'))[0], (await read('phases'))[2]])
    await server('PATCH', `${path}/phases/${id}`, { completion_pct: 80 })
  await saveSection(page, 'الفلاتر', '200')
  await saveSection(page, 'الطرقات', '90')
  // 1,500 for the fence + 600 + 200 for pumps and filters + 90 for the roads = 2,390. Had the
  // corrections been added instead of replacing the old costs, 150 and 100 would be in the sum
  // too.
  await expect(page.getByText('ر.س 2,390 إجمالي التكاليف')).toBeVisible()
  // The array must have exactly these three entries, in this order, while fields that are not
  // listed are ignored.
  expect(await read('phases')).toMatchObject([
    { status: 'in_progress', completion_pct: 80, phase_cost: 90 },
    { phase_type: 'fencing', status: 'completed', phase_cost: 1500 },
    { phase_type: 'pumps_filters', completion_pct: 80, phase_cost: 800 },
  ])

  await openTab(page, 'الرئيسية')
  await expect(page.getByLabel('رأس المال التأسيسي الكلي: ٢٬٣٩٠')).toBeVisible()
  await openTab(page, 'مالية')
  await page.getByText('الملخص الشامل').click()
  await expect(page.getByLabel(/^التكاليف التأسيسية: .*2,390/).first()).toBeVisible()
})

test('a section updates its phase at a second try, and keeps what two people enter at once', async ({
  page,
  request,
}) => {
  const { path, name, server, read } = await createFarm(request, 'الطرق')
  await openEstablishment(page, 'admin', name)
  await openTab(page, 'البنية التحتية')
  // Refuses the first phase update only. The section itself is saved by another request, so the
  // two are out of step until the retry.
  await page.route(
    '**/phases/sync',
    (route) => route.fulfill({ status: 409, json: { error: 'مشغول' } }),
    { times: 1 },
  )
  await saveSection(page, 'الطرقات', '90', 'مكتمل')
  await confirm(page, 'إعادة المحاولة')
  await expect.poll(() => read('phases')).toMatchObject([{ status: 'completed', phase_cost: 90 }])

  // Structured fields are stored as one JSON string in the notes. The expectations below compare
  // that string as a whole, so the order of its keys counts as well.
  const details = (fields: object) => ({ notes: JSON.stringify({ __structured: true, fields }) })
  const section = card(page, 'الطرقات')
  // The form is opened before the other person's change is stored, so it still holds the section
  // without a road type when it is saved.
  await section.getByRole('button', { name: 'تعديل الطرقات' }).click()
  const [{ id }] = await read('infrastructure')
  await server('PATCH', `${path}/infrastructure/${id}`, details({ road_type: 'حصى' }))
  await section.getByLabel('طول الطريق (م)').fill('300')
  await section.getByRole('button', { name: 'حفظ' }).click()
  // The road type comes from the other person and the length from this form. A save that sent the
  // form's own state over the stored notes would lose the road type.
  const both = [details({ road_type: 'حصى', length_meters: '300' })]
  await expect.poll(() => read('infrastructure')).toMatchObject(both)
  await expect.poll(() => read('phases')).toMatchObject(both)
})

test('a section’s cost reaches its phase although the app ends between the two writes', async ({
  page,
  request,
}) => {
  const phase = { phase_type: 'roads', title: 'الطرقات', status: 'cancelled' }
  const { name, read } = await createFarm(request, 'الممر', [phase])
  await openEstablishment(page, 'admin', name)
  await openTab(page, 'البنية التحتية')
  // Lets the server store the new section and reloads the page before the answer arrives. The app
  // thus ends after the first write and before the one for the phase.
  await page.route('**/infrastructure', async (route) => {
    if (route.request().method() !== 'POST') return route.continue()
    await route.fetch()
    // Removed before the reload, so that what the restarted app sends is not held up again.
    await page.unroute('**/infrastructure')
    await page.reload()
  })
  const section = card(page, 'الطرقات')
  await section.getByRole('button', { name: 'تعديل الطرقات' }).click()
  await section.getByLabel('التكلفة (ر.س)').fill('90')
  await section.getByRole('button', { name: 'حفظ' }).click()
  // The page that started the save is gone, so this can come true only if the app kept the
  // unfinished work across the reload.
  await expect.poll(() => read('phases')).toMatchObject([{ phase_cost: 90 }])
  // The phase is cancelled, which a section can't be.
  expect(await read('infrastructure')).toMatchObject([{ status: 'pending' }])
})

test('two people add photos to one phase and lose none, and progress entered offline is booked', async ({
  page,
  otherPhone,
  request,
}) => {
  const phase = { title: 'حفر البئر', status: 'in_progress', completion_pct: 30 }
  const { path, name, server, read } = await createFarm(request, 'البئر', [phase])
  const [supervisor] = await server('GET', `${path}/available-employees?search=خالد الدوسري`)
  // The supervisor is assigned to the farm before signing in, so the farm can be found in their
  // list.
  await server('POST', `${path}/employees`, { employee_id: supervisor.id, role: 'supervisor' })
  const manager = await otherPhone()
  await openEstablishment(page, 'field_supervisor', name)
  await openEstablishment(manager, 'farm_manager', name)

  const addPhoto = (phone: Page, name: string) =>
    chooseFiles(button(phone, 'رفع صورة'), [{ ...photo, name }])
  // The manager's photo is added while the supervisor's is still on its way.
  await page.route('**/file.php', async (route) => {
    await addPhoto(manager, 'pump.png')
    await manager.getByText('صور الإنجاز (1)').waitFor()
    await route.continue()
  })
  // The answer to the supervisor's photo is lost, but the photo is booked, and must show once.
  let isLost = false
  await page.route('**/phases/*', async (route) => {
    // Only the first PATCH loses its answer; the repeat has to get through, or the photo would
    // stay pending.
    if (isLost || route.request().method() !== 'PATCH') return route.continue()
    // Set before the wait, so that a second PATCH that arrives in the meantime is not lost too.
    isLost = true
    await loseAnswer(route)
  })
  await addPhoto(page, 'well.png')
  // One photo from the manager and one from the supervisor. A repeat that was booked as a new
  // photo would make three.
  await expect(page.getByText('صور الإنجاز (2)')).toBeVisible()
  await expect(page.getByText('بانتظار المزامنة')).toHaveCount(0)
  await expect(page.getByRole('alertdialog')).toBeHidden()

  // The manager deletes the only photo that they have seen.
  await manager.getByRole('button', { name: 'فتح الصورة 1' }).click()
  await manager.getByRole('button', { name: 'حذف الصورة' }).click()
  await confirm(manager, 'حذف')
  // The manager's sheet knew of one photo while the server held two. The deletion must take out
  // that one photo and not write back the manager's shorter list.
  await expect
    .poll(async () => (await read('phases'))[0].images)
    .toEqual([expect.stringMatching(/well\.png$/)])

  await page.context().setOffline(true)
  await page.getByRole('button', { name: '+10%' }).click()
  await page.getByRole('button', { name: '+10%' }).click()
  // Two taps without a connection add up on the value on screen: 30 + 10 + 10 = 50.
  await expect(card(page, phase.title).getByText('50%')).toBeVisible()
  await expect(card(page, phase.title).getByText('بانتظار المزامنة')).toBeVisible()
  await page.context().setOffline(false)
  await expect(page.getByText('بانتظار المزامنة')).toHaveCount(0)

  // Notes the requests to the farms API from here on, as method and address, so the reads that
  // follow a booking can be told apart.
  const asked: string[] = []
  page.on(
    'request',
    (sent) => sent.url().includes('/api/farms') && asked.push(`${sent.method()} ${sent.url()}`),
  )
  await page.getByRole('button', { name: '+10%' }).click()
  await page.getByRole('button', { name: '+10%' }).click()
  // Starts from the 50 that was entered offline, so 70 also shows that those two taps were booked,
  // and once.
  await expect.poll(() => read('phases')).toMatchObject([{ completion_pct: 70 }])
  // Waits for the reread of the sections first. Without it, the check for unwanted requests below
  // could pass simply because nothing had been sent yet.
  await expect.poll(() => asked.some((line) => line.endsWith('/infrastructure'))).toBe(true)
  // The list of farms beneath the sheet is not read again.
  expect(asked.filter((line) => !line.includes(path))).toEqual([])
})

test('standard phases and a section that are entered twice offline are booked once', async ({
  page,
  request,
}) => {
  const { name, read } = await createFarm(request, 'البداية')
  await openEstablishment(page, 'farm_manager', name)
  await openTab(page, 'البنية التحتية')
  // Waits for the section count while there is still a connection, as the sections are edited
  // offline later.
  await expect(page.getByText('0 من 18 قسم مكتمل')).toBeVisible()
  await openTab(page, 'الرئيسية')

  await page.context().setOffline(true)
  const standard = page.getByRole('button', { name: 'إنشاء مراحل معيارية شاملة' })
  await standard.click()
  await expect(page.getByText('0 من 17 مرحلة منجزة')).toBeVisible()
  // The second tap must compare with the phases that are still waiting on the phone, since the
  // server has none yet.
  await standard.click()
  await expect(page.getByText('جميع المراحل المعيارية موجودة بالفعل')).toBeVisible()
  await confirm(page, 'حسناً')
  await openTab(page, 'البنية التحتية')
  await saveSection(page, 'الخزانات', '400', 'قيد التنفيذ')
  // No status is given, so the section keeps the one from the first save and only the cost changes
  // from 400 to 450.
  await saveSection(page, 'الخزانات', '450')

  // A server might store two sections, so the second is sent as a change to the first.
  const created: unknown[] = []
  // Listens before the connection returns, as the waiting entries may be sent at once.
  page.on('request', (sent) => {
    if (sent.method() === 'POST' && sent.url().endsWith('/infrastructure'))
      created.push(sent.postDataJSON())
  })
  await page.context().setOffline(false)
  // The standard phases already include one for the tanks, at the second place, and the section's
  // status and cost must land there.
  await expect
    .poll(async () => (await read('phases'))[1])
    .toMatchObject({ phase_type: 'tanks', status: 'in_progress', phase_cost: 450 })
  // Still 17: neither the second tap nor the tanks section has added a phase.
  expect(await read('phases')).toHaveLength(17)
  expect(await read('infrastructure')).toMatchObject([{ item_type: 'tanks', cost: 450 }])
  // One creation with the first cost, 400. The 450 that is stored in the end must have come with a
  // later change.
  expect(created).toMatchObject([{ status: 'in_progress', cost: 400 }])
})

test('what a supervisor enters offline is added to the manager’s entries, and reopens no section', async ({
  page,
  request,
}) => {
  const { path, name, server, read } = await createFarm(request, 'الحقل')
  const [supervisor] = await server('GET', `${path}/available-employees?search=خالد الدوسري`)
  await server('POST', `${path}/employees`, { employee_id: supervisor.id, role: 'supervisor' })
  const items = `${path}/infrastructure`
  const roads = await server('POST', items, { item_type: 'roads', status: 'in_progress' })
  await openEstablishment(page, 'field_supervisor', name)
  await openTab(page, 'البنية التحتية')
  // Like saveSection, but for a field of choice, and it waits for the mark that the entry is
  // pending. That mark shows that the phone has kept the entry before the next one begins.
  const enter = async (name: string, field: string, value: string, status?: string) => {
    const section = card(page, name)
    await section.getByRole('button', { name: `تعديل ${name}` }).click()
    if (status) await section.getByRole('button', { name: status, exact: true }).click()
    await section.getByLabel(field).fill(value)
    await section.getByRole('button', { name: 'حفظ' }).click()
    await expect(section.getByText('بانتظار المزامنة')).toBeVisible()
  }
  await expect(page.getByText('0 من 18 قسم مكتمل')).toBeVisible()
  await page.context().setOffline(true)
  await enter('الخزانات', 'السعة (م³)', '40')
  // Sets the roads to not completed, which will contradict the manager, who completes them while
  // the phone is offline.
  await enter('الطرقات', 'طول الطريق (م)', '300', 'غير مكتمل')

  const notes = (fields: object) => JSON.stringify({ __structured: true, fields })
  const tanks = { notes: notes({ count: '3' }), cost: 12_500 }
  // These two writes go straight to the server, so the phone learns of them only after it has
  // reconnected.
  await server('POST', items, { item_type: 'tanks', status: 'completed', ...tanks })
  await server('PATCH', `${items}/${roads.id}`, { status: 'completed' })

  // The phone may not create the tanks again, which could double or replace them, nor reopen the phase of
  // the refused step.
  const posted: string[] = []
  page.on('request', (sent) => {
    if (sent.method() !== 'POST' || !sent.url().includes(path)) return
    // A POST without an infra_key is noted as a creation, so the list tells new sections from
    // phase updates that name their section.
    const { infra_key = 'creation' } = sent.postDataJSON()
    posted.push(infra_key)
  })
  await page.context().setOffline(false)
  // One entry fails, the roads, as its status clashes with the manager's. The tanks must merge
  // without asking.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /فشل مزامنة 1/ })
    .click()
  // Sends the length of the road but gives up the status, so the section stays completed.
  await page.getByRole('button', { name: 'إرسال الباقي دون تغيير الحالة' }).click()
  // Unpacks the structured notes into the item, so that fields from both people can be compared
  // side by side. An item without notes adds nothing.
  const stored = async () =>
    (await read('infrastructure')).map(({ notes, ...item }: Record<string, string | null>) => ({
      ...item,
      ...JSON.parse(notes ?? '{}').fields,
    }))
  await expect.poll(stored).toMatchObject([
    { item_type: 'roads', status: 'completed', length_meters: '300' },
    { item_type: 'tanks', status: 'completed', cost: 12_500, count: '3', capacity: '40' },
  ])
  await expect(page.getByText('بانتظار المزامنة')).toHaveCount(0)
  // The single POST updates the tanks phase. A 'creation' here would mean a second tanks section,
  // and 'roads' a phase update from the refused step.
  expect(posted).toEqual(['tanks'])
})

test('a farm whose last phase is completed becomes a managed one', async ({ page, request }) => {
  const { path, name, server } = await createFarm(request, 'التسليم', [
    { phase_type: 'fencing', title: 'السور', status: 'completed', completion_pct: 100 },
    { title: 'التسليم', status: 'in_progress', completion_pct: 80 },
  ])
  // A section that nobody updated when its phase was completed.
  await server('POST', `${path}/infrastructure`, {
    item_type: 'fencing',
    status: 'pending',
    cost: 700,
  })
  await openEstablishment(page, 'farm_manager', name)
  // The fence phase is completed already, so this is the last open one, and the conversion is
  // offered after it.
  await card(page, 'التسليم').getByRole('button', { name: 'مكتمل', exact: true }).click()
  await confirm(page, 'إنجاز')
  await page.getByRole('button', { name: 'تحويل إلى مزرعة إدارة' }).click()
  await confirm(page, 'تحويل')
  // The search from openEstablishment still holds the farm's name, so an empty result means that
  // the farm has left the establishment list.
  await expect(page.getByText('لا توجد مزارع تطابق بحثك')).toBeVisible()

  await openFarm(page, name)
  await openTab(page, 'البنية التحتية')
  // The stored section is still pending. It counts as completed because its phase is, and is shown
  // as present in the farm's new kind.
  await expect(page.getByText('1 من 18 قسم مكتمل')).toBeVisible()
  await expect(card(page, 'سياج المزرعة').getByText('موجود', { exact: true })).toBeVisible()
})
