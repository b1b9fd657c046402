/*
 * Checks the HTML of a printed contract without printing it. The first two tests read the visible
 * text, for missing values and for installment states and totals; the last one reads the raw
 * markup to see that typed text is escaped.
 */
import type { Contract } from './contract'
import { buildContractHtml } from './contract-document'

/**
 * A sparse contract: the end date, client and notes are absent and the value is null, hence the
 * cast. Each test adds just what it needs.
 */
const contract = {
  contract_number: 'CNT-001',
  title: 'توريد',
  type: 'supply',
  status: 'draft',
  start_date: '2026-03-01',
  currency: 'SAR',
  value: null,
} as Contract

/**
 * Starts at the body so that the styles and the head don't count, then turns tags into spaces and
 * collapses white space. A label and its value thus stand side by side and can be matched as one
 * string.
 */
const textOf = (page: string) =>
  page
    .slice(page.indexOf('<body>'))
    .replace(/<[^>]+>/g, ' ')
    .replace(/\s+/g, ' ')

test('a printed contract leaves out missing values, and the operator where it is no party', () => {
  const text = textOf(buildContractHtml(contract, []))
  expect(text).toContain('تاريخ البداية ١ مارس ٢٠٢٦ تاريخ الانتهاء —')
  expect(text).toContain('توقيع الطرف الأول ترفيو')
  expect(textOf(buildContractHtml(contract, [], {}, null, ''))).not.toContain('ترفيو')
  expect(text).not.toMatch(/قيمة العقد|تاريخ التوقيع|جدول الدفعات|المتبقي|ملاحظات|undefined|null/)
  // Zero is a real value and is printed, while the null in the base contract leaves the whole fact
  // out.
  expect(textOf(buildContractHtml({ ...contract, value: 0 }, []))).toContain('قيمة العقد 0 ر.س')
})

test('installments are printed in the state that the screen shows; a cancelled one is not added up', () => {
  const text = textOf(
    buildContractHtml(contract, [
      { id: '1', name: 'الأولى', amount: '1500.50', due_date: null, status: 'paid' },
      { id: '2', name: '', amount: 900, due_date: null, status: 'cancelled' },
      { id: '3', name: 'فات موعدها', amount: 100, due_date: '2020-01-01', status: 'pending' },
      { id: '4', name: 'أُجّلت', amount: 100, due_date: '2099-01-01', status: 'overdue' },
    ]),
  )
  // The dashes stand for the empty name, the missing due date and the missing payment date.
  expect(text).toContain('2 — — 900 ر.س ملغى —')
  // Both rows of 100 print the state that follows from their date, not the stored one: pending
  // since 2020 shows as late, and overdue with a date in 2099 shows as due.
  expect(text).toMatch(/ 100 ر.س متأخر — .* 100 ر.س مستحق —/)
  // The total is 1500.5 + 100 + 100 = 1700.5, without the cancelled 900. Taking off the paid
  // 1500.5 leaves 200.
  expect(text).toContain('إجمالي الأقساط 1,700.5 ر.س المدفوع 1,500.5 ر.س المتبقي 200 ر.س')
})

test('nothing that somebody typed becomes markup', () => {
  // Holds both a tag and double quotes, because the text must break neither element content nor an
  // attribute such as the logo's address.
  const typed = '<i>"x"'
  const page = buildContractHtml(
    {
      ...contract,
      contract_number: typed,
      title: typed,
      type: typed,
      currency: typed,
      end_date: typed,
      client_name: typed,
      notes: `${typed}\nسطر`,
    },
    [{ id: '1', name: typed, amount: 1, due_date: typed, status: typed }],
    { company_name_ar: typed, phone: typed, address: typed, logo_url: `https://a.test/${typed}` },
  )
  expect(page).not.toMatch(/<i>|"x"/)
  // The line break typed in the notes must outlast the escaping.
  expect(page).toContain('&lt;i&gt;&quot;x&quot;\nسطر')
})
