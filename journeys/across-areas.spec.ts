/*
 * Follows one new company through the work of its manager, a sales agent and a customer, each on a
 * page of their own, and compares the totals that their screens show. The steps build on each
 * other: the customer has to exist before the agent sells to them, and the contract has to be sent
 * before it is signed. Records that only prepare a step are booked straight on the server. The
 * last steps book nothing more and read the same money on different screens, in dollars or in
 * riyals.
 */
import type { Page } from '@playwright/test'
import { DEMO_PASSWORD } from '../server/seed/demo-password'
import { addDays, today } from '../src/lib/dates'
import {
  answerDialog,
  button,
  field,
  group,
  labelled,
  link,
  save,
  sheet,
  tab,
} from './steps/controls'
import { enterHarvest, openLog, saveRecord, sellFromStore } from './steps/harvest-steps'
import { expect, test } from './steps/own-server'
import {
  addInstallment,
  addOpportunity,
  cardWith,
  enterContract,
  enterCustomer,
  enterLogin,
  openContract,
  payInstallment,
  payInvoice,
  sendForSigning,
  signContract,
  winOpportunity,
  writeDocument,
} from './steps/sales-steps'
import { createCompany, createManagedFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

// Three people go through a dozen screens, but a single step that is stuck fails long before that.
test.describe.configure({ timeout: 600_000 })
test.use({ actionTimeout: 60_000 })

const CUSTOMER = 'بدر القحطاني'
const CONTRACT = 'إدارة مزرعة بدر'
const PROJECT = 'حقل الطماطم'

// A wrong figure doesn't end the journey, because the others show where the fault is.
const expectEach = expect.configure({ soft: true, timeout: 30_000 })

/** Every place on the screen that has one of these labels says this value. */
async function expectFigures(page: Page, figures: Record<string, string | number>) {
  for (const [label, value] of Object.entries(figures)) {
    // Runs anew at each poll, so a figure that is still loading or recalculating gets time to
    // settle.
    const spoken = async () => {
      const texts = await labelled(page, label).evaluateAll((all) =>
        all.map((one) => one.ariaLabel),
      )
      // Invisible marks keep a sign before its digits.
      return new Set(texts.map((text) => text?.replace(/\p{Cf}/gu, '')))
    }
    // Sets let the same figure stand in several places. One place with another value adds a second
    // member and fails, and so does a label that is nowhere on the screen, because the empty set
    // isn't equal.
    await expectEach.poll(spoken).toEqual(new Set([`${label}: ${value}`]))
  }
}

/**
 * In a new company every total is what this journey books, at 3.75 riyals to the dollar:
 *
 *     invoice       20 × 25 $, less 10 %, plus 15 %    517.50 $
 *     installment   750 of the contract's 3,000 SAR    200.00 $
 *     harvest       80 of 100 kg at 7.50 = 600 SAR     160.00 $
 *     revenue                                          877.50 $
 *     its picking   150 SAR                           − 40.00 $
 *     net                                              837.50 $
 */
test('what a sales agent, a customer and a manager book adds up on every screen', async ({
  page: manager,
  otherPhone,
  request,
}) => {
  const { login, manager: server } = await createCompany(request)
  // Both names derive from the company's own login, so they differ from those of another company.
  const [agentLogin, customerLogin] = [`${login}-agent`, `${login}-customer`]
  await server('POST', '/users', {
    email: `${agentLogin}@tarvio.test`,
    password: DEMO_PASSWORD,
    full_name: 'هند الشمري',
    role: 'sales_agent',
  })

  await test.step('the manager registers a customer, with a login', async () => {
    await signIn(manager, login)
    await enterCustomer(manager, CUSTOMER)
    await enterLogin(manager, customerLogin)
    await save(manager, 'إضافة العميل / المستثمر')
  })

  const agent = await otherPhone(agentLogin)
  await test.step('the agent wins their business, worth 2,000 $', async () => {
    await tab(agent, 'المبيعات والمتابعة').click()
    await addOpportunity(agent, CUSTOMER, '2000')
    await expectFigures(agent, { 'خط أنابيب CRM': '2,000 $', 'هذا الشهر': '0 $' })
    await winOpportunity(cardWith(agent, '2,000 $'))
    // Winning moves the whole amount out of the pipeline and into the month, so it is never
    // counted in both.
    await expectFigures(agent, { 'خط أنابيب CRM': '0 $', 'هذا الشهر': '2,000 $' })
  })

  await test.step('an offer is accepted, and its invoice paid', async () => {
    // 20 × 25 is 500, less 50 of discount is 450, plus 67.50 of tax is 517.50. Tax on the full 500
    // would give 525 instead, so the total also proves that the discount comes first.
    const line = {
      الوصف: 'شتلات',
      الكمية: '20',
      'سعر الوحدة': '25',
      'خصم %': '10',
      'ضريبة %': '15',
    }
    await tab(agent, 'العروض والفواتير').click()
    await writeDocument(agent, CUSTOMER, line)
    const offer = group(agent, /^عرض سعر OFR-/)
    await button(offer, 'إرسال').click()
    await button(offer, 'قبول').click()
    await expect(offer).toContainText(/مقبول.*517\.5 \$/)

    await tab(agent, 'الفواتير').click()
    // The invoice is written from the same line as the offer but is a document of its own. The
    // later totals hold 517.50 once, so an accepted offer must not count as revenue.
    await writeDocument(agent, CUSTOMER, line)
    await payInvoice(group(agent, /^فاتورة INV-/))
  })

  await test.step('the manager sends a contract over 3,000 riyals', async () => {
    const form = await enterContract(manager, CUSTOMER, CONTRACT)
    await form.getByRole('combobox', { name: /^العملة/ }).click()
    await manager.getByRole('radio', { name: /ريال سعودي/ }).click()
    // The list of currencies has to be gone before the form beneath it is filled in. The label of
    // the amount names the riyal, so the next line also relies on the choice.
    await expect(sheet(manager, 'اختر العملة')).toBeHidden()
    await field(form, 'قيمة العقد (ر.س)').fill('3000')
    await save(manager, 'إنشاء العقد')
    await sendForSigning(group(manager, CONTRACT))
  })

  const customer = await otherPhone(customerLogin)
  await test.step('the customer signs it, and pays the first of two installments', async () => {
    await link(customer, 'عقودي').click()
    await signContract(group(customer, CONTRACT))
    await answerDialog(customer, 'تم توقيع العقد بنجاح.')

    const contract = await openContract(manager, CONTRACT)
    // The two installments add up to the contract, 750 + 2,250 = 3,000. Once the first is paid,
    // the second is exactly what remains.
    await addInstallment(contract, 'الأولى', '750', today())
    await addInstallment(contract, 'الثانية', '2250', addDays(today(), 30))
    await payInstallment(contract, 'الأولى')
    await expectFigures(manager, { مدفوع: 'ر.س 750', متبقي: 'ر.س 2,250' })
  })

  const farm = await createManagedFarm(request, 'بدر', login)
  await test.step("the manager stores a harvest of the customer's farm, and sells most", async () => {
    // The company has a single customer, so the first row is theirs. Linking the farm to them is
    // what lets its money appear on their own screens at the end.
    const [{ id: investor_id }] = (await server('GET', '/customers')).data
    await server('PATCH', `/farms/${farm.id}`, { investor_id })
    await server('POST', `/farms/${farm.id}/projects`, { name: PROJECT, project_type: 'tomato' })

    await openLog(manager, farm.name, PROJECT)
    // All 100 kg go into the store, and the picking costs 150 riyals. Selling 80 kg at 7.5 brings
    // in 600 and leaves the 20 kg that the stock report must show.
    await enterHarvest(manager, '100', 'كغ', 'تخزين كامل')
    await field(manager, 'المبلغ (ر.س)').fill('150')
    await saveRecord(manager)
    await sellFromStore(manager, '80', '7.5')
    await answerDialog(manager, 'بيع 80 كغ بإجمالي 600.00 ر.س')
  })

  await test.step('the sales screen adds opportunity and invoice; riyals stand apart', async () => {
    await agent.goto('/sales')
    // 2,000 of the won opportunity and 517.50 of the invoice make 2,517.50. The contract stays out
    // of the dollars, with 3,000 riyals as its value and 750 as its income.
    await expectFigures(agent, {
      'هذا الشهر': '2,517.5 $',
      'إجمالي الإيرادات': '2,517.5 $',
      'معدل التحويل': '100%',
      'عقود سارية': 1,
      'إجمالي قيمة العقود': '3,000 ر.س',
      'إيراد عقود (SAR)': '750 ر.س',
      'قيمة العروض المعلقة': '0 $',
    })
  })

  await test.step("the agent's dashboard counts only the invoice as collected", async () => {
    await tab(agent, 'لوحة التحكم').click()
    // The won 2,000 $ is missing here because no money has come in for it; 517.50 is rounded to
    // whole dollars.
    await expectFigures(agent, {
      'محصّل هذا الشهر': '518 $',
      'إجمالي العملاء': 1,
      'عروض معلقة': 0,
    })
  })

  await test.step('the key figures and the financial summary count all in dollars', async () => {
    await manager.goto('/dashboard')
    await expectFigures(manager, { 'مزارع الإدارة': 1, العملاء: 1 })
    await link(manager, 'الملخص المالي الشامل').click()
    // The same totals as below in whole dollars: 877.50 becomes 878 and 837.50 becomes 838.
    await expectFigures(manager, {
      'إجمالي الإيرادات': '878 $',
      'إجمالي التكاليف': '40 $',
      'صافي الربح': '838 $',
    })
    await link(manager, 'الملخص المالي التفصيلي').click()
    // The installments are listed in riyals but enter the sum as 750 / 3.75 = 200 $, so 517.50 +
    // 200 + 160 = 877.50. The won opportunity has no share in it.
    await expectFigures(manager, {
      'الفواتير المدفوعة': '517.50 $',
      'أقساط العقود (ر.س)': '750.00 ر.س',
      'إيرادات المشاريع والمزارع': '160.00 $',
      'إجمالي الإيرادات': '877.50 $',
      'إجمالي التكاليف': '40.00 $',
      'صافي الربح الإجمالي': '+837.50 $',
    })
  })

  await test.step('the reports keep each amount in its currency', async () => {
    // The keys are the names of the tabs, and the values are what each report must show. Net
    // profit has the same label in two of them, once with the currency and once as a bare 450, so
    // the polling has to outlast the figures of the report before.
    const reports = {
      المشاريع: {
        'إجمالي الإيرادات (ريال)': '600 ر.س',
        'إجمالي المصاريف التشغيلية (ريال)': '150 ر.س',
        'صافي الربح (ريال)': '450 ر.س',
      },
      العقود: { 'العقود الفعالة': 1, 'الإجمالي (ريال)': '3,000' },
      العروض: { 'عروض أسعار': 1, فواتير: 1, 'مُحصَّل ($)': '517.5', 'عروض معلقة ($)': 0 },
      'السجل اليومي': { 'عدد السجلات': 2, 'صافي الربح (ريال)': 450, 'إجمالي الإنتاج (كغ)': 100 },
      المخزون: { 'إجمالي الكميات (كغ)': 20 },
    }
    await manager.goto('/reports')
    for (const [report, figures] of Object.entries(reports)) {
      await tab(manager.getByRole('tablist').first(), report).click()
      await expectFigures(manager, figures)
    }
  })

  await test.step("the customer sees their farm's money, and none of the company's", async () => {
    await tab(customer, 'لوحة التحكم').click()
    // The farm alone counts here, 600 − 150 = 450 riyals; the customer's invoice and installment
    // are the company's income and must not appear.
    await expectFigures(customer, {
      مزارعي: 1,
      'عقودي الفعالة': 1,
      'إجمالي الإيرادات': 'ر.س600',
      'إجمالي التكاليف': 'ر.س150',
      'صافي الربح': '+ر.س450',
    })
    // Behind this card the same money stands in dollars: 600 / 3.75 = 160, 150 / 3.75 = 40, and
    // 120 remain.
    await labelled(customer, 'مزارعي').click()
    await expectFigures(customer, {
      'إجمالي الإيرادات': '$160',
      'إجمالي التكاليف': '$40',
      'صافي الربح': '+$120',
    })
    await customer.getByText(farm.name).filter({ visible: true }).click()
    await expectFigures(customer, {
      الإيرادات: '600 ر.س',
      التكاليف: '150 ر.س',
      'صافي الربح': '450 ر.س',
    })
  })
})
