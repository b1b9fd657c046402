/*
 * Plays out clashes between two people over one record: the browser page is one of them, and the
 * colleague's changes go straight to the API through `server`. Each test first lets the page read
 * the old state, then changes the record behind its back, and only then saves, syncs, prints or
 * refreshes. That order matters: if the colleague came before the page had read the record, there
 * would be no clash to observe. So the checks just before a colleague's request are waiting points
 * as well as assertions.
 */
import { addDays, today } from '../src/lib/dates'
import { answerDialog, button, confirm, endRoutes, group, sheet, tab } from './steps/controls'
import { expect, test } from './steps/own-server'
import { catchPrinting } from './steps/printed-page'
import { openContract, payInstallment } from './steps/sales-steps'
import {
  createManagedFarm,
  listRefusedFromSheet,
  newColleague,
  openFarm,
  serverAs,
} from './steps/set-up'
import { signIn } from './steps/sign-in'

test.use({ isPlain: true })

// Covers both moments at which a stale change can be refused: the first task is saved online and
// refused at once in a dialog, the second is saved offline and refused when the queue is sent.
test('work that a colleague has closed is not reopened from an older list, neither at once nor by a waiting change', async ({
  page,
  context,
  request,
}) => {
  const { server, account, user_id } = await newColleague(request, 'engineer')
  const tasks = ['فحص المضخة', 'تنظيف الفلاتر'].map((title) =>
    server('POST', '/general-tasks', { title, assigned_to: user_id }),
  )
  // Both creations are already running. `Promise.all` keeps their order, so `live` is the first
  // title and `waiting` the second, whichever the server finishes first.
  const [live, waiting] = await Promise.all(tasks)
  // Reads afresh from the server at every call and picks the tasks by id, so the result is ordered
  // live, then waiting, whatever the order of the server's list.
  const stored = async () => {
    const { data } = await server('GET', '/general-tasks')
    return [live, waiting].map(({ id }) => {
      const { status, notes } = data.find((task: { id: string }) => task.id === id)
      return [status, notes]
    })
  }
  await signIn(page, account)
  await page.goto('/my-tasks?tab=general')
  // Picks no status, so the form's own proposal is sent with the note. That is the status change
  // that the colleague's closing must beat.
  const start = async (title: string) => {
    await button(group(page, title), 'تحديث الحالة').click()
    await page.getByLabel('ملاحظات').fill('بدأت')
    await button(sheet(page, 'تحديث المهمة العامة'), 'حفظ التحديث').click()
  }
  // The page must hold the open task before the colleague completes it; otherwise it would load
  // the completed one and offer no update.
  await expect(group(page, live.title)).toBeVisible()

  await server('PATCH', `/general-tasks/${live.id}`, { status: 'completed' })
  await start(live.title)
  await answerDialog(page, /وهو الآن «مكتمل»/)
  // The refusal must leave the form open with the typed note. Cancelling then drops that note,
  // which is why the server still has null for this task further down.
  await expect(page.getByLabel('ملاحظات')).toHaveValue('بدأت')
  await button(page, 'إلغاء').click()
  await expect(button(group(page, live.title), 'تحديث الحالة')).toBeHidden()

  await context.setOffline(true)
  await start(waiting.title)
  // The change has to be in the queue before the colleague cancels the task. Going offline affects
  // only the browser, so `server` still gets through.
  await expect(group(page, waiting.title)).toContainText('بانتظار المزامنة')
  await server('PATCH', `/general-tasks/${waiting.id}`, { status: 'cancelled' })
  await context.setOffline(false)
  await button(page, /فشل مزامنة 1/).click()
  const refused = group(sheet(page, 'تغييرات لم تُحفظ'), waiting.title)
  await expect(refused).toContainText('وهو الآن «ملغي»')
  // Null notes on both tasks show that a refused change is held back whole: the note is not stored
  // while the status is refused.
  expect(await stored()).toEqual([
    ['completed', null],
    ['cancelled', null],
  ])
  // Sends what is left of the refused change, here the note, and leaves the colleague's status in
  // place.
  await button(refused, 'إرسال الباقي دون تغيير الحالة').click()
  await expect(sheet(page, 'تغييرات لم تُحفظ')).toBeHidden()
  // The sheet may close before the server has stored the note, so the value is polled.
  await expect.poll(async () => (await stored())[1]).toEqual(['cancelled', 'بدأت'])
})

