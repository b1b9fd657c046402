/*
 * These journeys drive the staff screens of an Arabic farm app in a browser: employees and their
 * logins, day workers, requests, role tabs and archiving. The test object comes from own-server,
 * so the journeys of one worker share one server. That is why names and codes here often carry the
 * current time, and why the journey that changes shared settings puts them back. Some journeys
 * prepare or check records straight on the server through serverAs, then look at the same records
 * on the screen. Others cut the connection with setOffline, or catch requests with route, to see
 * what happens to changes that wait.
 */
import type { Page } from '@playwright/test'
import { DEMO_PASSWORD as password } from '../server/seed/demo-password'
import {
  answerDialog,
  button,
  field,
  loseAnswer,
  save,
  tabWith,
  visibleText,
} from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, loseConnection, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * Opens the form from the employees tab and fills it, but doesn't send it. The caller can add more
 * fields, or go offline, before pressing the button that adds the employee.
 */
async function fillEmployee(page: Page, code: string, name: string) {
  await button(page, 'إضافة').click()
  // The form proposes a code of its own. Waiting for it first keeps a proposal that comes late
  // from replacing the code typed on the next line.
  await expect(field(page, 'رمز الموظف')).toHaveValue(/^EMP-/)
  await field(page, 'رمز الموظف').fill(code)
  await field(page, 'الاسم الكامل').fill(name)
  await field(page, 'المسمى الوظيفي').fill('فني ري')
}

/**
 * Finds an account by its whole email address and opens it. The page must already be signed in as
 * someone who may open the list of users.
 */
async function openAccount(page: Page, email: string) {
  await page.goto('/users')
  await page.getByPlaceholder('بحث بالاسم أو البريد أو الهاتف...').fill(email)
  await page.getByText(email, { exact: true }).click()
}

// The first try uses EMP-001, which is taken, and the second a fresh code. The account made on the
// form has to outlast the refusal and be linked by the second try.
test('an employee gets one account although the code was taken, and can’t use it once it is switched off', async ({
  page,
  otherPhone,
}) => {
  const stamp = Date.now()
  const [name, email] = [`راشد ${stamp}`, `rashed${stamp}@tarvio.test`]
  await signIn(page, 'farm_manager')
  await tabWith(page, 'الموظفون').click()
  await fillEmployee(page, 'EMP-001', name)
  await button(page, 'إنشاء حساب جديد').click()
  await field(page, 'البريد الإلكتروني للحساب').fill(email)
  // The digits are typed as Arabic ones, while the sign-in below uses 123. It succeeds only if
  // both forms of the digits lead to the same password.
  await field(page, 'كلمة المرور').fill('password ١٢٣')
  await button(page, 'إضافة الموظف').click()
  await answerDialog(page, 'مستخدم من قبل')
  // The email still shows after the refusal, so the form has kept the account and only the code
  // has to be changed.
  await expect(page.getByText(email)).toBeVisible()
  await field(page, 'رمز الموظف').fill(`J${stamp}`)
  await button(page, 'إضافة الموظف').click()
  await expect(page.getByRole('button').filter({ hasText: name })).toContainText('مرتبط بحساب رقمي')

  // Tries a password on a fresh phone, so that no earlier session can let it in, and returns
  // whether the server granted a token. The greeting is expected only where the server agreed, so
  // a refusal gives false and doesn't fail the journey here.
  const trySignIn = async (password: string) => {
    const phone = await otherPhone()
    await phone.goto('/')
    await phone.getByLabel('البريد الإلكتروني').fill(email)
    await phone.getByLabel('كلمة المرور').fill(password)
    // The wait starts before the click, because an answer that came before anyone listened would
    // be missed.
    const answer = phone.waitForResponse('**/token?grant_type=password')
    await button(phone, 'تسجيل الدخول').click()
    if ((await answer).ok()) await expect(phone.getByText('مرحباً، راشد').first()).toBeVisible()
    await phone.context().close()
    return (await answer).ok()
  }
  expect(await trySignIn('password 123')).toBe(true)

  await openAccount(page, email)
  await page.getByRole('switch', { name: 'حالة الحساب' }).click()
  await button(page, 'حفظ التغييرات').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  // The search still holds the email, as the page wasn't left. The account is opened again once
  // the dialog has gone.
  await page.getByText(email, { exact: true }).click()
  await tabWith(page, 'الأمان').click()
  await field(page, 'كلمة المرور الجديدة').fill('second password')
  await button(page, 'تغيير كلمة المرور').click()
  await answerDialog(page, 'تم تغيير كلمة المرور بنجاح')
  // This password was set successfully a moment ago, so the refusal comes from the account being
  // switched off, not from a wrong password.
  expect(await trySignIn('second password')).toBe(false)
})

