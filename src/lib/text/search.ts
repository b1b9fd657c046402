import { withoutMarks, westernDigits } from './numbers'

/** Between the groups of a telephone number people type blanks, dashes or nothing. */
const SEPARATOR = String.raw`[\s\u002d\u2010-\u2015]`
// `$`, because a search may end here before its next digit is typed.
const betweenDigits = new RegExp(`(\\d)${SEPARATOR}+(?=\\d|$)`, 'g')

/** A telephone number is stored with its country's code, with a 0 or with neither. */
const dialled = new RegExp(
  String.raw`^(?:(?:\+|00)\d{3}|0)${SEPARATOR}*(?=(?:\d${SEPARATOR}*){6,}$)`,
)

/** The text to search for. A telephone number loses its leading 0 or country code. */
export const wantedText = (search = '') =>
  westernDigits(withoutMarks(search)).trim().replace(dialled, '')

/** A search treats all characters of a line as its first one. */
const SIMILAR = [
  ...['0٠۰', '1١۱', '2٢۲', '3٣۳', '4٤۴', '5٥۵', '6٦۶', '7٧۷', '8٨۸', '9٩۹'],
  ...['اأإآ', 'هة', 'يى'],
]
const similar = new Map(SIMILAR.flatMap((line) => [...line].map((character) => [character, line])))
const variants = new RegExp(`[${SIMILAR.map((line) => line.slice(1)).join('')}]`, 'g')

/** One spelling for all: similar letters are one, digits stand together, «عبد الله» is one word. */
const inOneSpelling = (text: string) =>
  text
    .replace(variants, (character) => similar.get(character)![0]!)
    .replace(betweenDigits, '$1')
    .replace(/عبد\s+/g, 'عبد')

/** Whether one of these texts contains what somebody searches for, in the same letter case. */
export function matchesInCase(search: string, ...texts: (string | null | undefined)[]) {
  const wanted = inOneSpelling(wantedText(search))
  return texts.some((text) => inOneSpelling(text ?? '').includes(wanted))
}

/** The same, whatever the letter case. */
export const matchesSearch: typeof matchesInCase = (search, ...texts) =>
  matchesInCase(search.toLowerCase(), ...texts.map((text) => text?.toLowerCase()))

/** Writes a character as its code: then it has no special meaning in a condition or a pattern. */
const asCode = (character: string) => {
  const hex = character.codePointAt(0)!.toString(16)
  return hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`
}

const patternOf = (text: string) =>
  [...text].map(
    (character) => `[${[...(similar.get(character) ?? character)].map(asCode).join('')}]`,
  )

/** The regular expression with which a database finds what `matchesSearch` does. */
export const searchPattern = (search?: string) =>
  inOneSpelling(wantedText(search)).replace(/\d+|عبد|./gsu, (part) =>
    /\d/.test(part)
      ? patternOf(part).join(`${SEPARATOR}*`)
      : patternOf(part).join('') + (part === 'عبد' ? String.raw`\s*` : ''),
  )

/** For a table's `or(…)`: the rows with the text in one of these columns, ignoring case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${searchPattern(text)}`).join(',')