// Sells five times: a birth and a ewe online after a colleague sold them, then two ewes and the
// twins offline. Only S3 stays untouched by the colleague, so only her sale may go through.
test('of two people who sell one animal the second is told, and a sale that finds her dead books no money', async ({
  page,
  context,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'البيع')
  const sheep = await server('POST', `/farms/${id}/projects`, {
    name: 'غنم البيع',
    project_type: 'sheep',
    quantity: 3,
    data: { sheep: { total_count: 3, rams: 0, ewes: 3, lambs: 0 } },
  })
  const mothers = `/farms/${id}/projects/${sheep.id}/mothers`
  const births = `/farms/${id}/projects/${sheep.id}/births`
  for (const tag of ['S1', 'S2', 'S3']) await server('POST', mothers, { tag, gender: 'female' })
  const twins = await server('POST', births, { birth_date: '2026-01-01', live_count: 2 })
  const lamb = await server('POST', births, { birth_number: 'B1', birth_date: '2026-01-01' })
  // The page knows ewes by tag but the API by id, so the id is looked up in a fresh list. An
  // unknown tag would throw here.
  const change = async (tag: string, status: string) => {
    const all = await server('GET', mothers)
    const ewe = all.find((one: { tag: string }) => one.tag === tag)
    await server('PATCH', `${mothers}/${ewe.id}`, { status })
  }
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await tab(page, 'المشاريع').click()
  await page.getByRole('button', { name: 'غنم البيع،' }).click()
  await tab(page, 'المواليد').last().click()
  await expect(group(page, 'ولادة رقم B1')).toBeVisible()
  // The price field is labelled differently for births and for ewes, so births pass their own
  // label. Each sale is for 5000, which the final check on the records relies on.
  const sell = async (label: string, price = 'السعر الإجمالي') => {
    await button(group(page, label), 'بيع').click()
    await page.getByLabel(price).fill('5000')
    await button(page, 'تأكيد البيع').click()
  }

  // The list was read before this, so the page still offers the sale of B1.
  await server('PATCH', `${births}/${lamb.id}`, { status: 'sold' })
  await sell('ولادة رقم B1', 'سعر الوحدة')
  await answerDialog(page, /سبقك زميل إلى ذلك، والسجل الآن «مُباع»/)
  // The refused sale leaves its form open, and it has to be closed before the next tab can be
  // used.
  await button(page, 'إلغاء').click()

  await tab(page, 'الأمهات').last().click()
  await expect(group(page, 'S1')).toBeVisible()
  await change('S1', 'sold')
  await sell('S1')
  await answerDialog(page, /سبقك زميل إلى ذلك، والسجل الآن «مُباعة»/)
  await button(page, 'إلغاء').click()

  // From here on the sales only queue up. The colleague's changes to S2 and the twins are made
  // before the connection returns, so the queue meets them when it is sent.
  await context.setOffline(true)
  await sell('S2')
  await sell('S3')
  await expect(group(page, 'S3')).toContainText('بانتظار المزامنة')
  await tab(page, 'المواليد').last().click()
  await sell('مولود #2', 'سعر الوحدة')
  await expect(group(page, 'مولود #2')).toContainText('بانتظار المزامنة')
  await change('S2', 'dead')
  // Moves the twins out of the births, so the number left differs from the one on which the
  // waiting sale was based.
  await server('POST', `${births}/${twins.id}/transfer`)
  await context.setOffline(false)
  await listRefusedFromSheet(page)
  const list = sheet(page, 'تغييرات لم تُحفظ')
  await expect(list).toContainText('تغيّر عدد المواليد الباقية')
  const refused = list.getByRole('group', { name: /S2$/ })
  await expect(refused).toContainText('وهو الآن «نافقة»')
  // The sale's daily record is listed with the refused status change. They are refused together,
  // so no income is booked for a ewe that was not sold.
  await expect(refused).toContainText('ومعه: إضافة سجل يومي')
  const { records } = await server('GET', `/daily-records?farm_id=${id}`)
  // Matching an array also compares its length, so there must be exactly one record: 5000 for S3.
  // Had the sale of S2 or of the twins left its money behind, there would be more.
  expect(records).toMatchObject([{ notes: 'بيع: S3', total_revenue: 5000 }])
  await button(refused, 'تجاهل').click()
  await confirm(page, 'تجاهل')
  await expect(refused).toBeHidden()
})

