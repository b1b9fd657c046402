const references: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/** Makes any text safe to stand in a page, between tags and in quoted attributes alike. */
export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => references[sign]!)
