export const MAX_QUESTION_LENGTH = 1000

/** How many earlier messages are sent along with a question. */
export const HISTORY_LENGTH = 20
