type NumberReading = { ok: true; value: number | null } | { ok: false }

const directionMarks = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g
const grouped = /^[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/
const decimalComma = /^\d*,\d+$/
const plain = /^(\d+\.?\d*|\.\d+)$/

/** Removes the invisible marks of `leftToRight`, which people copy along with a text. */
export const withoutMarks = (text: string) => text.replace(directionMarks, '')

/** Arabic-Indic and Persian digits as 0 to 9; everything else stays. */
export const westernDigits = (text: string) =>
  text.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) & 0xf))

/**
 * The one reader of typed numbers. An empty text is null; what is no number is refused, so that it
 * is never stored as 0. Commas between groups of three digits are ignored; a single other comma is
 * the decimal point: «1,500» is 1500, «2,5» is 2.5, «0,500» is half.
 */
export function readNumber(text: string): NumberReading {
  const typed = westernDigits(withoutMarks(text)).replace(/٫/g, '.').replace(/[٬،]/g, ',').trim()
  if (!typed) return { ok: true, value: null }

  const [, sign, digits = ''] = /^([-−+]?)(.*)$/.exec(typed) ?? []
  const written = grouped.test(digits)
    ? digits.replaceAll(',', '')
    : decimalComma.test(digits)
      ? digits.replace(',', '.')
      : digits
  const value = plain.test(written) ? Number(written) : NaN
  if (!Number.isFinite(value)) return { ok: false }
  return { ok: true, value: value && (sign === '-' || sign === '−') ? -value : value }
}

/** For sums that change while somebody types: what is no number yet counts as 0. */
export function typedNumber(text: string) {
  const reading = readNumber(text)
  return (reading.ok && reading.value) || 0
}
