/*
 * Follows requests from an investor or client to the staff's inbox and back, through a lost
 * answer, outdated forms and refusals. openInInbox opens a request's dialog from a freshly loaded
 * list; if somebody else saves while it stays open, it holds an older view, and the tests check
 * which changes are still taken. The notes carry a number from the clock, because they are what
 * finds a request's card again. The first two tests end by counting the notifications that were
 * stored.
 */
import type { Page } from '@playwright/test'
import { answerDialog, button, endRoutes, group as card, loseAnswer } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createInvestorsFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { chooseFiles, photo } from './steps/work-steps'

/**
 * Loads the inbox anew, so an earlier form on that page is given up. The returned locator is
 * looked up at each use and points at whichever request dialog is open then.
 */
async function openInInbox(page: Page, notes: string) {
  await page.goto('/admin-investor-requests')
  await card(page, notes).getByText(notes).click()
  return page.getByRole('dialog', { name: 'معالجة الطلب' })
}

test('a request is filed once although the server’s answer is lost, and neither of two administrators undoes the other’s step', async ({
  page,
  otherPhone,
  request,
}) => {
  const notes = `زيارة ${Date.now() % 1_000_000}`
  await signIn(page, 'investor')
  await page.goto('/investor-requests')
  await button(page, 'طلب جديد').click()
  await page.getByLabel('التفاصيل والملاحظات').fill(notes)
  const year = page.getByLabel('التاريخ المفضل (اختياري)، السنة')
  await year.fill('2020')
  await page.getByLabel('التاريخ المفضل (اختياري)، الشهر').fill('03')
  await page.getByLabel('التاريخ المفضل (اختياري)، اليوم').fill('15')
  // The photo is attached before the first attempt is refused; the attachment in the inbox later
  // shows that it outlived the refusal.
  await chooseFiles(button(page, 'إرفاق صورة'), [photo])
  await button(page, 'إرسال الطلب').click()
  await expect(page.getByRole('alertdialog')).toContainText('اختر اليوم أو يوماً بعده')
  await button(page, 'حسناً').click()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  // Just the year is replaced: day and month have to be still in the form, which gives 15/03/2099.
  await year.fill('2099')
  await page.route('**/investor/requests', loseAnswer, { times: 1 })
  await button(page, 'إرسال الطلب').click()
  await button(page, 'حسناً').click()
  // Two cards with these notes would make the locator ambiguous and fail the test, so this also
  // shows that the request was filed once.
  await expect(card(page, notes).getByRole('button', { name: 'حذف الطلب' })).toBeVisible()
  await expect(card(page, notes)).toContainText('15/03/2099')

  const [replying, deciding] = await Promise.all([otherPhone('admin'), otherPhone('farm_manager')])
  // Both dialogs are opened before either is saved, so each starts from the request as it was
  // filed.
  const [reply, decision] = [await openInInbox(replying, notes), await openInInbox(deciding, notes)]
  await expect(reply.getByRole('button', { name: 'عرض المرفق' })).toBeVisible()
  await decision.getByRole('button', { name: 'قيد التنفيذ' }).click()
  // The handler never answers, which holds back the reading of the list until endRoutes.
  await deciding.route('**/admin/investor-requests?*', () => {})
  await button(deciding, 'حفظ التغييرات').click()
  await expect(decision).toBeHidden()
  // The new status shows although the list has not been read again yet.
  await expect(card(deciding, notes)).toContainText('قيد التنفيذ')
  await endRoutes(deciding)
  const secondReply = (await openInInbox(deciding, notes)).getByLabel(/رد الإدارة/)
  await secondReply.fill('رد آخر')
  await reply.getByLabel(/رد الإدارة/).fill(`أهلاً بك، ${notes}`)
  // This form is older than the new status, but its change is to the reply, so it goes through.
  // The second reply was begun before this one was stored and is refused, with its text left in
  // the field.
  await button(replying, 'حفظ التغييرات').click()
  await expect(card(replying, notes)).toContainText('تم الرد')
  await button(deciding, 'حفظ التغييرات').click()
  await answerDialog(deciding, `وهو الآن «أهلاً بك، ${notes}»`)
  await expect(secondReply).toHaveValue('رد آخر')
  await button(deciding, 'إلغاء').click()

  // One closes the request, so the other can't cancel it from an older view.
  const [closing, cancelling] = [
    await openInInbox(replying, notes),
    await openInInbox(deciding, notes),
  ]
  await button(closing, 'مكتمل').click()
  await button(closing, 'حفظ التغييرات').click()
  await expect(closing).toBeHidden()
  await button(cancelling, 'ملغى').click()
  await button(cancelling, 'حفظ التغييرات').click()
  await answerDialog(deciding, 'وهو الآن «مكتمل»')

  await page.reload()
  await expect(card(page, notes)).toContainText('مكتمل')
  await expect(card(page, notes)).toContainText('أهلاً بك')
  await expect(card(page, notes).getByRole('button', { name: 'حذف الطلب' })).toBeHidden()
  const tables = await serverAs(request, 'investor', '/rest/v1')
  // The reply notifies the investor, and so does the closing; refused changes don't.
  expect(await tables('GET', `/notifications?body=eq.أهلاً بك، ${notes}`)).toHaveLength(2)
})

