/**
 * Keeps a telephone number in its order amid Arabic: without this, «+966 55 123» turns into
 * «123 55 966+».
 */
export const leftToRight = (text: string) => `\u2066${text}\u2069`

/** A code or an address that leads an Arabic line, which would otherwise be set from the left. */
export const leadingLine = (text: string) => `\u200f${leftToRight(text)}`
