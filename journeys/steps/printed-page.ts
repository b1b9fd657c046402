import type { Page } from '@playwright/test'

/**
 * Stands in for the browser's print dialog; call it before the app is opened. The returned function runs
 * an action that prints, and returns what was printed.
 */
export async function catchPrinting(page: Page) {
  let deliver = (_html: string) => {}
  await page.exposeFunction('deliverPrinted', (html: string) => deliver(html))
  await page.addInitScript(`window.print = () => {
    window.top.deliverPrinted('<!DOCTYPE html>' + document.documentElement.outerHTML)
    window.dispatchEvent(new Event('afterprint'))
  }`)
  return async (print: () => Promise<unknown>) => {
    const printed = new Promise<string>((resolve) => (deliver = resolve))
    await print()
    return onPaper(page, await printed)
  }
}

const withoutMarks = (text: string) => text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '')

function linesAsDrawn() {
  const words: { word: string; top: number; left: number }[] = []
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  for (let text = texts.nextNode(); text; text = texts.nextNode())
    for (const { 0: word, index } of (text as Text).data.matchAll(/\S+/g)) {
      const range = document.createRange()
      range.setStart(text, index)
      range.setEnd(text, index + word.length)
      const { top, left } = range.getBoundingClientRect()
      words.push({ word, top: Math.round(top), left })
    }
  words.sort((one, other) => one.top - other.top || one.left - other.left)
  return words.map(({ word }) => word).join(' ')
}

async function onPaper(page: Page, html: string) {
  const paper = await page.context().newPage()
  await paper.setContent(html)
  await paper.evaluate('document.fonts.ready')
  const text = await paper.locator('body').innerText()
  const drawn = withoutMarks(await paper.evaluate(linesAsDrawn))
  const pdf = await paper.pdf({ preferCSSPageSize: true })
  await paper.close()
  const found = (pattern: RegExp) => [...pdf.toString('latin1').matchAll(pattern)]
  return {
    html,
    /** What can be read, without the marks that keep numbers in their order. */
    text: withoutMarks(text),
    /** The lines as they are seen: their words from left to right. */
    drawn,
    pdf,
    fonts: found(/\/BaseFont \/(?:[A-Z]{6}\+)?([\w-]+)/g).map(([, name]) => name!),
    /** One entry for each page. */
    pages: found(/\/MediaBox \[0 0 ([\d.]+) ([\d.]+)\]/g).map(([, width, height]) =>
      Math.abs(Number(width) - 595) < 2 && Math.abs(Number(height) - 842) < 2
        ? 'A4'
        : `${width} × ${height}`,
    ),
  }
}
