/*
 * Journeys through the form that adds a farm, from the first step to the card in the list. The
 * helpers open the form, move it on, save it and close the news of success, and the tests differ
 * in what happens around the save: a normal one, one without a connection and one that is held
 * back. A farm that is not yet booked appears as plain text, while a booked one is a button, and
 * the tests tell the two states apart by that.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './steps/own-server'
import { signIn } from './steps/sign-in'

/**
 * Leaves the form on its first step with number and name filled in. The way is the label of the
 * kind of farm to add.
 */
async function startFarm(page: Page, way: string, name: string) {
  await signIn(page, 'farm_manager')
  await page.getByRole('tab', { name: 'المزارع والمشاريع' }).click()
  await page.getByRole('button', { name: 'إضافة', exact: true }).click()
  await page.getByRole('button', { name: way }).click()
  // The server proposes the next free number.
  await expect(page.getByLabel('رقم المزرعة')).toHaveValue(/\S/)
  await page.getByLabel('اسم المزرعة').fill(name)
}

const pressNext = (page: Page) => page.getByRole('button', { name: 'التالي' }).click()
const pressSave = (page: Page) => page.getByRole('button', { name: 'حفظ المزرعة' }).click()
const card = (page: Page, name: string) => page.getByRole('button').filter({ hasText: name })

/**
 * The news is an alertdialog and the form a dialog, so the last line checks that the form has
 * closed as well.
 */
async function confirmNews(page: Page, news: string) {
  const dialog = page.getByRole('alertdialog', { name: 'تم' })
  await expect(dialog).toContainText(news)
  await dialog.getByRole('button').click()
  await expect(page.getByRole('dialog')).toBeHidden()
}

test('a manager establishes a farm with its phases and finds it with its progress', async ({
  page,
}) => {
  const name = 'مزرعة وادي السدر'
  await startFarm(page, 'تأسيس مزرعة', name)
  await pressNext(page)
  await page.getByRole('switch', { name: /المراحل المعيارية/ }).click()
  await pressSave(page)
  await confirmNews(page, 'تم تأسيس المزرعة بنجاح!')

  await page.getByLabel('بحث في المزارع...').fill('وادي السدر')
  await expect(card(page, name)).toContainText('0 من 17 مرحلة مكتملة')
  await expect(card(page, name)).toContainText('1. سياج المزرعة')
})

test('a managed farm created offline waits in the list, and is booked once afterwards', async ({
  page,
  context,
}) => {
  const name = 'مزرعة عين الصفا'
  await startFarm(page, 'إدارة مزرعة قائمة', name)
  // The missing date comes into view and has the focus.
  await pressNext(page)
  await expect(page.getByLabel('تاريخ بدء الإدارة، اليوم')).toBeFocused()
  // The keys go to whichever part of the date has the focus, beginning with the day: 09, 03, 2026.
  // The pause gives the focus time to move on.
  await page.keyboard.type('09032026', { delay: 50 })
  await pressNext(page)
  // Cut only now, so the steps before it run with a connection and the save alone has none.
  await context.setOffline(true)
  await pressSave(page)
  await confirmNews(page, 'تم تسجيل المزرعة بنجاح!')

  await expect(page.getByText(name)).toBeVisible()
  await expect(page.getByText('بانتظار المزامنة')).toBeVisible()
  await expect(card(page, name)).toHaveCount(0)

  await context.setOffline(false)
  await expect(card(page, name)).toBeVisible()
  await expect(page.getByText('بانتظار المزامنة')).toBeHidden()
  // After the reload the list is built anew, so a farm that was booked twice would show as two
  // cards.
  await page.reload()
  await page.getByLabel('بحث في المزارع...').fill('عين الصفا')
  await expect(card(page, name)).toHaveCount(1)
})

test('going back closes an open sheet, but not while it is saving', async ({ page }) => {
  await startFarm(page, 'تأسيس مزرعة', 'مزرعة وادي الرمة')
  await pressNext(page)
  let goOn = () => {}
  // The promise hands its resolver to goOn at once, so the save stays held until the test calls
  // it.
  const later = new Promise<void>((resolve) => (goOn = resolve))
  await page.route('**/api/farms', (route) => later.then(() => route.continue()))
  await pressSave(page)
  await page.goBack()
  await expect(page.getByText('مراجعة البيانات')).toBeVisible()
  goOn()
  await confirmNews(page, 'تم تأسيس المزرعة بنجاح!')

  // The same step back with nothing being saved: it must close the sheet and stay on the farms
  // page.
  await page.getByRole('button', { name: 'إضافة', exact: true }).click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(page).toHaveURL('/farms')
})
