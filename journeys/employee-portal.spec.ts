/*
 * Drives the employee's dashboard, task lists, calendar and requests in a browser, and checks that
 * work done there is saved, kept and shown, with or without a connection. All the journeys but one
 * begin with newColleague, whose result gives the account to sign in with and, where needed, a
 * farm, ids and a `server` function. That function plants records without the page and reads back
 * what was really stored. A lost connection is played either with setOffline or with routes that
 * abort requests, which stay in force until endRoutes or the end of the test. The order of steps
 * matters throughout: what a page shows offline depends on what it read before.
 */
import type { Page, Route } from '@playwright/test'
import { addDays, today } from '../src/lib/dates'
import { button, confirm, endRoutes, fact, fieldWith, group, tab } from './steps/controls'
import { expect, test } from './steps/own-server'
import { newColleague } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { addPhotos, chooseFiles, photo } from './steps/work-steps'

test.use({ isPlain: true })

/**
 * Loads the dashboard afresh after signing in, and returns only once its heading is visible, so
 * callers can use the page right away.
 */
async function openDashboard(page: Page, account: string) {
  await signIn(page, account)
  await page.goto('/employee-dashboard')
  await expect(page.getByText('لوحة تحكم الموظف الميداني')).toBeVisible()
}

test('a task is completed at once with a new photo and a note, and keeps its first photo', async ({
  page,
  otherPhone,
  request,
}) => {
  const { server, account, full_name, user_id } = await newColleague(request, 'engineer')
  // The time in the title sets this task apart from others, since the search, the count of zero
  // and the `find` below all go by title.
  const title = `معاينة ${Date.now()}`
  const supervisor = await otherPhone('field_supervisor')
  await supervisor.goto('/tasks')
  await button(supervisor, 'إضافة').click()
  await supervisor.getByLabel('العنوان').fill(title)
  await supervisor.getByRole('combobox', { name: /^تعيين/ }).click()
  await supervisor.getByRole('radio', { name: full_name }).click()
  // This is the first of the two photos; the employee adds the second, which gives the 2 expected
  // in the dialog.
  await addPhotos(supervisor, 1)
  await button(supervisor, 'حفظ المهمة').click()
  await expect(group(supervisor, title)).toBeVisible()
  // The supervisor made the task but gave it to someone else, so a search for it among their own
  // tasks must find nothing.
  await supervisor.goto('/my-tasks?tab=general')
  await supervisor.getByPlaceholder('بحث في المهام...').fill(title)
  await expect(supervisor.getByText('لا توجد نتائج')).toBeVisible()

  await openDashboard(page, account)
  await expect(page.getByRole('heading', { name: full_name })).toBeVisible()
  await button(page, new RegExp(title)).click()
  await chooseFiles(button(page, 'رفع صورة'), [photo])
  await expect(page.getByText('الصور (2)')).toBeVisible()
  await fieldWith(page, 'ملاحظات الموظف').fill('البئر سليمة')
  // The task goes straight from pending to completed, without the start button. This click leads
  // to the confirmation, and the next one completes the task.
  await button(page, 'إتمام المهمة').click()
  await button(page, 'تأكيد الإتمام').click()
  await expect(page.getByText(title)).toHaveCount(0)

  const { data } = await server('GET', '/general-tasks')
  // toMatchObject ignores further fields of the task, but compares the length of arrays: exactly
  // two images must be stored, so neither photo replaced the other.
  expect(data.find((task: { title: string }) => task.title === title)).toMatchObject({
    assigned_to: user_id,
    status: 'completed',
    notes: 'البئر سليمة',
    images: [expect.any(String), expect.any(String)],
  })
})

