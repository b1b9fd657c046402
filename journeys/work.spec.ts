/*
 * Follows work from planning to completion, through the screens of those who assign it and those
 * who do it. Farms, services and tasks that a test only needs as a starting point are made through
 * the API, and results are read back there or on another person's screen. `otherPhone` gives a
 * second person a browser of their own, so one can be offline while the other works on. Several
 * steps wait for a sync mark to vanish or a form to fill, because the next step reads what the
 * former one stored.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { addMonths, monthOf, today } from '../src/lib/dates'
import { button, confirm, endRoutes, typeDate } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, listRefusedFromSheet, openFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { addPhotos } from './steps/work-steps'

/**
 * Must be the name of the employee behind the sign-in 'engineer': farms and tasks are assigned by
 * this name, while the tests sign in by role.
 */
const ENGINEER = 'ليلى الشمري'

/**
 * An employee has two ids: the farm is assigned by the employee's own `id`, while `engineerId` is
 * the `user_id`, by which a service is assigned. The first match of the search is taken; with
 * none, this throws.
 */
async function farmOfEngineer(request: APIRequestContext, kind: string) {
  const farm = await createManagedFarm(request, kind)
  const { data } = await farm.server('GET', `/employees?search=${ENGINEER}`)
  await farm.server('PATCH', `/farms/${farm.id}`, { assigned_engineer_id: data[0].id })
  return { ...farm, engineerId: data[0].user_id }
}

async function openTab(page: Page, farm: string, tab: string) {
  await openFarm(page, farm)
  // Names match by substring unless `exact` is set, so a tab whose name merely contains this one
  // would match too.
  await page.getByRole('tab', { name: tab, exact: true }).click()
}

async function assignToEngineer(page: Page) {
  await page.getByRole('combobox', { name: /^تعيين/ }).click()
  await page.getByRole('radio', { name: ENGINEER }).click()
}

test('a recurring care task is planned, completed offline, and due again in the next month', async ({
  page,
  otherPhone,
  request,
}) => {
  const { name } = await farmOfEngineer(request, 'الليمون')
  await signIn(page, 'farm_manager')
  await openTab(page, name, 'العناية')
  await button(page, 'إضافة إلى برنامج العناية الشهري').click()
  await page.getByLabel('العنوان').fill('ري الليمون')
  await assignToEngineer(page)
  await button(page, 'حفظ المهمة').click()
  const task = page.getByRole('group', { name: 'ري الليمون' })
  await expect(task).toContainText(ENGINEER)

  const engineer = await otherPhone('engineer')
  await openTab(engineer, name, 'العناية')
  const own = engineer.getByRole('group', { name: 'ري الليمون' })
  await expect(own).toContainText('مُكلف بك')
  await engineer.context().setOffline(true)
  await button(engineer, 'تنفيذ ري الليمون').click()
  await button(engineer, 'مكتملة').last().click()
  await engineer.getByLabel('ملاحظات').fill('رُوي القطاع كله')
  await button(engineer, 'تحديث').last().click()
  await confirm(engineer, 'حسناً')
  // Offline the task must show both at once: completed on this phone, and still waiting to be
  // sent.
  await expect(own).toContainText(/مكتملة.*بانتظار المزامنة/)
  await engineer.context().setOffline(false)
  // The manager reads the task next, so the completion has to have reached the server first.
  await expect(own).not.toContainText('بانتظار المزامنة')

  await openTab(page, name, 'العناية')
  await expect(task).toContainText('رُوي القطاع كله')
  // Archiving the month closes the completed task and opens a new one in its place, so the same
  // group then shows a pending task.
  await button(page, /^أرشفة شهر/).click()
  await confirm(page, 'أرشفة')
  await expect(page.getByText('تم فتح 1 مهمة للشهر التالي')).toBeVisible()
  await confirm(page, 'حسناً')
  await expect(task).toContainText('معلقة')
  // Turns the ISO date into the order on screen: 2026-02-05 becomes 05/02/2026.
  await expect(task).toContainText(addMonths(today(), 1).split('-').reverse().join('/'))

  // The completed task stays in the calendar, and opens its farm.
  await page.goto('/calendar')
  await button(page, new RegExp(`رعاية: ري الليمون — ${name}.*مكتمل`)).click()
  await expect(task).toContainText('معلقة')
})

