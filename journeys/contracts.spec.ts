/*
 * Plays contract journeys in a real browser: signing, editing, installments, assigning a client,
 * opening by link, and refusals. The first test makes its contract on the screens, and the others
 * through createContract, whose `server` function then acts as a colleague changing the same
 * contract behind the page's back. Steps alternate between what the page shows and what the API
 * holds, often with the connection cut in between. Their order matters, because a form or card has
 * to be opened before the colleague's change to hold outdated terms.
 */
import type { APIRequestContext } from '@playwright/test'
import { addDays, today } from '../src/lib/dates'
import { answerDialog, button, endRoutes, group, sheet, typeDate } from './steps/controls'
import { expect, test } from './steps/own-server'
import { catchPrinting } from './steps/printed-page'
import {
  addInstallment,
  enterContract,
  enterCustomer,
  enterLogin,
  findContract,
  openContract,
  payInstallment,
  sendForSigning,
  signContract,
} from './steps/sales-steps'
import { serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { chooseFiles } from './steps/work-steps'

/**
 * Makes a contract through the API as admin. `more` is spread last, so it adds fields or replaces
 * a default, even the title. The answer is returned together with `server`, so a test can go on
 * changing the contract without signing in again.
 */
async function createContract(request: APIRequestContext, more = {}) {
  const server = await serverAs(request, 'admin')
  const contract = { title: `توريد J${Date.now()}`, type: 'supply', start_date: today(), ...more }
  return { ...(await server('POST', '/contracts', contract)), server }
}

test('a new customer signs the contract that was sent to them, and hands in the signed copy', async ({
  page,
  otherPhone,
  request,
}) => {
  // The time stamp runs through account, customer name and contract title, so the later lookups by
  // text find this run's entries and no older ones.
  const account = `customer${Date.now()}`
  const [name, title] = [`بدر ${account}`, `إدارة ${account}`]
  await signIn(page, 'farm_manager')
  await enterCustomer(page, name)
  await enterLogin(page, account)
  await button(page, 'إضافة العميل / المستثمر').click()
  await expect(sheet(page, 'إضافة عميل / مستثمر جديد')).toBeHidden()

  const form = await enterContract(page, name, title)
  // An end date of today is refused with a message, and the form has to stay open, since the next
  // steps correct the date in that same form and submit it again.
  await typeDate(form, 'تاريخ الانتهاء', today())
  await button(form, 'إنشاء العقد').click()
  await expect(form.getByText('تاريخ الانتهاء يجب أن يكون بعد تاريخ البداية')).toBeVisible()
  await typeDate(form, 'تاريخ الانتهاء', addDays(today(), 40))
  await button(form, 'إنشاء العقد').click()
  await sendForSigning(group(page, title))

  // The customer uses the login that was entered with the customer record, on a second page, while
  // the manager's page stays signed in for the end of the test.
  const customer = await otherPhone(account)
  await customer.goto('/contracts')
  const card = group(customer, title)
  await expect(card).toContainText(name)
  await expect(customer.getByLabel('عدد العقود: 1', { exact: true })).toBeVisible()
  // A customer may read and sign but not manage, so no button whose name starts with add, draft or
  // options may exist for them.
  await expect(customer.getByRole('button', { name: /^(إضافة|مسودة|خيارات)/ })).toHaveCount(0)

  // Signing is refused without a connection, not put in the queue. After the connection returns,
  // the card must therefore show nothing waiting, and the customer has to sign again.
  await customer.context().setOffline(true)
  await signContract(card)
  await answerDialog(customer, 'لا يوجد اتصال بالإنترنت')
  await customer.context().setOffline(false)
  await expect(card).not.toContainText('بانتظار المزامنة')
  await signContract(card)
  await answerDialog(customer, 'تم توقيع العقد بنجاح.')
  // The remaining time follows from the end date entered above: today plus 40 days gives 40 days
  // left.
  await expect(card).toContainText('40 يوم متبقي')
  await expect(card).toContainText('وُقِّع')

  // The same few bytes are uploaded here and compared at the end, which shows that the stored file
  // comes back unaltered.
  const buffer = Buffer.from('%PDF-1.4\n%%EOF\n')
  const copy = { name: 'نسختي الموقعة.pdf', mimeType: 'application/pdf', buffer }
  await card.getByText(title).click()
  await chooseFiles(button(customer, 'رفع النسخة الموقعة (PDF / Word)'), [copy])
  await answerDialog(customer, 'تم رفع النسخة الموقعة وإرسالها للإدارة')
  await expect(customer.getByText(copy.name)).toHaveCount(1)

  const managers = await openContract(page, title)
  await expect(managers.getByText(/^نسخة موقعة •/)).toBeVisible()
  // The wait is set up before the click, because a request sent at once would be missed by a later
  // listener. Listening on the context also catches a request made from a new tab.
  const opened = page.context().waitForEvent('request', (asked) => asked.url().includes('/files/'))
  await button(managers, `فتح ${copy.name}`).click()
  expect(await (await request.get((await opened).url())).body()).toEqual(buffer)
})

test('a client signs no terms that they have not read, and no signed terms change unnoticed', async ({
  page,
  otherPhone,
  request,
}) => {
  // The contract is tied to the customer record that the investor's own login reports, so that it
  // appears among the contracts of the investor who signs in below.
  const { customer } = await (await serverAs(request, 'investor'))('GET', '/investor/farms')
  const terms = { client_id: customer.id, value: 1000.5, currency: 'SAR', end_date: '2099-01-01' }
  const { id, title, server } = await createContract(request, terms)
  await server('PATCH', `/contracts/${id}`, { status: 'pending_signature' })
  await signIn(page, 'investor')
  const card = await findContract(page, title)
  await expect(card).toContainText('ر.س 1,000.5')

  // The card on screen still shows 1,000.5 when the server's value becomes 1,200. Signing must
  // then fail with a notice and bring the new value onto the card. Only the second attempt, made
  // with 1,200 in view, may succeed.
  await server('PATCH', `/contracts/${id}`, { value: 1200 })
  await signContract(card)
  await answerDialog(page, 'تغيّرت بنود العقد')
  await expect(card).toContainText('ر.س 1,200')

  const manager = await otherPhone('contracts_officer')
  await openContract(manager, title)
  await button(manager, 'تعديل بيانات العقد').click()
  const form = sheet(manager, 'تعديل بيانات العقد')
  // The officer's form is filled with 1500 before the client signs and saved after it. The save is
  // refused, what was typed stays in the form, and the signed value remains 1200.
  await form.getByLabel('قيمة العقد (ر.س)').fill('1500')
  await signContract(card)
  await answerDialog(page, 'تم توقيع العقد بنجاح.')
  await button(form, 'حفظ التعديلات').click()
  await answerDialog(manager, 'وُقّع العقد منذ عُرض عليك')
  await expect(form.getByLabel('قيمة العقد (ر.س)')).toHaveValue('1500')
  expect(await server('GET', `/contracts/${id}`)).toMatchObject({ status: 'active', value: 1200 })
})

// Two edits meet a contract that becomes active meanwhile: one waits in the queue with a new
// value, and the other is still an open form with new notes.
test('neither a waiting edit nor an open form changes unnoticed what was signed meanwhile', async ({
  page,
  context,
  request,
}) => {
  const { id, title, server } = await createContract(request, { value: 900 })
  const stored = () => server('GET', `/contracts/${id}`)
  await server('PATCH', `/contracts/${id}`, { status: 'pending_signature' })
  await signIn(page, 'contracts_officer')
  const detail = await openContract(page, title)
  await button(detail, 'تعديل بيانات العقد').click()
  await context.setOffline(true)
  await page.getByLabel('قيمة العقد ($)').fill('1500')
  await button(page, 'حفظ التعديلات').click()
  // 1,500 is only the phone's view of its waiting edit. The server still holds 900, as the check
  // of `stored` further down confirms.
  await expect(detail).toContainText('$ 1,500')
  // This second form is opened while the phone still takes the contract for unsigned. Only the
  // notes are changed in it, so saving it must not carry the waiting 1500 along.
  await button(detail, 'تعديل بيانات العقد').click()
  await page.getByRole('textbox', { name: 'ملاحظات' }).fill('يُسلَّم مبكراً')

  await server('PATCH', `/contracts/${id}`, { status: 'active' })
  // The listener has to exist before the connection returns, or the answer could arrive unseen.
  // The pattern ends after `contracts`, so it matches the read of the list and not that of a
  // single contract.
  const reload = page.waitForResponse(/\/api\/contracts$/)
  await context.setOffline(false)
  await reload
  await button(page, 'حفظ التعديلات').click()
  await answerDialog(page, 'وُقّع العقد منذ عُرض عليك')
  expect(await stored()).toMatchObject({ status: 'active', value: 900, notes: null })
  // The first press only warned and stored nothing. Pressing again, now that the signing is known,
  // saves the notes and leaves the value at 900.
  await button(page, 'حفظ التعديلات').click()
  await expect(detail).toContainText('يُسلَّم مبكراً')
  expect(await stored()).toMatchObject({ value: 900, notes: 'يُسلَّم مبكراً' })

  await button(detail, 'إغلاق').click()
  // The queued value was refused by the server. It is not dropped silently: the list of unsaved
  // changes gives the reason and the 1500 that was entered.
  await button(page, /فشل مزامنة 1/).click()
  const refused = sheet(page, 'تغييرات لم تُحفظ')
  await expect(refused).toContainText('وُقّع العقد منذ عُرض عليك')
  await expect(refused).toContainText('1500')
})

test('installments are added, paid offline and corrected; screen and paper agree', async ({
  page,
  request,
}) => {
  const { id, title, server } = await createContract(request, { currency: 'SAR' })
  const printed = await catchPrinting(page)
  await signIn(page, 'contracts_officer')
  // With the installments failing to load and none known on the phone yet, printing must be
  // disabled, since the paper would lack them.
  await page.route('**/installments', (route) => route.fulfill({ status: 500 }))
  const detail = await openContract(page, title)
  const failure = detail.getByRole('button', { name: /^فشل تحميل الدفعات/ })
  await expect(failure).toBeVisible()
  await expect(button(detail, 'تنزيل PDF')).toBeDisabled()
  // The routes are removed before the tap, otherwise the retry would receive the same 500.
  await endRoutes(page)
  await failure.click()
  await expect(detail.getByText('لا توجد دفعات مضافة')).toBeVisible()
  // The amounts are typed in three ways: Arabic digits with their own thousands mark, plain
  // digits, and digits with a comma. Of the due dates, only yesterday's counts as late; one due
  // today is still pending.
  for (const [name, amount, days] of [
    ['الأولى', '٥٠٬٠٠٠', -1],
    ['الثانية', '30000', 0],
    ['الثالثة', '20,000', 30],
  ] as const) {
    await addInstallment(detail, name, amount, addDays(today(), days))
    await expect(group(detail, name)).toContainText(days < 0 ? 'متأخرة' : 'معلقة')
  }

  // Offline, a payment and a correction wait in the queue, while a deletion is refused. The second
  // installment must therefore still be there when the server is asked.
  await page.context().setOffline(true)
  await payInstallment(detail, 'الأولى')
  await expect(group(detail, 'الأولى')).toContainText(/مدفوعة.*بانتظار المزامنة/)
  await button(detail, 'حذف الثانية').click()
  await answerDialog(page, 'حذف هذه الدفعة؟', 'تأكيد')
  await answerDialog(page, 'لا يوجد اتصال بالإنترنت')
  await button(detail, 'تعديل الثالثة').click()
  await sheet(page, 'تعديل الدفعة').getByLabel('المبلغ (ر.س)').fill('25000.5')
  await button(page, 'حفظ التعديلات').click()
  await expect(group(detail, 'الثالثة')).toContainText('25,000.5')

  await page.context().setOffline(false)
  // The server is read only after no waiting mark is left, because until then the queued payment
  // and correction may not have been sent.
  await expect(detail.getByText('بانتظار المزامنة')).toHaveCount(0)
  expect(await server('GET', `/contracts/${id}/installments`)).toMatchObject([
    { status: 'paid' },
    { status: 'pending' },
    { status: 'pending' },
  ])
  // Paid is the first installment, 50,000. Remaining is 30,000 plus the corrected 25,000.5, which
  // makes 55,000.5.
  await expect(detail.getByLabel('مدفوع: ر.س 50,000', { exact: true })).toBeVisible()
  await expect(detail.getByLabel('متبقي: ر.س 55,000.5', { exact: true })).toBeVisible()
  const expectPrinted = async () => {
    const { text } = await printed(() => button(detail, 'تنزيل PDF').click())
    expect(text).toMatch(/المدفوع\s+50,000 ر.س\s+المتبقي\s+55,000.5 ر.س/)
  }
  await expectPrinted()
  // If the server fails, the phone's copy is printed.
  await page.route('**/api/**', (route) => route.fulfill({ status: 500 }))
  await openContract(page, title)
  // The same failure disabled printing at the start of the test. Now the installments have been
  // read once, so the totals on paper must equal those printed before.
  await expect(failure).toBeVisible()
  await expectPrinted()
})

test('a contract is given a client offline, and an edit leaves what a colleague changed', async ({
  page,
  request,
}) => {
  const { id, title, server } = await createContract(request, { value: 900, notes: 'قديمة' })
  await signIn(page, 'contracts_officer')
  const card = await findContract(page, title)
  await button(card, `خيارات ${title}`).click()
  await button(page, 'إسناد لعميل / مستثمر').click()
  await page.getByPlaceholder('بحث بالاسم...').fill('سالم باعشن')
  // The connection is cut after the search but before the choice, so the assignment itself has to
  // wait in the queue.
  await page.context().setOffline(true)
  await page.getByRole('radio', { name: 'سالم باعشن' }).click()
  await answerDialog(page, 'تم إسناد العقد إلى سالم باعشن')
  await expect(card).toContainText(/بانتظار المزامنة.*سالم باعشن/)
  await page.context().setOffline(false)
  await expect(card).not.toContainText('بانتظار المزامنة')

  await card.getByText(title).click()
  await button(page, 'تعديل بيانات العقد').click()
  // The colleague's new value arrives while the form is open. Only the notes were changed in the
  // form, so saving must leave 1200 in place and not write back the 900 it was opened with.
  await server('PATCH', `/contracts/${id}`, { value: 1200 })
  // Emptied notes are stored as null, not as an empty text.
  await page.getByRole('textbox', { name: 'ملاحظات' }).fill('')
  await button(page, 'حفظ التعديلات').click()
  await expect(button(page, 'حفظ التعديلات')).toBeHidden()
  await expect(page.getByLabel('القيمة: $ 1,200')).toBeVisible()
  expect(await server('GET', `/contracts/${id}`)).toMatchObject({
    notes: null,
    client_name: 'سالم باعشن',
  })
})

test('the contract that a link names comes first, after one read, and refusals are reported', async ({
  page,
  request,
}) => {
  const { id, title, server } = await createContract(request)
  // A second contract is made after the first, so the named one cannot come first merely by being
  // the newest.
  await createContract(request, { title: 'عقد أحدث' })
  await signIn(page, 'farm_manager')
  // Listening starts after the sign-in, so only the requests of the linked screen are collected.
  // The path leaves out the query, and the single entry expected below also rules out a separate
  // read of the named contract.
  const asked: string[] = []
  page.on('request', (read) => {
    const { pathname } = new URL(read.url())
    if (pathname.startsWith('/api/contracts')) asked.push(pathname)
  })
  await page.goto(`/contracts?openId=${id}`)
  await expect(page.getByRole('group').first()).toContainText(title)
  expect(asked).toEqual(['/api/contracts'])

  // The page still offers to send a contract that has been cancelled meanwhile. The refusal must
  // name the present status, and the card must take it over.
  await server('PATCH', `/contracts/${id}`, { status: 'cancelled' })
  await button(group(page, title), 'إرسال للتوقيع').click()
  await answerDialog(page, 'وهو الآن «ملغى»')
  await expect(group(page, title)).toContainText('ملغى')

  // The contract is gone from the server but still on the screen, so archiving it is confirmed
  // first and then answered with the message that the record does not exist.
  await server('DELETE', `/contracts/${id}`)
  await button(page, `خيارات ${title}`).click()
  await button(page, 'أرشفة العقد').click()
  await answerDialog(page, 'هل أنت متأكد؟', 'تأكيد')
  await answerDialog(page, 'السجل غير موجود')
})
