const references: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/** Makes any text safe to stand in a page, between tags and in quoted attributes alike. */
export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => references[sign]!)

/** A piece of a page, in which every text has been escaped. */
class Html {
  constructor(readonly source: string) {}
}

export type { Html }

type Content = Html | string | number | false | null | undefined | readonly Content[]

function written(content: Content): string {
  if (content instanceof Html) return content.source
  if (Array.isArray(content)) return content.map(written).join('')
  return content === false ? '' : escapeHtml(String(content ?? ''))
}

/** Writes a piece of a page. Texts are escaped, lists joined; what is false or missing is left out. */
export const html = (parts: TemplateStringsArray, ...contents: Content[]) =>
  new Html(parts.map((part, index) => part + written(contents[index])).join(''))
