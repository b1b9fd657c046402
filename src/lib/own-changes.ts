/** A list such as `images`, or a record such as `extra_data`. */
type Whole = readonly unknown[] | Record<string, unknown>

/** What somebody made of a field that the server replaces whole. */
export type OwnChange<Value> = { _ownChange: true; from: Value; to: Value; shown: Value }

/** The changes to a record, in which a field that travels whole may be given as an `ownChange`. */
export type Changes<Row> = {
  [Field in keyof Row]?: Row[Field] | OwnChange<NonNullable<Row[Field]>>
}

/** The person began with `from` and made it `to`; the screen may have `shown` a newer value since. */
export const ownChange = <Value extends Whole>(
  from: Value,
  to: Value,
  shown = from,
): OwnChange<Value> => ({ _ownChange: true, from, to, shown })

export const isOwnChange = (value: unknown): value is OwnChange<Whole> =>
  typeof value === 'object' && value !== null && '_ownChange' in value

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
const lacks = (list: readonly unknown[], item: unknown) => !list.some((one) => isSame(one, item))

/** The stored value with the own additions, removals and changed keys, and with nothing else of `to`. */
function layOver(stored: unknown, { from, to }: OwnChange<Whole>) {
  if (Array.isArray(from) && Array.isArray(to)) {
    const list: unknown[] = Array.isArray(stored) ? stored : []
    return [
      ...list.filter((item) => lacks(from, item) || !lacks(to, item)),
      ...to.filter((item) => lacks(from, item) && lacks(list, item)),
    ]
  }
  const [before, after] = [from, to] as Record<string, unknown>[]
  const record: Record<string, unknown> = { ...(stored as object | null) }
  for (const key of Object.keys({ ...before, ...after })) {
    if (isSame(before![key], after![key])) continue
    if (after![key] === undefined) delete record[key]
    else record[key] = after![key]
  }
  return record
}

/** The body for these changes. A field that `stored` does not tell is taken as it was shown. */
export const bodyOver = <Row>(changes: Changes<Row>, stored: Partial<Row> = {}) =>
  Object.fromEntries(
    Object.entries(changes).map(([field, value]) => {
      if (!isOwnChange(value)) return [field, value]
      const held = stored[field as keyof Row]
      return [field, layOver(held === undefined ? value.shown : held, value)]
    }),
  ) as Partial<Row>
