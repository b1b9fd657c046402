/*
 * Follows notifications and mailings from the sender's screen to the receiver, often with two
 * phones signed in at the same time. The receiver has to be listening before the other side sends,
 * and each wait for a response starts before the click that causes it. Lost answers and cut
 * connections check that nothing is sent twice or dropped silently. Results are read from the
 * screen, from the server's tables and from the server's mail folder.
 */
import type { Page } from '@playwright/test'
import { mailedTo } from '../testing/server/mail'
import { answerDialog, button, endRoutes, loseAnswer, openFromMore } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, openFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * Matches the bell with and without its unread count, so the same locator still works after the
 * count changes.
 */
const bell = (page: Page) => button(page, /^الإشعارات(، غير المقروءة .*)?$/).first()

/** Signs in, and waits until the phone is subscribed and due notifications are created. */
async function signInListening(page: Page, account: string) {
  const listens = page
    .waitForEvent('websocket')
    .then((socket) =>
      socket.waitForEvent('framereceived', ({ payload }) => payload.includes('Subscribed')),
    )
  // Both waits are set up before the sign-in begins, because the socket may open and the scheduled
  // notifications may be created while it is still running.
  await Promise.all([listens, page.waitForResponse(/persist_scheduled/), signIn(page, account)])
}

test('a broadcast whose answer is lost reaches its role alone, once and with its whole text', async ({
  page,
  otherPhone,
  request,
}) => {
  const employee = await otherPhone()
  await signInListening(employee, 'employee')
  const tables = await serverAs(request, 'employee', '/rest/v1')
  // Old notifications are marked as read first, so that the count of 1 further down can only come
  // from the broadcast.
  const marked = employee.waitForResponse((answer) => answer.request().method() === 'PATCH')
  await button(employee, 'تحديد الكل كمقروء').click()
  await marked
  await expect(bell(employee)).toHaveAccessibleName('الإشعارات')

  // The repeated sentence is cut to 490 characters and the ending adds 10, which gives exactly the
  // limit of 500. The distinct ending would be missing if the text were cut off anywhere on the
  // way.
  const text = `${'تُغلق مضخات الري صباح الغد للصيانة. '.repeat(20).slice(0, 490)} والسلام..`
  await signIn(page, 'admin')
  await openFromMore(page, 'إرسال إشعار جماعي')
  await page.getByLabel('عنوان الإشعار').fill('صيانة المضخات')
  await page.getByLabel('محتوى الإشعار').fill(text)
  await expect(page.getByText('500/500')).toBeVisible()
  await button(page, 'حسب الدور').click()
  // Choosing to send by role is not enough; the button stays disabled until a role is picked.
  await expect(button(page, 'إرسال الإشعار')).toBeDisabled()
  await page.getByRole('combobox', { name: /^الفئة/ }).click()
  await page.getByRole('radio', { name: 'موظفون', exact: true }).click()
  await page.route('**/notifications/broadcast', loseAnswer)
  await button(page, 'إرسال الإشعار').click()
  await answerDialog(page, 'لم يصل رد الخادم')
  await endRoutes(page)
  // The form still holds the message, so this press repeats the same broadcast. The unread count
  // of 1 and the single row in the table show that the employee got it once.
  await button(page, 'إرسال الإشعار').click()
  await answerDialog(page, 'تم إرسال الإشعار إلى')
  await expect(page.getByLabel('عنوان الإشعار')).toHaveValue('')

  await expect(bell(employee)).toHaveAccessibleName('الإشعارات، غير المقروءة 1')
  const body = employee.getByText(text)
  // A text cut off by its box would have a scroll height well above its visible height. Up to 7
  // pixels of difference are tolerated.
  expect(await body.evaluate((shown) => shown.scrollHeight - shown.clientHeight)).toBeLessThan(8)
  await expect(employee.getByText('اضغط للانتقال')).toBeHidden()
  // This notification leads nowhere: a tap marks it as read and the address stays the same.
  await body.click()
  await expect(bell(employee)).toHaveAccessibleName('الإشعارات')
  await expect(employee).toHaveURL('/notifications')

  const asked = '/notifications?title=eq.صيانة المضخات'
  expect(await tables('GET', asked)).toHaveLength(1)
  expect(await (await serverAs(request, 'investor', '/rest/v1'))('GET', asked)).toEqual([])
  await button(employee, 'حذف الإشعار: صيانة المضخات').click()
  await expect(body).toBeHidden()
  // The screen may drop the notification before the server has deleted it, so the table is polled.
  await expect.poll(() => tables('GET', asked)).toEqual([])
})

