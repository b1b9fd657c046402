/*
 * These journeys change the projects of a farm in the browser: animals, greenhouse costs, and a
 * herd from its creation to its deletion. Each one makes a farm of its own on the server, so the
 * lists it counts hold only its own projects. They let two people edit the same project, lose
 * answers or go offline, then compare the screen with what the server has stored.
 */
import type { APIRequestContext, Page } from '@playwright/test'
import { endRoutes, field, lastButton, loseAnswer } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, listRefusedFromSheet, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

test.use({ isPlain: true })

/**
 * Makes a farm with one project on the server. The stored function reads the project afresh at
 * each call, and openAs signs a page in and walks to the given tab, so each phone needs it only
 * once.
 */
async function farmWith(
  request: APIRequestContext,
  project: { name: string } & Record<string, unknown>,
) {
  const { id, name, server } = await createManagedFarm(request, 'المشاريع')
  const created = await server('POST', `/farms/${id}/projects`, project)
  return {
    stored: () => server('GET', `/farms/${id}/projects/${created.id}`),
    async openAs(page: Page, account: string, tab: string) {
      await signIn(page, account)
      await openFarm(page, name)
      await page.getByRole('tab', { name: 'المشاريع', exact: true }).click()
      // The button's name goes on after the project's name. The Arabic comma marks where the
      // project's name ends.
      await page.getByRole('button', { name: `${project.name}،` }).click()
      await page.getByRole('tab', { name: tab, exact: true }).click()
    },
  }
}

// The page types its count before the colleague saves the capital, and saves after. Its form
// therefore still holds the old capital, which must not be written back over 7,500.
test('one person counts the hens while another changes the capital, and both changes stay', async ({
  page,
  otherPhone,
  request,
}) => {
  const { stored, openAs } = await farmWith(request, {
    name: 'دجاج بلدي',
    project_type: 'chicken',
    quantity: 50,
    data: { chicken: { total_count: 50, cockerels: 0, hens: 50, chicks: 0 } },
  })
  await openAs(page, 'farm_manager', 'تعديل')
  // Waits for the stored count, so that loading the form can't replace what is typed next.
  await expect(field(page, 'دجاجات')).toHaveValue('50')
  await field(page, 'دجاجات').fill('٦٠')

  const colleague = await otherPhone()
  await openAs(colleague, 'admin', 'تعديل')
  await colleague.getByRole('textbox', { name: 'رأس المال التأسيسي' }).fill('7,500')
  await lastButton(colleague, 'حفظ التعديلات').click()
  await expect(colleague.getByLabel('رأس المال التأسيسي: 7,500')).toBeVisible()

  // What was typed is still there after a look at another tab.
  await page.getByRole('tab', { name: 'البيانات الأساسية' }).click()
  await lastButton(page, 'تعديل بيانات المشروع').click()
  await lastButton(page, 'حفظ التعديلات').click()
  await expect(page.getByLabel('عدد الرؤوس: 60')).toBeVisible()
  await expect(page.getByLabel('رأس المال التأسيسي: 7,500')).toBeVisible()
  // The count of hens is stored twice and must agree. The total follows from it: no cockerels, 60
  // hens and no chicks make 60.
  expect(await stored()).toMatchObject({
    data: { founding_capital: 7500, hens: 60, chicken: { hens: 60, total_count: 60 } },
  })

  // Opened again after saving, the form has to start from the colleague's capital, not from the
  // one it first loaded.
  await lastButton(page, 'تعديل بيانات المشروع').click()
  await expect(page.getByRole('textbox', { name: 'رأس المال التأسيسي' })).toHaveValue('7500')
})

test('two people add costs to a greenhouse, and each cost is booked once', async ({
  page,
  otherPhone,
  request,
}) => {
  const { stored, openAs } = await farmWith(request, {
    name: 'بيت الفلفل',
    project_type: 'greenhouse',
    start_date: '2020-01-05',
  })
  const colleague = await otherPhone()
  // Both forms are open before either cost is booked. The second amount uses Arabic digits and the
  // Arabic decimal mark and must count as 80.5.
  for (const [person, account, amount] of [
    [page, 'farm_manager', '120'],
    [colleague, 'admin', '٨٠٫٥'],
  ] as const) {
    await openAs(person, account, 'تفاصيل المحصول')
    await lastButton(person, 'تفاصيل وإدخال البيانات').click()
    await person.getByRole('textbox', { name: 'المبلغ' }).fill(amount)
  }
  await lastButton(colleague, 'إضافة تكلفة').click()
  await expect(colleague.getByLabel('تكاليف: 80.5')).toBeVisible()

  // The server books two equal costs, but their answers are lost, so that both are sent again.
  await page.route('**/projects/*', async (route) => {
    // Only the sending of changes loses its answer. Reads still reach the server.
    if (route.request().method() !== 'PATCH') return route.continue()
    await loseAnswer(route)
  })
  for (const amount of ['120', '120']) {
    await page.getByRole('textbox', { name: 'المبلغ' }).fill(amount)
    await lastButton(page, 'إضافة تكلفة').click()
    // The field empties once the app has taken the cost. Without this wait, the second 120 could
    // be typed into a form still busy with the first.
    await expect(page.getByRole('textbox', { name: 'المبلغ' })).toHaveValue('')
  }
  // The page counts its own two costs, 120 and 120, and not yet the colleague's 80.5.
  await expect(page.getByLabel('تكاليف: 240')).toBeVisible()
  await endRoutes(page)
  // With the colleague's cost the sum is 80.5 + 120 + 120 = 320.5. The stored list is compared by
  // length too, so two equal costs must stay two, and sending them again must not add more.
  await expect(page.getByLabel('تكاليف: 320.5')).toBeVisible()
  // The sum on the screen also counts waiting costs.
  await expect
    .poll(async () => (await stored()).data.costs)
    .toMatchObject([{ amount: '80.5' }, { amount: '120' }, { amount: '120' }])

  // A total typed in place of single costs counts on the day on which it is typed.
  await lastButton(page, 'مباشرة').click()
  await field(page, /^إجمالي التكاليف/).fill('500')
  await lastButton(page, 'حفظ التكلفة').click()
  await lastButton(page, 'حسناً').click()
  await page.getByRole('tab', { name: 'السجل المالي' }).last().click()
  await expect(page.getByLabel('المصاريف التشغيلية: 500')).toBeVisible()
  // The en-GB locale writes the day first, as in 31/01/2026. The project began in 2020, so a cost
  // dated by the project's start would not match.
  const today = new Date().toLocaleDateString('en-GB')
  await expect(page.getByText(`#1 • ${today}`)).toBeVisible()
})

