/*
 * Builds the printable page of a contract and hands it to the shared document export.
 * buildContractHtml is a plain function of its arguments, apart from today's date in the footer,
 * and puts together the letterhead, facts, installment table, notes and signatures.
 * exportContractPDF gathers fresh data first and passes that builder on as a callback. Values go
 * in through the html template, which escapes text and keeps nested Html as markup, so fragments
 * have to be built with it and not by joining strings.
 */
import {
  type CompanySettings,
  typedText,
  documentPage,
  exportDocument,
  type LastKnownSettings,
  letterhead,
  logoImage,
  type PrintedDocument,
  totalsBox,
} from '@/features/documents'
import { isCalendarDate } from '@/lib/dates'
import { type Html, html } from '@/lib/text/html'
import { labelOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { readRowNow } from '@/lib/records'
import { HUES } from '@/ui/colors'
import {
  type Contract,
  CONTRACT_STATUS_LABELS,
  CONTRACT_TYPE_LABELS,
  amountThenCurrency,
} from './contract'
import { contractBalance, type ContractInstallment, stateOf } from './installment'
import { contractKind } from './use-contracts'
import { readInstallmentsNow } from './use-installments'

/**
 * The key type follows the return type of stateOf, so a new state without a label fails the type
 * check instead of printing undefined.
 */
const INSTALLMENT_STATE_LABELS: Record<ReturnType<typeof stateOf>, string> = {
  paid: 'مدفوع',
  pending: 'مستحق',
  overdue: 'متأخر',
  cancelled: 'ملغى',
}

/**
 * The rule for the second cell of a row belongs to the description column: it may wrap while the
 * other cells stay on one line. Moving that column means changing this selector as well.
 */
const STYLE = `
  .company { font-size: 18px; font-weight: 700; color: var(--accent) }
  .small { font-size: 11px; color: ${HUES.grey} }
  h1, .number { text-align: center }
  h1 { font-size: 20px }
  .number { color: ${HUES.grey} }
  .facts { display: grid; grid-template-columns: 1fr 1fr; gap: 8px; margin: 16px 0 }
  .facts > div { padding: 8px 12px; border: 1px solid #e5e7eb; border-radius: 6px }
  .status { padding: 1px 10px; border-radius: 999px; color: ${HUES.forest}; background: #dcfce7 }
  .party { padding: 10px 14px; border-inline-start: 4px solid var(--accent); background: #f9fafb }
  .party b { font-size: 14px }
  h2 { margin: 16px 0 8px; font-size: 14px; color: var(--accent); break-after: avoid }
  th { background: #f3f4f6 }
  td { white-space: nowrap }
  td:nth-child(2) { white-space: normal; overflow-wrap: anywhere }
  .paid { color: var(--accent) }
  .notes { margin-top: 16px; padding: 10px 14px; border: 1px dashed #d1d5db; border-radius: 6px }
  .signatures { display: grid; grid-template-columns: 1fr 1fr; gap: 40px; padding-top: 40px }
  .signatures > div { padding-top: 8px; border-top: 1px solid #9ca3af; text-align: center }
  footer {
    margin-top: 24px; padding-top: 8px; border-top: 1px solid #e5e7eb;
    font-size: 10px; color: ${HUES.grey}; text-align: center;
  }
`

/**
 * The ar-EG locale gives Arabic month names and digits, as in ١ مارس ٢٠٢٦. Without options it
 * prints a plain numeric date, used in the footer.
 */
const inArabic = (date: Date, options?: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat('ar-EG', options).format(date)

/** «٥ مارس ٢٠٢٦». A date without a time names the same day in every time zone. */
function fmtPdfDate(value: string | null | undefined) {
  if (!value) return '—'
  const date = new Date(value)
  // Text that can't be parsed as a date is printed as it stands; formatting an invalid date would
  // throw and stop the whole document.
  if (Number.isNaN(date.getTime())) return value
  // JavaScript reads 2026-03-01 as midnight UTC, so a zone west of UTC would print 28 February.
  // Formatting such values in UTC keeps the day; for a value with a time, the spread of false adds
  // nothing and the local zone applies.
  const zone = isCalendarDate(value) && { timeZone: 'UTC' }
  return inArabic(date, { day: 'numeric', month: 'long', year: 'numeric', ...zone })
}

/**
 * Accepts Html as well as text, so a caller can pass ready markup such as the status pill; plain
 * text is escaped.
 */
const labelled = (label: string, value: string | Html) =>
  html`<div>
    <div class="small">${label}</div>
    <b>${value}</b>
  </div>`

function facts(contract: Contract) {
  const { type, status, start_date, end_date, value, signed_at } = contract
  const pill = html`<span class="status">${labelOf(CONTRACT_STATUS_LABELS, status)}</span>`
  // Entries that are false print nothing. The value is tested against null, so a contract worth 0
  // still shows it, and the signing date appears only once there is one. The start and end dates
  // are always listed, with a dash if missing.
  return html`<div class="facts">
    ${[
      labelled('النوع', labelOf(CONTRACT_TYPE_LABELS, type)),
      labelled('الحالة', pill),
      labelled('تاريخ البداية', fmtPdfDate(start_date)),
      labelled('تاريخ الانتهاء', fmtPdfDate(end_date)),
      value != null && labelled('قيمة العقد', amountThenCurrency(contract, value)),
      !!signed_at && labelled('تاريخ التوقيع', fmtPdfDate(signed_at)),
    ]}
  </div>`
}

/**
 * The order must match the cells built for each row in schedule, since headings and cells are
 * joined by position alone.
 */
const COLUMNS = ['#', 'الوصف', 'تاريخ الاستحقاق', 'المبلغ', 'الحالة', 'تاريخ الدفع']

function schedule(contract: Contract, installments: readonly ContractInstallment[]) {
  const money = (amount: unknown) => amountThenCurrency(contract, amount)
  // The sums come from contractBalance and not from the rows below. A cancelled installment is
  // thus still listed in the table but isn't counted in the totals.
  const { total, paid, remaining } = contractBalance(contract, installments)
  // Numbers the rows from 1 in the order received. The state is worked out by stateOf, so a
  // pending installment past its due date is printed as late.
  const rows = installments.map((installment, index) => [
    String(index + 1),
    installment.name || '—',
    fmtPdfDate(installment.due_date),
    money(installment.amount),
    INSTALLMENT_STATE_LABELS[stateOf(installment)],
    fmtPdfDate(installment.paid_at),
  ])
  return html`<h2>جدول الدفعات والأقساط</h2>
    <table>
      <thead>
        <tr>
          ${COLUMNS.map((column) => html`<th>${column}</th>`)}
        </tr>
      </thead>
      <tbody>
        ${rows.map(
          (cells) =>
            html`<tr>
              ${cells.map((cell) => html`<td>${cell}</td>`)}
            </tr>`,
        )}
      </tbody>
    </table>
    ${totalsBox([
      ['إجمالي الأقساط', money(total)],
      ['المدفوع', html`<span class="paid">${money(paid)}</span>`],
      ['المتبقي', money(remaining)],
    ])}`
}

function sender(company: string, { phone, email, website, address }: CompanySettings) {
  // The empty array makes flatMap drop a missing contact, so no stray bullet is printed: with a
  // phone and a website but no email, one bullet stands between the two. Each contact is marked
  // left to right by itself, before joining, because the page runs right to left.
  const contacts = [phone, email, website].flatMap((text) => (text ? leftToRight(text) : []))
  return html`<div class="company">${company}</div>
    <div class="small">${contacts.join(' • ')}</div>
    <div class="small">${typedText(address ?? '')}</div>`
}

/**
 * The default first party, used when the settings have no name and the caller gives none.
 */
const OPERATOR = 'ترفيو'

/** `fallbackName` names the first party if the company's settings have no name. */
export function buildContractHtml(
  contract: Contract,
  installments: readonly ContractInstallment[],
  settings: CompanySettings = {},
  logoBase64?: string | null,
  fallbackName = OPERATOR,
) {
  const { contract_number = '', title, client_name, notes } = contract
  // The Arabic name comes first, then the English one, then the fallback. The step to the next
  // happens only on null or undefined.
  const company = settings.company_name_ar ?? settings.company_name_en ?? fallbackName
  // Without a company name this stays empty, and the footer says only that the document was made
  // electronically and on which date.
  const system = company && ` من نظام ${company}`
  // Without a client the party block is left out, but the second signature field is still printed,
  // blank, so that it can be signed by hand.
  const party = !!client_name && labelled('الطرف الثاني', client_name)
  return documentPage({
    title: `عقد ${contract_number}`,
    color: HUES.green,
    style: STYLE,
    body: html`${letterhead(sender(company, settings), logoImage(logoBase64))}
      <h1>${title}</h1>
      <p class="number">رقم العقد: ${contract_number}</p>
      ${facts(contract)} ${party && html`<div class="party">${party}</div>`}
      ${installments.length > 0 && schedule(contract, installments)}
      ${!!notes && html`<div class="notes"><b>ملاحظات</b><br />${typedText(notes)}</div>`}
      <div class="whole">
        <div class="signatures">
          ${labelled('توقيع الطرف الأول', company)}
          ${labelled('توقيع الطرف الثاني', client_name ?? '')}
        </div>
        <footer>تم إنشاء هذا المستند إلكترونيًا${system} • ${inArabic(new Date())}</footer>
      </div>`,
  })
}

/** Prints the newest contract and installments, or those shown if the server doesn't answer. */
export const exportContractPDF = (
  contract: Contract,
  shownInstallments: ContractInstallment[],
  lastKnownSettings: LastKnownSettings,
  fallbackName?: string,
) => {
  // The result describes the document and leaves the page as a function, because the settings and
  // the logo are supplied later by the export.
  const read = async (): Promise<PrintedDocument> => {
    // The two reads don't depend on each other and run side by side. Each is given the shown data
    // as well, the contract itself or the shown installments, to fall back on.
    const [newest, installments] = await Promise.all([
      readRowNow(contractKind, contract),
      readInstallmentsNow(contract.id, shownInstallments),
    ])
    return {
      kindWord: 'عقد',
      number: newest.contract_number ?? '',
      // Uses the contract and installments just read, not the ones passed in. An undefined
      // fallbackName lets the builder's default apply.
      page: (settings, logo) =>
        buildContractHtml(newest, installments, settings, logo, fallbackName),
      logoFile: 'company_logo_contract_tmp.png',
      savedText: 'تم حفظ الملف: ',
      logTag: '[exportContractPDF] error:',
    }
  }
  // The read is started here, and its promise is handed over unawaited, so a failure in it reaches
  // exportDocument and not this function.
  return exportDocument(read(), lastKnownSettings)
}
