import { amountOf, roundQuantity } from './amount'
import { isRecord, parseJson } from './json'
import { labelOf } from './labels'

type Fields = Record<string, unknown>

declare const whole: unique symbol

/** All values of a form. An edit takes `OnlyChanges`, because sending all would undo what others changed. */
export type WholeForm<Values> = Values & { readonly [whole]?: true }
export type OnlyChanges<Values> = Values & { readonly [whole]?: never }

/** The person read `from` and saved `to`. Only the difference is merged into what is stored by then. */
export type OwnChange<Value> = {
  _ownChange: true
  from: Value
  to: Value
  /** A text is merged line by line. To an amount the difference is added. */
  of?: 'lines' | 'amount'
}

/**
 * A change that was offered while the field had one of the values `from`. With any other it is refused,
 * unless that is `to` already.
 */
export type OwnStep<Value> = {
  _ownStep: true
  from: readonly unknown[]
  to: Value
  labels?: Record<string, string>
} & StepOptions

type StepOptions = {
  /** The other fields of the write that can be saved even if the step is refused. */
  lasting?: readonly string[]
  /** Refused if a colleague has taken the step first, although the record is as the person wants it. */
  once?: boolean
}

/** Refuses the whole write once the field has another value than these. The field itself isn't sent. */
export type OnlyWhile = { _onlyWhile: readonly unknown[]; objection: string }

/** A change to a field, as a plain value or as what the person did to the stored one. */
export type Change<Value> = Value | OwnChange<NonNullable<Value>> | OwnStep<Value>
export type Changes<Row> = OnlyChanges<{ [Field in keyof Row]?: Change<Row[Field]> | OnlyWhile }>

/** The person began with `from` and made it `to`. */
export const ownChange = <Value>(from: Value, to: Value): OwnChange<Value> => ({
  _ownChange: true,
  from,
  to,
})

type Text = string | null | undefined

/** For notes to which several people add: the lines of the others stay. */
export const ownNotes = (from: Text, to: Text): OwnChange<string> => ({
  ...ownChange(from ?? '', to ?? ''),
  of: 'lines',
})

/** For a stock that several people add to and take from. */
export const ownAmount = (from: number, to: number): OwnChange<number> => ({
  ...ownChange(from, to),
  of: 'amount',
})

/** `labels` name the field's values, so that a refusal can say what became of the record. */
export const ownStep = <Value>(
  from: readonly unknown[],
  to: Value,
  labels?: Record<string, string>,
  options: StepOptions = {},
): OwnStep<Value> => ({ _ownStep: true, from, to, labels, ...options })

/** `objection` is the text of the refusal: it says what became of the record. */
export const onlyWhile = (values: readonly unknown[], objection: string): OnlyWhile => ({
  _onlyWhile: values,
  objection,
})

const isOwnChange = (value: unknown): value is OwnChange<unknown> =>
  isRecord(value) && '_ownChange' in value

const isOwnStep = (value: unknown): value is OwnStep<unknown> =>
  isRecord(value) && '_ownStep' in value

export const isOnlyWhile = (value: unknown): value is OnlyWhile =>
  isRecord(value) && '_onlyWhile' in value

/** Whether a body has to be merged with the stored record before it can be sent. */
export const needsStored = (body: unknown): body is Fields =>
  isRecord(body) &&
  Object.values(body).some((value) => isOwnChange(value) || isOwnStep(value) || isOnlyWhile(value))

/** For comparing: a database may reorder a record's keys, and a form may write null as an empty text. */
const textOf = (value: unknown) =>
  JSON.stringify(value, (_, part: unknown) => {
    if (!isRecord(part)) return part
    const filled = Object.entries(part).filter(([, member]) => member !== null && member !== '')
    return Object.fromEntries(filled.sort(([one], [other]) => (one < other ? -1 : 1)))
  })

export const isSameValue = (one: unknown, other: unknown) =>
  one === other || textOf(one) === textOf(other)

/** An entry's name is its id or key, or else its whole content, with a number that tells equal ones apart. */
function entriesByName(list: readonly unknown[]) {
  const counts = new Map<string, number>()
  return new Map(
    list.map((item) => {
      const name = textOf((isRecord(item) && (item.id ?? item.key)) || item)
      counts.set(name, (counts.get(name) ?? 0) + 1)
      return [`${name} ${counts.get(name)}`, item]
    }),
  )
}

/**
 * The stored list with the entries that the person added, removed, changed or moved. Its order stays,
 * unless the person moved an entry or put a new one before others: then it gets the person's order.
 */
function mergeList(
  stored: readonly unknown[],
  from: readonly unknown[],
  to: readonly unknown[],
  mayRepeat = false,
) {
  const [present, before, after] = [entriesByName(stored), entriesByName(from), entriesByName(to)]
  const names = [...after.keys()]
  const added = names.filter((name) => !before.has(name) && (mayRepeat || !present.has(name)))
  const result = [...present, ...added.map((name) => [name, after.get(name)] as const)]
    .filter(([name]) => after.has(name) || !before.has(name))
    .map(([name, item]) => ({
      item: before.has(name) ? mergeValue(item, before.get(name), after.get(name)) : item,
      place: after.has(name) ? names.indexOf(name) : names.length,
    }))
  const staying = [...before.keys()].filter((name) => after.has(name))
  if (staying.some((name, place) => names[place] !== name))
    result.sort((one, other) => one.place - other.place)
  return result.map(({ item }) => item)
}

const linesOf = (text: unknown) => (typeof text === 'string' && text ? text.split('\n') : [])

