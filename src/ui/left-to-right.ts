import { leftToRight } from '../lib/left-to-right'

export { leftToRight }

/** A code or an address that leads an Arabic line, which would otherwise be set from the left. */
export const leadingLine = (text: string) => `\u200f${leftToRight(text)}`
