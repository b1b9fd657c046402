import type { Page } from '@playwright/test'

const password = process.env.DEMO_PASSWORD || 'tarvio-demo'

/** Signs in as somebody does: opens the app, is led to the form, and fills it in. */
export async function signIn(page: Page, account: string) {
  await page.goto('/')
  await page.getByLabel('البريد الإلكتروني').fill(`${account}@tarvio.test`)
  await page.getByLabel('كلمة المرور').fill(password)
  await page.getByRole('button', { name: 'تسجيل الدخول' }).click()
  await page.getByRole('tablist').waitFor()
}