/** Adds all new lines. If equal ones are stored, a colleague wrote them, unless the change `wasSent`. */
function mergeLines(stored: unknown, from: unknown, to: unknown, wasSent: boolean) {
  const texts = [linesOf(stored), linesOf(from), linesOf(to)] as const
  const hasArrived = wasSent && isSameValue(mergeList(...texts), texts[0])
  return (hasArrived ? texts[0] : mergeList(...texts, true)).join('\n') || null
}

function mergeAmount(stored: unknown, from: unknown, to: unknown, wasSent: boolean) {
  const amount = amountOf(stored)
  const hasArrived = wasSent && amount === to
  return hasArrived ? amount : roundQuantity(amount + amountOf(to) - amountOf(from))
}

/** Some records are stored as JSON text. */
function recordIn(value: unknown) {
  const record = typeof value === 'string' ? parseJson(value) : value
  return isRecord(record) ? record : undefined
}

function mergeRecord(stored: Fields, from: Fields, to: Fields) {
  const record = { ...stored }
  for (const key of Object.keys({ ...from, ...to })) {
    const value = mergeValue(stored[key], from[key], to[key])
    if (value === undefined) delete record[key]
    else record[key] = value
  }
  return record
}

/** The stored value with the person's change. In lists and records only the difference is changed. */
function mergeValue(stored: unknown, from: unknown, to: unknown): unknown {
  if (isSameValue(from, to)) return stored
  if (Array.isArray(to) && Array.isArray(from ?? []))
    return mergeList(Array.isArray(stored) ? stored : [], (from ?? []) as unknown[], to)
  const [before, after] = [recordIn(from || {}), recordIn(to)]
  if (!before || !after) return to
  const record = mergeRecord(recordIn(stored) ?? {}, before, after)
  return typeof to === 'string' ? JSON.stringify(record) : record
}

/**
 * The stored value with a change applied to it. If the change `wasSent` before, the value may contain
 * it already; where that shows, it isn't applied again.
 */
export function applyChange(change: unknown, stored: unknown, wasSent = true) {
  if (isOwnStep(change)) return change.to
  if (!isOwnChange(change)) return change
  const { from, to, of } = change
  const value = stored === undefined ? from : stored
  if (of === 'lines') return mergeLines(value, from, to, wasSent)
  if (of === 'amount') return mergeAmount(value, from, to, wasSent)
  return mergeValue(value, from, to)
}

/** The fields' new values. For a field that `stored` lacks, the value counts from which the person began. */
export const applyChanges = <Row>(
  changes: Changes<Row>,
  stored: Partial<Row> = {},
  wasSent = true,
) =>
  Object.fromEntries(
    Object.entries(changes)
      .filter(([, change]) => !isOnlyWhile(change))
      .map(([field, change]) => [field, applyChange(change, stored[field as keyof Row], wasSent)]),
  ) as Partial<Row>

/** The new value as the person entered it, whatever is stored by now. */
export const enteredValue = <Value>(change: Change<Value> | undefined) =>
  applyChange(change, undefined) as Value | undefined

/** Whether a change replaces the stored value. Otherwise it is merged into it, or changes nothing. */
export function replacesField(change: unknown) {
  if (isOnlyWhile(change)) return false
  if (!isOwnChange(change)) return true
  const { from, to, of } = change
  return !of && !isSameValue(from, to) && typeof (to ?? from) !== 'object' && !recordIn(to)
}

/** The `lasting` fields of a write whose step was refused; undefined if it has none. */
export function withoutStep(changes: unknown) {
  if (!isRecord(changes)) return undefined
  const lasting = Object.values(changes).flatMap((change) =>
    isOwnStep(change) ? (change.lasting ?? []) : [],
  )
  const left = Object.entries(changes).filter(
    ([field, change]) => lasting.includes(field) && change !== undefined,
  )
  return left.length > 0 ? Object.fromEntries(left) : undefined
}

/** The new values that a write's steps set, as people read them. */
export const stepsIn = (changes: Fields) =>
  Object.values(changes).flatMap((change) =>
    isOwnStep(change) && change.labels ? labelOf(change.labels, String(change.to)) : [],
  )

/**
 * Returns the objection when the record has left the state that a step or an `onlyWhile` expects. A
 * change that `wasSent` before may have done that itself.
 */
export function findStaleStep(changes: object, stored: Fields, wasSent = false) {
  // A change whose answer was lost may be stored already: then no `onlyWhile` can refuse it any more.
  const hasArrived = isSameValue({ ...stored, ...applyChanges(changes, stored, wasSent) }, stored)
  for (const [field, change] of Object.entries(changes)) {
    if (!(field in stored)) continue
    // A number may be stored as text, and null as an empty text.
    const text = String(stored[field] ?? '')
    const isOneOf = (values: readonly unknown[]) =>
      values.some((one) =>
        typeof one === 'number' ? one === Number(text) : String(one ?? '') === text,
      )
    if (isOnlyWhile(change) && !hasArrived && !isOneOf(change._onlyWhile)) return change.objection
    if (!isOwnStep(change) || isOneOf(change.from)) continue
    const isDone = isOneOf([change.to])
    if (isDone && (wasSent || !change.once)) continue
    const now = text ? `«${labelOf(change.labels ?? {}, text)}»` : 'بلا قيمة'
    if (isDone) return `سبقك زميل إلى ذلك، والسجل الآن ${now}، فلم يُنفّذ طلبك.`
    return `تغيّر السجل منذ عُرض عليك، وهو الآن ${now}، فلم يُنفّذ طلبك.`
  }
}