// The work is tied to the former login, by its id or by being sent from it. The employee then gets
// a new login and the former one is deleted, so work that stayed with the old login would be
// missing at the end.
test('an employee with open work who gets another login finds all of it there', async ({
  page,
  request,
  otherPhone,
}) => {
  const stamp = Date.now()
  const name = `سالم ${stamp}`
  const [former, next] = [`former${stamp}`, `next${stamp}`]
  const { id: farm, server } = await createManagedFarm(request, 'الدخول')
  // Both logins get the shared demo password, because serverAs and otherPhone are given only an
  // account's name.
  const login = { email: `${former}@tarvio.test`, password, full_name: name, role: 'employee' }
  const { id: assigned_to } = await server('POST', '/users', login)
  const person = { employee_code: `J${stamp}`, full_name: name, role_title: 'فني ري' }
  await server('POST', '/employees', { ...person, join_date: '2026-01-01', user_id: assigned_to })
  const titles = ['مهمة', 'خدمة', 'رعاية', 'طلب'].map((kind) => `${kind} ${stamp}`)
  // The cast tells TypeScript that the mapped list has exactly four titles, which it can't work
  // out from an array of strings.
  const [task, service, care, wish] = titles as [string, string, string, string]
  // The en-CA locale writes the date as 2026-01-31 in local time. With toISOString it would be the
  // UTC day, which can differ around midnight.
  const today = new Date().toLocaleDateString('en-CA')
  const work = { assigned_to, scheduled_date: today, due_date: today }
  await server('POST', '/general-tasks', { ...work, title: task })
  await server('POST', '/services', { ...work, title: service })
  await server('POST', `/farms/${farm}/care-tasks`, { ...work, title: care })
  // The request names no employee, so the former login has to send it itself.
  const asFormer = await serverAs(request, former)
  await asFormer('POST', '/employee/notes', { type: 'request', title: wish, body: 'أسبوع' })

  await signIn(page, 'admin')
  await page.goto('/employees')
  await page.getByPlaceholder('بحث في الموظفين...').fill(String(stamp))
  await button(page, `تعديل ${name}`).click()
  await button(page, 'إنشاء حساب جديد').click()
  await field(page, 'البريد الإلكتروني للحساب').fill(`${next}@tarvio.test`)
  await field(page, 'كلمة المرور').fill(password)
  await save(page, 'حفظ التعديلات')
  // The former login goes only after the employee has been saved with the new one.
  await openAccount(page, `${former}@tarvio.test`)
  await tabWith(page, 'الأمان').click()
  await button(page, 'حذف المستخدم').click()
  await answerDialog(page, 'هل أنت متأكد من حذف', 'تأكيد')
  await expect(page.getByRole('dialog')).toBeHidden()

  const phone = await otherPhone(next)
  await tabWith(phone, 'تقويمي').click()
  // The calendar is checked for the three kinds of work that have a date. The request has none and
  // is looked for on its own tab below.
  for (const title of [task, service, care]) await expect(visibleText(phone, title)).toBeVisible()
  await phone.goto('/my-tasks?tab=general')
  await expect(visibleText(phone, task)).toBeVisible()
  await tabWith(phone, 'خدماتي').click()
  await expect(visibleText(phone, service)).toBeVisible()
  await tabWith(phone, 'طلباتي').click()
  await expect(visibleText(phone, wish)).toBeVisible()
})