// Both start from the same ewe. The page adds a vaccine, a line of notes and a name; the colleague
// adds another vaccine, the same line of notes and a new breed.
test('two people change the vaccines, the notes and the name of one ewe, and lose nothing of each other’s', async ({
  page,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'اللقاح')
  const sheep = await server('POST', `/farms/${id}/projects`, {
    name: 'غنم اللقاح',
    project_type: 'sheep',
    quantity: 1,
    data: { sheep: { total_count: 1, rams: 0, ewes: 1, lambs: 0 } },
  })
  const mothers = `/farms/${id}/projects/${sheep.id}/mothers`
  const old = { type: 'جدري', date: '2026-01-01' }
  const known = { tag: 'V1', gender: 'female', vaccines: [old], notes: 'هادئة', breed: 'نجدي' }
  const ewe = await server('POST', mothers, known)
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await tab(page, 'المشاريع').click()
  await page.getByRole('button', { name: 'غنم اللقاح،' }).click()
  await tab(page, 'الأمهات').last().click()
  await button(page, 'تعديل V1').click()
  await button(page, 'إضافة لقاح').click()
  await page.getByLabel('نوع اللقاح').fill('حمى قلاعية')
  await page.getByLabel('ملاحظات').fill('هادئة\nعرجاء')
  await page.getByLabel('الاسم (اختياري)').fill('ريم')

  const theirs = { type: 'طاعون', date: today() }
  // Sent while the page's form is open and filled in, so the form still builds on the values in
  // `known`.
  const theirChanges = { vaccines: [old, theirs], notes: 'هادئة\nعرجاء', breed: 'نعيمي' }
  await server('PATCH', `${mothers}/${ewe.id}`, theirChanges)
  await button(page, 'حفظ').last().click()
  // The form closes once the save is through. Reading the ewe earlier could return her without the
  // page's changes.
  await expect(page.getByLabel('نوع اللقاح')).toBeHidden()
  const [stored] = await server('GET', mothers)
  // Lists are joined and single fields kept per person. From [old], the colleague made [old,
  // theirs] and the page added one more, dated today by the form, which gives three. Both added
  // the same line to the notes, so it stands there twice. The name comes from the page alone, the
  // breed from the colleague alone.
  expect(stored).toMatchObject({
    vaccines: [old, theirs, { type: 'حمى قلاعية', date: today() }],
    notes: 'هادئة\nعرجاء\nعرجاء',
    name: 'ريم',
    breed: 'نعيمي',
  })
})

test('a note on a customer, a contract, an opportunity, a task or an asset is added to a colleague’s', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const name = `ملاحظة J${Date.now()}`
  // Returns a function instead of acting at once, so that it can stand in the table below and run
  // only when the record exists. It finds the record by name and ignores the id it is given.
  const edit = (at: string) => async () => {
    await page.goto(at)
    await button(page, `تعديل ${name}`).click()
  }
  const customer = { full_name: name, customer_code: name, phone: '1', country: 'الأردن' }
  const contract = { title: name, type: 'supply', start_date: today() }
  const areas: [path: string, record: object, openForm: (id: string) => Promise<unknown>][] = [
    [
      '/customers',
      customer,
      async () => {
        // The form is opened before the twenty others are made, because they share the full name
        // and their edit buttons would match too. Their codes, ending in 10 to 29, all begin with
        // this customer's code, so saving must still find the right one.
        await edit('/customers')()
        // A search for its code also finds these newer ones.
        for (let digits = 10; digits < 30; digits++)
          await server('POST', '/customers', { ...customer, customer_code: `${name}${digits}` })
      },
    ],
    [
      '/contracts',
      contract,
      async () => button(await openContract(page, name), 'تعديل بيانات العقد').click(),
    ],
    ['/sales', { request_type: 'أخرى' }, (id) => page.goto(`/sales?openId=${id}`)],
    ['/general-tasks', { title: name }, edit('/tasks')],
    ['/assets', { name, asset_code: name, asset_type: 'pump' }, edit('/assets')],
  ]
  await signIn(page, 'admin')
  for (const [path, record, openForm] of areas) {
    const { id } = await server('POST', path, { ...record, notes: 'قديمة' })
    await openForm(id)
    // Replaces the whole text, as the form would send it: the old line and a new one. The
    // colleague's line is added to the server's copy only afterwards.
    await page.getByRole('textbox', { name: 'ملاحظات' }).fill('قديمة\nلي')
    await server('PATCH', `${path}/${id}`, { notes: 'قديمة\nلزميل' })
    // The form is the topmost dialog, also where it opens over a record's details. The pattern
    // allows for save buttons that name what they save.
    await button(page.getByRole('dialog').last(), /^حفظ/).click()
    const stored = async () => (await server('GET', `${path}/${id}`)).notes
    // The shared first line appears once, then the colleague's line, then the page's. Simply
    // overwriting would lose the colleague's.
    await expect.poll(stored).toBe('قديمة\nلزميل\nلي')
  }
})

