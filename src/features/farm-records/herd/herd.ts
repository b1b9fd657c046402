import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { dayOf } from '@/lib/dates'
import { type Animals, HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'
import { LIVESTOCK_TYPE_SET } from '../project/project-types'

// A herd has as many animals as somebody entered last (in `quantity` and `data`), plus the births and
// minus the deaths and sales that were recorded since then. The groups are males, females and young.
// - `ungrouped` animals are part of the quantity, but of no group's number.
// - `missing` animals have died or were sold, but nobody knows from which group, so the groups'
//   numbers still include them: if 1 of 10 rams and 100 ewes dies, the total is 109, and 1 is missing.

type Data = Record<string, unknown>

export type HerdProject = { project_type: string; quantity?: Amount; data?: Data | null }

export type HerdCounts = Record<HerdGroup, number>

/** How many animals each group gains, or loses if the number is negative. */
export type HerdMoves = Partial<HerdCounts> & { ungrouped?: number }

/** What a project's records add up to. A new record changes these, and not the stored numbers. */
export type RecordedTotals = {
  total_births?: unknown
  total_deaths?: unknown
  /** Only registered animals: a sale by the head lowers the stored numbers instead. */
  total_sold?: unknown
}

/**
 * What is stored in `data.last_count` when somebody counts animals: the recorded totals at that
 * moment, except `total_births`, which is that of the last count of the young.
 */
type LastCount = Record<keyof RecordedTotals, number> & {
  /** When each group was counted, by the server's clock. */
  at: Partial<HerdCounts>
  /** How many animals were still missing after the count. */
  missing: number
  /** Deaths and sales before the count that were entered after it, minus those deleted after it. */
  late: number
}

export type CalfRecord = {
  id: string
  gender?: string
  birth_date?: string
  weight?: Amount
  sold?: boolean
}

export const listIn = <Entry>({ data }: HerdProject, key: string) =>
  (Array.isArray(data?.[key]) ? data[key] : []) as Entry[]

export const unsoldCalves = (project: HerdProject) =>
  listIn<CalfRecord>(project, 'calf_records').filter(({ sold }) => !sold)

const byGroup = (count: (group: HerdGroup) => number) =>
  Object.fromEntries(HERD_GROUPS.map((group) => [group, count(group)])) as HerdCounts

const sumOfGroups = (counts: Partial<HerdCounts>) => sumOf(HERD_GROUPS, (group) => counts[group])

const positive = (number: number) => Math.max(0, number)

function valueAt(data: HerdProject['data'], key: string) {
  const [outer = '', inner] = key.split('.')
  return inner ? (data?.[outer] as Data | undefined)?.[inner] : data?.[outer]
}

function withValue(data: Data, key: string, value: number): Data {
  const [outer = '', inner] = key.split('.')
  return { ...data, [outer]: inner ? { ...(data[outer] as Data), [inner]: value } : value }
}

const lastCount = ({ data }: HerdProject): LastCount => ({
  total_births: 0,
  total_deaths: 0,
  total_sold: 0,
  at: {},
  missing: 0,
  late: 0,
  ...(data?.last_count as Partial<LastCount> | undefined),
})

function storedCount(project: HerdProject, { keys, keysOfYoung, saleType }: Animals) {
  const values = (order: string[]) => order.map((key) => valueAt(project.data, key))
  if (!keysOfYoung) return amountOf(values(keys).find((value) => value != null))
  const stored = values(keysOfYoung).map(amountOf).find(Boolean) ?? 0
  // Until somebody counts the young, the unsold `calf_records` replace a `stored` number of 0, and
  // the `hatch_records` one that is lower than theirs.
  if (lastCount(project).at.young) return stored
  if (saleType === 'calf') return stored || unsoldCalves(project).length
  const hatched = sumOf(listIn<Data>(project, 'hatch_records'), (hatch) => hatch.hatched_count)
  return hatched > 0 ? Math.max(stored, hatched) : stored
}

/** The stored numbers of a herd. `numbers` and `quantity` still include the `sold` animals. */
function storedHerd(project: HerdProject) {
  const { project_type, data } = project
  const herd = HERDS[project_type]
  const numbers = byGroup((group) => (herd ? storedCount(project, herd[group]) : 0))
  const sold = byGroup((group) => {
    const key = herd?.[group].soldKey
    return key ? amountOf(valueAt(data, key)) : 0
  })
  const quantity = amountOf(project.quantity ?? (project_type === 'apiary' ? data?.hive_count : 0))
  return {
    numbers,
    sold,
    quantity: herd ? Math.max(quantity, sumOfGroups(numbers)) : quantity,
  }
}

/** A project's `data` and `quantity` with new numbers. Groups without a new one keep theirs. */
function fieldsOfHerd(project: HerdProject, numbers: Partial<HerdCounts>, quantity: number) {
  const { project_type, data: stored } = project
  const herd = HERDS[project_type]
  let data = stored ?? {}
  if (project_type === 'apiary') data = { ...data, hive_count: quantity }
  if (!herd) return { data, quantity }
  for (const group of HERD_GROUPS) {
    const { keys, keysOfYoung = [] } = herd[group]
    const filled = keysOfYoung.filter((key) => valueAt(stored, key) != null)
    if (numbers[group] !== undefined)
      for (const key of [...keys, ...filled]) data = withValue(data, key, numbers[group])
  }
  if (herd.dataKey) data = withValue(data, `${herd.dataKey}.total_count`, quantity)
  return { data, quantity }
}

/** How many animals were `born` since the young were last counted, and have `gone` from unknown groups. */
function sinceCount(project: HerdProject, recorded: RecordedTotals) {
  const count = lastCount(project)
  const since = (name: keyof RecordedTotals) => positive(amountOf(recorded[name]) - count[name])
  // Animals are no longer missing if their death or sale was deleted after the count.
  const takenBack = positive(-count.late)
  return {
    born: since('total_births'),
    gone: positive(count.missing - takenBack) + since('total_deaths') + since('total_sold'),
  }
}

/**
 * How many animals a project has now: `counts` has the number of each group, and `limits` how many
 * of it can be sold. The `ungrouped` animals can be sold as any group.
 */
export function readHerd(project: HerdProject, recorded: RecordedTotals = {}) {
  const { numbers, sold, quantity } = storedHerd(project)
  const { born, gone } = sinceCount(project, recorded)
  const groups = byGroup((group) => numbers[group] - sold[group])
  if (HERDS[project.project_type]) groups.young += born
  const counts = byGroup((group) => positive(groups[group]))
  const all = quantity - sumOfGroups(sold) + born
  const total = positive(all - gone)
  const ungrouped = positive(all - sumOfGroups(counts))
  return {
    counts,
    limits: {
      ...byGroup((group) => Math.min(counts[group] + ungrouped, total)),
      ungrouped: total,
    },
    born: Math.min(born, counts.young),
    ungrouped,
    /** Still included in `counts` and `ungrouped`, but not in `total`. */
    missing: sumOfGroups(counts) + ungrouped - total,
    total,
  }
}

/** Whether a project's quantity counts animals or hives, so that births and deaths change it. */
export const isHerd = ({ project_type }: Pick<HerdProject, 'project_type'>) =>
  !!HERDS[project_type] || LIVESTOCK_TYPE_SET.has(project_type)

/** A project's quantity; for a herd, the animals that it has now. */
export function currentQuantity(project: HerdProject, recorded?: RecordedTotals) {
  if (!isHerd(project)) return project.quantity
  const { total } = readHerd(project, recorded)
  return total === 0 && project.quantity == null ? null : total
}

/** What somebody has counted: some groups, or the `total`, or how many animals are `missing`. */
export type HerdNumbers = Partial<HerdCounts> & { total?: number; missing?: number }

/**
 * A project's `data` and `quantity` after somebody has counted its animals. If there are more ewes
 * than before, the difference is taken off the `ungrouped`, and any further ones are new. If there are
 * fewer, it is taken off the `missing`, and any further ones off the total.
 */
export function herdAfterCount(
  project: HerdProject,
  { total, missing: countedMissing, ...counted }: HerdNumbers,
  recorded: RecordedTotals = {},
  at = Date.now(),
) {
  const before = readHerd(project, recorded)
  let counts = { ...before.counts, ...counted }
  const known = sumOfGroups(counts)
  const others = HERD_GROUPS.filter((group) => counted[group] === undefined)

  let { ungrouped, missing } = before
  if (total === undefined) {
    const change = known - sumOfGroups(before.counts)
    ungrouped = others.length > 0 ? positive(ungrouped - positive(change)) : 0
    // The counted groups have only living animals, so the missing ones are among the others.
    const uncounted = ungrouped + sumOf(others, (group) => counts[group])
    missing = Math.min(positive(missing - positive(-change)), uncounted)
    if (countedMissing !== undefined) {
      // If fewer are missing than before, the difference is taken off the ungrouped animals, and the
      // total stays. Without ungrouped animals, the total grows.
      ungrouped = positive(ungrouped - positive(missing - countedMissing))
      missing = Math.min(countedMissing, known + ungrouped)
    }
  } else {
    // If the total is less than the sum of the groups, nobody knows how many each group has, so all
    // animals become ungrouped.
    if (total < known) counts = byGroup(() => 0)
    ungrouped = total - sumOfGroups(counts)
    missing = 0
  }

  // Somebody who enters a `total` or the `missing` has counted all groups.
  const isCounted = (group: HerdGroup) => (total ?? countedMissing ?? counted[group]) !== undefined
  const count = lastCount(project)
  const { sold } = storedHerd(project)
  const stored = byGroup((group) => counts[group] + sold[group])
  // Births since the young were last counted aren't stored, because `readHerd` adds them.
  const born = isCounted('young') ? 0 : sinceCount(project, recorded).born
  const { data, quantity } = fieldsOfHerd(
    project,
    Object.fromEntries(HERD_GROUPS.filter(isCounted).map((group) => [group, stored[group]])),
    sumOfGroups(stored) + ungrouped - born,
  )
  const last_count: LastCount = {
    total_births: isCounted('young') ? amountOf(recorded.total_births) : count.total_births,
    total_deaths: amountOf(recorded.total_deaths),
    total_sold: amountOf(recorded.total_sold),
    at: {
      ...count.at,
      ...Object.fromEntries(HERD_GROUPS.filter(isCounted).map((group) => [group, at])),
    },
    missing,
    late: 0,
  }
  return { quantity, data: { ...data, last_count } }
}

/** When a record or a sale was entered, and for which day. With neither, it happened now. */
export type EntryTime = { at?: number; day?: string | null }

/**
 * Whether the group was counted after a record or a sale, so that the count already includes it.
 * Without a `group`, the last count of any group decides.
 */
export function wasCounted(project: HerdProject, entryTime: EntryTime, group?: HerdGroup) {
  const { at: times } = lastCount(project)
  const countedAt = group ? (times[group] ?? 0) : Math.max(0, ...Object.values(times))
  const { at = Infinity, day } = entryTime
  return countedAt > 0 && (at < countedAt || (!!day && day < dayOf(new Date(countedAt))))
}

/**
 * A project's `data` and `quantity` after animals were sold by the head, or young ones grew up. A
 * stored number can be negative, because births are only in the records: if 2 of 3 new kids are sold,
 * it is -2.
 */
export function herdAfterMoves(project: HerdProject, moves: HerdMoves, entryTime: EntryTime = {}) {
  const { numbers, quantity } = storedHerd(project)
  const moved = HERD_GROUPS.filter(
    (group) => moves[group] && !wasCounted(project, entryTime, group),
  )
  const ungrouped = wasCounted(project, entryTime) ? 0 : (moves.ungrouped ?? 0)
  return fieldsOfHerd(
    project,
    Object.fromEntries(moved.map((group) => [group, numbers[group] + moves[group]!])),
    quantity + ungrouped + sumOf(moved, (group) => moves[group]),
  )
}

/**
 * The project after a record has changed its recorded totals by `change`. If the record is older than
 * the last count, the totals in `last_count` change as well, otherwise a death that was entered late
 * would be taken off the counted animals.
 */
export function withLateRecords<Project extends HerdProject>(
  project: Project,
  entryTime: EntryTime,
  change: Record<keyof RecordedTotals, number>,
): Project {
  if (!wasCounted(project, entryTime)) return project
  const count = lastCount(project)
  const births = wasCounted(project, entryTime, 'young') ? change.total_births : 0
  const last_count: LastCount = {
    ...count,
    total_births: count.total_births + births,
    total_deaths: count.total_deaths + change.total_deaths,
    total_sold: count.total_sold + change.total_sold,
    late: count.late + change.total_deaths + change.total_sold,
  }
  return { ...project, data: { ...project.data, last_count } }
}
