export const MAX_QUESTION_LENGTH = 1000

/** So many earlier messages go along with a question. */
export const HISTORY_LENGTH = 20
