/*
 * Builds the printed page of an offer, invoice or receipt and hands it to the export.
 * buildOfferHtml puts together the sections, most of which depend on the print settings, and small
 * helpers make the markup for each. A helper or condition with nothing to print gives an empty
 * value, which leaves no trace on the page. The preview calls buildOfferHtml directly, while
 * exportOfferPDF wraps it in a PrintedDocument, so both show the same layout.
 */
import {
  type CompanySettings,
  typedText,
  documentColor,
  documentPage,
  exportDocument,
  type LastKnownSettings,
  layoutOf,
  letterhead,
  logoImage,
  type PrintedDocument,
  totalsBox,
} from '@/features/documents'
import { type Html, html } from '@/lib/text/html'
import { labelOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { readRowNow } from '@/lib/records'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { formatDate, formatFigure, formatQuantity } from '@/ui/format'
import {
  DRAFT_ID,
  itemsOf,
  lineTotal,
  type Offer,
  OFFER_STATUS_LABELS,
  offerKindWord,
} from './offer'
import { formatDollars, sumRows } from './offer-sums'
import { offerKind } from './use-offers'

/**
 * Holds no stored values: the company's colour arrives through the --accent variable that
 * documentPage is given. Cells do not wrap except in the first column, where a long description
 * may break anywhere so that it cannot push the figures off the page.
 */
const STYLE = `
  .letterhead { border-bottom-width: 3px }
  .logo { max-width: 200px; max-height: 60px }
  h1 { font-size: 22px }
  .accent { color: var(--accent); font-weight: 700 }
  .muted { color: #6b7280 }
  .company { text-align: end }
  .emblem {
    display: inline-block; padding: 6px 18px; border-radius: 8px;
    background: var(--accent); color: #fff; font-size: 24px; font-weight: 700;
  }
  .stamp {
    position: fixed; top: 40px; left: 40px; padding: 4px 24px; opacity: 0.18; transform: rotate(-20deg);
    border: 6px solid; border-radius: 12px; color: var(--accent); font-size: 32px; font-weight: 900;
  }
  .box { margin-bottom: 8px; padding: 6px 14px; border-radius: 8px; background: #f3f4f6; break-inside: avoid }
  .box h2 { font-size: 11px; font-weight: 600; color: #6b7280 }
  .strip { text-align: center }
  .registration { display: flex; gap: 32px }
  .registration .muted { font-size: 11px }
  .client { border: 2px solid var(--accent); background: #f0fdf4; font-size: 18px; font-weight: 700 }
  .details { display: grid; grid-template-columns: 1fr 1fr; gap: 8px; font-weight: 600 }
  .pill { display: inline-block; padding: 0 12px; border-radius: 999px; color: var(--accent) }
  .notes { border: 1px solid #fde68a; background: #fffbeb }
  .terms { border: 1px solid #bfdbfe; background: #eff6ff }
  .bank { border: 1px solid #bbf7d0; background: #f0fdf4 }
  th { background: var(--accent); color: #fff }
  th, td { white-space: nowrap }
  td:first-child { width: 50%; text-align: start; white-space: normal; overflow-wrap: anywhere }
  tbody tr:nth-child(even) { background: #f9fafb }
  .totals > :last-child { font-size: 16px }
  .signatures { display: flex; justify-content: space-between; padding-top: 36px }
  .signatures > div { min-width: 180px; padding-top: 6px; border-top: 1px solid #9ca3af; text-align: center }
  .signatures > :last-child { border-color: var(--accent) }
  footer {
    margin-top: 14px; padding-top: 6px; border-top: 2px solid var(--accent);
    font-size: 11px; line-height: 1.4; text-align: center; break-before: avoid;
  }
`

/**
 * Keeps the first ten characters, the length of a date such as 01/04/2026, and cuts off whatever
 * follows. This relies on formatDate putting the date first. A missing date gives an empty string,
 * not an error.
 */
export const fmtPdfDate = (value: string | null | undefined) =>
  value ? formatDate(value).slice(0, 10) : ''

/**
 * For free text, where typedText keeps the order of numbers amid Arabic words. Empty text gives
 * null, so no blank line is printed.
 */
const line = (text: string | null | undefined) =>
  text ? html`<div>${typedText(text)}</div>` : null

/**
 * For a value that is one number or address as a whole. Without leftToRight the groups of +966 11
 * 555 0100 could change places on a right-to-left page.
 */
const contact = (sign: string, text: string | null | undefined) =>
  text ? html`<div>${sign} ${leftToRight(text)}</div>` : null

/**
 * A plain string as content is escaped by the html tag, while Html goes in as markup. Pass stored
 * text as a string or through typedText, never as markup built by hand. The look is a class from
 * STYLE, or empty for the plain box.
 */
const box = (look: string, title: string, content: Html | string) =>
  html`<section class="box ${look}">
    <h2>${title}</h2>
    ${content}
  </section>`

function companyBlock(settings: CompanySettings, logoBase64: string | null) {
  const name = settings.company_name_ar
  // Stands in for a missing logo. The name is printed below whichever of the two is shown, and
  // without a name or a logo neither appears.
  const emblem = name && html`<div class="emblem">${name}</div>`
  return html`<div class="company muted">
    ${logoImage(logoBase64) ?? emblem} ${name && html`<div><b>${name}</b></div>`}
    ${contact('🌐', settings.website)} ${contact('✉', settings.email)}
    ${contact('📞', settings.phone)}
  </div>`
}

function registrationBox({ cr_number, vat_number }: CompanySettings) {
  // Prints one number with its label, or nothing if the number is missing, so a company with just
  // one of the two gets no empty label.
  const entry = (label: string, number: string | null | undefined) =>
    number && html`<div><span class="muted">${label}: </span><b>${leftToRight(number)}</b></div>`
  // Without this check a company with neither number would get an empty grey box.
  if (!cr_number && !vat_number) return null
  return html`<section class="box registration">
    ${entry('السجل التجاري', cr_number)} ${entry('الرقم الضريبي', vat_number)}
  </section>`
}

function details({ type, status, due_date, valid_until }: Offer, color: string) {
  // One date is printed even if both are stored: an invoice due on 2026-04-01 and valid until
  // 2026-03-20 shows 01/04/2026, and a receipt with the same dates shows 20/03/2026.
  const [label, date] =
    type === 'invoice' ? ['تاريخ الاستحقاق', due_date] : ['صالح حتى', valid_until]
  const state = labelOf(OFFER_STATUS_LABELS, status)
  // The 20 after the colour is a hexadecimal alpha of 32 out of 255, about 13%: #16a34a becomes
  // #16a34a20, a pale tint behind the text. This works only with a six-digit hexadecimal colour.
  return html`<div class="details">
    ${box('', 'الحالة', html`<span class="pill" style="background: ${color}20">${state}</span>`)}
    ${date && box('', label, fmtPdfDate(date))}
  </div>`
}

/**
 * A missing quantity is printed as 1. The unit price keeps its own decimals, so 1000 at 1.125
 * prints 1.125 $ and a total of 1,125 $; rounding the price to cents would make the line look
 * wrong.
 */
const itemsTable = (offer: Offer) =>
  html`<table>
    <thead>
      <tr>
        ${['الوصف', 'الكمية', 'سعر الوحدة', 'الإجمالي'].map((head) => html`<th>${head}</th>`)}
      </tr>
    </thead>
    <tbody>
      ${itemsOf(offer).map(
        (item) =>
          html`<tr>
            <td>${typedText(item.description ?? '')}</td>
            <td>${formatFigure(item.quantity ?? 1)}</td>
            <td>${formatQuantity(item.unit_price, CURRENCY_LABEL)}</td>
            <td>${formatDollars(lineTotal(item))}</td>
          </tr>`,
      )}
    </tbody>
  </table>`

/**
 * Built once for the module, since it holds no data of the document or the company.
 */
const signatures = html`<div class="signatures whole">
  <div>توقيع المستلم</div>
  <div>توقيع المُصدِر</div>
</div>`

/**
 * The line break takes the place of a missing company name and keeps the height of that line.
 * Filtering before the join avoids a stray bar when the website or the email is missing; if both
 * are, the joined text is empty and line prints nothing.
 */
const footer = (settings: CompanySettings, issued: string) =>
  html`<footer class="muted whole">
    <div class="accent">${settings.company_name_ar || html`<br />`}</div>
    ${line(settings.address)}
    ${line([settings.website, settings.email].filter(Boolean).join(' | '))}
    ${contact('📞', settings.phone)}
    <i>${line(settings.custom_footer)}</i>
    <div>تم الإصدار في ${issued}</div>
  </footer>`

/** The page of an offer, an invoice or a receipt. Its amounts are calculated from the items. */
export function buildOfferHtml(
  offer: Offer,
  settings: CompanySettings = {},
  logoBase64: string | null = null,
) {
  const { offer_number = '', client_name, notes } = offer
  const isInvoice = offer.type === 'invoice'
  // Picks the group of settings by prefix. Receipts have no group of their own and follow off_, so
  // a change to the offer settings changes receipts too.
  const layout = layoutOf(settings, isInvoice ? 'inv_' : 'off_')
  // A stored colour that is not acceptable is replaced by a default, #16a34a in the tests. Use
  // this value, not the setting itself, because it goes into style text here and in details.
  const color = documentColor(settings.primary_color)
  const kindWord = offerKindWord(offer.type)
  const issued = fmtPdfDate(offer.created_at)
  const heading = html`<h1>${kindWord}</h1>
    <div class="accent"># ${offer_number}</div>
    <div class="muted">تاريخ الإصدار: ${issued}</div>`
  // The labels are longer than those in the details sheet, but the rows come from the same
  // function. It calculates from the items, so stored sums that differ are not printed.
  const sums = sumRows(offer, { vat: 'ضريبة القيمة المضافة', total: 'الإجمالي النهائي' })

  // The order here is the order on the page. Notes, payment terms and bank details need both their
  // switch and some text, so a switch alone prints no empty box. The status, date and totals have
  // no switch and are printed on each document.
  const sections = [
    offer.status === 'paid' && html`<div class="stamp">مدفوع ✓</div>`,
    letterhead(heading, layout.show_company_info && companyBlock(settings, logoBase64)),
    settings.custom_header && html`<div class="box strip">${line(settings.custom_header)}</div>`,
    layout.show_cr_vat && registrationBox(settings),
    layout.show_client && client_name && box('client', 'مقدَّم إلى', client_name),
    details(offer, color),
    layout.show_items && itemsTable(offer),
    totalsBox(sums.map(({ label, value }) => [label, value])),
    layout.show_notes &&
      notes &&
      box('notes', isInvoice ? 'شروط الدفع / ملاحظات' : 'ملاحظات', typedText(notes)),
    layout.show_payment_terms &&
      layout.payment_terms &&
      box('terms', 'شروط الدفع', typedText(layout.payment_terms)),
    layout.show_bank_details &&
      layout.bank_details &&
      box('bank', 'البيانات البنكية', typedText(layout.bank_details)),
    layout.show_signature && signatures,
    layout.show_footer && footer(settings, issued),
  ]
  const title = `${kindWord} ${offer_number}`
  return documentPage({ title, color, style: STYLE, body: html`${sections}` })
}

/**
 * Describes the document for exportDocument without building it yet.
 */
const printedOffer = (offer: Offer): PrintedDocument => ({
  kindWord: offerKindWord(offer.type),
  number: offer.offer_number ?? '',
  // A function, because the settings and the logo are supplied by exportDocument when it makes the
  // page. The offer is fixed by then: for a stored document it is the row that was just read.
  page: (known, logoBase64) => buildOfferHtml(offer, known, logoBase64),
  logoFile: 'company_logo_tmp.png',
  savedText: 'تم حفظ الملف في مجلد المستندات: ',
  logTag: '[exportOfferPDF] error:',
})

/** A stored document is read again first; one that is only previewed is printed as it was typed. */
export const exportOfferPDF = (offer: Offer, settings: LastKnownSettings) =>
  exportDocument(
    offer.id === DRAFT_ID ? printedOffer(offer) : readRowNow(offerKind, offer).then(printedOffer),
    settings,
  )
