const arabicLetter = /[\u0620-\u064a\u066e-\u06d3]/

/**
 * Keeps a telephone number in its order within Arabic text.
 * Otherwise «+966 55 123» shows as «123 55 966+». Groups of Arabic digits need an override as well.
 * That would reverse Arabic letters, so a text with letters gets it only around its numbers.
 */
export const leftToRight = (text: string): string =>
  arabicLetter.test(text)
    ? `\u2066${withNumbersInOrder(text)}\u2069`
    : `\u2066\u202d${text}\u202c\u2069`

/** A code or an address at the start of an Arabic line, which would otherwise run from the left. */
export const atLineStart = (text: string) => `\u200f${leftToRight(text)}`

const nonArabicRun = /(?:\(\+?[\d٠-٩۰-۹]+\)|[+A-Za-z\d٠-٩۰-۹])[ -~\u00a0٠-٩۰-۹]*[A-Za-z\d٠-٩۰-۹]/g

/** A series of dates, times or amounts is read from the right, as it was typed. */
const isSeries = (run: string) => /[./:]| - /.test(run) || !/^[(+0٠۰]|[\d٠-٩۰-۹]{3}/.test(run)

const isLongNumber = (run: string) => run.replace(/[^\d٠-٩۰-۹]/g, '').length >= 7 && !isSeries(run)

/** Free text in which the groups of telephone and account numbers keep their order. */
export const withNumbersInOrder = (text: string | null | undefined) =>
  (text ?? '').replace(nonArabicRun, (run) => (isLongNumber(run) ? leftToRight(run) : run))
