/** The browser's own print dialog saves the page as a PDF, so there is no file to pass on. */
export async function printToFile(html: string): Promise<string | null> {
  const frame = document.createElement('iframe')
  frame.style.display = 'none'
  frame.srcdoc = html
  document.body.append(frame)
  await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }))
  const page = frame.contentWindow
  // A hidden frame loads no font by itself.
  await Promise.allSettled([...(page?.document.fonts ?? [])].map((face) => face.load()))
  page?.addEventListener('afterprint', () => frame.remove())
  page?.print()
  return null
}
