/*
 * Journeys on the sheet of an existing farm: its staff, its details, the arrangement of its tabs
 * and its files. Each test creates a managed farm through the API and opens it in the page. A
 * second phone, direct server calls or blocked requests then change the conditions behind the
 * page's back. Reloads and reads from the server show whether a change was really kept.
 */
import { button, confirm } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, DISMISSED, openFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { chooseFiles, photo } from './steps/work-steps'

test('two people edit one farm, and both edits stay', async ({ page, otherPhone, request }) => {
  const { id, name, server } = await createManagedFarm(request, 'السدر')
  await signIn(page, 'farm_manager')
  await openFarm(page, name)

  await page.getByRole('tab', { name: 'الموظفون المعينون' }).click()
  await page.getByRole('button', { name: 'إسناد موظف' }).click()
  // The button that opens the list starts with the same word as those for the candidates, so the
  // pattern leaves it out.
  const candidate = page.getByRole('button', { name: /^إسناد (?!موظف$)/ }).first()
  // Whoever comes first in the list is assigned, and the name is what remains of the label without
  // the leading word.
  const employee = (await candidate.getAttribute('aria-label'))!.replace('إسناد ', '')
  // Reading the label above has waited for the list, so a count of zero here can't come from a
  // list that is still empty.
  await expect(page.getByRole('button', { name: `إسناد ${DISMISSED}` })).toHaveCount(0)
  await page.getByText('مشرف متابعة').click()
  await candidate.click()
  await expect(page.getByText('الموظفون المعينون (1)')).toBeVisible()
  await expect(page.getByText(employee, { exact: true })).toBeVisible()
  // The only match for this name is now assigned, so the search must find nobody.
  await page.getByRole('button', { name: 'إسناد موظف' }).click()
  await page.getByPlaceholder('بحث بالاسم أو الكود...').fill(employee)
  await expect(page.getByText('لا يوجد موظفون متاحون')).toBeVisible()
  // Several layers with a close button are open; the last one belongs to the list on top.
  await page.getByRole('button', { name: 'إغلاق' }).last().click()

  await page.getByRole('button', { name: 'تعديل المزرعة' }).click()
  // The new name stays unsaved while the colleague edits, so this form holds the farm as it was
  // before the area changed.
  await page.getByLabel('اسم المزرعة').fill(`${name} الجديدة`)

  const colleague = await otherPhone('admin')
  await openFarm(colleague, name)
  await colleague.getByRole('button', { name: 'تعديل المزرعة' }).click()
  // Arabic digits and the Arabic decimal sign must be read as 125.5.
  await colleague.getByLabel('المساحة الإجمالية').fill('١٢٥٫٥')
  await colleague.getByRole('button', { name: 'حفظ' }).click()
  await expect(colleague.getByRole('dialog').getByText('125.5 دونم')).toBeVisible()

  // Saves from the older form. If it sent its old area along, the colleague's 125.5 would be
  // overwritten.
  await page.getByRole('button', { name: 'حفظ' }).click()
  await expect(page.getByRole('heading', { name: `${name} الجديدة` })).toBeVisible()
  await expect(page.getByRole('dialog').getByText('125.5 دونم')).toBeVisible()
  // The tab that was open when the farm changed is still there, with its list.
  await expect(page.getByText(employee, { exact: true })).toBeVisible()
  expect(await server('GET', `/farms/${id}/employees`)).toMatchObject([{ role: 'supervisor' }])
  const farm = await server('GET', `/farms/${id}`)
  // The number conversion accepts the area whether the server answers with text or with a number.
  expect([farm.name, Number(farm.area_total)]).toEqual([`${name} الجديدة`, 125.5])
})

test('an administrator arranges the tabs of a farm, and they stay so', async ({
  page,
  request,
}) => {
  const { name, server } = await createManagedFarm(request, 'النخيل')
  // The arrangement of tabs is a setting for the page and not for one farm, so it is emptied first
  // to start from the defaults.
  await server('PUT', '/page-config/farm_detail', { config: {} })
  await signIn(page, 'admin')
  await openFarm(page, name)

  await page.getByRole('button', { name: 'إعداد صفحة المزرعة' }).click()
  await page.getByRole('button', { name: 'تعديل اسم مبيعات المزرعة' }).click()
  await page.getByLabel('الاسم', { exact: true }).fill('دفتر المبيعات')
  // Two save buttons are on screen. This one confirms the new name; the one further down stores
  // the whole arrangement.
  await page.getByRole('button', { name: 'حفظ' }).last().click()
  await page.getByRole('switch', { name: 'إظهار تكاليف المزرعة' }).click()
  await page.getByRole('button', { name: 'نقل البنية التحتية للأعلى' }).click()
  await page.getByRole('button', { name: 'حفظ' }).click()
  await expect(page.getByText('تم حفظ الإعدادات بنجاح')).toBeVisible()

  await page.reload()
  await openFarm(page, name)
  // The farms page has a tab list too, and the farm's is the last one.
  const tabs = page.getByRole('tablist').last().getByRole('tab')
  await expect(tabs.filter({ hasText: 'دفتر المبيعات' })).toHaveCount(1)
  await expect(tabs.filter({ hasText: 'تكاليف المزرعة' })).toHaveCount(0)
  // Reading the texts does not wait, but the counts above have already waited for the tabs.
  const names = await tabs.allInnerTexts()
  // Compares by part of the text, so anything else that a tab shows beside its name does no harm.
  const place = (name: string) => names.findIndex((text) => text.includes(name))
  expect(place('البنية التحتية')).toBeLessThan(place('المعدات'))
})

