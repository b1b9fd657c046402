import type { Page } from '@playwright/test'
import { DEMO_PASSWORD as password } from '../../server/seed/demo-password'

/** Opens the app, fills in the sign-in form and sends it. */
export async function submitSignIn(page: Page, account: string) {
  await page.goto('/')
  await page.getByLabel('البريد الإلكتروني').fill(`${account}@tarvio.test`)
  await page.getByLabel('كلمة المرور').fill(password)
  await page.getByRole('button', { name: 'تسجيل الدخول' }).click()
}

/** Signs in by the form, and waits for the first screen. */
export async function signIn(page: Page, account: string) {
  await submitSignIn(page, account)
  await page.getByRole('tablist').waitFor()
}
