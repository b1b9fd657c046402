import { expect, type Page } from '@playwright/test'
import { button, field, tab } from './controls'
import { openFarm } from './set-up'

/** Opens the daily log of a project that has no records yet. */
export async function openLog(page: Page, farm: string, project = 'الحقل الأول') {
  await openFarm(page, farm)
  await tab(page, 'إدخال يومي').click()
  await button(page, project).click()
  await expect(page.getByText('لا توجد سجلات بعد')).toBeVisible()
}

/** Begins a record with what was harvested, and what becomes of it. */
export async function enterHarvest(page: Page, quantity: string, unit: string, use: string) {
  await button(page, 'إضافة سجل').click()
  await field(page, 'الكمية (اختياري)').fill(quantity)
  await field(page, 'الوحدة').fill(unit)
  await button(page, use).click()
}

export async function saveRecord(page: Page) {
  await button(page, 'حفظ السجل').click()
  await expect(button(page, 'حفظ السجل')).toBeHidden()
}

/** Sells for a price in riyals. The message that confirms it stays open. */
export async function sellFromStore(page: Page, quantity: string, price: string) {
  await button(page, 'بيع مباشر من المخزن').click()
  await field(page, 'الكمية').fill(quantity)
  await field(page, 'السعر للوحدة (ر.س)').fill(price)
  await button(page, 'تأكيد البيع').click()
}
