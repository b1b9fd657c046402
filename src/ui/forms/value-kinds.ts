import { z } from 'zod'
import { readNumber } from '@/lib/numbers'

/** A text that has to say something. */
export const requiredText = (message: string, length = 1) => z.string().trim().min(length, message)

/** An empty text is sent as null. Keyboards leave a blank behind a word that they completed. */
export const optionalText = z.string().transform((text) => text.trim() || null)

/** A price, an area or a quantity: typed as people write numbers, sent as plain decimal text. */
export const amountText = z.string().transform((text, context) => {
  const reading = readNumber(text)
  if (reading.ok && reading.value === null) return null
  const written = reading.ok ? String(reading.value) : ''
  // Nothing on a farm is negative, or so large that it is written with an exponent.
  if (/^[\d.]+$/.test(written)) return written
  context.addIssue({ code: 'custom', message: 'اكتب رقماً، مثل 1250.5' })
  return z.NEVER
})

/**
 * A record's values as a form holds them: texts, with an empty one for what is missing, and
 * switches. What the record lacks keeps the form's own value.
 */
export function formValues<Values extends Record<string, string | boolean>>(
  empty: Values,
  record: Partial<Record<keyof Values, unknown>>,
): Values {
  const entries = Object.entries(empty).map(([name, value]) => {
    const stored = record[name]
    return [name, typeof value === 'boolean' ? stored === true : String(stored ?? value)]
  })
  return Object.fromEntries(entries)
}

/** Of a form's output, what the person changed: so two people can edit one record. */
export function changedValues<Output extends object>(
  output: Output,
  dirty: Partial<Record<keyof Output, unknown>>,
) {
  const changed = Object.entries(output).filter(([name]) => dirty[name as keyof Output])
  return Object.fromEntries(changed) as Partial<Output>
}
