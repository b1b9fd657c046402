/*
 * Takes offers and invoices through their life: filling the form, previewing, printing, sharing,
 * paying, saving as a template and waiting for a connection. Most tests store a document through
 * the server, act on its card in the list, and compare the screen, the printed page and the stored
 * row. Company settings feed the printed documents, so they are tested here too, including changes
 * made by two people at once. Tests that change the stored settings put the earlier ones back at
 * the end, because other documents print from them.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { answerDialog, button, confirm, loseAnswer, openFromMore, sheet } from './steps/controls'
import { expect, test } from './steps/own-server'
import { catchPrinting } from './steps/printed-page'
import { serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { chooseFiles, photo } from './steps/work-steps'

type Stored = { id: string; offer_number: string; client_name: string; status: string }

/**
 * Finds the visible cards of invoices or offers that contain the text, usually a client's name or
 * a document number. Cards that are in the page but not shown are left out.
 */
const card = (page: Page, text: string) =>
  page.getByRole('group', { name: /^(فاتورة|عرض سعر) / }).filter({ hasText: text, visible: true })
/**
 * The time makes the name differ from run to run, so a search by client finds the documents of
 * this test alone.
 */
const named = (word: string) => `${word} ${Date.now()}`

const fence = { description: 'سياج', unit: 'وحدة', quantity: 4, unit_price: 25, total: 100 }

/**
 * Stores a document as the given account and returns its row, together with the means to change it
 * later. The fields in `more` replace the defaults, which are one item of 4 × 25 = 100 and a total
 * of 115. `listed` reads the whole list and keeps the rows of one client, so that a test can count
 * duplicates.
 */
async function createDocument(request: APIRequestContext, more: object, account = 'admin') {
  const server = await serverAs(request, account)
  const body = { client_name: named('عميل'), items: [fence], subtotal: 100, total: 115, ...more }
  const listed = async (client: string): Promise<Stored[]> =>
    (await server('GET', '/offers')).data.filter((row: Stored) => row.client_name === client)
  return { ...((await server('POST', '/offers', body)) as Stored), server, listed }
}

test('an invoice shows the same total everywhere, and is paid once although the answer is lost', async ({
  page,
  request,
}) => {
  const printed = await catchPrinting(page)
  const client = named('سالم')
  await signIn(page, 'sales_agent')
  await page.goto('/offers?tab=invoice')
  await button(page, 'إضافة').click()
  const form = sheet(page, 'فاتورة جديدة')
  await button(form, 'حفظ').click()
  await answerDialog(page, 'اسم العميل / الجهة مطلوب للفاتورة')
  await form.getByLabel('اسم العميل / الجهة').fill(client)
  await button(form, 'حذف بند 1').click()
  await button(form, 'حفظ').click()
  await answerDialog(page, 'أضف بنداً واحداً على الأقل')

  await button(form, 'إضافة بند').click()
  // A discount above 100 percent would make the total negative, so the form has to refuse it.
  await form.getByLabel('خصم %', { exact: true }).fill('500')
  await button(form, 'حفظ').click()
  await answerDialog(page, 'لا تزيد على 100')
  // The price is typed in Arabic digits with an Arabic decimal sign and must be read as 12.5. Then
  // 2.5 × 12.5 = 31.25, the discount of 10 % is 3.13, the tax of 15 % on the rest is 4.22, and the
  // total is 32.34. The form, preview, card, details and printed page must all agree on it.
  const typed = {
    الوصف: 'سماد',
    الكمية: '2.5',
    'سعر الوحدة': '١٢٫٥',
    'خصم %': '10',
    'ضريبة %': '15',
  }
  for (const [label, text] of Object.entries(typed))
    await form.getByLabel(label, { exact: true }).fill(text)
  await expect(form.getByLabel('الإجمالي النهائي: 32.34 $')).toBeVisible()
  await button(form, 'معاينة').click()
  const preview = sheet(page, 'معاينة المستند')
  await expect(preview.frameLocator('iframe').getByText('32.34 $')).toBeVisible()
  await button(preview, 'إغلاق').click()
  await expect(preview).toBeHidden()
  await button(form, 'حفظ').click()

  const invoice = card(page, client)
  await expect(invoice).toContainText('32.34 $')
  await button(invoice, 'التفاصيل').click()
  const details = sheet(page, 'تفاصيل الفاتورة')
  await expect(details.getByLabel('الإجمالي: 32.34 $')).toBeVisible()
  const { text } = await printed(() => button(details, 'تنزيل PDF').click())
  expect(text).toMatch(/31\.25 \$[^]*- 3\.13 \$[^]*4\.22 \$\s+الإجمالي النهائي\s+32\.34 \$/)
  await button(details, 'إغلاق').click()

  // The route acts on one request only, so a repeated one reaches the server undisturbed.
  await page.route('**/api/offers/*', loseAnswer, { times: 1 })
  const repeated = page.waitForResponse((answer) => answer.request().method() === 'PATCH')
  await button(invoice, 'تحديد كمدفوع مباشرة').click()
  await confirm(page, 'تأكيد')
  await answerDialog(page, 'تم تسجيل مبلغ 32.34 $ في المبيعات')
  await expect(invoice).toContainText('✓ في المبيعات')
  // A repeated payment must be accepted and not refused because the invoice is already paid.
  // Nothing may be left waiting or marked as failed either.
  expect((await repeated).ok()).toBe(true)
  await expect(page.getByText(/بانتظار المزامنة|فشل مزامنة/)).toHaveCount(0)
  const { data } = await (await serverAs(request, 'admin'))('GET', '/offers')
  expect(data.filter((row: Stored) => row.client_name === client)).toMatchObject([
    { status: 'paid', paid_at: expect.any(String), items: [{ quantity: 2.5, total: 31.25 }] },
  ])
})

