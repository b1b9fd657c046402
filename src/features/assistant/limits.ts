export const LONGEST_QUESTION = 1000

/** So many earlier messages go along with a question. */
export const HISTORY_LENGTH = 20
