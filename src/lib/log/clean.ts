const REMOVED = '[removed]'

const SECRET_NAME = /password|passwd|secret|token|authorization|api_?key|cookie|e-?mail/i

/** Each pattern of a secret inside a text, with what replaces it. */
const SECRETS: [RegExp, string][] = [
  // A signed token, wherever it stands.
  [/\beyJ[\w-]+\.[\w-]+(\.[\w-]*)?/g, REMOVED],
  [/\b(bearer)\s+[^\s"',;]+/gi, `$1 ${REMOVED}`],
  // name=value, as in an address.
  [/((?:password|passwd|secret|token|api_?key|e-?mail)[\w-]*=)[^\s"'&#;,]+/gi, `$1${REMOVED}`],
  // "name":"value", as in a body that a message quotes.
  [
    /(["'][\w-]*(?:password|passwd|secret|token|api_?key|e-?mail)[\w-]*["']\s*:\s*)("[^"]*"|'[^']*')/gi,
    `$1"${REMOVED}"`,
  ],
  [/\b((?:password|passwd|secret)\s*:\s*)[^\s"',;]+/gi, `$1${REMOVED}`],
  // An e-mail address, also as a URL writes it.
  [/[^\s"'<>()[\]{},;:=/?&#]{1,64}(?:@|%40)[\p{L}\p{N}.-]+\.\p{L}{2,}/giu, REMOVED],
  // Any other long run of letters and digits; ids of records are shorter.
  [/(?<![\w-])(?=[\w-]*\d)(?=[\w-]*[a-z])[\w-]{40,}/gi, REMOVED],
]

/** Longer texts are cut, because hundreds of entries are stored as one text. */
const MAX_TEXT_LENGTH = 4000

export const cleanText = (text: string) =>
  SECRETS.reduce((rest, [secret, replacement]) => rest.replace(secret, replacement), text).slice(
    0,
    MAX_TEXT_LENGTH,
  )

/** The value without e-mail addresses, passwords and tokens, at any depth. */
export function cleanValue(value: unknown): unknown {
  if (typeof value === 'string') return cleanText(value)
  if (Array.isArray(value)) return value.map(cleanValue)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.entries(value).map(([name, part]) => [
      cleanText(name),
      SECRET_NAME.test(name) && typeof part !== 'boolean' && part !== null
        ? REMOVED
        : cleanValue(part),
    ]),
  )
}