test('a service is completed with photos, and a corrected title leaves the rest alone', async ({
  page,
  otherPhone,
  request,
}) => {
  const { id: farm_id, server, engineerId } = await farmOfEngineer(request, 'التين')
  const title = `تقليم ${Date.now()}`
  // The branch is looked up again because `farmOfEngineer` does not return it. It is stored with
  // the service so that the last check can tell whether an edit lost it.
  const { data: employees } = await server('GET', `/employees?search=${ENGINEER}`)
  const { branch_id } = employees[0]
  const { id } = await server('POST', '/services', {
    title,
    farm_id,
    branch_id,
    service_type: 'pruning',
    scheduled_date: today(),
    assigned_to: engineerId,
    cost: 400,
  })

  await signIn(page, 'engineer')
  await page.goto('/employee-calendar')
  await button(page, new RegExp(title)).click()
  // The sheet stays open until the answer, which would otherwise close the next sheet.
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  // Holds back the page's requests for this service until `arrive()` is called, which keeps the
  // saving state on screen long enough to check that the sheet can't be closed.
  await page.route(`**/api/services/${id}`, (route) => arrived.then(() => route.fallback()))
  await button(page, '▶ بدء التنفيذ').click()
  await expect(button(page.getByRole('dialog'), 'إغلاق')).toBeDisabled()
  arrive()
  await expect(page.getByRole('dialog')).toBeHidden()
  await endRoutes(page)
  await button(page, new RegExp(title)).click()
  await button(page, '✓ إتمام الخدمة').click()
  await addPhotos(page, 2)
  // Going back to the details keeps the photos.
  await button(page, 'إلغاء').click()
  await button(page, '✓ إتمام الخدمة').click()
  await button(page, 'تأكيد الإتمام').click()
  // The form was left and opened again in between, and must still hold exactly the two photos.
  await expect(button(page, new RegExp(`${title}.*2 صورة`))).toBeVisible()

  const manager = await otherPhone('farm_manager')
  await manager.goto('/services')
  await expect(button(manager, new RegExp(`${title}.*400 ر.س`))).toBeVisible()
  await button(manager, `تعديل ${title}`).click()
  // Waits until the form is filled with the stored values before the title is changed.
  await expect(manager.getByLabel('التكلفة (ر.س)')).toHaveValue('400')
  await manager.getByLabel('العنوان').fill(`${title} الشتوي`)
  await button(manager, 'حفظ الخدمة').click()
  await expect(button(manager, `تعديل ${title} الشتوي`)).toBeVisible()
  // Only the title was edited, so the completion, both photos and the branch must be as before.
  // The array demands exactly two images.
  expect(await server('GET', `/services/${id}`)).toMatchObject({
    status: 'completed',
    completion_date: today(),
    images: [expect.any(String), expect.any(String)],
    branch_id,
  })
})

test('a program task is executed in two steps, and the first one’s note and photo remain', async ({
  page,
  request,
}) => {
  const { id, name, server } = await farmOfEngineer(request, 'المانجو')
  const month = `/care-programs/${id}/${monthOf(today())}`
  await server('POST', `${month}/tasks`, { title: 'تسميد', scheduled_date: today() })
  await signIn(page, 'engineer')
  await openTab(page, name, 'برنامج الرعاية')

  await button(page, 'تنفيذ تسميد').click()
  await button(page, 'قيد التنفيذ').click()
  await page.getByLabel('ملاحظات التنفيذ').fill('نصف الصفوف')
  await addPhotos(page, 1)
  await button(page, 'تأكيد التنفيذ').click()
  await expect(page.getByRole('group', { name: 'تسميد' })).toContainText('نصف الصفوف')

  await button(page, 'تنفيذ تسميد').click()
  // The second step starts from the stored note. No status is tapped this time, so the form itself
  // has to propose completion, which the 100% below confirms.
  await expect(page.getByLabel('ملاحظات التنفيذ')).toHaveValue('نصف الصفوف')
  await button(page, 'تأكيد التنفيذ').click()
  await expect(page.getByText('100%', { exact: true })).toBeVisible()
  expect((await server('GET', month)).tasks).toMatchObject([
    { status: 'completed', execution_notes: 'نصف الصفوف', images: [expect.any(String)] },
  ])
})

