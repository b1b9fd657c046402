const AGE_FORMS = {
  long: { year: ' سنة', and: ' و ', month: ' شهر' },
  short: { year: ' س', and: ' ', month: ' ش' },
  compact: { year: 'س', and: ' ', month: 'ش' },
}

/** Whole months as years and months; null where the age is not known. */
export function ageText(months: number | null | undefined, form: keyof typeof AGE_FORMS) {
  if (months == null) return null
  if (months < 12) return `${months} شهر`
  const { year, and, month } = AGE_FORMS[form]
  const rest = months % 12
  return `${Math.floor(months / 12)}${year}${rest > 0 ? `${and}${rest}${month}` : ''}`
}
