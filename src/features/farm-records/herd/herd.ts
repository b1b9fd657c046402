import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { dayOf } from '@/lib/dates'
import { type Animals, HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'
import { LIVESTOCK_TYPE_SET } from '../project/project-types'

// A herd is what somebody typed last, with the births, deaths and sales since then.

type Data = Record<string, unknown>

export type HerdProject = { project_type: string; quantity?: Amount; data?: Data | null }

export type HerdCounts = Record<HerdGroup, number>

/** Animals that came (+) or went (-), by their group or by none. */
export type HerdMoves = Partial<HerdCounts> & { ungrouped?: number }

/** What a project's records add up to; it moves no stored number. */
export type RecordedTotals = {
  total_births?: unknown
  total_deaths?: unknown
  total_sold?: unknown
}

/** What somebody's count leaves in a project's `data`: the recorded totals of that moment, and more. */
type LastCount = Record<keyof RecordedTotals, number> & {
  /** When each group was counted, by the server's clock. */
  at: Partial<HerdCounts>
  /** How many had gone by then from groups that were not counted. */
  missing: number
  /** How many more had gone before the count than it knew, by records that came or were corrected later. */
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

const beyond = (count: number, other: number) => Math.max(0, count - other)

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
  // Until somebody counts the young, those that a list names are there too.
  if (lastCount(project).at.young) return stored
  if (saleType === 'calf') return stored || unsoldCalves(project).length
  const hatched = sumOf(listIn<Data>(project, 'hatch_records'), (hatch) => hatch.hatched_count)
  return hatched > 0 ? Math.max(stored, hatched) : stored
}

/** The numbers as they are stored: `held` and `quantity` still hold the `sold`. */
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

/** The two fields of a project that hold a herd. A group that is not named stays as it is stored. */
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

/** Who was born since the last count, and how many have gone whose group nobody has told. */
function sinceCount(project: HerdProject, recorded: RecordedTotals) {
  const count = lastCount(project)
  const since = (name: keyof RecordedTotals) => beyond(amountOf(recorded[name]), count[name])
  return {
    born: since('total_births'),
    // Who never died is no longer missing.
    gone:
      beyond(count.missing, beyond(0, count.late)) + since('total_deaths') + since('total_sold'),
  }
}

/**
 * The animals that a project has now: the `counts` of its groups, and the `limits` of a sale. The
 * `ungrouped` can be sold as any.
 */
export function readHerd(project: HerdProject, recorded: RecordedTotals = {}) {
  const { numbers, sold, quantity } = storedHerd(project)
  const { born, gone } = sinceCount(project, recorded)
  const groups = byGroup((group) => numbers[group] - sold[group])
  if (HERDS[project.project_type]) groups.young += born
  const counts = byGroup((group) => beyond(groups[group], 0))
  const all = quantity - sumOfGroups(sold) + born
  const total = beyond(all, gone)
  const ungrouped = beyond(all, sumOfGroups(counts))
  return {
    counts,
    limits: {
      ...byGroup((group) => Math.min(counts[group] + ungrouped, total)),
      ungrouped: total,
    },
    born: Math.min(born, counts.young),
    ungrouped,
    /** So many of these have gone, and nobody knows of which group. */
    missing: sumOfGroups(counts) + ungrouped - total,
    total,
  }
}

/** Whose quantity counts animals, so that births and deaths change it. */
export const isHerd = ({ project_type }: Pick<HerdProject, 'project_type'>) =>
  !!HERDS[project_type] || LIVESTOCK_TYPE_SET.has(project_type)

/** What a project's quantity says; of a herd, the animals that it has now. */
export function currentQuantity(project: HerdProject, recorded?: RecordedTotals) {
  if (!isHerd(project)) return project.quantity
  const { total } = readHerd(project, recorded)
  return total === 0 && project.quantity == null ? null : total
}

/** What somebody has counted: some groups, or all animals together; and how many are `missing` from all groups. */
export type HerdNumbers = Partial<HerdCounts> & { total?: number; missing?: number }

/**
 * The herd after somebody has counted it. More ewes than were known had stood in no group, fewer are
 * among those who have gone; and nobody is missing from a group that was counted.
 */
export function herdAfterCount(
  project: HerdProject,
  { total, missing: gone, ...counted }: HerdNumbers,
  recorded: RecordedTotals = {},
  at = Date.now(),
) {
  const before = readHerd(project, recorded)
  let counts = { ...before.counts, ...counted }
  const known = sumOfGroups(counts)
  const others = HERD_GROUPS.filter((group) => counted[group] === undefined)

  let { ungrouped, missing } = before
  if (total === undefined) {
    const more = known - sumOfGroups(before.counts)
    ungrouped = others.length > 0 ? beyond(ungrouped, beyond(more, 0)) : 0
    const left = ungrouped + sumOf(others, (group) => counts[group])
    missing = Math.min(beyond(missing, beyond(0, more)), left)
    if (gone !== undefined) {
      // Who is no longer missing had stood in no group, if anybody did.
      ungrouped = beyond(ungrouped, beyond(missing, gone))
      missing = Math.min(gone, known + ungrouped)
    }
  } else {
    // Fewer than the groups add up to: nobody knows any more how many each has.
    if (total < known) counts = byGroup(() => 0)
    ungrouped = total - sumOfGroups(counts)
    missing = 0
  }

  // Only who has been through the whole herd knows who is missing.
  const isCounted = (group: HerdGroup) => (total ?? gone ?? counted[group]) !== undefined
  const count = lastCount(project)
  const { sold } = storedHerd(project)
  const stored = byGroup((group) => counts[group] + sold[group])
  // Who was born since goes on counting by the records until the young are counted.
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

/** When something was entered and for which day; without either it is of now. */
export type EntryTime = { at?: number; day?: string | null }

/** Whether a group, or any, was counted after this: a count has seen what is of before it. */
export function wasCounted(project: HerdProject, entryTime: EntryTime, group?: HerdGroup) {
  const { at: times } = lastCount(project)
  const counted = group ? (times[group] ?? 0) : Math.max(0, ...Object.values(times))
  const { at = Infinity, day } = entryTime
  return counted > 0 && (at < counted || (!!day && day < dayOf(new Date(counted))))
}

/**
 * The herd after animals were sold from it, or grew into another group. A number may fall below zero:
 * of three kids that only the records know, two were sold.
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
 * The herd after records were entered, corrected or deleted that change its recorded totals by so
 * much. What is of before a count changes the totals that the count has noted, and so not the herd.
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
