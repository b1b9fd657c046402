import { type Html, html } from '@/lib/text/html'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { documentColor } from './company-settings'

/** The page's width on a screen, in pixels, at which lines break as on paper. */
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
  .typed { white-space: pre-wrap }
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
  /** The document's own CSS rules, after those of `FRAME`. Never put stored texts in here. */
  style: string
  body: Html
}

/** A right-to-left A4 page. It loads nothing: the export puts the font into it. */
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

/** Takes a downloaded logo, because without a connection, an address would show a broken picture. */
export const logoImage = (base64: string | null | undefined) =>
  base64 ? html`<img class="logo" alt="logo" src="data:image/png;base64,${base64}" />` : null

/** Sums under a table, each with its label. The last one is highlighted. */
export const totalsBox = (rows: readonly (readonly [label: string, amount: string | Html])[]) =>
  html`<div class="totals">
    ${rows.map(([label, amount]) => html`<div><span>${label}</span><span>${amount}</span></div>`)}
  </div>`

/** A free text as it is printed, with its lines and blanks as on the screen. */
export const typedText = (text: string) =>
  html`<span class="typed">${withNumbersInOrder(text)}</span>`
