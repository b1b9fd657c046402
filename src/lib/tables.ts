/** Every character by its number: none can then end a condition or stand for another one. */
const spelledOut = (text: string) =>
  [...text]
    .map((character) => character.codePointAt(0)!.toString(16))
    .map((hex) => (hex.length > 4 ? `\\U${hex.padStart(8, '0')}` : `\\u${hex.padStart(4, '0')}`))
    .join('')

/** For a table's `or(…)`: the rows in which one of these columns holds the text, whatever its case. */
export const searchFilter = (columns: readonly string[], text: string) =>
  columns.map((column) => `${column}.imatch.${spelledOut(text)}`).join(',')

/** The answer to a table query; its refusal is thrown. */
export async function answerOf<Answer extends { error: unknown }>(query: PromiseLike<Answer>) {
  const answer = await query
  if (answer.error) throw answer.error
  return answer as Extract<Answer, { error: null }>
}
