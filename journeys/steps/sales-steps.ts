/*
 * Drives the sales and contract screens through their Arabic labels, so that journeys can chain
 * the steps. A step that takes a page works on the screen or form open there, while one that takes
 * a card or contract acts inside it and reaches dialogs through its page. Forms for customers,
 * logins and contracts are left unsaved for the caller to complete; opportunities and documents
 * are saved here. Contracts go through entering, sending, signing and then paying installments, in
 * that order.
 */
import { expect, type Locator, type Page } from '@playwright/test'
import { DEMO_PASSWORD } from '../../server/seed/demo-password'
import { answerDialog, button, field, group, save, sheet, typeDate } from './controls'

/**
 * Matches text anywhere in the group, so a text that two cards share makes a later click fail on
 * the ambiguity.
 */
export const cardWith = (page: Page, text: string) =>
  page.getByRole('group').filter({ hasText: text })

/** Opens the form of a new customer, and fills in what it requires. */
export async function enterCustomer(page: Page, name: string) {
  await page.goto('/customers')
  await button(page, 'إضافة').click()
  // The code isn't typed here: the form receives it by itself, and going on earlier could save a
  // customer without one.
  await expect(field(page, 'رمز العميل / المستثمر')).toHaveValue(/^CLT-/)
  await field(page, 'الاسم الكامل').fill(name)
  await field(page, 'رقم الجوال').fill('0551234567')
  await field(page, 'الدولة').fill('الأردن')
}

/** Gives the customer whose form is open a login. */
export async function enterLogin(page: Page, account: string) {
  await button(page, 'إنشاء حساب جديد').click()
  await page.getByLabel('البريد الإلكتروني للحساب').fill(`${account}@tarvio.test`)
  await page.getByLabel('كلمة المرور').fill(DEMO_PASSWORD)
}

export async function addOpportunity(page: Page, customer: string, value: string) {
  await button(page, /^فرص CRM/).click()
  await button(page, 'فرصة جديدة').click()
  await page.getByRole('combobox', { name: /^العميل/ }).click()
  await page.getByRole('radio', { name: customer }).click()
  await field(page, 'القيمة المتوقعة (USD)').fill(value)
  await save(page, 'حفظ')
}

export async function winOpportunity(card: Locator) {
  await button(card, /^تعديل/).click()
  // The dialog lies outside the card, so it is looked up from the page.
  await button(card.page().getByRole('dialog'), 'مكتسبة').click()
  await save(card.page(), 'حفظ')
}

/** Creates an offer or an invoice, as the open tab lists, with one item. */
export async function writeDocument(page: Page, client: string, typed: Record<string, string>) {
  await button(page, 'إضافة').click()
  await field(page, 'اسم العميل / الجهة').fill(client)
  // The keys are field labels of the open tab's form, filled one at a time in the order given.
  for (const [label, text] of Object.entries(typed)) await field(page, label).fill(text)
  await save(page, 'حفظ')
}

export async function payInvoice(card: Locator) {
  await button(card, 'تحديد كمدفوع مباشرة').click()
  await button(card.page().getByRole('alertdialog'), 'تأكيد').click()
  await answerDialog(card.page(), 'في المبيعات')
}

/** Opens the form of a new contract, and gives it its customer and its title. */
export async function enterContract(page: Page, customer: string, title: string) {
  await page.goto('/contracts')
  await button(page, 'إضافة').click()
  const form = sheet(page, 'عقد جديد')
  // The pattern includes the prompt to choose, so it fits only while no customer is selected.
  await form.getByRole('combobox', { name: /^العميل \/ المستثمر: اختر/ }).click()
  const choice = page.getByRole('radio', { name: customer })
  // Only a long list has a search.
  const search = page.getByPlaceholder('بحث بالاسم...')
  // Waits for whichever appears first, since isVisible below answers at once without waiting. Both
  // may be there, and first() keeps that from being an ambiguous match.
  await choice.or(search).first().waitFor()
  if (await search.isVisible()) await search.fill(customer)
  await choice.click()
  await expect(sheet(page, 'اختر العميل / المستثمر')).toBeHidden()
  await form.getByLabel('عنوان العقد').fill(title)
  return form
}

export async function sendForSigning(card: Locator) {
  await button(card, 'إرسال للتوقيع').click()
  // Signing comes next, so the step ends only when the card shows that it awaits a signature.
  await expect(card).toContainText('بانتظار التوقيع')
}

export async function signContract(card: Locator) {
  await button(card, 'توقيع العقد').click()
  await answerDialog(card.page(), 'لا يمكن التراجع', 'تأكيد')
}

export async function findContract(page: Page, title: string) {
  await page.goto('/contracts')
  await page.getByPlaceholder('بحث بعنوان العقد أو العميل...').fill(title)
  // This is only a locator: a missing contract shows up when the caller uses it, not here.
  return group(page, title)
}

export async function openContract(page: Page, title: string) {
  await (await findContract(page, title)).getByText(title).click()
  return sheet(page, title)
}

/** Adds an installment to the open contract, whose currency is the riyal. */
export async function addInstallment(contract: Locator, name: string, amount: string, due: string) {
  await button(contract, 'إضافة دفعة / قسط').click()
  await contract.getByLabel('اسم الدفعة').fill(name)
  await contract.getByLabel('المبلغ (ر.س)').fill(amount)
  await typeDate(contract, 'تاريخ الاستحقاق', due)
  await button(contract, 'حفظ الدفعة').click()
  // Paying finds the installment by this same group name, so it has to be listed before the step
  // ends.
  await expect(group(contract, name)).toBeVisible()
}

export async function payInstallment(contract: Locator, name: string) {
  await button(group(contract, name), 'تأكيد الدفع').click()
  await answerDialog(contract.page(), 'كمدفوعة؟', 'تأكيد')
  await expect(group(contract, name)).toContainText('مدفوعة')
}
