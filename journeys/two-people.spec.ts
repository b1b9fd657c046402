import { today } from '../src/lib/dates'
import { answer, button, confirm, group, sheet, tab } from './controls'
import { expect, test } from './own-server'
import { openContract } from './sales-steps'
import { createManagedFarm, newColleague, openFarm, serverAs } from './set-up'
import { signIn } from './sign-in'

test('work that a colleague has closed is not opened again from an older list, now or later', async ({
  page,
  context,
  request,
}) => {
  const { server, account, user_id } = await newColleague(request, 'engineer')
  const tasks = ['فحص المضخة', 'تنظيف الفلاتر'].map((title) =>
    server('POST', '/general-tasks', { title, assigned_to: user_id }),
  )
  const [live, waiting] = await Promise.all(tasks)
  const stored = async () => {
    const { data } = await server('GET', '/general-tasks')
    return [live, waiting].map(({ id }) => {
      const { status, notes } = data.find((task: { id: string }) => task.id === id)
      return [status, notes]
    })
  }
  await signIn(page, account)
  await page.goto('/my-tasks?tab=general')
  const start = async (title: string) => {
    await button(group(page, title), 'تحديث الحالة').click()
    await page.getByLabel('ملاحظات').fill('بدأت')
    await button(sheet(page, 'تحديث المهمة العامة'), 'حفظ التحديث').click()
  }
  await expect(group(page, live.title)).toBeVisible()

  await server('PATCH', `/general-tasks/${live.id}`, { status: 'completed' })
  await start(live.title)
  await answer(page, /وهو الآن «مكتمل»/)
  await expect(page.getByLabel('ملاحظات')).toHaveValue('بدأت')
  await button(page, 'إلغاء').click()
  await expect(button(group(page, live.title), 'تحديث الحالة')).toBeHidden()

  await context.setOffline(true)
  await start(waiting.title)
  await expect(group(page, waiting.title)).toContainText('بانتظار المزامنة')
  await server('PATCH', `/general-tasks/${waiting.id}`, { status: 'cancelled' })
  await context.setOffline(false)
  await button(page, /فشل مزامنة 1/).click()
  const refused = group(sheet(page, 'تغييرات لم تُحفظ'), waiting.title)
  await expect(refused).toContainText('وهو الآن «ملغي»')
  expect(await stored()).toEqual([
    ['completed', null],
    ['cancelled', null],
  ])
  await button(refused, 'إرسال الباقي دون تغيير الحالة').click()
  await expect(sheet(page, 'تغييرات لم تُحفظ')).toBeHidden()
  await expect.poll(async () => (await stored())[1]).toEqual(['cancelled', 'بدأت'])
})

test('two people vaccinate one ewe, and both vaccines stand', async ({ page, request }) => {
  const { id, name, server } = await createManagedFarm(request, 'اللقاح')
  const sheep = await server('POST', `/farms/${id}/projects`, {
    ...{ name: 'غنم اللقاح', project_type: 'sheep', quantity: 1 },
    data: { sheep: { total_count: 1, rams: 0, ewes: 1, lambs: 0 } },
  })
  const mothers = `/farms/${id}/projects/${sheep.id}/mothers`
  const old = { type: 'جدري', date: '2026-01-01' }
  const ewe = await server('POST', mothers, { tag: 'V1', gender: 'female', vaccines: [old] })
  await signIn(page, 'farm_manager')
  await openFarm(page, name)
  await tab(page, 'المشاريع').click()
  await page.getByRole('button', { name: 'غنم اللقاح،' }).click()
  await tab(page, 'الأمهات').last().click()
  await button(page, 'تعديل V1').click()
  await button(page, 'إضافة لقاح').click()
  await page.getByLabel('نوع اللقاح').fill('حمى قلاعية')

  const theirs = { type: 'طاعون', date: today() }
  await server('PATCH', `${mothers}/${ewe.id}`, { vaccines: [old, theirs] })
  await button(page, 'حفظ').last().click()
  await expect(page.getByLabel('نوع اللقاح')).toBeHidden()
  const [stored] = await server('GET', mothers)
  expect(stored.vaccines).toEqual([old, theirs, { type: 'حمى قلاعية', date: today() }])
})

test('an installment that a colleague was paid is not changed, and shows as paid at once', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const title = `أقساط J${Date.now()}`
  const contract = await server('POST', '/contracts', {
    ...{ title, type: 'supply', start_date: today(), currency: 'SAR' },
  })
  const path = `/contracts/${contract.id}/installments`
  const { id } = await server('POST', path, { name: 'الأولى', amount: 500, due_date: today() })
  await signIn(page, 'contracts_officer')
  const detail = await openContract(page, title)
  await button(detail, 'تعديل الأولى').click()
  await sheet(page, 'تعديل الدفعة').getByLabel('المبلغ (ر.س)').fill('900')

  await server('PATCH', `${path}/${id}/pay`, {})
  const sent: string[] = []
  page.on('request', (request) => request.method() === 'PATCH' && sent.push(request.url()))
  await button(page, 'حفظ التعديلات').click()
  await answer(page, 'لا يمكن تعديل دفعة مدفوعة')
  expect(sent).toEqual([])
  await button(sheet(page, 'تعديل الدفعة'), 'إلغاء').click()
  await expect(group(detail, 'الأولى')).toContainText('مدفوعة')
  await expect(detail.getByLabel('مدفوع: ر.س 500', { exact: true })).toBeVisible()
})

test('«حذف الكل» counts what colleagues have deleted since the bin was opened', async ({
  page,
  request,
}) => {
  const server = await serverAs(request, 'admin')
  const archive = async () => {
    const { id } = await server('POST', '/general-tasks', { title: `محذوفة ${Date.now()}` })
    await server('DELETE', `/general-tasks/${id}`)
  }
  await archive()
  const { length } = await server('GET', '/trash')
  await signIn(page, 'admin')
  await page.goto('/recycle-bin')
  await expect(button(page, `الكل (${length})`)).toBeVisible()
  await archive()
  await button(page, 'حذف الكل').click()
  await expect(page.getByRole('alertdialog')).toContainText(`(${length + 1})`)
  await confirm(page, 'إلغاء')
})
