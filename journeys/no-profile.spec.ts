/*
 * Answers the profile query with an empty list, and checks that the explanation stands beside the
 * sign-out button and later in an alert on the sign-in form.
 */
import { expect, test } from './steps/own-server'
import { submitSignIn } from './steps/sign-in'

test('somebody without a profile reads why, before and after they are signed out', async ({
  page,
}) => {
  await page.route('**/rest/v1/profiles?*', (route) => route.fulfill({ json: [] }))
  await submitSignIn(page, 'client')
  const explanation = 'لم يتم العثور على ملفك الشخصي'
  await expect(page.getByRole('button', { name: 'تسجيل الخروج' })).toBeVisible()
  await expect(page.getByText(explanation)).toBeVisible()

  await expect(page.getByLabel('كلمة المرور')).toBeVisible()
  await expect(page.getByRole('alert')).toContainText(explanation)
})
