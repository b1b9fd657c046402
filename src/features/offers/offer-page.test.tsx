/*
 * Checks the HTML that buildOfferHtml returns, as plain strings, without rendering or a server.
 * Each test changes a few fields of one invoice or passes print settings. Most compare the visible
 * text through textOf; the test on markup looks at the raw page.
 */
import type { CompanySettings } from '@/features/documents'
import { leftToRight } from '@/lib/text/left-to-right'
import type { Offer } from './offer'
import { buildOfferHtml } from './offer-page'

/**
 * The stored sums of 1 do not fit the item, which comes to 1000 × 1.125 = 1125, so a page that
 * printed them would fail. The VAT rate is a string, to show that '7.50' is printed as 7.5.
 */
const invoice: Offer = {
  id: '1',
  offer_number: 'INV-007',
  type: 'invoice',
  status: 'sent',
  client_name: 'سالم',
  items: [{ description: 'سياج', quantity: 1000, unit_price: 1.125, total: 1 }],
  subtotal: 1,
  total: 1,
  discount_percent: 0,
  vat_percent: '7.50',
  notes: null,
  valid_until: '2026-03-20',
  due_date: '2026-04-01',
  created_at: '2026-03-05T12:00:00Z',
}

/**
 * Drops the head with its styles first, then the tags, then joins the white space, so that words
 * from neighbouring elements can be matched as one phrase. The head must come first in the
 * pattern: otherwise its tag alone would go and the CSS would count as text.
 */
const textOf = (offer: Partial<Offer>, settings?: CompanySettings) =>
  buildOfferHtml({ ...invoice, ...offer }, settings)
    .replace(/<head>[^]*<\/head>|<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')

// VAT is 1125 × 0.075 = 84.375, printed as 84.38, and the total of 1209.375 is printed as
// 1,209.38.
test('an invoice prints when it is due, not how long it is valid, and calculates its sums from its items', () => {
  const text = textOf({})
  expect(text).toContain('تاريخ الاستحقاق 01/04/2026')
  expect(text).toContain('سياج 1,000 1.125 $ 1,125 $')
  expect(text).toContain('ضريبة القيمة المضافة (7.5%) 84.38 $ الإجمالي النهائي 1,209.38 $')
  expect(text).not.toMatch(/صالح حتى|خصم|✓/)
  expect(textOf({ type: 'receipt', status: 'paid' })).toMatch(/مدفوع ✓ إيصال دفع.*صالح حتى 20\/03/)
})

// A null switch counts as not set, so the invoice still shows its items. Its bank details stay
// hidden although their text is there, because that section must be switched on.
test('invoices follow their own print settings, and receipts those of offers', () => {
  const settings = {
    off_show_items: false,
    off_show_bank_details: true,
    off_bank_details: 'حساب العروض',
    inv_show_items: null,
    inv_bank_details: 'حساب الفواتير',
  }
  expect(textOf({}, settings)).toContain('سياج')
  expect(textOf({}, settings)).not.toContain('حساب')
  expect(textOf({ type: 'receipt' }, settings)).toMatch(/الإجمالي النهائي.*حساب العروض/)
  expect(textOf({ type: 'receipt' }, settings)).not.toContain('سياج')
})

// The text would end an attribute and a tag if it were inserted raw. The colour would end its CSS
// rule, so the page must use the default accent instead.
test('nothing that is stored becomes markup or style', () => {
  const evil = '"><script>'
  const fields = ['company_name_ar', 'phone', 'email', 'address', 'custom_header', 'vat_number']
  const page = buildOfferHtml(
    { ...invoice, offer_number: evil, status: evil, notes: evil, items: [{ description: evil }] },
    {
      ...Object.fromEntries(fields.map((name) => [name, evil])),
      logo_url: `https://a.test/${evil}`,
      primary_color: 'red} body{display:none',
    },
  )
  expect(page).not.toMatch(/<script|display:none/)
  expect(page).toContain('--accent: #16a34a')
})

// The phone is wrapped whole, while the bank text has its long numbers found within it, in Latin
// or Arabic digits. The short 30 must stay unwrapped.
test('telephone and account numbers keep their order amid Arabic', () => {
  const numbers = ['+966 11 555 0100', '1234 5678 9012', 'GB29 NWBK 6016 1331', '١٢٣٤ ٥٦٧٨']
  const text = textOf(
    {},
    {
      phone: numbers[0],
      inv_show_bank_details: true,
      inv_bank_details: `الحساب: ${numbers[1]}\nالآيبان: ${numbers[2]}، أو ${numbers[3]} خلال 30 يوماً`,
    },
  )
  for (const number of numbers) expect(text).toContain(leftToRight(number))
  expect(text).toContain('خلال 30 يوماً')
})