test('a program is begun offline, and a task that the server refuses comes back into its form', async ({
  page,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'الرمان')
  // The month before the current one, also across a new year: from 2026-01 it is 2025-12.
  const lastMonth = addMonths(monthOf(today()), -1)
  await signIn(page, 'farm_manager')
  await openTab(page, name, 'برنامج الرعاية')
  // The tab must have been read before the connection goes, or there would be nothing to work with
  // offline.
  await expect(button(page, 'إنشاء برنامج الشهر')).toBeVisible()

  await page.context().setOffline(true)
  // Matches buttons that consist of a month's name and a four-digit year. The index starts at 0,
  // so this takes the second, last month's, where the program is looked for at the end.
  await button(page, /^\D+ \d{4}$/)
    .nth(1)
    .click()
  await button(page, 'إنشاء برنامج الشهر').click()
  await button(page, 'إضافة أولى المهام').click()
  await page.getByLabel('عنوان المهمة').fill('تعشيب')
  await button(page, 'حفظ المهمة').click()
  await expect(page.getByRole('group', { name: 'تعشيب' })).toContainText('بانتظار المزامنة')

  // Refuses only the first attempt to send the task, so the resent one reaches the real server. It
  // has to be in place before the connection returns, as the queue is sent right then.
  await page.route(
    '**/tasks',
    (route) => route.fulfill({ status: 400, json: { error: 'مرفوض' } }),
    { times: 1 },
  )
  await page.context().setOffline(false)
  await listRefusedFromSheet(page)
  await button(page, 'تعديل وإعادة الإرسال').click()
  // Saved without typing anything: the title found on the server at the end must have come back
  // with the refused task.
  await button(page, 'حفظ المهمة').click()
  await expect(page.getByText('0/1')).toBeVisible()
  await expect(button(page, /فشل مزامنة/)).toHaveCount(0)
  expect((await server('GET', `/care-programs/${id}/${lastMonth}`)).tasks).toMatchObject([
    { title: 'تعشيب' },
  ])
})

test('an assigned task is found in pending work and through the calendar, which show an error if they can’t be read', async ({
  page,
  otherPhone,
  request,
}) => {
  const title = `زيارة ${Date.now()}`
  const supervisor = await otherPhone('field_supervisor')
  await supervisor.goto('/tasks')
  await button(supervisor, 'إضافة').click()
  await supervisor.getByLabel('العنوان').fill(title)
  await typeDate(supervisor, 'تاريخ الاستحقاق', today())
  await assignToEngineer(supervisor)
  await button(supervisor, 'حفظ المهمة').click()
  await expect(supervisor.getByRole('group', { name: title })).toContainText(ENGINEER)
  // Newer tasks push it far down its list.
  const server = await serverAs(request, 'admin')
  // Because the task is now far down, the checks below ask whether it is in the viewport, not
  // merely visible: the list has to scroll to it.
  for (let n = 0; n < 20; n++) await server('POST', '/general-tasks', { title: `مهمة ${n}` })

  await signIn(page, 'admin')
  await page.goto('/calendar')
  await button(page, 'مهام').click()
  await button(page, new RegExp(title)).click()
  await expect(page.getByRole('group', { name: title })).toBeInViewport()
  // The screen was only hidden, and has to react to the same tap again.
  await page.getByPlaceholder('بحث في المهام...').fill('لا شيء')
  // Goes back through the app's own navigation, since loading the address would start the screen
  // afresh and lose the search that now hides the task.
  await page.getByRole('tab', { name: 'المزيد' }).click()
  await page.getByText('التقويم الموحد').click()
  await button(page, new RegExp(title)).click()
  await expect(page.getByRole('group', { name: title })).toBeInViewport()

  // Only one of the sources fails. The screen must name what is missing and still show the task
  // from the others.
  await page.route('**/api/care-tasks/pending', (route) =>
    route.fulfill({ status: 500, json: { error: 'عطل' } }),
  )
  await page.goto('/admin-pending-tasks')
  await expect(page.getByText('تعذّر تحميل: مهام الرعاية')).toBeVisible()
  await button(page, ENGINEER).click()
  await expect(page.getByText(title)).toBeVisible()

  const work = /general.tasks|care.tasks|agricultural_services|\/rest\/v1\/(contracts|assets|sales)/
  // The dot stands for any separator, so general-tasks and general_tasks are both cut off, as are
  // the tables read directly.
  await page.route(work, (route) => route.abort())
  for (const screen of ['/admin-pending-tasks', '/calendar']) {
    await page.goto(screen)
    await expect(button(page, 'إعادة المحاولة الآن')).toBeInViewport()
    // What could not be read must not pass for an empty list or zero pending tasks. This comes
    // after the wait for the retry button, because a page that is still loading would meet it too.
    await expect(page.getByText(/لا توجد (مهام|أحداث)|0 معلقة/)).toHaveCount(0)
  }
})
