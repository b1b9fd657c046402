import { westernDigits } from './numbers'

/** A text as searches compare it: neither its case nor its kind of digits matters. */
export const searchable = (text: string | null | undefined) =>
  westernDigits(text ?? '').toLowerCase()

/** Whether one of these texts holds what somebody searches for. */
export const holdsSearch = (search: string, ...texts: (string | null | undefined)[]) =>
  texts.some((text) => searchable(text).includes(searchable(search.trim())))

const DIGITS = ['0123456789', '٠١٢٣٤٥٦٧٨٩', '۰۱۲۳۴۵۶۷۸۹']

/** Every character by its number: none can then end a condition or stand for another one. */
const spelledOut = (character: string) => {
  const hex = character.codePointAt(0)!.toString(16)
  return hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`
}

/** The regular expression with which a database finds a text, whatever its kind of digits. */
export const searchPattern = (text = '') =>
  [...westernDigits(text.trim())]
    .map((character) =>
      /\d/.test(character)
        ? `[${DIGITS.map((digits) => spelledOut(digits[Number(character)]!)).join('')}]`
        : spelledOut(character),
    )
    .join('')

/** For a table's `or(…)`: the rows in which one of these columns holds the text, whatever its case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${searchPattern(text)}`).join(',')
