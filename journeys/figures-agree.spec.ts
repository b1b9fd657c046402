/*
 * Checks that amounts entered once read the same wherever they are shown. The long journey gives
 * one farm a flock, a wheat field and a greenhouse, books losses, harvests, stock and sales as the
 * manager, and then compares the totals in the log, the investor's pages, the sales page and the
 * reports. Its figures build on each other, so a changed amount or an extra step early on alters
 * the sums expected later. The short journey does the same for the repair cost of a tractor, as a
 * client sees it.
 */
import type { Page } from '@playwright/test'
import { seedId } from '../server/seed/rows'
import {
  answerDialog,
  button,
  fact,
  field,
  group,
  loseAnswer,
  visibleText,
  tab,
} from './steps/controls'
import { enterHarvest, openLog, saveRecord } from './steps/harvest-steps'
import { expect, test } from './steps/own-server'
import { createInvestorsFarm, serverAs, showHerds } from './steps/set-up'
import { signIn } from './steps/sign-in'

test.use({ isPlain: true })

/**
 * Expects the sale form to be open already, and returns after the news of the sale has been
 * answered.
 */
async function sell(page: Page, price: string) {
  await field(page, 'السعر للوحدة (ر.س)').fill(price)
  await button(page, 'تأكيد البيع').click()
  await answerDialog(page, 'تم البيع')
}

