/*
 * Drives the recycle bin in the browser as an administrator and checks the outcome on screen as
 * well as by direct requests to the server. Each journey first makes its own farm, costs, customer
 * or tasks by request, so that the browser only has to archive, restore or purge them. The farm's
 * id doubles as a title and a code, by which later steps find what belongs to the journey.
 */
import { answerDialog, group as card } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

test('a farm archived by mistake is restored with its costs, and the log names both steps', async ({
  page,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'السلة')
  await server('POST', '/daily-records', {
    farm_id: id,
    record_date: '2026-02-01',
    costs_amount: 700,
  })
  // Asked once before the archiving and once after the restoring. The 700 in costs must come back
  // in an otherwise equal summary.
  const summary = () => server('GET', `/farm-history/${id}/summary`)
  const before = await summary()

  await signIn(page, 'admin')
  await page.goto('/farms')
  await page.getByRole('button', { name: `أرشفة ${name}` }).click()
  await answerDialog(page, name, 'تأكيد')
  await expect(page.getByText(name, { exact: true })).toBeHidden()
  await page.getByRole('tab', { name: 'المزيد' }).click()
  await page.getByText('سلة المحذوفات').click()
  await expect(card(page, name)).toContainText('10 أيام')
  await card(page, name).getByRole('button', { name: 'استعادة' }).click()
  await answerDialog(page, name, 'استعادة')
  await answerDialog(page, 'تمت استعادة العنصر بنجاح', 'حسناً')
  await expect(card(page, name)).toBeHidden()
  expect(await summary()).toEqual(before)

  await page.goto('/audit-log')
  // An array fixes the number and the order of the matching entries: restoring, archiving,
  // creating, so the latest step stands on top.
  await expect(card(page, `مزرعة: ${name}`)).toHaveText([/استعادة.*سارة/, /أرشفة.*سارة/, /إنشاء/])
})

test('the bin is emptied only with a connection, and keeps a customer who still owns a farm', async ({
  page,
  request,
}) => {
  const { id, server } = await createManagedFarm(request, 'المالك')
  const full_name = `مالك ${id.slice(0, 8)}`
  const owner = await server('POST', '/customers', { customer_code: id, full_name })
  // The farm goes on naming this owner after the owner is deleted, and the refusal at the end
  // rests on that link.
  await server('PATCH', `/farms/${id}`, { investor_id: owner.id })
  await server('DELETE', `/customers/${owner.id}`)
  const subscriber = await serverAs(request, 'subscriber')
  // Puts one deleted task with the same title in each of two bins. The inner request is awaited
  // first, because its id completes the path of the deletion.
  for (const company of [server, subscriber])
    await company(
      'DELETE',
      `/general-tasks/${(await company('POST', '/general-tasks', { title: id })).id}`,
    )

  await signIn(page, 'admin')
  await page.goto('/recycle-bin')
  await expect(card(page, id)).toBeVisible()
  const purgeAll = async () => {
    await page.getByRole('button', { name: 'حذف الكل' }).click()
    await answerDialog(page, 'حذف الكل نهائياً', 'حذف الكل')
  }
  await page.context().setOffline(true)
  // Offline the button leads to a notice and not to the confirmation, so purgeAll would wait in
  // vain here.
  await page.getByRole('button', { name: 'حذف الكل' }).click()
  await answerDialog(page, 'لا يوجد اتصال بالإنترنت', 'حسناً')
  await page.context().setOffline(false)
  await page.reload()
  await expect(card(page, id)).toBeVisible()

  await purgeAll()
  await answerDialog(page, /تم حذف \d+ عنصر نهائياً/, 'حسناً')
  await expect(card(page, id)).toBeHidden()
  // The customer has outlasted the purge of everything, and a purge of this card alone is refused
  // with the reason.
  await card(page, full_name).getByRole('button', { name: 'حذف نهائي' }).click()
  await answerDialog(page, full_name, 'حذف نهائي')
  await answerDialog(page, 'ما زالت لهذا العميل مزارع', 'حسناً')
  // The administrator's purge must not reach the subscriber's task of the same title.
  expect(await subscriber('GET', '/trash')).toContainEqual(expect.objectContaining({ name: id }))
})