test('a type of notification that is switched off stays away, and a tap on one that is on opens the tasks at once', async ({
  page,
  otherPhone,
  request,
}) => {
  const farm = await createManagedFarm(request, 'الرمان')
  const { data } = await farm.server('GET', '/employees?search=ليلى الشمري')
  await farm.server('PATCH', `/farms/${farm.id}`, { assigned_engineer_id: data[0].id })
  const manager = await otherPhone('farm_manager')
  await openFarm(manager, farm.name)
  await manager.getByRole('tab', { name: 'العناية', exact: true }).click()
  // Returns only after the notify request has been answered and the form has closed. The
  // preference in force during the call is therefore the one that counts for this task.
  async function assign(title: string) {
    await button(manager, 'إضافة إلى برنامج العناية الشهري').click()
    await manager.getByLabel('العنوان').fill(title)
    await manager.getByRole('combobox', { name: /^تعيين/ }).click()
    await manager.getByRole('radio', { name: 'ليلى الشمري' }).click()
    const told = manager.waitForResponse(/task-assignment-notify/)
    await button(manager, 'حفظ المهمة').click()
    await told
    await expect(manager.getByLabel('العنوان')).toBeHidden()
  }
  const assigned = page.getByRole('switch', { name: 'مهمة جديدة مُسندة' })
  // Waits until the preference is stored; otherwise the next assignment could still be judged by
  // the old one.
  async function flip() {
    const stored = page.waitForResponse(/notification_preferences\?on_conflict/)
    await assigned.click()
    await stored
  }

  await signInListening(page, 'engineer')
  await openFromMore(page, 'إعدادات الإشعارات')
  await flip()
  await assign('تقليم الرمان')
  await openFromMore(page, 'إعدادات البريد الإلكتروني')
  // The switch of the same name on the e-mail screen is still on, so the two channels are stored
  // separately. Going back then shows that the other one was really saved as off.
  await expect(assigned).toBeChecked()
  await openFromMore(page, 'إعدادات الإشعارات')
  await expect(assigned).not.toBeChecked()
  await flip()
  await assign('تسميد الرمان')

  await page.context().setOffline(true)
  await assigned.click()
  await answerDialog(page, 'فشل حفظ الإعداد')
  // A change that can't be saved is taken back, so the switch shows what the server has.
  await expect(assigned).toBeChecked()
  await page.context().setOffline(false)

  await bell(page).click()
  const notice = (task: string) => button(page, new RegExp(`مهمة جديدة مسندة إليك.*${task}`))
  // The later task is awaited first. Once it is there, the absence of the earlier one means that
  // it was held back and is not merely late.
  await expect(notice('تسميد الرمان')).toContainText('اضغط للانتقال')
  await expect(notice('تقليم الرمان')).toBeHidden()
  // Marking the notification as read gets no answer.
  await page.route('**/rest/v1/notifications?id=*', () => {})
  await notice('تسميد الرمان').click()
  await expect(page).toHaveURL('/my-tasks')
})

test('a check for notifications says if there is no connection', async ({ page, context }) => {
  await signIn(page, 'employee')
  await page.goto('/notifications-diagnostic')
  // The run with a connection shows that the button works, so the failure below is due to the
  // missing connection.
  await button(page, 'تشغيل المزامنة الآن').click()
  await expect(page.getByText(/^تمت المزامنة — إشعارات جديدة: \d/)).toBeVisible()
  await context.setOffline(true)
  await button(page, 'تشغيل المزامنة الآن').click()
  await expect(page.getByText('فشل: لا يوجد اتصال بالإنترنت')).toBeVisible()
})