test('a photo and a document are added to a farm’s files, opened and deleted', async ({
  page,
  request,
}) => {
  const { id, name } = await createManagedFarm(request, 'الرمان')
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'الملفات' }).click()
  await expect(page.getByText('لا توجد ملفات')).toBeVisible()

  await chooseFiles(button(page, 'إضافة صورة'), [{ ...photo, name: 'gate.png' }])
  const gate = button(page, /^فتح الصورة .*gate\.png/)
  await expect(gate).toBeVisible()
  const base64 = photo.buffer.toString('base64')
  const upload = await serverAs(request, 'admin', '/_api')
  // Twelve photos go straight to the server, numbered 1000 to 1011, so the list becomes long
  // enough to be cut and 1000_old.png is its oldest.
  for (let time = 1000; time < 1012; time++) {
    const storagePath = `farm-docs/${id}/${time}_old.png`
    await upload('POST', '/file.php', { bucket: 'farm-documents', storagePath, base64 })
  }
  const buffer = Buffer.from('%PDF-1.4\n%%EOF\n')
  const contract = { name: 'عقد الإيجار.pdf', mimeType: 'application/pdf', buffer }
  await chooseFiles(button(page, 'إضافة مستند'), [contract])

  // A short tap opens the photo; the long press at the end of this test deletes it.
  await gate.click()
  await page.getByRole('button', { name: 'إغلاق' }).last().click()
  const oldest = page.getByRole('button', { name: 'فتح الصورة 1000_old.png' })
  // The twelve uploads and gate.png make 13. The heading counts them all, although the oldest is
  // not shown until more are asked for.
  await expect(page.getByText('الصور (13)')).toBeVisible()
  await expect(oldest).toBeHidden()
  await page.getByRole('button', { name: 'عرض المزيد' }).click()
  await expect(oldest).toBeVisible()
  // Both waits begin before the tap, or the new page and its request could come and go unnoticed.
  const opened = page.context().waitForEvent('page')
  // A browser without a PDF viewer downloads the document, so only the request for it is sure.
  const asked = page.context().waitForEvent('request', (sent) => sent.url().endsWith('.pdf'))
  await page.getByRole('button', { name: /^فتح عقد الإيجار\.pdf/ }).click()
  // Fetches the document again from the address that the page used and compares the bytes with the
  // upload.
  expect(await (await request.get((await asked).url())).body()).toEqual(buffer)
  await (await opened).close()

  await page.getByRole('button', { name: /^حذف عقد الإيجار\.pdf/ }).click()
  await confirm(page, 'حذف')
  await expect(page.getByText(/عقد الإيجار\.pdf/)).toBeHidden()
  // Held for 800 ms, the tap counts as a long press and asks whether to delete the photo instead
  // of opening it.
  await gate.click({ delay: 800 })
  await confirm(page, 'حذف')
  await expect(gate).toBeHidden()
})

test('a farm of an unknown kind counts as managed, and opens again while the server can’t be reached', async ({
  page,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'الطلح')
  // Stores a kind that the app does not know; the contract in the reports must then read as
  // managed.
  await server('PATCH', `/farms/${id}`, { flow_type: 'old_kind' })
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await page.getByRole('tab', { name: 'التقارير' }).click()
  await expect(page.getByLabel('📋 نوع العقد: إدارة')).toBeVisible()

  // From here on every call to the API fails, and the route stays in force across the reload
  // below.
  await page.route('**/api/**', (route) => route.abort())
  await page.getByRole('button', { name: 'تعديل المزرعة' }).click()
  await page.getByLabel('المدينة').fill('حائل')
  // A tap beside the form does not close it.
  await page.mouse.click(180, 4)
  await page.getByRole('button', { name: 'حفظ', exact: true }).click()
  // The save is confirmed without a server, so the change must have been kept on the device.
  await page.getByRole('alertdialog', { name: 'تم' }).waitFor()

  await page.reload()
  await page.getByText(name, { exact: true }).click()
  await page.getByRole('tab', { name: 'تفاصيل المزرعة' }).click()
  // After the reload, both the farm and the new city can come only from what the device has
  // stored.
  await expect(page.getByLabel('الموقع: حائل')).toBeVisible()
  // An explicit refresh, unlike opening the farm, has to say that the server can't be reached.
  await page.getByRole('button', { name: 'تحديث' }).click()
  await expect(page.getByRole('alertdialog', { name: 'خطأ' })).toContainText('تعذّر الوصول')
})