test('an invoice that is shared as a text has a colleague’s latest changes', async ({
  page,
  request,
}) => {
  const { id, offer_number, server } = await createDocument(request, { type: 'invoice' })
  await signIn(page, 'sales_agent')
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/offers?tab=invoice')
  const invoice = card(page, offer_number)
  // Waits for the draft to be on the screen before the server's copy changes, so the page really
  // holds an outdated version when it shares.
  await expect(invoice).toContainText('مسودة')
  await server('PATCH', `/offers/${id}`, { status: 'cancelled' })
  await button(invoice, 'مشاركة').click()
  await answerDialog(page, 'تم نسخ النص')
  const text = await page.evaluate(() => navigator.clipboard.readText())
  // The new status in the copied text shows that sharing reads the invoice again and does not use
  // the card's data.
  expect(text).toContain('الإجمالي: 115 $\nالحالة: ملغى')
  await expect(invoice).toContainText('ملغى')
})

test('a long offer prints in Cairo on several A4 pages, and a name as it was typed', async ({
  page,
  request,
}, testInfo) => {
  const { data } = await (await serverAs(request, 'admin'))('GET', '/offers')
  // Borrows the items of a stored offer that has 60 of them, enough to need more than one page.
  const { items } = data.find((offer: { items: unknown[] }) => offer.items.length === 60)
  // The name looks like markup. If it were put into the page unescaped, the tag would vanish from
  // the printed text.
  const offer = await createDocument(request, { type: 'offer', client_name: '<b>&', items })
  const printed = await catchPrinting(page)
  await signIn(page, 'sales_agent')
  await page.goto('/offers')
  const paper = await printed(() => button(card(page, offer.offer_number), 'تنزيل PDF').click())
  await testInfo.attach('offer.pdf', { body: paper.pdf, contentType: 'application/pdf' })
  expect(paper.text).toMatch(/مقدَّم إلى\s+<b>&/)
  expect(paper.fonts).toEqual(expect.arrayContaining(['Cairo-Regular', 'Cairo-Bold']))
  expect(paper.pages.length).toBeGreaterThan(1)
  // A set of one value means that all pages have the same size.
  expect(new Set(paper.pages)).toEqual(new Set(['A4']))
})

