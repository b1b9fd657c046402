import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { type Animals, HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'
import { LIVESTOCK_TYPE_SET } from './project-types'

type Data = Record<string, unknown>

export type HerdProject = { project_type: string; quantity?: Amount; data?: Data | null }

export type HerdCounts = Record<HerdGroup, number>

export type CalfRecord = {
  id: string
  gender?: string
  birth_date?: string
  weight?: Amount
  sold?: boolean
}

/** A number may be stored in several places that differ, and each screen has its first. */
type HerdScreen = 'overview' | 'form' | 'card'

/** What the project's daily records add up to; they move no stored count. */
export type Recorded = { total_births?: unknown; total_deaths?: unknown }

/** What was recorded when the herd was last counted, and is in that count. */
const atCount = ({ data }: HerdProject) =>
  (data?.recorded_at_count ?? {}) as Recorded & { hatched?: unknown }

/** The births and deaths that were recorded since the herd was last counted. */
function recordedSince(project: HerdProject, recorded: Recorded = {}) {
  const before = atCount(project)
  return {
    births: beyond(amountOf(recorded.total_births), amountOf(before.total_births)),
    deaths: beyond(amountOf(recorded.total_deaths), amountOf(before.total_deaths)),
  }
}

export const listIn = <Entry>({ data }: HerdProject, key: string) =>
  (Array.isArray(data?.[key]) ? data[key] : []) as Entry[]

export const unsoldCalves = (project: HerdProject) =>
  listIn<CalfRecord>(project, 'calf_records').filter(({ sold }) => !sold)

const hatchRecords = (project: HerdProject) =>
  sumOf(listIn<Data>(project, 'hatch_records'), (hatch) => hatch.hatched_count)

const hatchedChicks = (project: HerdProject) =>
  beyond(hatchRecords(project), amountOf(atCount(project).hatched))

function valueAt(data: HerdProject['data'], place: string) {
  const [outer = '', inner] = place.split('.')
  return inner ? (data?.[outer] as Data | undefined)?.[inner] : data?.[outer]
}

function withValue(data: Data, place: string, value: number): Data {
  const [outer = '', inner] = place.split('.')
  return { ...data, [outer]: inner ? { ...(data[outer] as Data), [inner]: value } : value }
}

const byGroup = (count: (group: HerdGroup) => number) =>
  Object.fromEntries(HERD_GROUPS.map((group) => [group, count(group)])) as HerdCounts

const together = (counts: Partial<HerdCounts>) => sumOf(HERD_GROUPS, (group) => counts[group])

const beyond = (count: number, other: number) => Math.max(0, count - other)

function storedCount(project: HerdProject, animals: Animals, screen: HerdScreen) {
  const { places, overviewPlaces, saleType } = animals
  const values = (order: string[]) => order.map((place) => valueAt(project.data, place))
  if (screen === 'overview' && overviewPlaces) {
    const stored = values(overviewPlaces).map(amountOf).find(Boolean) ?? 0
    return saleType === 'calf'
      ? stored || unsoldCalves(project).length
      : Math.max(stored, hatchedChicks(project))
  }
  const first = screen === 'card' ? places.filter((place) => place.includes('.')) : []
  return amountOf(values([...first, ...places]).find((value) => value != null))
}

/** The numbers as they are stored: `held` and `quantity` still hold the `sold`. */
function storedHerd(project: HerdProject, screen: HerdScreen) {
  const { project_type, data } = project
  const herd = HERDS[project_type]
  const held = byGroup((group) => (herd ? storedCount(project, herd[group], screen) : 0))
  const sold = byGroup((group) => {
    const place = herd?.[group].soldPlace
    return place ? amountOf(valueAt(data, place)) : 0
  })
  const hives = project_type === 'apiary' ? data?.hive_count : null
  return { held, sold, quantity: Math.max(amountOf(project.quantity ?? hives), together(held)) }
}

/**
 * The animals that a project has now: the `counts` that a screen shows, and the `limits` of a sale.
 * `born` are the young that only the daily records know. The `ungrouped` belong to the quantity but
 * to no group, and can be sold as any. The `total` is the same on every screen.
 */
export function readHerd(project: HerdProject, screen: HerdScreen, recorded?: Recorded) {
  const { grouped, sold, born, ungrouped, unplacedDeaths, total } = countHerd(
    project,
    screen,
    recorded,
  )
  const counts = { ...grouped, young: grouped.young + born }
  // Nobody knows of which group the dead were, unless there is only one.
  const groups = HERD_GROUPS.filter((group) => counts[group] > 0)
  if (groups.length === 1) counts[groups[0]!] -= unplacedDeaths

  const limits = byGroup((group) => Math.min(counts[group] + ungrouped, total))
  const hatched = hatchedChicks(project)
  if (hatched > 0) limits.young = beyond(hatched, sold.young)
  if (screen === 'overview' && project.project_type === 'sheep') counts.young += ungrouped
  return {
    counts,
    limits: { ...limits, ungrouped: total },
    sold,
    born,
    ungrouped,
    total: screen === 'overview' ? total : countHerd(project, 'overview', recorded).total,
  }
}

function countHerd(project: HerdProject, screen: HerdScreen, recorded?: Recorded) {
  const { held, sold, quantity } = storedHerd(project, screen)
  const { births, deaths } = recordedSince(project, recorded)
  const grouped = byGroup((group) => beyond(held[group], sold[group]))

  // Whoever was sold beyond a group's number, or has died, is missing from those outside the groups.
  const oversold = byGroup((group) => beyond(sold[group], held[group]))
  // Without the records' totals nobody knows of the young that these were taken from.
  if (recorded) oversold.young += amountOf(project.data?.recorded_births_sold)
  const outside = beyond(quantity - together(held) + births, together(oversold))
  const born = Math.min(beyond(births, oversold.young), beyond(outside, deaths))
  const unplacedDeaths = Math.min(beyond(deaths, outside), together(grouped))
  return {
    ...{ grouped, sold, born, unplacedDeaths },
    ungrouped: beyond(outside, deaths) - born,
    total: together(grouped) - unplacedDeaths + beyond(outside, deaths),
  }
}

/** Whose quantity counts animals, so that births and deaths change it. */
export const isHerd = ({ project_type }: Pick<HerdProject, 'project_type'>) =>
  !!HERDS[project_type] || LIVESTOCK_TYPE_SET.has(project_type)

/** What a project's quantity says; of a herd, the animals that it has now. */
export function presentQuantity(project: HerdProject, recorded?: Recorded) {
  if (!isHerd(project)) return project.quantity
  const { total } = readHerd(project, 'card', recorded)
  return total === 0 && project.quantity == null ? null : total
}

type Changes = { held: Partial<HerdCounts>; sold?: Partial<HerdCounts>; quantity: number }

/** The two fields of a project that hold a herd. A group that has not changed stays as it is stored. */
function writeHerd({ project_type, data: stored }: HerdProject, { held, sold, quantity }: Changes) {
  const herd = HERDS[project_type]
  let data = stored ?? {}
  if (project_type === 'apiary') data = { ...data, hive_count: quantity }
  if (!herd) return { data, quantity }
  for (const group of HERD_GROUPS) {
    const { places, overviewPlaces = [], soldPlace } = herd[group]
    const filled = overviewPlaces.filter((place) => valueAt(stored, place) != null)
    if (held[group] !== undefined)
      for (const place of [...places, ...filled]) data = withValue(data, place, held[group])
    if (soldPlace && sold?.[group] !== undefined) data = withValue(data, soldPlace, sold[group])
  }
  if (herd.record) data = withValue(data, `${herd.record}.total_count`, quantity)
  return { data, quantity }
}

/**
 * The herd after somebody has counted some of its groups, or all of it. Births and deaths recorded
 * until now are in that count. Where the groups made up the whole herd the total follows them;
 * elsewhere they only sort animals that were there already.
 */
export function recountHerd(
  project: HerdProject,
  { total: counted, ...groups }: Partial<HerdCounts> & { total?: number },
  recorded: Recorded = {},
) {
  const before = countHerd(project, 'form', recorded)
  const counts = { ...before.grouped, young: before.grouped.young + before.born }
  const now = { ...counts, ...groups }
  // Whom the counted groups don't lack is missing from the others.
  const uncounted = sumOf(HERD_GROUPS, (group) => (group in groups ? 0 : counts[group]))
  const missed = sumOf(HERD_GROUPS, (group) => beyond(counts[group], now[group]))
  const lacking =
    counted === undefined
      ? Math.min(beyond(before.unplacedDeaths, missed), uncounted)
      : beyond(together(now), counted)
  const inGroups = together(now) - lacking
  const total = counted ?? (before.ungrouped > 0 ? Math.max(inGroups, before.total) : inGroups)

  const held: Partial<HerdCounts> = {}
  for (const group of HERD_GROUPS)
    if (group in groups || (group === 'young' && before.born > 0))
      held[group] = now[group] + before.sold[group]
  const written = writeHerd(project, { held, quantity: total + lacking + together(before.sold) })
  const recorded_at_count = {
    total_births: amountOf(recorded.total_births),
    total_deaths: amountOf(recorded.total_deaths) - lacking,
    hatched: hatchRecords(project),
  }
  const isFirst = !written.data.recorded_at_count && !Object.values(recorded_at_count).some(Boolean)
  return isFirst
    ? written
    : { ...written, data: { ...written.data, recorded_at_count, recorded_births_sold: undefined } }
}

/**
 * The herd after animals came (+) or went (-): a birth, a death, a transfer, a sale. What a group
 * lacks is taken from the ungrouped, which is all that bees have.
 */
export function moveHerd(
  project: HerdProject,
  moves: Partial<HerdCounts> & { ungrouped?: number },
  { isSale = false } = {},
) {
  const before = storedHerd(project, 'overview')
  const held: Partial<HerdCounts> = {}
  const sold: Partial<HerdCounts> = {}
  let quantity = before.quantity + (moves.ungrouped ?? 0)
  for (const group of HERD_GROUPS) {
    const move = moves[group]
    if (!move) continue
    if (isSale && HERDS[project.project_type]?.[group].soldPlace) {
      sold[group] = beyond(before.sold[group], move)
      continue
    }
    // Grown animals that were sold from the ungrouped must not swallow one that joins their group.
    const least = group === 'young' || move < 0 ? 0 : before.sold[group]
    held[group] = Math.max(0, Math.max(before.held[group], least) + move)
    quantity += move
  }
  quantity = Math.max(quantity, together({ ...before.held, ...held }))
  return writeHerd(project, { held, sold, quantity })
}
