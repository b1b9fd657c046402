import { withoutMarks, westernDigits } from './numbers'

/** People part the groups of a telephone number as they like, or not at all. */
const PARTING = String.raw`[\s\u002d\u2010-\u2015]`
// A search may still be followed by the next digit.
const betweenDigits = new RegExp(`(\\d)${PARTING}+(?=\\d|$)`, 'g')

/** A telephone number is stored with its country's code, with a 0 or with neither. */
const dialled = new RegExp(String.raw`^(?:(?:\+|00)\d{3}|0)${PARTING}*(?=(?:\d${PARTING}*){6,}$)`)

/** What a server is asked for: a telephone number begins where all ways of writing it agree. */
export const wantedText = (search = '') =>
  westernDigits(withoutMarks(search)).trim().replace(dialled, '')

/** Each line is one character to a search, which stands first in it. */
const ALIKE = [
  ...['0٠۰', '1١۱', '2٢۲', '3٣۳', '4٤۴', '5٥۵', '6٦۶', '7٧۷', '8٨۸', '9٩۹'],
  ...['اأإآ', 'هة', 'يى'],
]
const alike = new Map(ALIKE.flatMap((line) => [...line].map((character) => [character, line])))
const otherwise = new RegExp(`[${ALIKE.map((line) => line.slice(1)).join('')}]`, 'g')

/** As all ways of writing it agree: digits stand together, and «عبد الله» is one word. */
const plainly = (text: string) =>
  text
    .replace(otherwise, (character) => alike.get(character)![0]!)
    .replace(betweenDigits, '$1')
    .replace(/عبد\s+/g, 'عبد')

/** Whether one of these texts holds what somebody searches for, in the same letter case. */
export function holdsInCase(search: string, ...texts: (string | null | undefined)[]) {
  const wanted = plainly(wantedText(search))
  return texts.some((text) => plainly(text ?? '').includes(wanted))
}

/** The same, whatever the letter case. */
export const holdsSearch: typeof holdsInCase = (search, ...texts) =>
  holdsInCase(search.toLowerCase(), ...texts.map((text) => text?.toLowerCase()))

/** Every character by its number: none can then end a condition or stand for another one. */
const spelledOut = (character: string) => {
  const hex = character.codePointAt(0)!.toString(16)
  return hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`
}

const patternOf = (text: string) =>
  [...text].map(
    (character) => `[${[...(alike.get(character) ?? character)].map(spelledOut).join('')}]`,
  )

/** The regular expression with which a database finds what `holdsSearch` does. */
export const searchPattern = (search?: string) =>
  plainly(wantedText(search)).replace(/\d+|عبد|./gsu, (part) =>
    /\d/.test(part)
      ? patternOf(part).join(`${PARTING}*`)
      : patternOf(part).join('') + (part === 'عبد' ? String.raw`\s*` : ''),
  )

/** For a table's `or(…)`: the rows in which one of these columns holds the text, whatever its case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${searchPattern(text)}`).join(',')
