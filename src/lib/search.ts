/** Whether one of these texts holds what somebody searches for, whatever its case. */
export const holdsSearch = (search: string, ...texts: (string | null | undefined)[]) =>
  texts.some((text) => (text ?? '').toLowerCase().includes(search.trim().toLowerCase()))

/** Every character by its number: none can then end a condition or stand for another one. */
const spelledOut = (text: string) =>
  [...text]
    .map((character) => character.codePointAt(0)!.toString(16))
    .map((hex) => (hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`))
    .join('')

/** For a table's `or(…)`: the rows in which one of these columns holds the text, whatever its case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${spelledOut(text)}`).join(',')