test('whoever adds a photo keeps a colleague’s new one, and brings none back that they removed', async ({
  page,
  request,
}) => {
  const { server, farm, account, user_id } = await newColleague(request, 'employee')
  const [first, second, theirs] = ['first', 'second', 'theirs'].map((name) => `/${name}.png`)
  const work = { title: 'رش النخيل', scheduled_date: today(), assigned_to: user_id }
  const care = await server('POST', `/farms/${farm.id}/care-tasks`, work)
  const task = await server('POST', '/general-tasks', work)
  const service = await server('POST', '/services', { ...work, service_type: 'spraying' })
  await signIn(page, account)

  // Care tasks, general tasks and services each have their own tab, path and button names, but
  // must merge photos in the same way. The shared title is no problem, because the tab is chosen
  // first.
  for (const [list, path, save, step] of [
    ['مزارعي', `/care-tasks/${care.id}`, 'تحديث الحالة', 'تم التنفيذ'],
    ['العامة', `/general-tasks/${task.id}`, 'حفظ التحديث', 'تم التنفيذ'],
    ['خدماتي', `/services/${service.id}`, 'تحديث الحالة', 'إتمام الخدمة'],
  ] as const) {
    // The starting pair has to be stored before the page loads, so that the sheet opens with it.
    await server('PATCH', path, { images: [first, second] })
    await page.goto('/my-tasks')
    await page.getByRole('tab', { name: list }).click()
    await button(group(page, work.title), 'تحديث الحالة').click()
    const sheet = page.getByRole('dialog')
    await button(sheet, step).click()
    // Plays the colleague while the sheet is open: `first` is removed and `theirs` added, but the
    // sheet was opened with [first, second].
    await server('PATCH', path, { images: [second, theirs] })
    await addPhotos(page, 1, 2)
    await button(sheet, save).click()
    await expect(sheet).toBeHidden()
    // A PATCH answers with the record, so a change to the notes alone also reads the images as
    // they are now stored.
    const { images } = await server('PATCH', path, { notes: 'روجعت' })
    // The stored list was [second, theirs] and one photo was added, which makes three. Had the
    // sheet sent its own list whole, the result would be [first, second, new]: the colleague's
    // photo lost and the removed one back.
    expect(images).toEqual([second, theirs, expect.stringMatching(/^http/)])
  }
})

test('a care task completed offline stays completed, and later counts in its farm’s month', async ({
  page,
  context,
  request,
}) => {
  const { server, farm, account, user_id } = await newColleague(request, 'employee')
  await server('POST', `/farms/${farm.id}/care-tasks`, {
    title: 'ري الفسائل',
    scheduled_date: today(),
    is_recurring: true,
    recurrence_type: 'monthly',
    assigned_to: user_id,
  })
  await signIn(page, account)
  await tab(page, 'مهامي').click()
  const task = group(page, 'ري الفسائل')
  await expect(task).toContainText('معلقة')

  // The first change gets no answer, and waits.
  await page.route('**/api/care-tasks/*', (route) => route.abort())
  // The sheet is saved without choosing a step, and the task then shows as under way, one step on
  // from pending.
  await button(task, 'تحديث الحالة').click()
  await button(page.getByRole('dialog'), 'تحديث الحالة').click()
  await expect(page.getByText('1 تغيير في الانتظار')).toBeVisible()
  await expect(task).toContainText(/قيد التنفيذ.*بانتظار المزامنة/)

  // The connection goes before the aborting route is lifted. The other way round, the waiting
  // change could reach the server in between, and there would not be two changes waiting.
  await context.setOffline(true)
  await endRoutes(page)
  await button(task, 'تحديث الحالة').click()
  await button(page, 'تم التنفيذ').click()
  await button(page.getByRole('dialog'), 'تحديث الحالة').click()
  await confirm(page, 'حسناً')
  // The second change to the same task is counted beside the first, so 1 becomes 2.
  await expect(page.getByText('وضع عدم الاتصال — 2 تحديث معلق')).toBeVisible()
  // Stands in for pulling the list down: it is read again after a visit to one that fails.
  await tab(page, 'خدماتي').click()
  await expect(button(page, 'إعادة المحاولة الآن')).toBeVisible()
  // A list that couldn't be read must offer a retry, and must not claim that there are no
  // services.
  await expect(page.getByText('لا توجد خدمات')).toBeHidden()
  await tab(page, 'مزارعي').click()
  // The server still has the task as pending, so the completed status can only come from the
  // changes that wait on the device.
  await expect(task).toContainText(/تم التنفيذ.*بانتظار المزامنة/)

  // Nothing is clicked after this: the waiting changes must be sent by themselves once the
  // connection returns.
  await context.setOffline(false)
  await expect(task).not.toContainText('بانتظار المزامنة')
  await page.goto('/employee-dashboard')
  await button(page, 'تفاصيل المزرعة').click()
  await tab(page, 'العناية').click()
  // One of one: the month's single care task is counted as done. The pattern is tied to the end of
  // the button's name, where the count stands.
  await expect(button(page, /\(1\/1\)$/)).toBeVisible()
})