test('a mailing never waits on the phone, and reaches both typed addresses once it is sent', async ({
  page,
  context,
  ownServer,
}) => {
  await signIn(page, 'super_admin')
  await openFromMore(page, 'مركز البريد')
  const text = 'نرحب بكم في معرض التمور يوم الخميس.'
  await page.getByLabel('عنوان البريد').fill('معرض التمور')
  const content = page.getByLabel('المحتوى', { exact: true })
  await content.fill(text)
  await button(page, 'بريد مخصص').click()
  // Each row is an address, the button to press and the dialog expected, if any. The first row
  // succeeds, the second repeats it, and the last two show that an incomplete address is refused
  // both when adding and when sending.
  for (const [address, press, fault] of [
    ['amal@farm.test', 'إضافة البريد'],
    ['amal@farm.test', 'إضافة البريد', 'هذا البريد مضاف مسبقاً'],
    ['badr@farm', 'إضافة البريد', 'يرجى إدخال بريد إلكتروني صحيح'],
    ['badr@farm', 'إرسال البريد', 'يرجى إدخال بريد إلكتروني صحيح'],
  ] as const) {
    await page.getByLabel('بريد المستلم').fill(address)
    await button(page, press).click()
    if (fault) await answerDialog(page, fault)
  }

  await page.getByLabel('بريد المستلم').fill('badr@farm.test')
  await context.setOffline(true)
  // The second address is typed but never added with its button. Sending takes it into the list
  // even though the mailing itself is refused, hence the 2 recipients below.
  await button(page, 'إرسال البريد').click()
  await answerDialog(page, 'لا يوجد اتصال بالإنترنت')
  await expect(content).toHaveValue(text)
  await expect(page.getByText('سيُرسل البريد إلى: 2 بريد إلكتروني')).toBeVisible()
  await context.setOffline(false)
  // The title is new, so a mailing from the first press would be noticed.
  await page.getByLabel('عنوان البريد').fill('معرض التمور السنوي')
  // The request is held here until the content is seen to be locked, so the text can't change
  // while it is being sent.
  await page.route('**/email-broadcast', async (route) => {
    await expect(content).not.toBeEditable()
    await route.fallback()
  })
  await button(page, 'إرسال البريد').click()
  await answerDialog(page, 'تمت إضافة 2 إيميل')

  // The dialog only says that the mails were queued, so the folder is polled until both have
  // arrived.
  await expect
    .poll(() => mailedTo(ownServer.mailFolder, text))
    .toEqual(['amal@farm.test', 'badr@farm.test'])
  await openFromMore(page, 'مركز البريد')
  const card = page.getByRole('group', { name: 'معرض التمور' })
  await expect(card.getByLabel('أُرسل: 2')).toBeVisible()
  await expect(card.getByText('أُرسل', { exact: true })).toHaveCount(2)
})

test('a retry mails the failed addresses alone, and none counts as failed any more', async ({
  page,
  ownServer,
}) => {
  await signIn(page, 'super_admin')
  await openFromMore(page, 'مركز البريد')
  const cards = page.getByRole('group', { name: 'دعوة إلى يوم الحصاد' })
  // This assertion needs exactly one matching card. After the retry there are two, the old mailing
  // and the new one, and both must show 0 failed.
  await expect(cards).toContainText(/أُرسل جزئياً.*Mailbox full/)
  await button(cards, 'إعادة إرسال الفاشل (2)').click()
  await answerDialog(page, 'تمت إعادة جدولة 2 بريد فاشل')

  await expect
    .poll(() => mailedTo(ownServer.mailFolder, 'يوم الحصاد'))
    .toEqual(['client@tarvio.test', 'investor@tarvio.test'])
  await expect(cards).toHaveCount(2)
  await expect(cards.getByLabel('فشل: 0')).toHaveCount(2)
})

test('only the top administrator can open the e-mail center', async ({ page }) => {
  await signIn(page, 'admin')
  await page.goto('/email-center')
  // An ordinary administrator who enters the address directly is sent back to the menu.
  await expect(page).toHaveURL('/more')
})
