import { westernDigits } from './numbers'

/** People part the groups of a telephone number as they like, or not at all. */
const PARTING = String.raw`[\s\u002d\u2010-\u2015]`
// A search may still be followed by the next digit.
const betweenDigits = new RegExp(`(\\d)${PARTING}+(?=\\d|$)`, 'g')

/** With western digits, which stand together. */
const withoutParting = (text: string) => westernDigits(text).replace(betweenDigits, '$1')

/** A text as searches compare it: its case, its kind of digits and what parts them don't matter. */
export const searchable = (text: string | null | undefined) =>
  withoutParting(text ?? '').toLowerCase()

/** Whether one of these texts holds what somebody searches for. */
export const holdsSearch = (search: string, ...texts: (string | null | undefined)[]) =>
  texts.some((text) => searchable(text).includes(searchable(search.trim())))

const DIGITS = ['0123456789', '٠١٢٣٤٥٦٧٨٩', '۰۱۲۳۴۵۶۷۸۹']

/** Every character by its number: none can then end a condition or stand for another one. */
const spelledOut = (character: string) => {
  const hex = character.codePointAt(0)!.toString(16)
  return hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`
}

const digitPattern = (digit: string) =>
  `[${DIGITS.map((digits) => spelledOut(digits[Number(digit)]!)).join('')}]`

/** The regular expression with which a database finds a text as `searchable` texts hold it. */
export const searchPattern = (text = '') =>
  withoutParting(text.trim()).replace(/\d+|[^\d]/gu, (part) =>
    /\d/.test(part) ? [...part].map(digitPattern).join(`${PARTING}*`) : spelledOut(part),
  )

/** For a table's `or(…)`: the rows in which one of these columns holds the text, whatever its case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${searchPattern(text)}`).join(',')