test('a printed invoice keeps the order of typed numbers, and has the logo and the latest bank details', async ({
  page,
  baseURL,
  request,
}) => {
  // Groups of digits parted by spaces or dashes can change places inside right-to-left text. Each
  // number is therefore put where the document prints it, and must come out in the order it was
  // typed.
  const [phone, account, mobile, iban] = [
    '٠١١ ٥٥٥ ٠١٠٠',
    '١٢٣٤ ٥٦٧٨ ٩٠١٢',
    '٠٥٥-١٢٣-٤٥٦٧',
    'SA٠٣ ٨٠٠٠ ٠٠٠٠ ٦٠٨٠',
  ]
  const client_name = named('نوف')
  const invoice = {
    type: 'invoice',
    client_name,
    notes: `يُحوَّل إلى ${account}\nأو يُتصل على ${mobile}`,
  }
  const { offer_number } = await createDocument(request, {
    ...invoice,
    items: [{ ...fence, description: `عربون للحساب ${iban}` }],
  })
  let settings = {
    logo_url: `${baseURL}/files/demo/logo.png`,
    phone,
    vat_number: account,
    inv_show_bank_details: true,
    inv_bank_details: 'البنك القديم',
  }
  // The handler reads the variable at each request, so giving it a new value below changes the
  // next answer.
  await page.route('**/api/company-settings', (route) => route.fulfill({ json: settings }))
  const printed = await catchPrinting(page)
  await signIn(page, 'sales_agent')
  await page.goto('/offers?tab=invoice')
  const print = () => printed(() => button(card(page, offer_number), 'تنزيل PDF').click())
  const first = await print()
  expect(first.text).toContain('البنك القديم')

  settings = { ...settings, inv_bank_details: `رقم الحساب: ${account}\nالآيبان: ${iban}` }
  // From here on the logo can't be fetched. The second print must still contain the same embedded
  // image as the first, while the bank details must be the new ones.
  await page.route('**/logo.png', (route) => route.abort())
  const { html, drawn, pages } = await print()
  // Splitting at a number gives one part more than its occurrences. The account number is expected
  // 3 times: as the VAT number, in the notes and in the bank details. The IBAN stands in the item
  // and the bank details, and the mobile number in the notes alone.
  const timesDrawn = [account, iban, phone, mobile].map((number) => drawn.split(number).length - 1)
  expect(timesDrawn).toEqual([3, 2, 2, 1])
  expect(pages).toEqual(['A4'])
  const logo = /<img[^>]* src="data:[^>]*>/
  // Comparing to true keeps a failure from printing both images in full.
  expect(logo.exec(html)![0] === logo.exec(first.html)![0]).toBe(true)

  await button(page, 'إضافة').click()
  const form = sheet(page, 'فاتورة جديدة')
  await form.getByLabel('شروط الدفع / ملاحظات').fill(invoice.notes)
  await expect(form.getByText('يُطبع هكذا:')).toContainText('يُحوَّل إلى')
  await button(form, 'معاينة').click()
  const preview = sheet(page, 'معاينة المستند').frameLocator('iframe')
  // The logo's address is still blocked, so the preview too has to use the embedded image.
  await expect(preview.getByAltText('logo')).toHaveAttribute('src', /^data:/)
})