test('the reply to a request that was withdrawn meanwhile fails, stays in its form, and notifies nobody', async ({
  page,
  otherPhone,
  request,
}) => {
  const notes = `استفسار ${Date.now() % 1_000_000}`
  const server = await serverAs(request, 'client')
  const filed = await server('POST', '/investor/requests', { request_type: 'project_note', notes })
  await signIn(page, 'admin')
  // The administrator's form is open before the client withdraws the request, so the reply is sent
  // to something that is gone.
  const reply = (await openInInbox(page, notes)).getByLabel(/رد الإدارة/)
  await reply.fill('رد متأخر')

  const client = await otherPhone('client')
  await client.goto('/investor-requests')
  await card(client, notes).getByRole('button', { name: 'حذف الطلب' }).click()
  await button(client, 'حذف').click()
  await expect(card(client, notes)).toBeHidden()

  await button(page, 'حفظ التغييرات').click()
  await expect(page.getByRole('alertdialog')).toContainText('فشل حفظ التغييرات')
  await button(page, 'حسناً').click()
  await expect(reply).toHaveValue('رد متأخر')
  const tables = await serverAs(request, 'client', '/rest/v1')
  expect(await tables('GET', `/notifications?related_id=eq.${filed.id}`)).toEqual([])
})

test('a refused request comes back into its form, without a farm that the investor has lost', async ({
  page,
  context,
  request,
}) => {
  const farm = await createInvestorsFarm(request)
  const notes = `سؤال ${Date.now() % 1_000_000}`
  await signIn(page, 'investor')
  await page.goto('/investor-requests')
  await button(page, 'طلب جديد').click()
  // The accessible name starts with the label and ends with the chosen value, so the same locator
  // later tells what is chosen.
  const choice = page.getByRole('combobox', { name: /^المزرعة/ })
  await choice.click()
  await page.getByRole('radio', { name: farm.name }).click()
  await page.getByLabel('التفاصيل والملاحظات').fill(notes)
  await context.setOffline(true)
  await button(page, 'إرسال الطلب').click()
  await answerDialog(page, 'تم إرسال طلبك بنجاح')
  // The request fixture has its own connection, so the farm can be taken from the investor while
  // the browser is offline and the request still waits to be sent.
  await farm.server('PATCH', `/farms/${farm.id}`, { investor_id: null })
  await context.setOffline(false)

  await page.getByText(/فشل مزامنة/).click()
  await button(page, 'تعديل وإعادة الإرسال').click()
  await expect(choice).toHaveAccessibleName(/عام$/)
  await button(page, 'إرسال الطلب').click()
  await answerDialog(page, 'تم إرسال طلبك بنجاح')
  await expect(card(page, notes).getByRole('button', { name: 'حذف الطلب' })).toBeVisible()
})
