/*
 * Follows a subscriber company through its life in the operator's subscription sheet: creation,
 * unlinking and relinking of its login, its sections, and deletion. Each journey makes its own
 * company or subscription with a timestamp in the login, so runs don't collide. The operator works
 * on the main page, a second phone shows what the subscriber sees, and direct server calls prepare
 * records or check what was stored. Several journeys cut or hold requests to prove that a repeated
 * try does no damage.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { DEMO_PASSWORD as password } from '../server/seed/demo-password'
import { answerDialog, button, field, loseAnswer, save, visibleText, tab } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createCompany, serverAs } from './steps/set-up'
import { signIn, submitSignIn } from './steps/sign-in'

test.use({ isPlain: true })

const sheetOf = (page: Page) => page.getByRole('dialog', { name: 'تفاصيل الاشتراك' })

/**
 * The text has to pass the screen's own search and also pick out a single card, so callers give a
 * login or the start of an id.
 */
async function openAccount(page: Page, text: string) {
  await page.goto('/subscriptions')
  await page.getByPlaceholder('بحث في الاشتراكات...').fill(text)
  await page.getByRole('button').filter({ hasText: text }).click()
  return sheetOf(page)
}

async function maySignIn(phone: Page, account: string) {
  // The wait begins before the form is sent, or a quick answer could be missed. A refusal is
  // returned as false and doesn't fail the test, so callers can check both outcomes.
  const answered = phone.waitForResponse('**/token?grant_type=password')
  await submitSignIn(phone, account)
  return (await answered).ok()
}

async function companyWithFarm(request: APIRequestContext) {
  const company = await createCompany(request)
  const farm = { farm_code: 'FM-001', name: 'مزرعة السدر', flow_type: 'manage' }
  // The manager creates the farm, not the operator, so it belongs to the new company.
  await company.manager('POST', '/farms', { farm })
  return company
}

test('a new subscriber gets one customer and one account, and sees only its own people', async ({
  page,
  request,
  otherPhone,
}) => {
  const stamp = Date.now()
  // Name and login share the stamp, so one search for it covers the customer and the subscription.
  const [name, login] = [`بساتين ${stamp}`, `gardens${stamp}`]
  await signIn(page, 'admin')
  await page.goto('/subscriptions')
  await button(page, 'جديد').click()
  await button(page, 'مشترك جديد').click()
  await field(page, 'الاسم').fill(name)
  await button(page, 'إنشاء حساب').click()
  // This address already belongs to the operator's account, so the first try has to be refused.
  await field(page, 'البريد الإلكتروني').fill('admin@tarvio.test')
  await field(page, 'كلمة المرور').fill(password)
  await button(page, 'إنشاء الاشتراك').click()
  await answerDialog(page, 'مستخدم لحساب آخر')
  await field(page, 'البريد الإلكتروني').fill(` ${login.toUpperCase()}@tarvio.test`)
  await button(page, 'إنشاء الاشتراك').click()
  await page
    .getByRole('button')
    .filter({ hasText: `${login}@` })
    .click()
  const operator = await serverAs(request, 'admin')
  // Exactly one row in each list shows that the refused try left no customer or subscription
  // behind.
  for (const path of ['/customers', '/subscriptions'])
    expect((await operator('GET', `${path}?search=${stamp}`)).data).toHaveLength(1)

  const sheet = sheetOf(page)
  // This note stays unsaved while the other tabs are used, and is looked for again at the end.
  await field(page, 'ملاحظات').fill('لم تُحفظ بعد')
  const add = async (person: string) => {
    await button(sheet, '+ إضافة').click()
    await field(page, 'الاسم الكامل').fill(person)
    await button(sheet, 'حفظ').click()
  }
  await tab(sheet, 'الموظفون').click()
  await add('عمر الأول')
  await expect(sheet).toContainText('الموظفون (1)')
  // The second one is booked, but its answer is lost.
  await page.route('**/api/employees', loseAnswer, { times: 1 })
  await add('زيد الثاني')
  await answerDialog(page, 'لم يصل رد الخادم')
  // The same form is sent again and refused as already used. The count then has to be 2, the first
  // person and the one from the lost answer, not 3.
  await button(sheet, 'حفظ').click()
  await answerDialog(page, 'مستخدم')
  await expect(sheet).toContainText('الموظفون (2)')
  // An archived customer keeps their code, but the server still proposes it as the next one.
  const company = await serverAs(request, login)
  const { code } = await operator('GET', '/customers/next-code')
  const archived = { full_name: 'سلمى السابقة', customer_code: code, phone: '1' }
  // The inner call runs first, because the deletion needs the id that it returns. This leaves the
  // proposed code taken by a customer who is no longer active.
  await company('DELETE', `/customers/${(await company('POST', '/customers', archived)).id}`)
  await tab(sheet, 'المستثمرون').click()
  await add('هند المستثمرة')
  await answerDialog(page, 'مستخدم')
  // Nothing is retyped after the refusal, so pressing save again has to be enough to get a
  // customer with a usable code.
  await button(sheet, 'حفظ').click()
  await expect(sheet).toContainText(/CLT-\d+/)
  await tab(sheet, 'الأقسام').click()
  await button(sheet, '+ إضافة').click()
  await field(page, 'عنوان القسم').fill('أهلاً بالبساتين')
  await button(sheet, 'المزارع').click()
  await button(sheet, 'حفظ القسم').click()
  await expect(sheet).toContainText('الأقسام المخصصة (1)')
  await tab(sheet, 'المعلومات').click()
  await expect(field(page, 'ملاحظات')).toHaveValue('لم تُحفظ بعد')

  const manager = await otherPhone(login)
  // Each row holds a screen, a text of the company's own and one of the operator's. On the
  // customers screen the latter is the subscriber itself, who is the operator's customer and not
  // its own.
  for (const [screen, own, operators] of [
    ['الموظفون', 'زيد الثاني', 'ماجد العتيبي'],
    ['العملاء / المستثمرون', 'هند المستثمرة', name],
    ['المزارع والمشاريع', 'أهلاً بالبساتين', 'مزرعة الوفاء'],
  ] as const) {
    await tab(manager, screen).click()
    // The company's text is awaited first, because the check for a hidden text would also pass on
    // a screen that hasn't loaded.
    await expect(visibleText(manager, own)).toBeVisible()
    await expect(visibleText(manager, operators)).toBeHidden()
  }
})

