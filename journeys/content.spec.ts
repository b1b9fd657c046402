/*
 * Follows what an admin edits, namely sections, the theme and media files, to the screens where it
 * appears. The admin works in the browser, while direct server calls prepare data, play a
 * colleague who saves at the same time and read back what was stored. Other phones sign in with
 * further accounts to show what those may see. Several journeys stay within the app instead of
 * loading pages anew, so screens visited earlier must take up later changes by themselves.
 */
import type { Page } from '@playwright/test'
import { button, field, group, openFromMore, visibleText } from './steps/controls'
import { expect, test } from './steps/own-server'
import { createManagedFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'
import { chooseFiles } from './steps/work-steps'

/**
 * Looks only inside the alert, because the page behind it can have a delete button of the same
 * name.
 */
const confirmDeletion = (page: Page) => button(page.getByRole('alertdialog'), 'حذف').click()

async function saveSection(page: Page) {
  await button(page, 'حفظ').click()
  // The preview belongs to the form, so its disappearance means that the form has closed. Without
  // this wait the next step could still act on the old form.
  await expect(group(page, 'معاينة حية')).toBeHidden()
}

/** Goes by the tab bar, because every screen visited before has to stay mounted. */
async function goToFarm(page: Page, name: string) {
  await page.getByRole('tab', { name: /المزارع/ }).click()
  await page.getByPlaceholder('بحث في المزارع...').fill(name)
  await page.getByRole('button').getByText(name, { exact: true }).click()
  await page.getByRole('tab', { name: 'تفاصيل المزرعة' }).click()
}

test('a farm gets an announcement of its own, and its page shows each change to it', async ({
  page,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'الأثل')
  const second = await createManagedFarm(request, 'الغاف')
  await server('POST', '/sections', {
    type: 'notice',
    title: 'قسم أقدم',
    // From the time when the farm was being established.
    page_target: `farm_overview_establish_${id}`,
  })
  // The button has one of two labels, and the pattern takes both, so the helper serves a farm with
  // sections as well as one without.
  const manage = () =>
    page.getByRole('button', { name: /^(إضافة أقسام مخصصة|إدارة وترتيب أقسام)/ }).click()
  // A locator is looked up anew at each check, so this one serves after every change. Compared
  // with an array, it verifies the number and order of the titles too.
  const onPage = page.getByRole('dialog').getByText(/^(قسم أقدم|البئر مغلقة)$/)
  await signIn(page, 'admin')
  await goToFarm(page, name)

  await manage()
  await button(page, 'إضافة قسم').click()
  await field(page, 'العنوان').fill('البئر مغلقة')
  await field(page, 'الرسالة').fill('صيانة حتى الخميس')
  await expect(group(page, 'معاينة حية')).toContainText('صيانة حتى الخميس')
  await saveSection(page)
  await goToFarm(page, name)
  await expect(onPage).toHaveText(['قسم أقدم', 'البئر مغلقة'])

  await manage()
  await button(page, 'نقل البئر مغلقة للأعلى').click()
  // Positions count from 0: once the new announcement has moved up, the older notice is second and
  // shows 1. Waiting for this makes sure that the move is done before the farm is opened.
  await expect(group(page, 'قسم أقدم')).toContainText('الترتيب: 1')
  await goToFarm(page, name)
  await expect(onPage).toHaveText(['البئر مغلقة', 'قسم أقدم'])

  await manage()
  await page.getByRole('switch', { name: 'إظهار البئر مغلقة' }).click()
  await expect(group(page, 'البئر مغلقة')).toContainText('مخفي')
  await button(page, 'مالية').click()
  await expect(visibleText(page, 'لا يعرض أقساماً لمزرعة واحدة')).toBeVisible()
  await goToFarm(page, name)
  await expect(onPage).toHaveText(['قسم أقدم'])

  await button(page, 'إغلاق').click()
  // The screen was last used for the first farm, with finance selected. Neither may carry over: it
  // must name the second farm and start on its home page.
  await goToFarm(page, second.name)
  await manage()
  await expect(visibleText(page, `أقسام خاصة بـ «${second.name}» فقط`)).toBeVisible()
  await expect(button(page, 'الرئيسية')).toHaveAttribute('aria-pressed', 'true')
  await expect(visibleText(page, 'لا توجد أقسام في هذه الصفحة')).toBeVisible()

  await openFromMore(page, 'إدارة الأقسام والمحتوى')
  // Opened from the menu, the screen belongs to no farm and starts on the dashboard.
  await expect(button(page, 'لوحة القيادة')).toHaveAttribute('aria-pressed', 'true')
})

test('questions for all managed farms are found again, and a correction keeps a colleague’s changes', async ({
  page,
  request,
}) => {
  const { name, server } = await createManagedFarm(request, 'السمر')
  await signIn(page, 'admin')
  await openFromMore(page, 'إدارة الأقسام والمحتوى')
  await button(page, 'المزارع').first().click()
  await page.getByPlaceholder('بحث عن مزرعة...').fill(name)
  await expect(page.getByRole('heading', { name: 'مزارع الإدارة (1)' })).toBeVisible()
  await button(group(page, name), 'أقسام المزرعة').click()

  await button(page, 'إضافة قسم').click()
  await button(page, 'أسئلة شائعة').click()
  // Widens the audience from the farm it was opened for to all managed farms. The section is
  // therefore stored under `farm_overview_manage`, where `stored` looks for it.
  await page.getByRole('radio', { name: 'مزارع الإدارة' }).click()
  await field(page, 'العنوان').fill('عن الري')
  // The middle question is there to be removed. New items are added at the end, so `last()` is the
  // one just created, and two of the three remain after the deletion.
  for (const question of ['متى نروي؟', 'سؤال زائد', 'كم نروي؟']) {
    await button(page, 'إضافة عنصر').click()
    await field(page, 'السؤال').last().fill(question)
  }
  await button(page, 'حذف # 2').click()
  await expect(group(page, 'العناصر (2)')).toBeVisible()
  await saveSection(page)

  await button(page, 'رجوع').click()
  // Going back has to keep the search, so that the farm need not be looked for again.
  await expect(page.getByPlaceholder('بحث عن مزرعة...')).toHaveValue(name)
  await button(page, 'الرئيسية').click()
  await button(page, 'مزارع الإدارة').click()
  await button(group(page, 'عن الري'), 'تعديل').click()
  await field(page, 'الجواب').first().fill('قبل الشروق')

  const stored = async () =>
    (await server('GET', '/sections?page=farm_overview_manage')).find(
      ({ title }: { title: string }) => title === 'عن الري',
    )
  const { id, content } = await stored()
  // Saved while the admin's form is open with an unsaved answer. The form knows neither the hidden
  // state nor `source`, and saving it must keep both.
  await server('PATCH', `/sections/${id}`, {
    is_visible: false,
    content: { ...content, source: 'الدليل' },
  })
  await saveSection(page)
  await expect(group(page, 'عن الري')).toContainText('مخفي')
  // The exact comparison shows the merge: `source` is the colleague's, the first answer is the
  // admin's, and the second question keeps its empty answer.
  expect((await stored()).content).toEqual({
    source: 'الدليل',
    items: [
      { question: 'متى نروي؟', answer: 'قبل الشروق' },
      { question: 'كم نروي؟', answer: '' },
    ],
  })

  await button(page, 'حذف عن الري').click()
  await confirmDeletion(page)
  await expect(group(page, 'عن الري')).toBeHidden()
})

test('a notice for clients reaches the client and the investor, not the employee', async ({
  page,
  otherPhone,
}) => {
  await signIn(page, 'admin')
  await page.goto('/sections?page=settings')
  await button(page, 'إضافة قسم').click()
  await button(page, 'إشعار / ملاحظة').click()
  await button(page, 'عميل / مستثمر').click()
  await field(page, 'الرسالة').fill('كشوف الربع جاهزة')
  await saveSection(page)

  for (const [account, count] of Object.entries({ client: 1, investor: 1, employee: 0 })) {
    const phone = await otherPhone(account)
    await phone.getByRole('tab', { name: 'المزيد' }).click()
    // Waits for text that each account gets. Otherwise the count of 0 for the employee would also
    // pass on a page that has not loaded yet.
    await expect(phone.getByText('من نحن')).toBeVisible()
    await expect(phone.getByText('كشوف الربع جاهزة')).toHaveCount(count)
    await phone.close()
  }
  // The notice was given no title, so it is listed under the name of its type.
  await button(page, 'حذف إشعار / ملاحظة').click()
  await confirmDeletion(page)
  await expect(group(page, 'إشعار / ملاحظة')).toBeHidden()
})

test('sections created and copied offline wait in the list, and are booked once', async ({
  page,
  context,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  await server('POST', '/sections', { type: 'notice', title: 'أصل', page_target: 'branches' })
  await signIn(page, 'admin')
  await page.goto('/sections?page=branches')
  // The list has to be loaded before the connection goes, as there would be nothing to copy
  // otherwise.
  await expect(group(page, 'أصل')).toBeVisible()

  await context.setOffline(true)
  await button(page, 'نسخ').click()
  await button(page, 'إضافة قسم').click()
  await field(page, 'العنوان').fill('جديد')
  await saveSection(page)
  // The copy and the new section both wait. Only the booked original offers copying meanwhile,
  // hence the single button below.
  await expect(page.getByText('بانتظار المزامنة', { exact: true })).toHaveCount(2)
  await expect(button(page, 'نسخ')).toHaveCount(1)

  await context.setOffline(false)
  // The copy button appears once a section is booked, so three of them mean that both changes have
  // arrived.
  await expect(button(page, 'نسخ')).toHaveCount(3)
  // The array must match in length and order, so a change sent twice would fail here. No type was
  // chosen for the new section, which gives it `announcement`.
  expect(await server('GET', '/sections?page=branches')).toMatchObject([
    { title: 'أصل' },
    { title: 'أصل' },
    { title: 'جديد', type: 'announcement', is_visible: true, visible_roles: null },
  ])
})

test('a saved theme has the typed radius, be it 12.5 or 0, and what a colleague has set meanwhile', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const before = await server('GET', '/theme')
  await signIn(page, 'admin')
  await page.goto('/sections')
  // 12.5 tests the decimal point and 0 a value that counts as false in JavaScript, so neither may
  // be cut short or taken for an empty field.
  for (const radius of [12.5, 0]) {
    // The form opens with what a colleague has saved since the last visit.
    await server('POST', '/theme', { primary_color: `#00${radius}` })
    await button(page, 'إعدادات التصميم').click()
    await expect(field(page, 'اللون الأساسي (hex)')).toHaveValue(`#00${radius}`)
    // Typing key by key takes the field through the unfinished "12.", where reading the number too
    // early would lose the point. `fill` would skip that state.
    await field(page, 'نصف القطر بالبكسل').pressSequentially(String(radius))
    await button(page, 'مسطح').click()
    // For 12.5 the form still holds `#0012.5` while the server gets `#0112.5`. Saving must send
    // only the radius and the card style, so that the later colour and the button style remain.
    const colleagues = { primary_color: `#01${radius}`, button_style: 'pill' }
    await server('POST', '/theme', colleagues)
    await button(page, 'حفظ').click()
    await button(page, 'حسناً').click()
    expect(await server('GET', '/theme')).toEqual({
      ...colleagues,
      border_radius: radius,
      card_style: 'flat',
    })
    await button(page, 'رجوع').click()
  }
  await server('POST', '/theme', before)
})

test('a picture goes from the library into a gallery, and a farm’s document is deleted there', async ({
  page,
  context,
  otherPhone,
  request,
}) => {
  const { id, name } = await createManagedFarm(request, 'التين')
  const upload = await serverAs(request, 'admin', '/_api')
  await upload('POST', '/file.php', {
    bucket: 'farm-documents',
    storagePath: `farm-docs/${id}/old-deed.pdf`,
    mimeType: 'application/pdf',
    base64: 'AAAA',
  })
  // Borrows a real picture from the server, because its width is checked once it has loaded.
  const buffer = await (await request.get('/files/demo/gate.png')).body()
  // Needed to read back the copied address further down.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await signIn(page, 'admin')
  await openFromMore(page, 'مكتبة الوسائط والملفات')

  await button(page, 'رفع').click()
  const gate = { name: 'باب التين.png', mimeType: 'image/png', buffer }
  await chooseFiles(button(page, 'رفع صورة'), [gate])
  await button(page, 'باب التين.png').click()
  await button(page, 'نسخ الرابط').click()
  await button(page, 'حسناً').click()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  const address = await page.evaluate(() => navigator.clipboard.readText())
  // The name has eight letters and a space, which become nine underscores. With the one after the
  // number that makes ten.
  expect(address).toMatch(/\/media\/\d+_{10}\.png$/)

  // Typed in capitals to show that the search ignores case.
  await page.getByPlaceholder('بحث باسم الملف...').fill('OLD-deed')
  await expect(page.getByText('1 ملف (نتائج البحث)')).toBeVisible()
  await button(page, 'old-deed.pdf').click()
  await button(page, 'حذف').click()
  await confirmDeletion(page)
  await expect(page.getByText('لا توجد نتائج مطابقة')).toBeVisible()

  await openFromMore(page, 'إدارة الأقسام والمحتوى')
  await button(page, 'إضافة قسم').click()
  await button(page, 'معرض صور').click()
  await button(page, 'إضافة عنصر').click()
  await field(page, 'رابط الصورة').fill(address)
  await group(page, 'معاينة حية').scrollIntoViewIfNeeded()
  // An `img` element exists even if its address is broken. Its natural width of 480 shows that the
  // picture was really loaded.
  await expect(group(page, 'معاينة حية').locator('img')).toHaveJSProperty('naturalWidth', 480)
  await button(page, 'إغلاق').click()

  await goToFarm(page, name)
  await page.getByRole('tab', { name: 'الملفات' }).click()
  // The document was deleted in the library, and has to be gone from the farm it belonged to as
  // well.
  await expect(page.getByText('لا توجد ملفات')).toBeVisible()

  const employee = await otherPhone('employee')
  await openFromMore(employee, 'ملفات المزرعة والوسائط')
  await button(employee, 'باب التين.png').click()
  // Waits for the opened file first, so that the missing upload and delete buttons are not just a
  // screen still loading.
  await expect(button(employee, 'نسخ الرابط')).toBeVisible()
  await expect(employee.getByRole('button', { name: /^(رفع|حذف)$/ })).toHaveCount(0)
})