test('an installment is confirmed only for the amount that was shown, and a paid one can’t be changed', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const title = `أقساط J${Date.now()}`
  const contract = await server('POST', '/contracts', {
    title,
    type: 'supply',
    start_date: today(),
    currency: 'SAR',
  })
  const path = `/contracts/${contract.id}/installments`
  const { id } = await server('POST', path, { name: 'الأولى', amount: 500, due_date: today() })
  await signIn(page, 'contracts_officer')
  const detail = await openContract(page, title)
  const first = group(detail, 'الأولى')
  // The page must show 500 before the colleague makes it 600; only then is the confirmation given
  // for an outdated amount.
  await expect(first).toContainText('500')
  await server('PATCH', `${path}/${id}`, { amount: 600 })
  await button(first, 'تأكيد الدفع').click()
  await answerDialog(page, 'كمدفوعة؟', 'تأكيد')
  // The first dialog is the usual question. This second one stops the payment, after which the row
  // shows 600 and is still unpaid.
  await answerDialog(page, /تغيّر مبلغ الدفعة/)
  await expect(first).toContainText('600')
  await expect(first).not.toContainText('مدفوعة')

  await button(detail, 'تعديل الأولى').click()
  await sheet(page, 'تعديل الدفعة').getByLabel('المبلغ (ر.س)').fill('900')

  // Pays the installment while the page's form is open with 900 in it.
  await server('PATCH', `${path}/${id}/pay`, {})
  const sent: string[] = []
  // Collects the page's own PATCH requests only; those of `server` do not pass through the page.
  // The list must stay empty, as the edit has to be stopped before anything is sent.
  page.on('request', (request) => request.method() === 'PATCH' && sent.push(request.url()))
  await button(page, 'حفظ التعديلات').click()
  await answerDialog(page, 'لا يمكن تعديل دفعة مدفوعة')
  expect(sent).toEqual([])
  await button(sheet(page, 'تعديل الدفعة'), 'إلغاء').click()
  await expect(first).toContainText('مدفوعة')
  // 600 is what was due when the colleague paid: neither the 500 shown at first nor the 900 typed
  // into the form.
  await expect(detail.getByLabel('مدفوع: ر.س 600', { exact: true })).toBeVisible()
})