test('a subscriber whose login was unlinked and linked again finds the changes to its farm and sections', async ({
  page,
  request,
  otherPhone,
}) => {
  const { login, manager } = await companyWithFarm(request)
  for (const title of ['قسم باقٍ', 'قسم يُخفى'])
    await manager('POST', '/sections', { title, type: 'notice', page_target: 'farms' })
  await signIn(page, 'admin')
  const sheet = await openAccount(page, login)
  // Once the tabs are there the sheet has loaded, so the missing button below means that this
  // operator isn't offered support mode.
  await expect(tab(sheet, 'المعلومات')).toBeVisible()
  await expect(button(sheet, 'دخول كمشترك')).toBeHidden()

  await tab(sheet, 'المزارع').click()
  await sheet.getByText('مزرعة السدر').click()
  await button(page, 'تعديل المزرعة').click()
  await page.getByRole('combobox', { name: /صاحب المزرعة/ }).click()
  // The hint proves that the list is open; before that, the name below would be hidden anyway.
  await expect(visibleText(page, 'يراها المشترك من حسابه فقط')).toBeVisible()
  await expect(visibleText(page, 'عبد الله الراشد')).toBeHidden()
  await page.getByText('— بدون تحديد —').last().click()
  await field(page, 'اسم المزرعة').fill('مزرعة الطلح')
  await button(page, 'حفظ').click()
  await answerDialog(page, 'تم حفظ تعديلات المزرعة')
  // Finding the farm's sheet by its new name shows that it took over the change without being
  // reopened.
  await button(page.getByRole('dialog', { name: 'مزرعة الطلح' }), 'إغلاق').click()
  await expect(sheet).toContainText('مزرعة الطلح')

  await tab(sheet, 'الأقسام').click()
  await button(sheet, 'تقديم قسم يُخفى').click()
  // The locator is resolved anew at each use. Waiting for this section's own button inside the
  // first group makes sure that the move is done; otherwise the next click could hide the other
  // section.
  const first = sheet.getByRole('group').first()
  await expect(button(first, 'تأخير قسم يُخفى')).toBeEnabled()
  await button(first, 'ظاهر').click()
  await expect(button(first, 'مخفي')).toBeVisible()

  await tab(sheet, 'إدارة الحساب').click()
  await button(sheet, 'فصل الحساب المرتبط').click()
  await answerDialog(page, 'سيتم فصل الحساب', 'فصل الحساب')
  await answerDialog(page, 'تم فصل الحساب بنجاح')
  const phone = await otherPhone()
  // While the login is unlinked the server has to refuse it, which leaves the phone at the sign-in
  // form for the later try.
  expect(await maySignIn(phone, login)).toBe(false)

  const search = page.getByPlaceholder('ابحث بالاسم أو البريد الإلكتروني...')
  // The operator's own account must not be offered for linking, though the unlinked one is.
  await search.fill('admin@')
  await expect(sheet).toContainText('لا نتائج')
  await search.fill(login)
  await sheet.getByRole('button').filter({ hasText: login }).click()
  await answerDialog(page, 'هل تريد ربط حساب', 'ربط')
  await answerDialog(page, 'تم ربط الحساب بنجاح')
  // The phone signs in only now, so what it shows comes from the relinked account: the renamed
  // farm and the visible section, without the hidden one.
  await signIn(phone, login)
  await tab(phone, 'المزارع والمشاريع').click()
  await expect(visibleText(phone, 'مزرعة الطلح')).toBeVisible()
  await expect(visibleText(phone, 'قسم باقٍ')).toBeVisible()
  await expect(visibleText(phone, 'قسم يُخفى')).toBeHidden()
})

