const arabicLetter = /[\u0620-\u064a\u066e-\u06d3]/

/**
 * Keeps a telephone number in its order amid Arabic: without this, «+966 55 123» turns into
 * «123 55 966+». Groups of Arabic digits run from the right even within a text that runs from the
 * left, so they are overridden; letters would stand reversed then.
 */
export const leftToRight = (text: string): string =>
  arabicLetter.test(text)
    ? `\u2066${withNumbersInOrder(text)}\u2069`
    : `\u2066\u202d${text}\u202c\u2069`

/** A code or an address that leads an Arabic line, which would otherwise be set from the left. */
export const leadingLine = (text: string) => `\u200f${leftToRight(text)}`

const nonArabicRun = /(?:\(\+?[\d٠-٩۰-۹]+\)|[+A-Za-z\d٠-٩۰-۹])[ -~\u00a0٠-٩۰-۹]*[A-Za-z\d٠-٩۰-۹]/g

/** Dates, times and amounts in a row are read from the right, as they were typed. */
const isRow = (run: string) => /[./:]| - /.test(run) || !/^[(+0٠۰]|[\d٠-٩۰-۹]{3}/.test(run)

const isLongNumber = (run: string) => run.replace(/[^\d٠-٩۰-۹]/g, '').length >= 7 && !isRow(run)

/** Free text in which the groups of telephone and account numbers keep their order. */
export const withNumbersInOrder = (text: string | null | undefined) =>
  (text ?? '').replace(nonArabicRun, (run) => (isLongNumber(run) ? leftToRight(run) : run))