test('an employee entered offline under a code that was taken meanwhile can be corrected', async ({
  page,
  context,
  request,
}) => {
  const code = `J${Date.now()}`
  const name = `سعيد ${code}`
  await signIn(page, 'farm_manager')
  await tabWith(page, 'الموظفون').click()
  // The new employee shows although the filter and the search would hide them.
  await button(page, 'غير نشط').click()
  await page.getByPlaceholder(/بحث/).fill('EMP')
  await fillEmployee(page, code, name)
  // Typed with Arabic digits and the Arabic thousands mark. The stored salary must come out as
  // 5200 at the end.
  await field(page, 'الراتب ($) - اختياري').fill('٥٬٢٠٠')
  await context.setOffline(true)
  await button(page, 'إضافة الموظف').click()
  await expect(page.getByText('بانتظار المزامنة')).toBeVisible()

  // The colleague works through the request fixture, which setOffline on the browser's context
  // doesn't touch. So the code can be taken while the new employee still waits on the page.
  const colleague = await serverAs(request, 'branch_manager')
  await colleague('POST', '/employees', { employee_code: code, full_name: 'الأسبق' })
  await context.setOffline(false)
  await page.getByRole('button', { name: /فشل مزامنة/ }).click()
  await button(page, 'تعديل وإعادة الإرسال').click()
  await expect(field(page, 'الاسم الكامل')).toHaveValue(name)
  await field(page, 'رمز الموظف').fill(`${code}-2`)
  await button(page, 'إضافة الموظف').click()

  // A closed form alone could also mean that the entry waits again, so the next line checks that
  // no failure is listed either.
  await expect(field(page, 'رمز الموظف')).toBeHidden()
  await expect(page.getByText(/فشل مزامنة/)).toHaveCount(0)
  const { data } = await colleague('GET', `/employees?search=${encodeURIComponent(name)}`)
  // toMatchObject also compares the length of a list, so this proves that exactly one employee of
  // that name was booked.
  expect(data).toMatchObject([{ employee_code: `${code}-2`, role_title: 'فني ري' }])
  expect(Number(data[0].salary)).toBe(5200)
})

test("a subscriber's manager finds a worker whom he added, and books the worker's day once", async ({
  page,
  context,
  request,
}) => {
  // The name holds a percent sign, which has a meaning of its own in URLs and in SQL patterns. The
  // search for 50% below must still find the worker.
  const name = 'سالم (50%)'
  await signIn(page, 'subscriber')
  await tabWith(page, 'الموظفون').click()
  await tabWith(page, 'اليوميون').click()
  await button(page, 'إضافة').click()
  await field(page, 'الاسم الكامل').fill(name)
  await field(page, 'الأجر اليومي (USD)').fill('150')
  await button(page, 'إضافة العامل').click()
  await expect(page.getByText(name)).toBeVisible()
  await page.getByPlaceholder('بحث في الموظفين...').fill('50%')
  await expect(tabWith(page, 'اليوميون (1)')).toBeVisible()

  // The server books the day, but its answer is lost.
  await page.route('**/api/work-logs', loseAnswer, { times: 1 })
  let tries = 0
  // Counts each sending of the work log, including the one whose answer is lost. Number turns true
  // into 1 and false into 0.
  page.on('request', (sent) => (tries += Number(sent.url().endsWith('/work-logs'))))
  await button(page, `تسجيل دوام ${name}`).click()
  await button(page, 'تسجيل الدوام').click()
  await answerDialog(page, 'الدوام')
  // Losing and regaining the connection makes the app send the waiting day again. The notice is
  // awaited in between, so that the app has noticed the loss before it ends.
  await context.setOffline(true)
  await expect(page.getByText(/^غير متصل/)).toBeVisible()
  await context.setOffline(false)
  // Without a second sending, the single row found below would prove nothing about double booking.
  await expect.poll(() => tries).toBeGreaterThan(1)
  await expect(page.getByText(/في الانتظار|جار المزامنة/)).toHaveCount(0)

  const tables = await serverAs(request, 'subscriber', '/rest/v1')
  // The newest comes first, so the first row is the worker added above.
  const [worker] = await tables('GET', '/daily_workers?select=id,full_name&order=created_at.desc')
  const days = await tables('GET', '/daily_work_logs?select=hours_worked,daily_worker_id')
  expect(worker.full_name).toBe(name)
  // toEqual allows no further rows, so the day sent twice was booked once. The 8 hours were never
  // typed here; they come from the form.
  expect(days).toEqual([{ hours_worked: 8, daily_worker_id: worker.id }])

  // If the table has no column for the company, the app can't know which workers are the subscriber's.
  const unknownColumn = { code: '42703', message: 'column "subscription_id" does not exist' }
  await page.route('**/daily_workers?*', (route) =>
    route.fulfill({ status: 400, json: unknownColumn }),
  )
  // This search would match the worker added above. The list is empty because the read fails, and
  // the app then shows nobody rather than workers who may belong to others.
  await page.getByPlaceholder('بحث في الموظفين...').fill('سالم')
  await expect(page.getByText('لا يوجد عمال يوميون')).toBeVisible()
})