test("a section for all managed farms that is entered from a subscriber's farm belongs to that company", async ({
  page,
  request,
}) => {
  const { login, operator, manager } = await companyWithFarm(request)
  await signIn(page, 'admin')
  const sheet = await openAccount(page, login)
  await tab(sheet, 'المزارع').click()
  await sheet.getByText('مزرعة السدر').click()
  await expect(button(page, 'تعديل المزرعة')).toBeVisible()
  await expect(button(page, 'إعداد صفحة المزرعة')).toBeHidden()
  await tab(page, 'تفاصيل المزرعة').click()
  await button(page, 'إضافة قسم للمزرعة').click()
  await button(page, 'إضافة قسم').click()
  // The section is meant for all managed farms, not just the open one, so the server has to decide
  // whose farms those are.
  await page.getByRole('radio', { name: 'مزارع الإدارة' }).click()
  await field(page, 'العنوان').fill('مواعيد الري')
  await save(page, 'حفظ')
  // Reads the section titles as the given account, because the screen alone wouldn't show what
  // other companies receive.
  const titles = async (by: typeof manager) =>
    (await by('GET', '/sections?page=farm_overview_manage')).map(
      ({ title }: { title: string }) => title,
    )
  // The new company has no other section, so its list is compared whole. The operator may have
  // sections of its own, so only the absence of this one is checked.
  expect(await titles(manager)).toEqual(['مواعيد الري'])
  expect(await titles(operator)).not.toContain('مواعيد الري')
})

