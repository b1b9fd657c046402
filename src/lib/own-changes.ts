import { parseJson } from './json'
import { labelOf } from './labels'

type Fields = Record<string, unknown>

/** What somebody made of a value since they read it. What they left alone goes as it is stored by then. */
export type OwnChange<Value> = {
  _ownChange: true
  from: Value
  to: Value
  shown: Value
  /** Each line of the text is an entry of its own. */
  byLine?: true
}

/** A step that was offered for a value that was shown. From any other value it is refused. */
export type OwnStep<Value> = {
  _ownStep: true
  from: readonly unknown[]
  to: Value
  labels?: Record<string, string>
} & StepManner

type StepManner = {
  /** The fields beside it that hold without it. */
  lasting?: readonly string[]
  /** Only one person may take it: whoever comes second is told, also where the record is as they want it. */
  once?: boolean
}

/** Holds a whole write back once the field has another value than these. It changes nothing itself. */
export type OnlyWhile = { _onlyWhile: readonly unknown[]; objection: string }

/** A change to a field, as a plain value or as what the person did to the stored one. */
export type Change<Value> = Value | OwnChange<NonNullable<Value>> | OwnStep<Value>
export type Changes<Row> = { [Field in keyof Row]?: Change<Row[Field]> | OnlyWhile }

/** The person began with `from` and made it `to`; the screen may have `shown` a newer value since. */
export const ownChange = <Value>(from: Value, to: Value, shown = from): OwnChange<Value> => ({
  _ownChange: true,
  from,
  to,
  shown,
})

type Text = string | null | undefined

/** What somebody wrote into notes to which others add: their lines stay beside the person's own. */
export const ownNotes = (from: Text, to: Text, shown = from): OwnChange<string> => ({
  ...ownChange(from ?? '', to ?? '', shown ?? ''),
  byLine: true,
})

/** The words for the values say, in a refusal, what became of the record. */
export const ownStep = <Value>(
  from: readonly unknown[],
  to: Value,
  labels?: Record<string, string>,
  manner: StepManner = {},
): OwnStep<Value> => ({ _ownStep: true, from, to, labels, ...manner })

/** The objection says what became of the record. */
export const onlyWhile = (values: readonly unknown[], objection: string): OnlyWhile => ({
  _onlyWhile: values,
  objection,
})

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isOwnChange = (value: unknown): value is OwnChange<unknown> =>
  isFields(value) && '_ownChange' in value

const isOwnStep = (value: unknown): value is OwnStep<unknown> =>
  isFields(value) && '_ownStep' in value

export const isOnlyWhile = (value: unknown): value is OnlyWhile =>
  isFields(value) && '_onlyWhile' in value

/** Whether a body has to be laid over the stored record before it can be sent. */
export const needsStored = (body: unknown): body is Fields =>
  isFields(body) &&
  Object.values(body).some((value) => isOwnChange(value) || isOwnStep(value) || isOnlyWhile(value))

/** A database orders the keys of a record as it likes, and a form writes nothing as an empty text. */
const textOf = (value: unknown) =>
  JSON.stringify(value, (_, part: unknown) => {
    if (!isFields(part)) return part
    const told = Object.entries(part).filter(([, member]) => member !== null && member !== '')
    return Object.fromEntries(told.sort(([one], [other]) => (one < other ? -1 : 1)))
  })

export const isSameValue = (one: unknown, other: unknown) =>
  one === other || textOf(one) === textOf(other)

/** The entries of a list under names: their id or key, else all that they say, and which of equal ones it is. */
function named(list: readonly unknown[]) {
  const counts = new Map<string, number>()
  return new Map(
    list.map((item) => {
      const name = textOf((isFields(item) && (item.id ?? item.key)) || item)
      counts.set(name, (counts.get(name) ?? 0) + 1)
      return [`${name} ${counts.get(name)}`, item]
    }),
  )
}

type Run = { name: string; length: number; earlier?: Run }

/** The longest run of names that follow one another in both lists: nobody has moved these. */
function unmoved(before: readonly string[], after: readonly string[]) {
  const places = new Map(before.map((name, place) => [name, place]))
  const longest = (runs: readonly Run[]) =>
    runs.reduce<Run | undefined>(
      (one, run) => (run.length > (one?.length ?? 0) ? run : one),
      undefined,
    )
  const runs: Run[] = []
  for (const name of after.filter((other) => places.has(other))) {
    const earlier = longest(runs.filter((run) => places.get(run.name)! < places.get(name)!))
    runs.push({ name, length: (earlier?.length ?? 0) + 1, earlier })
  }
  const names = new Set<string>()
  for (let run = longest(runs); run; run = run.earlier) names.add(run.name)
  return names
}

/** The stored list with the entries that the person added, removed, changed or moved. */
function layOverList(stored: readonly unknown[], from: readonly unknown[], to: readonly unknown[]) {
  const [held, before, after] = [named(stored), named(from), named(to)]
  const names = [...after.keys()]
  const staying = unmoved([...before.keys()], names)
  const result = [...held].flatMap(([name, item]) => {
    if (!before.has(name)) return [{ name, item }]
    return staying.has(name)
      ? [{ name, item: layOver(item, before.get(name), after.get(name)) }]
      : []
  })
  for (const [index, name] of names.entries()) {
    // What a colleague has removed is not moved back in, and what has arrived before stands once.
    if (staying.has(name) || before.has(name) !== held.has(name)) continue
    const item = before.has(name)
      ? layOver(held.get(name), before.get(name), after.get(name))
      : after.get(name)
    const following = names.slice(index + 1)
    const place = result.findIndex((other) => following.includes(other.name))
    result.splice(place < 0 ? result.length : place, 0, { name, item })
  }
  return result.map(({ item }) => item)
}