test('two administrators change the tabs of two roles at once, and both changes stay', async ({
  page,
  otherPhone,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  // The settings are kept as they were, to be put back at the end. Where none are stored, an empty
  // object takes their place.
  const { config = {} } = await server('GET', '/page-config/user_nav')
  const other = await otherPhone()
  // Hides one screen for one role but doesn't save. Both phones can so hold an unsaved change made
  // from the same starting state.
  const hide = async (phone: Page, account: string, role: string, screen: string) => {
    await signIn(phone, account)
    await phone.goto('/users')
    await button(phone, 'إعداد شاشات المستخدمين').click()
    await button(phone.getByRole('dialog'), role).click()
    await button(phone, 'تعيين').click()
    await phone.getByRole('switch', { name: `إظهار ${screen}` }).click()
  }
  try {
    await hide(page, 'admin', 'مدير', 'المزارع والمشاريع')
    await hide(other, 'super_admin', 'موظف', 'مهامي')
    // Holds the saving request until the page has locked its switches, which shows that nothing
    // can be switched while a save is under way. Reads pass straight through.
    await page.route('**/user_nav', async (route) => {
      if (route.request().method() === 'PUT')
        await expect(page.getByRole('switch', { name: 'إظهار الموظفون' })).toBeDisabled()
      await route.continue()
    })
    // The other phone saves first. The page then saves from settings that it read before that, and
    // must not undo the other change.
    for (const phone of [other, page]) {
      await button(phone, 'حفظ').click()
      await answerDialog(phone, 'تم حفظ إعدادات الشاشات بنجاح')
    }
    await button(page, 'إغلاق').click()
    await expect(tabWith(page, 'الموظفون')).toBeVisible()
    await expect(tabWith(page, 'المزارع والمشاريع')).toHaveCount(0)

    const worker = await otherPhone('employee')
    await expect(tabWith(worker, 'مهامي')).toHaveCount(0)
    await expect(tabWith(worker, 'تقويمي')).toBeVisible()
    // An init script takes hold only when a document loads, hence the reload. The hidden tab must
    // stay hidden when the settings can't be read.
    await worker.addInitScript(loseConnection)
    await worker.reload()
    await expect(tabWith(worker, 'تقويمي')).toBeVisible()
    await expect(tabWith(worker, 'مهامي')).toHaveCount(0)
  } finally {
    // This runs even if a step above fails, since later journeys on this worker's server would
    // otherwise miss the hidden tabs.
    await server('PUT', '/page-config/user_nav', { config })
  }
})

test("a farm manager can see an administrator's account, but not change it", async ({ page }) => {
  await signIn(page, 'farm_manager')
  await openAccount(page, 'admin@tarvio.test')
  await expect(field(page, 'الاسم الكامل')).not.toBeEditable()
  await expect(button(page, 'حفظ التغييرات')).toHaveCount(0)
  await tabWith(page, 'الأمان').click()
  // Waits until the tab has its content. Before that, the missing buttons below would prove
  // nothing.
  await expect(page.getByText('معلومات الحساب')).toBeVisible()
  await expect(page.getByRole('button', { name: /كلمة المرور|حذف المستخدم/ })).toHaveCount(0)
})

test('a request that is answered offline counts as answered at once, and after the reply is booked', async ({
  page,
  context,
}) => {
  // The last five digits of the time, such as 12345 from 1700000012345, tell this reply from
  // others in the list.
  const response = `موافق ${Date.now() % 100_000}`
  await signIn(page, 'field_supervisor')
  await page.goto('/employee-requests')
  await page.getByRole('button').filter({ hasText: 'EMP-' }).first().click()
  await field(page, 'الرد').fill(response)
  await context.setOffline(true)
  await button(page, 'إرسال الرد').click()
  await expect(page.getByText('بانتظار المزامنة')).toBeVisible()
  await context.setOffline(false)
  // The mark goes once the reply is booked. Only then is the list narrowed to answered requests,
  // where this one must appear.
  await expect(page.getByText('بانتظار المزامنة')).toBeHidden()
  await button(page, 'مستجاب').click()
  await expect(page.getByRole('button').filter({ hasText: response })).toBeVisible()
})

test('of two managers who answer one request, the second is told of the first reply', async ({
  page,
  otherPhone,
  request,
}) => {
  const title = `مضخة ${Date.now()}`
  const employee = await serverAs(request, 'employee')
  await employee('POST', '/employee/notes', { type: 'request', title, body: 'تعطلت' })
  const second = await otherPhone('farm_manager')
  await signIn(page, 'admin')
  // Both managers open the request before either answers, so the second works from a state that is
  // out of date by the time he sends.
  for (const phone of [page, second]) {
    await phone.goto('/employee-requests')
    await phone.getByRole('button').filter({ hasText: title }).click()
  }
  await field(page, 'الرد').fill('تصل غداً')
  await button(page, 'إرسال الرد').click()
  await expect(page.getByRole('button').filter({ hasText: title })).toContainText('تصل غداً')
  await field(second, 'الرد').fill('لا ميزانية')
  // Replying and marking as reviewed are both refused, since either would write over the first
  // reply. The text typed must survive both refusals.
  for (const press of ['إرسال الرد', 'تمت المراجعة']) {
    await button(second, press).click()
    await answerDialog(second, 'تغيّر السجل منذ عُرض عليك')
  }
  await expect(field(second, 'الرد')).toHaveValue('لا ميزانية')
})

test('a new employee gets the first branch, however late it is read, and may have a manager on leave', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const manager = `مديرة ${Date.now()}`
  const onLeave = { full_name: manager, employee_code: manager, status: 'on_leave' }
  await server('POST', '/employees', onLeave)
  // The promise runs its function at once, so letThrough already holds the real resolve before the
  // route can wait on it. The empty function only gives the variable a first value.
  let letThrough = () => {}
  const held = new Promise<void>((resolve) => (letThrough = resolve))
  await page.route(/rest\/v1\/branches/, async (route) => {
    await held
    await route.continue()
  })
  await signIn(page, 'admin')
  await page.goto('/employees')
  await button(page, 'إضافة').click()
  // The accessible name also contains the current choice, so a box is found by how its name
  // begins.
  const choice = (label: string) => page.getByRole('combobox', { name: new RegExp(`^${label}`) })
  await expect(choice('الفرع')).toHaveAccessibleName(/جاري التحميل/)
  letThrough()
  // The form was opened before the branches came. The choice must still be filled in afterwards,
  // with a name followed by something in brackets.
  await expect(choice('الفرع')).toHaveAccessibleName(/: .+ \(.+\)$/)
  await choice('المدير المباشر').click()
  await page.getByRole('dialog').getByRole('searchbox').last().fill(manager)
  await page.getByRole('radio', { name: manager }).click()
  await expect(choice('المدير المباشر')).toHaveAccessibleName(new RegExp(manager))
})