test('an app that stays open until the next day shows late tasks, and opens the calendar on that day', async ({
  page,
  request,
}) => {
  const { server, farm, account, user_id } = await newColleague(request, 'employee')
  const work = { title: 'ري الفسائل', scheduled_date: today(), assigned_to: user_id }
  // The empty object leaves the first task as it is, due today; the second object replaces the
  // title and moves the date to tomorrow.
  for (const more of [{}, { title: 'تسميد', scheduled_date: addDays(today(), 1) }])
    await server('POST', `/farms/${farm.id}/care-tasks`, { ...work, ...more })
  // Date.now() runs in the test, not in the page, so the days count from the real present: 1 and
  // then 2 mean tomorrow and the day after, not three days on. Setting the clock fires no timers,
  // so the event tells the app that its page was returned to.
  const comeBackAfter = async (days: number) => {
    await page.clock.setSystemTime(Date.now() + days * 24 * 60 * 60_000)
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  }
  await signIn(page, account)
  await tab(page, 'تقويمي').click()
  await expect(button(page, /ري الفسائل.*معلق/)).toBeVisible()
  await tab(page, 'مهامي').click()
  await expect(group(page, work.title)).toContainText('معلقة')

  await comeBackAfter(1)
  await expect(group(page, work.title)).toContainText('متأخرة')
  await tab(page, 'تقويمي').click()
  // No day is picked in the calendar, so tomorrow's task is visible only if the calendar has moved
  // on to the new day.
  await expect(button(page, /تسميد.*معلق/)).toBeVisible()

  // A sheet that was left open stays open, and the new day shows once it is closed.
  await tab(page, 'مهامي').click()
  await button(group(page, work.title), 'تحديث الحالة').click()
  await comeBackAfter(2)
  await button(page, 'إغلاق').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await tab(page, 'تقويمي').click()
  // The tasks lie on the first and second day, so the third is empty. A calendar still on the
  // second day would show the fertilising task instead.
  await expect(page.getByText('لا توجد أحداث في هذا اليوم')).toBeVisible()
})

test('an unassigned care task that a supervisor plans offline is at once among their own tasks', async ({
  page,
  context,
  request,
}) => {
  const { farm, account } = await newColleague(request, 'field_supervisor')
  await signIn(page, account)
  await tab(page, 'مهامي').click()
  // The list is seen empty first, so the task found in it later must have come from the offline
  // form.
  await expect(page.getByText('لا توجد مزارع')).toBeVisible()
  await page.goto('/employee-dashboard')
  await page.getByText(farm.name, { exact: true }).click()
  await tab(page, 'العناية').click()
  // Waits until the care tab has loaded, because the connection is cut next.
  await expect(button(page, 'إضافة إلى المهام المنفردة')).toBeVisible()
  await context.setOffline(true)
  await button(page, 'إضافة إلى المهام المنفردة').click()
  await fieldWith(page, 'العنوان').fill('فحص المضخة')
  await button(page, 'حفظ المهمة').click()
  await expect(group(page, 'فحص المضخة')).toContainText('بانتظار المزامنة')
  await expect(fieldWith(page, 'العنوان')).toBeHidden()
  await button(page, 'إغلاق').click()
  await tab(page, 'مهامي').click()
  // The same task may also be in a part of the page that is hidden, so only the visible match is
  // taken.
  const task = group(page, 'فحص المضخة').filter({ visible: true })
  await expect(task).toContainText(farm.name)
  // While the new task waits to be sent it offers no update button. The button must appear once
  // the connection is back, which shows that the task was accepted.
  await expect(button(task, 'تحديث الحالة')).toHaveCount(0)
  await context.setOffline(false)
  await expect(button(task, 'تحديث الحالة')).toBeVisible()
})