test('a herd added offline is booked later, and can be ended, reopened and deleted', async ({
  page,
  context,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'القطيع')
  await signIn(page, 'admin')
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'المشاريع', exact: true }).click()
  await lastButton(page, 'إضافة مشروع جديد').click()
  await lastButton(page, 'نخيل').click()
  await field(page, 'اسم المشروع').fill('واحة')
  // Choosing another type clears the form, and choosing the same one again keeps it.
  for (const [name, rams] of [
    ['أغنام', ''],
    ['قطيع الوادي', '10'],
  ] as const) {
    await lastButton(page, 'رجوع').click()
    await lastButton(page, 'أغنام').click()
    // The first time round, palms give way to sheep, so the name is the one proposed for sheep and
    // the rams are empty. The second time sheep are chosen again, and the name and the 10 rams
    // must still be there.
    await expect(field(page, 'اسم المشروع')).toHaveValue(name)
    await expect(field(page, 'كباش (ذكور)')).toHaveValue(rams)
    await expect(field(page, 'رمز المشروع')).toHaveValue(/^LVS-\d+$/)
    await field(page, 'اسم المشروع').fill('قطيع الوادي')
    await field(page, 'كباش (ذكور)').fill('10')
  }
  await field(page, 'اسم المشروع').fill('أغنام')
  await field(page, 'خراف (صغار)').fill('5')

  await context.setOffline(true)
  await lastButton(page, 'إضافة المشروع').click()
  await expect(page.getByText('🐑 أغنام')).toBeVisible()
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toBeVisible()
  await context.setOffline(false)
  await page.getByRole('button', { name: 'أغنام،' }).click()
  // The 10 rams kept from the loop and the 5 lambs make 15.
  await expect(page.getByLabel('الإجمالي: 15')).toBeVisible()
  expect((await server('GET', `/farms/${id}`)).projects).toHaveLength(1)

  // The answer is matched exactly and inside the alert dialog, because the button that opens the
  // dialog can bear the same words.
  const pressAndConfirm = async (action: string, answer: string) => {
    await lastButton(page, action).click()
    await page.getByRole('alertdialog').getByRole('button', { name: answer, exact: true }).click()
  }
  const editTab = page.getByRole('tab', { name: 'تعديل', exact: true })
  await pressAndConfirm('إنهاء المشروع', 'إنهاء المشروع')
  await expect(page.getByText('مشروع منتهي · انتهى في')).toBeVisible()
  // A project that has ended can't be edited until it is reopened.
  await expect(editTab).toHaveCount(0)
  await pressAndConfirm('إعادة تفعيل المشروع', 'إعادة تفعيل')
  // Ending the project from its form also saves what was typed there.
  await editTab.click()
  await page.getByRole('textbox', { name: 'رأس المال التأسيسي' }).fill('900')
  await pressAndConfirm('إنهاء المشروع', 'إنهاء')
  await expect(page.getByText('مشروع منتهي · انتهى في')).toBeVisible()
  await expect(page.getByLabel('رأس المال التأسيسي: 900')).toBeVisible()
  await pressAndConfirm('حذف المشروع', 'حذف')
  await expect(page.getByText('لا توجد مشاريع بعد')).toBeVisible()
})

test('a waiting project that the server refuses comes back into its form', async ({
  page,
  context,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'المرفوض')
  await signIn(page, 'admin')
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'المشاريع', exact: true }).click()
  await lastButton(page, 'إضافة مشروع جديد').click()
  await lastButton(page, 'ماعز').click()
  await field(page, 'تيوس (ذكور)').fill('3')
  // Refuses only the first sending. The corrected project, sent later to the same address, reaches
  // the real server.
  await page.route(
    `**/farms/${id}/projects`,
    (route) => route.fulfill({ status: 400, json: { error: 'مرفوض' } }),
    { times: 1 },
  )
  await context.setOffline(true)
  await lastButton(page, 'إضافة المشروع').click()
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toBeVisible()
  await context.setOffline(false)

  await listRefusedFromSheet(page)
  await lastButton(page, 'تعديل وإعادة الإرسال').click()
  // The form must come back with what was typed, so that nothing has to be entered again.
  await expect(field(page, 'تيوس (ذكور)')).toHaveValue('3')
  await lastButton(page, 'إضافة المشروع').click()
  await expect(field(page, 'تيوس (ذكور)')).toBeHidden()
  await expect(page.getByText(/فشل مزامنة/)).toHaveCount(0)
  // The list must hold exactly one project, so the refused sending left nothing behind. Its
  // quantity of 3 comes from the 3 bucks alone.
  expect((await server('GET', `/farms/${id}`)).projects).toMatchObject([
    { project_type: 'goat', quantity: 3 },
  ])
})