test('an employee whose archiving waits is hidden from the branch, and can’t be given work', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const code = `J${Date.now()}`
  const [leaving, staying] = [`راحل ${code}`, `باقٍ ${code}`]
  const branch = await server('POST', '/branches', { code, name: `فرع ${code}` })
  // Both names contain the same code, so a single search for it brings up both employees.
  for (const full_name of [leaving, staying])
    await server('POST', '/employees', {
      employee_code: full_name,
      full_name,
      branch_id: branch.id,
    })
  // Ends only when the employee who stays is listed. A check that the other one is missing then
  // looks at a loaded list, not an empty one.
  const openAssignees = async () => {
    await page.goto('/tasks')
    await button(page, 'إضافة').click()
    await page.getByRole('combobox', { name: /^تعيين إلى/ }).click()
    await page.getByRole('dialog').getByRole('searchbox').fill(code)
    await expect(page.getByText(staying, { exact: true })).toBeVisible()
  }
  await signIn(page, 'admin')
  await openAssignees()
  // Before the archiving the employee can be chosen, so the absence at the end is due to the
  // archiving alone.
  await expect(page.getByText(leaving, { exact: true })).toBeVisible()

  // Only the archiving fails, so every list that is read still has the employee.
  await page.route(/\/api\/(healthz|employees\/[^/]+)$/, (route) => route.abort())
  await page.goto('/employees')
  await button(page, `أرشفة ${leaving}`).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'أرشفة' }).click()
  await expect(page.getByText('1 تغيير في الانتظار')).toBeVisible()

  // The server still counts the employee in this branch, so the app itself has to leave out
  // whoever waits to be archived.
  await page.goto(`/branch-detail?branchId=${branch.id}`)
  await expect(page.getByText(staying, { exact: true })).toBeVisible()
  await expect(page.getByText(leaving, { exact: true })).toHaveCount(0)
  await openAssignees()
  await expect(page.getByText(leaving, { exact: true })).toHaveCount(0)
})