test('a herd and a harvest have the same figures for the manager, for the investor and in the reports', async ({
  page,
  request,
  otherPhone,
}) => {
  // Triples the time limit, as this journey passes through many pages and two sign-ins.
  test.slow()
  const farm = await createInvestorsFarm(request)
  await showHerds(farm)
  const hens = { quantity: 500, data: { hens: 500, direct_cost: '70' } }
  // The farm's name is part of each project's name, so a locator can't match a project of another
  // farm.
  const [flock, wheat] = [`دجاج ${farm.name}`, `قمح ${farm.name}`]
  const house = `بيت ${farm.name}`
  await farm.addProject(flock, 'chicken', hens)
  await farm.addProject(wheat, 'wheat', { data: { direct_cost: '30' } })
  // An entry without a price: its 50 kg count as production but add no revenue.
  const unpriced = { quantity: '50', unit: 'كجم', price: '' }
  await farm.addProject(house, 'greenhouse', { data: { production_entries: [unpriced] } })
  await signIn(page, 'farm_manager')

  await openLog(page, farm.name, flock)
  await button(page, 'إضافة سجل').click()
  await field(page, 'النفوق').fill('100')
  await field(page, 'عدد الكتاكيت المفقوسة').fill('20')
  await field(page, 'المبلغ (ر.س)').fill('1500')
  // The server books it, but ignores idempotency keys, so it would also book a repeat.
  await page.route('**/api/daily-records', loseAnswer, { times: 1 })
  await saveRecord(page)

  // 500 hens - 100 dead + 20 hatched = 420. Had the repeat after the lost answer been booked too,
  // it would be 340.
  await tab(page, 'الثروة الحيوانية').click()
  const herd = group(page, flock)
  await expect(herd.getByLabel('الإجمالي: 420')).toBeVisible()
  await button(page, `تعديل ${flock}`).click()
  await expect(visibleText(page, 'الإجمالي الآن: 420 رأس')).toBeVisible()
  const gone = field(page, 'نفقت أو بيعت، ولم يُحدَّد نوعها')
  // With no losses the total is 500 + 20 = 520, and with 100 it is 420 again, so the form
  // recalculates as one types.
  await gone.fill('0')
  await expect(visibleText(page, 'الإجمالي الآن: 520 رأس')).toBeVisible()
  await gone.fill('100')
  // The 100 losses had no type. Lowering the hens from 500 to 400 assigns them to the hens, so the
  // total must stay 420 and not fall to 320.
  await field(page, 'دجاجات').fill('400')
  await button(page, 'حفظ التعديلات').click()
  await expect(herd.getByLabel('الإجمالي: 420')).toBeVisible()
  await button(page, 'بيع من القطيع — دجاج').click()
  await field(page, 'العدد (الحد الأقصى: 400)').fill('50')
  await field(page, /^السعر الإجمالي/).fill('5000')
  await button(page, 'تأكيد البيع').click()
  await answerDialog(page, 'تم بيع 50 دجاج')
  // 420 - 50 sold = 370 head. The costs are the 1,500 from the log and the direct cost of 70.
  for (const figure of ['الإجمالي: 370', 'الإيرادات: 5,000 ر.س', 'التكاليف: 1,570 ر.س'])
    await expect(herd.getByLabel(figure)).toBeVisible()

  await openLog(page, farm.name, wheat)
  await button(page, 'إضافة سجل').click()
  await field(page, 'الكمية (اختياري)').fill('500')
  await button(page, 'حفظ السجل').click()
  // A harvest is sold unless it is stored, so saving without a price raises a question. Cancelling
  // returns to the form with the quantity kept.
  await answerDialog(page, 'بيع بلا سعر', 'إلغاء')
  await button(page, 'تخزين كامل').click()
  await saveRecord(page)
  await button(page, 'إضافة سجل').click()
  await field(page, 'الكمية (اختياري)').fill('2')
  await field(page, 'الوحدة').fill('طن')
  await button(page, 'تخزين كامل').click()
  await saveRecord(page)
  // The two units are listed side by side and not converted into one sum.
  await expect(fact(page, 'الإنتاج: 2 طن + 500 كجم')).toBeVisible()
  const store = group(page, 'المخزون الحالي')
  await expect(store).toContainText(/500 كجم.*2 طن/)
  // A harvest in a new unit can be sold only when the server has a row for it.
  await expect(button(store, 'بيع مباشر من المخزن')).toHaveCount(2)
  // The last button belongs to the tonnes, as the order of the stock above shows. 2 tonnes at 900
  // bring in 1,800.
  await button(store, 'بيع مباشر من المخزن').last().click()
  await sell(page, '900')
  await expect(store).not.toContainText('طن')
  await expect(store).toContainText('500 كجم')

  await openLog(page, farm.name, house)
  await enterHarvest(page, '30', 'كجم', 'تخزين كامل')
  await saveRecord(page)

  await tab(page, 'المشاريع').click()
  await expect(button(page, new RegExp(`^${flock}`))).toContainText('370')
  await button(page, new RegExp(`^${house}`)).click()
  await tab(page, 'تفاصيل المحصول').click()
  await button(page, 'تفاصيل وإدخال البيانات').click()
  await field(page, 'الكمية').fill('200')
  await field(page, 'السعر للوحدة (ر.س)').fill('3')
  await expect(visibleText(page, 'الإجمالي: 600.00 ر.س')).toBeVisible()
  await button(page, 'تسجيل الإنتاج').click()
  await answerDialog(page, 'تم تسجيل الإنتاج')
  await tab(page, 'السجل اليومي').click()
  // 50 from the start + 30 from the log + 200 from the crop details = 280. Only the last had a
  // price: 200 × 3 = 600.
  for (const figure of ['الإنتاج: 280.0', 'الإيرادات: 600 ر.س'])
    await expect(fact(page, figure)).toBeVisible()
  // Just the 30 kg that were stored through the log are in stock; production entered in the crop
  // details is not.
  await expect(group(page, 'المخزون الحالي')).toContainText('30 كجم')

  const investor = await otherPhone('investor')
  await investor.goto(`/investor-farm-detail?farmId=${farm.id}`)
  // Revenue is 5,000 + 1,800 + 600 = 7,400. Costs are 1,570 for the flock and 30 for the wheat,
  // 1,600 together, which leaves 5,800.
  for (const sum of ['الإيرادات: 7,400 ر.س', 'التكاليف: 1,600 ر.س', 'صافي الربح: 5,800 ر.س'])
    await expect(fact(investor, sum)).toBeVisible()
  await expect(visibleText(investor, 'لا يشمل صافي الربح القيود العامة')).toBeVisible()
  await tab(investor, 'المشاريع').click()
  await expect(group(investor, flock)).toContainText('الكمية: 370')
  await expect(group(investor, flock)).toContainText('إجمالي الرؤوس: 370')

  await tab(investor, 'التقارير').click()
  await expect(visibleText(investor, 'إنتاج: 280 ')).toBeVisible()

  await tab(investor, 'التكاليف العامة').click()
  await expect(fact(investor, 'إجمالي التكاليف: 1,600.00 ر.س')).toBeVisible()
  await expect(visibleText(investor, 'قد لا تشمل هذه الأرقام')).toHaveCount(0)

  await tab(investor, 'السجل المالي').click()
  await expect(fact(investor, 'إجمالي التكاليف: 1,600 ر.س')).toBeVisible()

  await page.goto('/sales')
  await button(page, /^المخزن/).click()
  // The 500 kg of wheat are still unsold, so the sales page must offer them. The form is only
  // opened, and the stock stays as it is.
  await button(group(page, `${farm.name} — ${wheat}`), 'بيع مباشر من المخزن').click()
  await expect(field(page, 'السعر للوحدة (ر.س)')).toBeVisible()

  await page.goto('/reports')
  await tab(page, 'المشاريع').click()
  // The reports show 1,500 as the flock's costs, which is the amount from the log without the
  // direct cost of 70.
  for (const [project, money] of [
    [flock, 'الإيرادات: 5,000 ر.س، التكاليف: 1,500 ر.س'],
    [wheat, 'الإيرادات: 1,800 ر.س'],
  ] as const)
    await expect(page.getByLabel(project).first()).toHaveAccessibleName(new RegExp(money))
})

test('a client reads a tractor’s repair cost in its farm’s currency', async ({ page, request }) => {
  // The time in the name keeps this tractor apart from those of earlier runs on the same seeded
  // farm.
  const name = `جرار ${Date.now()}`
  const server = await serverAs(request, 'admin')
  const equipment = `/farms/${seedId('farm مزرعة الرحاب')}/equipment`
  const tractor = await server('POST', equipment, { name, type: 'tractor' })
  const repair = { date: '2026-01-05', type: 'repair', cost: 1250 }
  await server('POST', `${equipment}/${tractor.id}/maintenance-logs`, repair)

  await signIn(page, 'client')
  await page.goto('/investor-assets')
  // The cost is read after a tap on the tractor's name within its card.
  await group(page, name).getByText(name).click()
  await expect(group(page, name)).toContainText('التكلفة: 1,250 ر.س')
})