test('a contract and an invoice print with a colleague’s latest changes, and a deleted one does not print', async ({
  page,
  context,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const name = `طباعة J${Date.now()}`
  const contract = await server('POST', '/contracts', {
    title: name,
    type: 'supply',
    start_date: today(),
    value: 1000,
    currency: 'SAR',
  })
  const path = `/contracts/${contract.id}/installments`
  const first = { name: 'الأولى', amount: 400, due_date: addDays(today(), -1) }
  const { id } = await server('POST', path, first)
  await server('POST', path, { name: 'الثانية', amount: 100, due_date: today() })
  const items = [{ description: 'سياج', quantity: 1, unit_price: 100 }]
  const invoice = await server('POST', '/offers', { type: 'invoice', client_name: name, items })
  const printed = await catchPrinting(page)
  await signIn(page, 'contracts_officer')

  const detail = await openContract(page, name)
  const download = () => printed(() => button(detail, 'تنزيل PDF').click())
  // Proves that the page holds the old figures: value 1000, nothing paid.
  await expect(detail.getByLabel('متبقي: ر.س 1,000', { exact: true })).toBeVisible()
  await server('PATCH', `${path}/${id}/pay`, {})
  await server('PATCH', `/contracts/${contract.id}`, { value: 900 })
  // The colleague paid 400 and lowered the value to 900, so 500 remains. The page still showed
  // 1,000, so the print has to fetch the contract first, and the screen then follows.
  expect((await download()).text).toMatch(/المدفوع\s+400 ر.س\s+المتبقي\s+500 ر.س/)
  await expect(detail.getByLabel('متبقي: ر.س 500', { exact: true })).toBeVisible()

  // A payment that waits on this phone counts, although it is missing from the server's answer.
  await page.route('**/pay', (route) => route.abort())
  // With its request aborted, the payment of 100 stays in the queue. The print must subtract it
  // from the server's figures: 500 − 100 = 400.
  await payInstallment(detail, 'الثانية')
  expect((await download()).text).toMatch(/المتبقي\s+400 ر.س/)
  await context.setOffline(true)
  expect((await download()).text).toMatch(/المتبقي\s+400 ر.س/)
  // The routes must end before the connection returns, or the waiting payment would be aborted
  // again.
  await endRoutes(page)
  await context.setOffline(false)
  await expect(group(detail, 'الثانية')).not.toContainText('بانتظار المزامنة')

  await page.goto('/offers?tab=invoice')
  const card = group(page, new RegExp(invoice.offer_number))
  // The card must still say draft, so that the cancelled state in the print can only come from a
  // fresh read.
  await expect(card).toContainText('مسودة')
  await server('PATCH', `/offers/${invoice.id}`, { status: 'cancelled' })
  expect((await printed(() => button(card, 'تنزيل PDF').click())).text).toContain('ملغى')
  await expect(card).toContainText('ملغى')
  await server('DELETE', `/offers/${invoice.id}`)
  // Not wrapped in `printed`, because nothing may be printed here: a message appears instead, and
  // the card leaves the list.
  await button(card, 'تنزيل PDF').click()
  await answerDialog(page, 'لم يعد هذا السجل موجوداً')
  await expect(card).toBeHidden()
})

test('a farm’s open tab can be read again; an archived farm says so, and leaves the list', async ({
  page,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'السلم')
  // Stays unopened, to be archived later while it is still in the list on the page.
  const unopened = await createManagedFarm(request, 'الغاف')
  const project = { name: 'حقل', project_type: 'tomato' }
  const { id: project_id } = await server('POST', `/farms/${id}/projects`, project)
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await tab(page, 'التقارير').click()
  await expect(page.getByText('تقرير الحصاد الشامل')).toBeVisible()
  const record = { farm_id: id, project_id, record_date: today(), costs_amount: 765 }
  await server('POST', '/daily-records', record)
  await button(page, 'تحديث').click()
  await expect(page.getByText(/ر.س765/).first()).toBeVisible()
  // The button shows again once all is read.
  await expect(button(page, 'تحديث')).toBeVisible()

  const gone = 'لم تعد هذه المزرعة موجودة'
  await server('DELETE', `/farms/${id}`)
  await button(page, 'تحديث').click()
  await answerDialog(page, 'السجل غير موجود')
  // A failed refresh must not empty the tab: the report that was already read stays under the
  // message.
  await expect(page.getByText('تقرير الحصاد الشامل')).toBeVisible()
  await button(page, new RegExp(gone)).click()
  await expect(page.getByText(name, { exact: true })).toBeHidden()

  await page.getByPlaceholder('بحث في المزارع...').fill(unopened.name)
  const listed = page.getByText(unopened.name, { exact: true })
  // The farm has to be listed before it is archived, so that the tap comes from an outdated list.
  await listed.waitFor()
  await server('DELETE', `/farms/${unopened.id}`)
  await listed.click()
  await expect(page.getByText(gone)).toBeVisible()
  // No retry is offered, since reading an archived farm again would not bring it back.
  await expect(button(page, 'إعادة المحاولة الآن')).toHaveCount(0)
  await button(page, 'إغلاق').click()
  await expect(listed).toBeHidden()
})

test('«حذف الكل» counts what colleagues have deleted since the bin was opened', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const archive = async () => {
    const { id } = await server('POST', '/general-tasks', { title: `محذوفة ${Date.now()}` })
    await server('DELETE', `/general-tasks/${id}`)
  }
  await archive()
  // The bin may already hold other things, so the test counts from what the server reports instead
  // of assuming a number.
  const { length } = await server('GET', '/trash')
  await signIn(page, 'admin')
  await page.goto('/recycle-bin')
  await expect(button(page, `الكل (${length})`)).toBeVisible()
  await archive()
  await button(page, 'حذف الكل').click()
  // The page has read only `length` entries, so the question must count anew. If the bin held 4,
  // the button says 4 and the dialog 5.
  await expect(page.getByRole('alertdialog')).toContainText(`(${length + 1})`)
  // Declines, so that nothing is deleted for good.
  await confirm(page, 'إلغاء')
})
