import { amountOf, roundQuantity } from './amount'
import { isRecord, parseJson } from './json'
import { labelOf } from './labels'

type Fields = Record<string, unknown>

declare const whole: unique symbol

/** All that stands in a form. An edit that sends it would undo what others have changed. */
export type WholeForm<Values> = Values & { readonly [whole]?: true }
export type OnlyChanges<Values> = Values & { readonly [whole]?: never }

/** What somebody made of a value since they read it. What they left alone goes as it is stored by then. */
export type OwnChange<Value> = {
  _ownChange: true
  from: Value
  to: Value
  /** Of a text each line is an entry of its own, of an amount only the difference counts. */
  of?: 'lines' | 'amount'
}

/** A step that was offered for a value that was shown. From any other value it is refused. */
export type OwnStep<Value> = {
  _ownStep: true
  from: readonly unknown[]
  to: Value
  labels?: Record<string, string>
} & StepOptions

type StepOptions = {
  /** The fields beside it that hold without it. */
  lasting?: readonly string[]
  /** Only one person may take it: whoever comes second is told, also where the record is as they want it. */
  once?: boolean
}

/** Holds a whole write back once the field has another value than these. It changes nothing itself. */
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

/** What somebody wrote into notes to which others add: their lines stay beside the person's own. */
export const ownNotes = (from: Text, to: Text): OwnChange<string> => ({
  ...ownChange(from ?? '', to ?? ''),
  of: 'lines',
})

/** What somebody added to a stock, or took from it, while others do the same. */
export const ownAmount = (from: number, to: number): OwnChange<number> => ({
  ...ownChange(from, to),
  of: 'amount',
})

/** The words for the values say, in a refusal, what became of the record. */
export const ownStep = <Value>(
  from: readonly unknown[],
  to: Value,
  labels?: Record<string, string>,
  options: StepOptions = {},
): OwnStep<Value> => ({ _ownStep: true, from, to, labels, ...options })

/** The objection says what became of the record. */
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

/** Whether a body has to be laid over the stored record before it can be sent. */
export const needsStored = (body: unknown): body is Fields =>
  isRecord(body) &&
  Object.values(body).some((value) => isOwnChange(value) || isOwnStep(value) || isOnlyWhile(value))

/** A database orders the keys of a record as it likes, and a form writes nothing as an empty text. */
const textOf = (value: unknown) =>
  JSON.stringify(value, (_, part: unknown) => {
    if (!isRecord(part)) return part
    const told = Object.entries(part).filter(([, member]) => member !== null && member !== '')
    return Object.fromEntries(told.sort(([one], [other]) => (one < other ? -1 : 1)))
  })

export const isSameValue = (one: unknown, other: unknown) =>
  one === other || textOf(one) === textOf(other)

/** The entries of a list under names: their id or key, else all that they say, and which of equal ones it is. */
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
 * The stored list with the entries that the person added, removed, changed or moved. It keeps its
 * order, unless they moved an entry or put one between others: then theirs holds.
 */
function mergeList(
  stored: readonly unknown[],
  from: readonly unknown[],
  to: readonly unknown[],
  mayRepeat = false,
) {
  const [held, before, after] = [entriesByName(stored), entriesByName(from), entriesByName(to)]
  const names = [...after.keys()]
  const added = names.filter((name) => !before.has(name) && (mayRepeat || !held.has(name)))
  const result = [...held, ...added.map((name) => [name, after.get(name)] as const)]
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

/** What somebody wrote stays together, also where others wrote the same: only if it `wasSent` is it there already. */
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

/** Some records are kept as their JSON text. */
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

/** The stored value with what the person did to it: of lists and records only the difference. */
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
 * The value that a change makes of a stored one. Only a change that certainly never left the phone
 * can't be there already.
 */
export function applyChange(change: unknown, stored: unknown, wasSent = true) {
  if (isOwnStep(change)) return change.to
  if (!isOwnChange(change)) return change
  const { from, to, of } = change
  const held = stored === undefined ? from : stored
  if (of === 'lines') return mergeLines(held, from, to, wasSent)
  if (of === 'amount') return mergeAmount(held, from, to, wasSent)
  return mergeValue(held, from, to)
}

/** The body for these changes. A field that `stored` does not tell is taken as the person began with it. */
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

/** What a change makes of the field on the screen that it was entered on. */
export const enteredValue = <Value>(change: Change<Value> | undefined) =>
  applyChange(change, undefined) as Value | undefined

/** Whether a change gives its field a value of its own, whatever the field held before. */
export function replacesField(change: unknown) {
  if (isOnlyWhile(change)) return false
  if (!isOwnChange(change)) return true
  const { from, to, of } = change
  return !of && !isSameValue(from, to) && typeof (to ?? from) !== 'object' && !recordIn(to)
}

/** What was entered beside a step and holds without it; undefined when that is nothing. */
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

/** What the steps make of the record, in people's words. */
export const stepsIn = (changes: Fields) =>
  Object.values(changes).flatMap((change) =>
    isOwnStep(change) && change.labels ? labelOf(change.labels, String(change.to)) : [],
  )

/**
 * Says so when the record is no longer as a step or an `onlyWhile` takes it to be. A change that
 * `wasSent` before may itself have brought the record to where it is.
 */
export function findStaleStep(changes: object, stored: Fields, wasSent = false) {
  // A change whose answer was lost may stand there already; what followed it is no objection.
  const hasArrived = isSameValue({ ...stored, ...applyChanges(changes, stored, wasSent) }, stored)
  for (const [field, change] of Object.entries(changes)) {
    if (!(field in stored)) continue
    // A number may be stored as its text, and nothing as an empty one.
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
