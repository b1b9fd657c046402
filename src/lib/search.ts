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

/** With western digits, which stand together. */
const withoutParting = (text: string) => westernDigits(text).replace(betweenDigits, '$1')

/** Whether one of these texts holds what somebody searches for, whatever its case and its digits' kind. */
export function holdsSearch(search: string, ...texts: (string | null | undefined)[]) {
  const wanted = withoutParting(wantedText(search)).toLowerCase()
  return texts.some((text) =>
    withoutParting(text ?? '')
      .toLowerCase()
      .includes(wanted),
  )
}

const DIGITS = ['0123456789', '٠١٢٣٤٥٦٧٨٩', '۰۱۲۳۴۵۶۷۸۹']

/** Every character by its number: none can then end a condition or stand for another one. */
const spelledOut = (character: string) => {
  const hex = character.codePointAt(0)!.toString(16)
  return hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`
}

const digitPattern = (digit: string) =>
  `[${DIGITS.map((digits) => spelledOut(digits[Number(digit)]!)).join('')}]`

/** The regular expression with which a database finds what `holdsSearch` does. */
export const searchPattern = (search?: string) =>
  withoutParting(wantedText(search)).replace(/\d+|[^\d]/gu, (part) =>
    /\d/.test(part) ? [...part].map(digitPattern).join(`${PARTING}*`) : spelledOut(part),
  )

/** For a table's `or(…)`: the rows in which one of these columns holds the text, whatever its case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${searchPattern(text)}`).join(',')
