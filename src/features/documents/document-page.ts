import { type Html, html, htmlLines } from '@/lib/html'
import { leftToRight } from '@/lib/left-to-right'
import { isWebAddress } from '@/platform/links'
import { type CompanySettings, documentColor } from './company-settings'

/** In pixels on a screen, where lines then break as they do on paper. */
export const PAGE_WIDTH = 752

const FRAME = `
  @page { size: A4; margin: 18mm 14mm }
  @media screen { body { padding: 32px } }
  * { box-sizing: border-box; margin: 0; -webkit-print-color-adjust: exact; print-color-adjust: exact }
  body {
    font: 12.5px/1.55 Cairo, Tajawal, 'Noto Sans Arabic', Tahoma, Arial, sans-serif;
    color: #111827; background: #fff; overflow-wrap: break-word;
  }
  table { width: 100%; border-collapse: collapse }
  th, td { padding: 6px 10px; border: 1px solid #e5e7eb; text-align: center }
  tr, .whole { break-inside: avoid }
  .letterhead {
    display: flex; justify-content: space-between; align-items: flex-start; gap: 24px;
    padding-bottom: 12px; margin-bottom: 16px; border-bottom: 2px solid var(--accent);
  }
  .logo { max-width: 160px; max-height: 64px }
  .totals { width: fit-content; min-width: 260px; margin: 12px auto 12px 0; break-inside: avoid }
  .totals > div { display: flex; justify-content: space-between; gap: 24px; padding: 4px 0 }
  .totals > :last-child {
    border-top: 1px solid #e5e7eb; font-size: 14px; font-weight: 700; color: var(--accent);
  }
`

type Page = {
  title: string
  /** Becomes `var(--accent)`. */
  color?: string | null
  /** The document's own rules, after those of the frame. Nothing stored belongs in here. */
  style: string
  body: Html
}

/** A right-to-left A4 page. It fetches nothing but a logo; the export lays the font into it. */
export const documentPage = ({ title, color, style, body }: Page) => `<!DOCTYPE html>
<html dir="rtl" lang="ar"><head><meta charset="UTF-8"><meta name="viewport" content="width=${PAGE_WIDTH}">
${html`<title>${title}</title>`.source}
<style>:root { --accent: ${documentColor(color)} } ${FRAME} ${style}</style>
</head><body>${body.source}</body></html>`

export const letterhead = (start: Html, end: Html | false | null) =>
  html`<header class="letterhead">
    <div>${start}</div>
    <div>${end}</div>
  </header>`

/** The downloaded logo, else the one at its address; null where there is neither. */
export function logoImage(settings: CompanySettings | null | undefined, base64?: string | null) {
  const address = settings?.logo_url ?? ''
  const source = base64 ? `data:image/png;base64,${base64}` : isWebAddress(address) && address
  return source ? html`<img class="logo" alt="logo" src="${source}" />` : null
}

/** Sums under a table, each with its label; the last one stands out. */
export const totalsBox = (rows: readonly (readonly [label: string, amount: string | Html])[]) =>
  html`<div class="totals">
    ${rows.map(([label, amount]) => html`<div><span>${label}</span><span>${amount}</span></div>`)}
  </div>`

const nonArabicRun = /(?:\(\+?\d+\)|[+A-Za-z\d٠-٩])[ -~٠-٩]*[A-Za-z\d٠-٩]/g
const isLongNumber = (run: string) => run.replace(/[^\d٠-٩]/g, '').length >= 7

/** Keeps the groups of telephone and account numbers in their order amid Arabic. */
export const withNumbersInOrder = (text: string) =>
  text.replace(nonArabicRun, (run) => (isLongNumber(run) ? leftToRight(run) : run))

/** A company's free text as it is printed. */
export const companyText = (text: string) => htmlLines(withNumbersInOrder(text))