const linesOf = (text: unknown) => (typeof text === 'string' && text ? text.split('\n') : [])

function layOverLines(...texts: [stored: unknown, from: unknown, to: unknown]) {
  const [stored, from, to] = texts.map(linesOf) as [string[], string[], string[]]
  if (!from.every((line, place) => line === to[place]))
    return layOverList(stored, from, to).join('\n') || null
  // What somebody has added belongs together, whichever of its lines others have written too.
  const added = to.slice(from.length)
  const hasArrived = `\n${stored.join('\n')}\n`.includes(`\n${added.join('\n')}\n`)
  return (hasArrived ? stored : [...stored, ...added]).join('\n') || null
}

/** Some records are kept as their JSON text. */
function recordIn(value: unknown) {
  const record = typeof value === 'string' ? parseJson(value) : value
  return isFields(record) ? record : undefined
}

function layOverRecord(stored: Fields, from: Fields, to: Fields) {
  const record = { ...stored }
  for (const key of Object.keys({ ...from, ...to })) {
    const value = layOver(stored[key], from[key], to[key])
    if (value === undefined) delete record[key]
    else record[key] = value
  }
  return record
}

/** The stored value with what the person did to it: of lists and records only the difference. */
function layOver(stored: unknown, from: unknown, to: unknown): unknown {
  if (isSameValue(from, to)) return stored
  if (Array.isArray(to) && Array.isArray(from ?? []))
    return layOverList(Array.isArray(stored) ? stored : [], (from ?? []) as unknown[], to)
  const [before, after] = [recordIn(from || {}), recordIn(to)]
  if (!before || !after) return to
  const record = layOverRecord(recordIn(stored) ?? {}, before, after)
  return typeof to === 'string' ? JSON.stringify(record) : record
}

/** The value that a change makes of a stored one. */
export function valueOver(change: unknown, stored: unknown) {
  if (isOwnStep(change)) return change.to
  if (!isOwnChange(change)) return change
  const lay = change.byLine ? layOverLines : layOver
  return lay(stored === undefined ? change.shown : stored, change.from, change.to)
}

/** The body for these changes. A field that `stored` does not tell is taken as it was shown. */
export const bodyOver = <Row>(changes: Changes<Row>, stored: Partial<Row> = {}) =>
  Object.fromEntries(
    Object.entries(changes)
      .filter(([, change]) => !isOnlyWhile(change))
      .map(([field, change]) => [field, valueOver(change, stored[field as keyof Row])]),
  ) as Partial<Row>

/** What a change makes of the field on the screen that it was entered on. */
export const valueOf = <Value>(change: Change<Value> | undefined) =>
  valueOver(change, undefined) as Value | undefined

/** Whether a change gives its field a value of its own, whatever the field held before. */
export function replacesField(change: unknown) {
  if (isOnlyWhile(change)) return false
  if (!isOwnChange(change)) return true
  const { from, to, byLine } = change
  return !byLine && !isSameValue(from, to) && typeof (to ?? from) !== 'object' && !recordIn(to)
}

/** What was entered beside a step and holds without it; undefined when that is nothing. */
export function withoutStep(changes: unknown) {
  if (!isFields(changes)) return undefined
  const lasting = Object.values(changes).flatMap((change) =>
    isOwnStep(change) ? (change.lasting ?? []) : [],
  )
  const left = Object.entries(changes).filter(
    ([field, change]) => lasting.includes(field) && change !== undefined,
  )
  return left.length > 0 ? Object.fromEntries(left) : undefined
}

/**
 * Says so when the record is no longer as a step or an `onlyWhile` takes it to be. A change that
 * `wasSent` before may itself have brought the record to where it is.
 */
export function findStaleStep(changes: object, stored: Fields, wasSent = false) {
  // A change whose answer was lost may stand there already; what followed it is no objection.
  const hasArrived = isSameValue({ ...stored, ...bodyOver(changes, stored) }, stored)
  for (const [field, change] of Object.entries(changes)) {
    if (!(field in stored)) continue
    // A number may be stored as its text, and nothing as an empty one.
    const text = String(stored[field] ?? '')
    const isOneOf = (values: readonly unknown[]) => values.some((one) => String(one ?? '') === text)
    if (isOnlyWhile(change) && !hasArrived && !isOneOf(change._onlyWhile)) return change.objection
    if (!isOwnStep(change) || isOneOf(change.from)) continue
    const isDone = isOneOf([change.to])
    if (isDone && (wasSent || !change.once)) continue
    const now = text ? `«${labelOf(change.labels ?? {}, text)}»` : 'بلا قيمة'
    if (isDone) return `سبقك زميل إلى ذلك، والسجل الآن ${now}، فلم يُنفّذ طلبك.`
    return `تغيّر السجل منذ عُرض عليك، وهو الآن ${now}، فلم يُنفّذ طلبك.`
  }
}
