/*
 * Follows customers through two journeys: linking a login and deleting both, and entering a
 * customer under a code that is already in use. The API, called as admin, prepares accounts, takes
 * codes as a colleague would, and confirms the stored result. Cutting the connection shows the
 * difference between the two: a link fails at once, while a new customer waits and may be refused
 * later.
 */
import { answerDialog, button, field } from './steps/controls'
import { expect, test } from './steps/own-server'
import { enterCustomer } from './steps/sales-steps'
import { serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

test('a login is linked only with a connection, and can be deleted with its customer', async ({
  page,
  context,
  request,
}) => {
  const stamp = Date.now()
  const [name, login] = [`وائل ${stamp}`, `حساب ${stamp}`]
  const server = await serverAs(request, 'admin')
  const account = { email: `c${stamp}@tarvio.test`, password: 'a password', full_name: login }
  const { id: userId } = await server('POST', '/users', { ...account, role: 'client' })
  await server('POST', '/customers', { customer_code: `J${stamp}`, full_name: name })

  await signIn(page, 'farm_manager')
  await page.goto('/customers')
  await page.getByText(name).click()
  // Opens the list of logins and picks the new one, after checking that a certain other name is
  // not offered. It is called twice because the attempt made offline links nothing and the choice
  // has to be repeated.
  const link = async () => {
    await button(page, 'ربط بحساب التطبيق').click()
    await expect(page.getByRole('radio', { name: login })).toBeVisible()
    await expect(page.getByRole('radio', { name: 'يوسف الحربي' })).toHaveCount(0)
    await page.getByRole('radio', { name: login }).click()
  }
  await link()
  // The login is chosen online and only the confirmation happens offline. The error must leave the
  // customer unlinked, even after the connection returns.
  await context.setOffline(true)
  await answerDialog(page, 'هل تريد ربط', 'ربط')
  await answerDialog(page, 'خطأ', 'حسناً')
  await context.setOffline(false)
  await expect(page.getByLabel('حالة الربط: غير مرتبط')).toBeVisible()
  await link()
  await answerDialog(page, 'هل تريد ربط', 'ربط')
  await expect(page.getByLabel('حالة الربط: مرتبط')).toBeVisible()

  await button(page, 'حذف').click()
  // Two questions follow each other: the first archives the customer, the second deletes the login
  // as well.
  await answerDialog(page, name, 'أرشفة')
  await answerDialog(page, 'حذف حساب الدخول', 'حذف الحساب')
  await answerDialog(page, 'تم حذف حساب المستخدم بنجاح', 'حسناً')
  await expect(page.getByText(name)).toHaveCount(0)
  // The login is looked up by its id in the server's own list, because its absence from the screen
  // would not prove the deletion.
  expect((await server('GET', '/users')).data).not.toContainEqual(
    expect.objectContaining({ id: userId }),
  )
})

test('a customer entered offline under a code that is taken comes back into the form', async ({
  page,
  context,
  request,
}) => {
  const stamp = Date.now()
  const name = `سهى ${stamp}`
  const server = await serverAs(request, 'admin')
  await signIn(page, 'branch_manager')
  await enterCustomer(page, name)
  // The code proposed by the form is read and then given to another customer. Saving is refused,
  // and the form must replace the code with a different one.
  const customer_code = await field(page, 'رمز العميل / المستثمر').inputValue()
  await server('POST', '/customers', { customer_code, full_name: 'عميل زميل' })
  await button(page, 'إضافة العميل / المستثمر').click()
  await answerDialog(page, 'مستخدم من قبل')
  await expect(field(page, 'رمز العميل / المستثمر')).not.toHaveValue(customer_code)

  await context.setOffline(true)
  // Offline, the phone cannot tell that this code is taken, so it accepts the entry as waiting.
  // The refusal comes after the connection returns, and the form reopens with the name kept.
  await field(page, 'رمز العميل / المستثمر').fill('CLT-001')
  await button(page, 'إضافة العميل / المستثمر').click()
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toBeVisible()

  await context.setOffline(false)
  await page.getByText(/فشل مزامنة/).click()
  await button(page, 'تعديل وإعادة الإرسال').click()
  await expect(field(page, 'الاسم الكامل')).toHaveValue(name)
  await field(page, 'رمز العميل / المستثمر').fill(`J${stamp}`)
  await button(page, 'إضافة العميل / المستثمر').click()
  await expect(page.getByText(`J${stamp}`)).toBeVisible()
  // The stamp is part of both name and code. Exactly one match shows that the refused attempts
  // left no second customer behind.
  expect((await server('GET', `/customers?search=${stamp}`)).data).toMatchObject([
    { full_name: name, type: 'customer', status: 'prospect', city: null, user_id: null },
  ])
})
