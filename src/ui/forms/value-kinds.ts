import { z } from 'zod'
import { readNumber, typedNumber } from '@/lib/text/numbers'
import { isSameValue, ownChange, ownNotes } from '@/lib/own-changes'

/** A text of at least `length` letters. */
export const requiredText = (message: string, length = 1) => z.string().trim().min(length, message)

/** A text that is sent even when it is empty. */
export const plainText = z.string().trim()

/** A number above zero. For anything else that is typed, the form shows `message`. */
export const positiveAmount = (message: string) =>
  z
    .string()
    .transform(typedNumber)
    .refine((amount) => amount > 0, message)

/** An empty text is sent as null. Blanks around a text are cut off, because keyboards add them. */
export const optionalText = z.string().transform((text) => text.trim() || null)

export const isEmail = (text: string) => text.includes('@')

export const optionalEmail = optionalText.refine(
  (email) => !email || isEmail(email),
  'البريد الإلكتروني غير صالح',
)

export const leftOutWhenEmpty = z.string().transform((text) => text.trim() || undefined)

/** A new record is sent without the fields that were left empty. */
export const withoutEmpty = <Values extends object>(values: Values) =>
  Object.fromEntries(
    Object.entries(values).filter(([, value]) => value !== null && value.length !== 0),
  ) as Partial<Values>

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

/** The same, for a field that is sent as a number. */
export const amountNumber = amountText.transform((text) => (text === null ? null : Number(text)))

/** A number of animals, trees or pieces. */
export const wholeNumber = amountNumber.refine(
  (count) => count === null || Number.isInteger(count),
  'اكتب عدداً صحيحاً، مثل 120',
)

/** The values with which a form begins: empty texts and lists, switches off, and those `given`. */
export function emptyValues<Schema extends z.ZodObject>(
  schema: Schema,
  given: Partial<z.input<Schema>> = {},
) {
  const blank = (field: z.ZodType) =>
    field instanceof z.ZodBoolean ? false : field instanceof z.ZodArray ? [] : ''
  const entries = Object.entries(schema.shape).map(([name, field]) => [name, blank(field)])
  return { ...Object.fromEntries(entries), ...given } as z.input<Schema>
}

/**
 * A record's values for a form: numbers become texts, switches and lists stay as they are. What the
 * record lacks keeps its value from `empty`.
 */
export function formValues<Values extends object>(empty: Values, record: object): Values {
  const entries = Object.entries(empty).map(([name, value]) => {
    const stored = (record as Record<string, unknown>)[name] ?? value
    return [name, typeof value === 'string' ? String(stored) : stored]
  })
  return Object.fromEntries(entries)
}

/** The values changed since the form was filled. Only these are sent, so two people can edit one record. */
export function changedValues<Output extends object>(
  output: Output,
  filled: object,
  typed: object,
) {
  const valuesOf = (name: string) =>
    [filled, typed].map((values) => (values as Record<string, unknown>)[name])
  const changed = Object.entries(output).filter(([name]) => {
    const [before, after] = valuesOf(name)
    return !isSameValue(before, after)
  })
  return Object.fromEntries(changed) as Partial<Output>
}

/** Of lists and notes, leaves only what the person changed: colleagues may have changed them too. */
export function withShared<Changes extends object>(changes: Changes, stored: object) {
  const before = stored as Record<string, unknown>
  const entries = Object.entries(changes).map(([name, value]) => {
    if (name === 'notes') return [name, ownNotes(before.notes as string | null, value)]
    return [name, Array.isArray(value) ? ownChange<unknown>(before[name] ?? [], value) : value]
  })
  return Object.fromEntries(entries) as Changes
}