test('a login that could not be linked is linked by the next try, and not created again', async ({
  page,
  request,
}) => {
  const login = `late${Date.now()}`
  const operator = await serverAs(request, 'admin')
  // Starts without a login, so the subscription has no address to search for and is found by the
  // first eight characters of its id in capitals.
  const { id } = (await operator('POST', '/subscriptions', { flow: 'no_account' })).data
  await signIn(page, 'admin')
  const sheet = await openAccount(page, id.slice(0, 8).toUpperCase())
  await tab(sheet, 'إدارة الحساب').click()
  await button(sheet, 'إنشاء حساب جديد وربطه').click()
  await field(page, 'الاسم الكامل').fill('مدير متأخر')
  await field(page, 'البريد الإلكتروني').fill(`${login}@tarvio.test`)
  await field(page, 'كلمة المرور').fill(password)
  // One route serves both tries: it cuts requests to the subscription while this is true and lets
  // them through afterwards. Creating the login uses another path, so only the linking fails.
  let isCut = true
  await page.route(`**/api/subscriptions/${id}`, (route) =>
    isCut ? route.abort() : route.continue(),
  )
  await button(sheet, 'إنشاء وربط الحساب').click()
  await answerDialog(page, 'لم يصل رد الخادم')
  await expect(sheet).toContainText('لم يُربط بالاشتراك')
  isCut = false
  // The form still holds the same address, so creating the login a second time would collide with
  // the one that exists.
  await button(sheet, 'إنشاء وربط الحساب').click()
  await answerDialog(page, 'تم إنشاء الحساب وربطه')

  await field(page, 'البريد الإلكتروني').fill(`New.${login}@tarvio.test`)
  // Somebody goes on typing while it is saved.
  await page.route('**/account', async (route) => {
    // The request has already been formed with the old name, so the answer must not overwrite what
    // was typed since.
    await field(page, 'الاسم الكامل').fill('مدير آخر')
    await route.continue()
  })
  await button(sheet, 'حفظ التعديلات').click()
  await answerDialog(page, 'تم تحديث بيانات الحساب')
  await expect(field(page, 'الاسم الكامل')).toHaveValue('مدير آخر')
  // The address comes back in lower case: New.late17 becomes new.late17.
  await expect(field(page, 'البريد الإلكتروني')).toHaveValue(`new.${login}@tarvio.test`)
})

test('a requested deletion can be cancelled, and the final one never waits on the phone', async ({
  page,
  context,
  request,
  otherPhone,
}) => {
  const { login, account, operator, manager } = await companyWithFarm(request)
  const dismissed = `dismissed.${login}`
  const person = { email: `${dismissed}@tarvio.test`, password, role: 'employee' }
  const { id } = await manager('POST', '/users', person)
  // This colleague is deactivated before the deletion is requested, so that restoring the company
  // can be told apart from reactivating everyone in it.
  await manager('PATCH', `/users/${id}`, { is_active: false })
  const phone = await otherPhone(login)
  await phone.goto('/profile')
  await button(phone, 'حذف الحساب').click()
  await answerDialog(phone, 'سيتم إيقاف حسابك', 'تأكيد الحذف')
  await answerDialog(phone, 'تم استلام طلب الحذف')
  await expect(button(phone, 'تسجيل الدخول')).toBeVisible()

  await signIn(page, 'admin')
  const sheet = await openAccount(page, login)
  await expect(sheet).toContainText('طلب حذف الحساب')
  await button(sheet, 'استعادة الحساب').click()
  await answerDialog(page, 'سيتم إلغاء طلب الحذف', 'استعادة')
  await answerDialog(page, 'تمت استعادة الحساب بنجاح')
  await expect(sheet).not.toContainText('طلب حذف الحساب')
  // Restoring brings back the manager's login but not the colleague's. The refusal is tried first,
  // because it leaves the phone signed out.
  expect(await maySignIn(phone, dismissed)).toBe(false)
  expect(await maySignIn(phone, login)).toBe(true)

  // Stops after the confirmation, because the outcome differs: a message without a connection, an
  // empty list with one.
  const deleteForGood = async () => {
    await button(sheet, 'حذف الاشتراك').click()
    await answerDialog(page, 'حذف نهائي من الأساس', 'حذف نهائي')
  }
  await context.setOffline(true)
  await deleteForGood()
  // The deletion has to be refused at once, not kept for later.
  await answerDialog(page, 'لا يوجد اتصال بالإنترنت')
  await context.setOffline(false)
  // Without a change nothing can be saved, because it would replace a colleague's newer notes.
  await expect(button(sheet, 'حفظ التغييرات')).toBeDisabled()
  await field(sheet, 'ملاحظات').fill('يبقى')
  // Writes are sent in order: if the deletion had waited, it would be booked before this one.
  await button(sheet, 'حفظ التغييرات').click()
  await answerDialog(page, 'تم حفظ التغييرات')

  await deleteForGood()
  await expect(visibleText(page, 'لا توجد اشتراكات تطابق بحثك')).toBeVisible()
  // The helper fails on any refusal, so this also proves that the deletion freed the login's
  // address for a new subscription.
  await operator('POST', '/subscriptions', account)
})