test('a task completed on the dashboard shows so in every list, though no list can be read again', async ({
  page,
  request,
}) => {
  const { server, account, user_id } = await newColleague(request, 'employee')
  const title = 'فحص المحابس'
  await server('POST', '/general-tasks', { title, task_type: 'report', assigned_to: user_id })
  await signIn(page, account)
  await tab(page, 'مهامي').click()
  // Both lists are opened while the task is pending, so each holds an old status that the
  // completion has to correct.
  await tab(page, 'مهامي العامة').click()
  await expect(group(page, title)).toContainText('معلقة')
  // Goes by tab rather than by address, which keeps the app running with the lists it has read.
  await tab(page, 'لوحة الموظف').click()
  await button(page, new RegExp(title)).click()

  // Reading fails but saving works: GET requests are aborted and the others pass on. The lists
  // therefore can't learn the new status from the server.
  await page.route('**/api/**', (route) =>
    route.request().method() === 'GET' ? route.abort() : route.fallback(),
  )
  await fieldWith(page, 'ملاحظات الموظف').fill('المحابس سليمة')
  await button(page, 'إتمام المهمة').click()
  await button(page, 'تأكيد الإتمام').click()
  await expect(page.getByRole('dialog')).toBeHidden()

  // The first way stays within the running app; the second loads the page anew, so there the
  // status must come from something kept on the device.
  for (const open of [() => tab(page, 'مهامي').click(), () => page.goto('/my-tasks?tab=general')]) {
    await open()
    await expect(group(page, title)).toContainText('تم التنفيذ')
    // The completion did reach the server, so it must not be marked as waiting.
    await expect(group(page, title)).not.toContainText('بانتظار المزامنة')
    await expect(button(group(page, title), 'تحديث الحالة')).toBeHidden()
  }
})