test('a template fills the form once without a connection, and the offer gets its number later', async ({
  page,
  context,
  request,
}) => {
  const source = { type: 'offer', discount_percent: 10, vat_percent: 5, notes: 'يشمل التركيب' }
  const { offer_number, listed } = await createDocument(request, source)
  const client = named('هدى')
  await signIn(page, 'admin')
  await page.goto('/offers')
  await button(card(page, offer_number), 'حفظ كقالب').click()
  await confirm(page, 'تأكيد')
  await answerDialog(page, 'تم حفظ القالب بنجاح')
  // Leaves the list on the invoices, so the template has to open the form for an offer by itself.
  await page.getByRole('tab', { name: 'الفواتير', exact: true }).click()
  await openFromMore(page, 'قوالب العروض')
  const template = card(page, `— ${offer_number}`)
  await expect(template).toContainText('استُخدم 0 مرة')

  await context.setOffline(true)
  await button(template, 'استخدام').click()
  const form = sheet(page, 'عرض سعر جديد')
  await expect(form.getByLabel('الملاحظات')).toHaveValue('يشمل التركيب')
  // The item comes to 100, and 5 % tax makes it 105. The source's discount of 10 % is not part of
  // this total.
  await expect(form.getByLabel('الإجمالي النهائي: 105 $')).toBeVisible()
  await form.getByLabel('اسم العميل / الجهة').fill(client)
  await button(form, 'حفظ').click()
  await expect(card(page, client)).toContainText('بانتظار المزامنة')
  // Actions such as printing, sharing and archiving are absent as long as the offer waits and has
  // no number.
  await expect(button(card(page, client), /PDF|مشاركة|أرشفة|قالب|إرسال/)).toHaveCount(0)

  await openFromMore(page, 'قوالب العروض')
  // The use is counted while the phone is still offline.
  await expect(template).toContainText('استُخدم 1 مرة')
  await button(page, 'رجوع').click()
  await expect(page).toHaveURL('/more')
  await openFromMore(page, 'العروض والفواتير')
  await button(page, 'إضافة').click()
  // An empty description shows that the template was used up by the first form and does not fill
  // the next one.
  await expect(form.getByLabel('الوصف')).toHaveValue('')
  await button(form, 'إغلاق').click()

  await button(card(page, client), 'التفاصيل').click()
  const details = sheet(page, 'تفاصيل عرض السعر')
  await expect(details).toContainText('بانتظار المزامنة')

  await context.setOffline(false)
  // The details were opened before the connection came back. The same sheet must follow the offer
  // when it gets its number, without being opened again.
  await expect(details).toContainText(/# OFR-\d+/)
  await expect(button(details, 'مشاركة')).toBeVisible()
  await button(details, 'إغلاق').click()
  await expect(card(page, client)).toContainText(/# OFR-\d+/)
  expect(await listed(client)).toHaveLength(1)
})

test('two administrators change bank details and logo at once, for their company alone', async ({
  page,
  otherPhone,
  request,
}) => {
  const { offer_number, server } = await createDocument(request, { type: 'invoice' })
  // The subscriber belongs to another company, whose invoice must show nothing of the changes made
  // below.
  const theirs = await createDocument(request, { type: 'invoice' }, 'subscriber')
  const before = await server('GET', '/company-settings')
  const bank = 'رقم الحساب: 9876 5432 1098'
  const printInvoice = async (account: string, number: string) => {
    const phone = await otherPhone()
    const printed = await catchPrinting(phone)
    await signIn(phone, account)
    await phone.goto('/offers?tab=invoice')
    return { phone, ...(await printed(() => button(card(phone, number), 'تنزيل PDF').click())) }
  }
  try {
    await signIn(page, 'admin')
    await page.goto('/document-customization')
    // The bank details are typed but not saved until the colleague has opened the settings and
    // changed the logo. Both changes have to survive, so neither save may write back an outdated
    // copy of the other's field.
    await page.getByLabel('نص البيانات البنكية').fill(bank)

    const colleague = await otherPhone('super_admin')
    await colleague.goto('/company-settings')
    await colleague.getByLabel('الهاتف / واتساب').fill('+966 11 222 3333')
    // Holds the upload until the save button is seen to be disabled, so the form can't be saved
    // while the logo is on its way.
    await colleague.route('**/company-settings/logo', async (route) => {
      await expect(button(colleague, 'حفظ الإعدادات')).toBeDisabled()
      await route.fallback()
    })
    await chooseFiles(button(colleague, 'تغيير الشعار'), [photo])
    await button(page, 'حفظ الإعدادات').click()
    await answerDialog(page, 'تم حفظ إعدادات تخصيص المستندات ✓')

    // Opening the other screen reads the settings again, and must not replace the unsaved ones.
    await button(colleague, 'تخصيص الفواتير وعروض الأسعار').click()
    await expect(colleague.getByLabel('نص البيانات البنكية')).toHaveValue(bank)
    await button(colleague, 'رجوع').click()
    await expect(colleague.getByLabel('الهاتف / واتساب')).toHaveValue('+966 11 222 3333')
    await button(colleague, 'حفظ الإعدادات').click()
    await answerDialog(colleague, 'تم حفظ إعدادات الشركة بنجاح ✓')
    await expect(button(colleague, 'حفظ الإعدادات')).toBeDisabled()

    const agent = await printInvoice('sales_agent', offer_number)
    expect(agent.text).toContain(bank)
    // The picture is embedded in the printed page, so its bytes can be looked for as base64.
    expect(agent.html).toContain(photo.buffer.toString('base64'))
    await agent.phone.goto('/document-customization')
    await expect(agent.phone.getByText('غير مصرح')).toBeVisible()

    const subscriber = await printInvoice('subscriber', theirs.offer_number)
    expect(subscriber.html).not.toMatch(/<img|رقم الحساب/)
  } finally {
    // Runs after a failure too, so the changed bank details don't reach later tests.
    await server('PUT', '/company-settings', before)
  }
})

test('if the settings can’t be read, there is neither a form nor a document', async ({ page }) => {
  // The refusal is answered by the route, so the stored settings stay as they are. Without them a
  // document would lack the company's details, and an empty form could overwrite them when saved.
  await page.route('**/api/company-settings', (route) =>
    route.fulfill({ status: 400, json: { error: 'مرفوض' } }),
  )
  await signIn(page, 'admin')
  await page.goto('/offers')
  await button(page, 'تنزيل PDF').first().click()
  await answerDialog(page, 'تعذّر تحميل إعدادات الشركة')
  await button(page, 'تخصيص المستندات').click()
  await expect(button(page, 'إعادة المحاولة الآن')).toBeVisible()
  await expect(button(page, 'حفظ الإعدادات')).toHaveCount(0)
})

test('the list is read once, and once more after a change, and refusals are reported', async ({
  page,
  request,
}) => {
  const client_name = named('فيصل')
  const sent = await createDocument(request, { type: 'invoice', client_name })
  const gone = await createDocument(request, { type: 'invoice', client_name })
  const paid = await createDocument(request, { type: 'invoice', client_name })
  await paid.server('PATCH', `/offers/${paid.id}`, { status: 'paid' })
  await signIn(page, 'contracts_officer')
  const asked: string[] = []
  await page.route(/api\/(offers|company-settings)/, (route) => {
    asked.push(`${route.request().method()} ${route.request().url().split('/')[4]}`)
    return route.fallback()
  })
  await page.goto('/offers?tab=invoice&filter=pending')
  await page.getByPlaceholder('بحث...').fill(client_name)
  // Each invoice comes to 115. Two are unpaid, which makes 230, and all three make 345.
  await expect(page.getByLabel('$: 230')).toBeVisible()
  await button(page, 'الكل').click()
  await expect(page.getByLabel('$: 345')).toBeVisible()
  // Taking the entries out also empties the log for the next step. They are sorted because the two
  // reads may start in either order.
  expect(asked.splice(0).sort()).toEqual(['GET company-settings', 'GET offers'])

  // The pattern has no id at the end, so the answer to the change itself doesn't match and the
  // wait lasts until the list is read again.
  const reloaded = page.waitForResponse('**/api/offers')
  await button(card(page, sent.offer_number), 'إرسال').click()
  await reloaded
  await expect(card(page, sent.offer_number)).toContainText('مرسل')
  expect(asked).toEqual(['PATCH offers', 'GET offers'])

  // The server's copy is paid while the card still shows it as sent. The attempt to cancel must be
  // refused with the current status, and the card must catch up.
  await sent.server('PATCH', `/offers/${sent.id}`, { status: 'paid' })
  await button(card(page, sent.offer_number), 'إلغاء').click()
  await answerDialog(page, 'وهو الآن «مدفوع»')
  await expect(card(page, sent.offer_number)).toContainText('✓ في المبيعات')

  // Here the invoice is gone altogether, so archiving it reports that the record doesn't exist.
  await gone.server('DELETE', `/offers/${gone.id}`)
  await button(card(page, gone.offer_number), 'أرشفة').click()
  await confirm(page, 'تأكيد')
  await answerDialog(page, 'السجل غير موجود')
})

test('a waiting invoice that the server refuses comes back into its form', async ({
  page,
  context,
}) => {
  const client = named('منى')
  await signIn(page, 'sales_agent')
  await page.goto('/offers?tab=invoice')
  await button(page, 'إضافة').click()
  const form = sheet(page, 'فاتورة جديدة')
  await form.getByLabel('اسم العميل / الجهة').fill(client)
  await form.getByLabel('سعر الوحدة').fill('10.25')
  await form.getByLabel('خصم %').fill('10')
  let refusals = 1
  await page.route('**/api/offers', (route) =>
    route.request().method() === 'POST' && refusals-- > 0
      ? route.fulfill({ status: 400, json: { error: 'مرفوض' } })
      : route.fallback(),
  )
  await context.setOffline(true)
  await button(form, 'حفظ').click()
  await button(card(page, client), 'التفاصيل').click()
  const details = sheet(page, 'تفاصيل الفاتورة')
  // With one unit and 15 % tax, rounding at each step gives 10.25 − 1.03 = 9.22, then 9.22 + 1.38
  // = 10.60. Rounding only at the end would give 10.61. The waiting invoice and the reopened form
  // must show the same amount.
  await expect(details.getByLabel('الإجمالي: 10.6 $')).toBeVisible()
  await expect(button(details, 'تنزيل PDF')).toHaveCount(0)
  await button(details, 'إغلاق').click()
  await context.setOffline(false)

  await page
    .getByText(/فشل مزامنة/)
    .filter({ visible: true })
    .first()
    .click()
  // Brings the refused invoice back with what was typed. Saving it again must give it a number and
  // clear the failure message.
  await button(page, 'تعديل وإعادة الإرسال').click()
  await expect(form.getByLabel('الإجمالي النهائي: 10.6 $')).toBeVisible()
  await button(form, 'حفظ').click()
  await expect(card(page, client)).toContainText(/# INV-\d+/)
  await expect(page.getByText(/فشل مزامنة/)).toHaveCount(0)
})

test('an untouched settings form shows a colleague’s changes, and it can be saved offline', async ({
  page,
  context,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const before = await server('GET', '/company-settings')
  const visit = () => openFromMore(page, 'إعدادات الشركة والفواتير')
  try {
    await signIn(page, 'farm_manager')
    await visit()
    await expect(page.getByLabel('العنوان')).toHaveValue(before.address)
    await server('PUT', '/company-settings', { address: 'بريدة' })
    // Nothing has been typed yet, so opening the screen again may replace its values with the
    // colleague's. Unsaved input would have to be kept.
    await visit()
    await expect(page.getByLabel('العنوان')).toHaveValue('بريدة')

    await context.setOffline(true)
    // The spaces around the name are there on purpose: both the form and the request must have it
    // trimmed.
    await page.getByLabel('الاسم بالإنجليزية').fill(' Farms ')
    await button(page, 'حذف الشعار').click()
    await button(page, 'حفظ الإعدادات').click()
    await answerDialog(page, 'تم حفظ إعدادات الشركة')
    await expect(page.getByLabel('الاسم بالإنجليزية')).toHaveValue('Farms')
    await expect(page.getByText('لا يوجد شعار')).toBeVisible()
    // The wait starts before the connection returns, because the stored change may be sent at
    // once.
    const sent = page.waitForResponse((answer) => /PUT|PATCH/.test(answer.request().method()))
    await context.setOffline(false)
    // Only the two edited fields are sent. The address and the other settings are left out, so a
    // save made offline can't undo what others changed in the meantime.
    expect((await sent).request().postDataJSON()).toEqual({
      company_name_en: 'Farms',
      logo_url: null,
    })
  } finally {
    await server('PUT', '/company-settings', before)
  }
})