test('a request with a file stays in its form offline, is booked with the file later, and answered', async ({
  page,
  context,
  otherPhone,
  request,
}) => {
  const { account } = await newColleague(request, 'employee')
  const title = `إجازة ${Date.now()}`
  const report = { name: 'تقرير.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }
  await signIn(page, account)
  await tab(page, 'طلباتي').click()
  await button(page, 'جديد').click()
  await context.setOffline(true)
  await button(page, 'طلب').click()
  await fieldWith(page, 'العنوان').fill(title)
  await fieldWith(page, 'المحتوى').fill('مرفق التقرير الطبي')
  await chooseFiles(button(page, 'إرفاق PDF'), [report])
  await button(page, 'إرسال').click()
  await confirm(page, 'حسناً')
  // Closing and reopening the form must lose neither the title nor the chosen file, since the
  // request couldn't be sent.
  await button(page, 'إلغاء').click()
  await button(page, 'جديد').click()
  await expect(fieldWith(page, 'العنوان')).toHaveValue(title)
  await expect(page.getByText(report.name)).toBeVisible()

  await context.setOffline(false)
  // Resolves with the route when the upload is requested. The handler doesn't answer it, so the
  // upload hangs until continue() is called. It must be set up before sending, or the request
  // could slip past.
  const upload = new Promise<Route>((hold) => void page.route('**/request-attachment', hold))
  await button(page, 'إرسال').click()
  const slow = await upload
  // The form is closed in the middle of the upload, and the request must still be booked.
  await button(page, 'إغلاق').click()
  await slow.continue()
  // Sending was pressed twice, once offline and once online, but exactly one request may exist.
  await expect(button(page, 'عرض المرفق')).toHaveCount(1)
  await expect(page.getByLabel('الإجمالي: 1')).toBeVisible()

  const manager = await otherPhone('admin')
  await manager.goto('/employee-requests')
  await button(manager, new RegExp(`^${title}`)).click()
  // Listening starts before the click, as the response could otherwise be missed. It listens on
  // the whole context, so a file opened in a new tab is caught too.
  const opened = manager.context().waitForEvent('response', (file) => file.url().endsWith('.pdf'))
  await button(manager.getByRole('dialog'), 'عرض المرفق').click()
  // The file is fetched again from the address that was opened, and must hold the same eight
  // characters that were attached.
  expect(await (await request.get((await opened).url())).text()).toBe('%PDF-1.4')
  await fieldWith(manager, 'الرد').fill('سلامتك')
  await button(manager, 'إرسال الرد').click()
  await expect(button(manager, 'إرسال الرد')).toBeHidden()
  await page.reload()
  await expect(page.getByText('سلامتك')).toBeVisible()

  // A request without a file may wait, and shows even if the list can't be read.
  await context.setOffline(true)
  await button(page, 'جديد').click()
  await fieldWith(page, 'العنوان').fill('باب المخزن')
  await fieldWith(page, 'المحتوى').fill('القفل مكسور')
  await button(page, 'إرسال').click()
  await button(page, 'الملاحظات').click()
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toBeVisible()
  await expect(button(page, 'إعادة المحاولة الآن')).toBeVisible()
})

test('a daily record, a general cost and a repair are booked from the dashboard, each once', async ({
  page,
  request,
}) => {
  const { server, farm, account, employeeId } = await newColleague(request, 'engineer')
  // The project starts with a direct cost of 30, which counts in the total checked below.
  await server('POST', `/farms/${farm.id}/projects`, {
    name: 'الطماطم',
    project_type: 'tomato',
    data: { direct_cost: '30' },
  })
  // The asset is assigned by employeeId, whereas tasks and services in these tests take user_id.
  const asset = await server('POST', '/assets', {
    asset_code: account,
    name: 'مضخة الرش',
    asset_type: 'pump',
    assigned_to: employeeId,
  })
  await openDashboard(page, account)

  await button(page, 'إدخال يومي').click()
  await button(group(page, 'الطماطم'), 'إدخال يومي').click()
  await button(page, 'إضافة سجل').click()
  await fieldWith(page, 'المبلغ (ر.س)').fill('75')
  // A double click must book one record only. The count of 1 and the total of 30 + 75 = 105 would
  // both be off if it were saved twice.
  await button(page, 'حفظ السجل').dblclick()
  await expect(page.getByText('السجلات (1)')).toBeVisible()
  await expect(fact(page, 'التكاليف: 105 ر.س')).toBeVisible()
  await button(page, 'رجوع').click()

  await button(page, 'إضافة تكاليف عامة').click()
  await fieldWith(page, 'المبلغ').fill('300')
  await fieldWith(page, 'البيان').fill('كهرباء')
  await button(page, 'حفظ').click()
  await confirm(page, 'حسناً')
  // Today's two records are the project's 75 and the general cost of 300.
  await expect(page.getByLabel('سجلات اليوم: 2')).toBeVisible()

  await button(page, 'تسجيل صيانة').click()
  await fieldWith(page, 'وصف الصيانة').fill('تبديل الصمام')
  // Arabic digits with a thousands separator have to be stored as the number 1250.
  await fieldWith(page, 'التكلفة').fill('١٬٢٥٠')
  await button(page, 'حفظ سجل الصيانة').click()
  await expect(page.getByText('تم تسجيل سجل الصيانة بنجاح')).toBeVisible()

  const { records } = await server('GET', `/daily-records?farm_id=${farm.id}`)
  // The cost booked last comes first. The array must have exactly these two entries, so a repeated
  // save would fail here.
  expect(records).toMatchObject([{ costs_amount: 300 }, { costs_amount: 75 }])
  expect((await server('GET', `/assets/${asset.id}`)).maintenance_logs).toMatchObject([
    { description: 'تبديل الصمام', cost: 1250, maintenance_date: today() },
  ])
})

test('a service is completed on the dashboard, with a photo beside the earlier one', async ({
  page,
  request,
}) => {
  const { server, account, user_id } = await newColleague(request, 'engineer')
  const { id } = await server('POST', '/services', {
    title: 'تقليم',
    service_type: 'pruning',
    scheduled_date: today(),
    assigned_to: user_id,
  })
  await server('PATCH', `/services/${id}`, { images: ['/files/demo/before.png'] })
  await openDashboard(page, account)
  await button(page, 'الخدمات الزراعية (1)').click()
  await button(page, 'تقليم').click()
  await button(page, '▶ بدء التنفيذ').click()
  await button(page, '✓ إتمام الخدمة').click()
  await button(page, 'إضافة صورة').click()
  await chooseFiles(button(page, 'من المعرض'), [photo])
  // The button for deleting photo 2 shows that the new photo is in place beside the earlier one,
  // so completing can't run ahead of it.
  await expect(button(page, 'حذف الصورة 2')).toBeVisible()
  await button(page, 'تأكيد الإتمام').click()
  await expect(group(page, 'تقليم')).toBeHidden()
  // The earlier photo keeps its path and its first place, with exactly one new photo after it.
  expect(await server('GET', `/services/${id}`)).toMatchObject({
    status: 'completed',
    images: ['/files/demo/before.png', expect.any(String)],
  })
})

test('a dashboard that can’t be read shows only that, and a filter in the address opens the general tasks', async ({
  page,
}) => {
  await page.route('**/api/employee/dashboard', (route) =>
    route.fulfill({ status: 500, json: { error: 'عطل' } }),
  )
  // Signs in with an existing account instead of a new colleague, so the two tasks named below
  // must already be among its data.
  await signIn(page, 'employee')
  await page.goto('/employee-dashboard')
  await expect(page.getByText('تعذّر تحميل البيانات')).toBeVisible()
  // Farms, counts and "nothing here" texts must all be absent, as a failed read must not look like
  // an empty day.
  await expect(page.getByText(/مزارعي|سجلات اليوم|لا توجد/)).toHaveCount(0)

  await page.goto('/my-tasks?filter=overdue')
  await expect(button(page, 'الحالة: متأخر')).toBeVisible()
  await expect(group(page, 'شراء وصلات ري بالتنقيط')).toContainText('متأخرة')
  // Checked only after the late task is visible: in a list still loading, a count of zero would
  // pass too early.
  await expect(group(page, 'تصوير مراحل التأسيس')).toHaveCount(0)
})

test('days later and without a connection, the app starts with the farms and the work', async ({
  page,
  request,
}) => {
  const { server, farm, account, user_id } = await newColleague(request, 'employee')
  await server('POST', `/farms/${farm.id}/projects`, { name: 'الخيار', project_type: 'cucumber' })
  const work = { assigned_to: user_id, scheduled_date: today() }
  await server('POST', `/farms/${farm.id}/care-tasks`, { ...work, title: 'ري الخيار' })
  const task = { title: 'جرد المخزن', task_type: 'report', assigned_to: user_id }
  await server('POST', '/general-tasks', task)
  await openDashboard(page, account)
  // The details, and then both lists, are opened while the servers answer, because the later start
  // without them has to show what was read here.
  await button(page, 'تفاصيل المزرعة').click()
  await expect(tab(page, 'العناية')).toBeVisible()
  await page.keyboard.press('Escape')
  await tab(page, 'مهامي').click()
  await expect(group(page, 'ري الخيار')).toBeVisible()
  await tab(page, 'مهامي العامة').click()
  await expect(group(page, task.title)).toBeVisible()
  // Only the servers' paths fail, because the browser has to fetch the app itself.
  const servers = /\/(api|auth\/v1|rest\/v1)\//
  await page.route(servers, (route) => route.abort())
  await tab(page, 'لوحة الموظف').click()
  await button(page, new RegExp(task.title)).click()
  // This change can't reach the server, and must survive the page loads and the two days that
  // follow.
  await button(page, 'بدء التنفيذ').click()
  await expect(page.getByRole('dialog')).toBeHidden()

  // Runs before the app's own scripts on every later page load. The browser reports itself offline
  // until `isBack` exists on the window, and a new load would clear that mark again.
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'onLine', { get: () => 'isBack' in window }),
  )
  await page.clock.setSystemTime(Date.now() + 2 * 86_400_000)
  await page.goto('/my-tasks')
  await expect(group(page, 'ري الخيار')).toBeVisible()
  await page.goto('/employee-dashboard')
  // The failed read is reported, yet the farm's details still open from what was kept.
  await expect(page.getByText('تعذّر تحميل البيانات')).toBeVisible()
  await button(page, 'تفاصيل المزرعة').click()
  await expect(tab(page, 'العناية')).toBeVisible()
  await page.keyboard.press('Escape')
  await button(page, 'إدخال يومي').click()
  await button(group(page, 'الخيار'), 'إدخال يومي').click()
  await button(page, 'إضافة سجل').click()
  await fieldWith(page, 'المبلغ (ر.س)').fill('40')
  await button(page, 'حفظ السجل').click()
  await expect(page.getByRole('dialog').getByText('بانتظار المزامنة')).toBeVisible()
  await page.goto('/my-tasks?tab=general')
  await expect(group(page, task.title)).toContainText('بانتظار المزامنة')

  await page.clock.setSystemTime(Date.now())
  await endRoutes(page)
  // The mark is set before the event is sent, so a listener that looks at navigator.onLine already
  // finds it true.
  await page.evaluate(() =>
    Object.assign(window, { isBack: true }).dispatchEvent(new Event('online')),
  )
  await expect(group(page, task.title)).not.toContainText('بانتظار المزامنة')
  // The record may still be on its way, although nothing is marked as waiting any more.
  const records = async () => (await server('GET', `/daily-records?farm_id=${farm.id}`)).records
  // Reads again until the record arrives, and accepts exactly one, with the 40 entered offline.
  await expect.poll(records).toMatchObject([{ costs_amount: 40 }])
})

test('a late task’s notification, and a service in the calendar, open the tab that lists them', async ({
  page,
  request,
}) => {
  const { server, account, user_id } = await newColleague(request, 'employee')
  const service = { title: 'حرث الحقل', service_type: 'plowing', scheduled_date: today() }
  await server('POST', '/services', { ...service, assigned_to: user_id })
  // Due yesterday, so the task is late from the start and has a notification to click.
  const late = { title: 'شراء البذور', due_date: addDays(today(), -1), assigned_to: user_id }
  await server('POST', '/general-tasks', late)
  await signIn(page, account)
  await button(page, /شراء البذور/).click()
  await expect(group(page, late.title)).toContainText('متأخرة')
  // Starts from two different tabs, so the calendar must choose the services tab itself rather
  // than return to the one used last.
  for (const other of ['مزارعي', 'مهامي العامة']) {
    await tab(page, other).click()
    await tab(page, 'تقويمي').click()
    await button(page, new RegExp(`^${service.title}`)).click()
    await expect(tab(page, 'خدماتي')).toHaveAttribute('aria-selected', 'true')
  }
})
