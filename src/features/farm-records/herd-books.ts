import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { type Animals, HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'

type Data = Record<string, unknown>

export type HerdProject = { project_type: string; quantity?: Amount; data?: Data | null }

export type HerdCounts = Record<HerdGroup, number>

/** Animals that came (+) or went (-), by their group or by none. */
export type HerdMoves = Partial<HerdCounts> & { ungrouped?: number }

export type CalfRecord = {
  id: string
  gender?: string
  birth_date?: string
  weight?: Amount
  sold?: boolean
}

/** What the project's daily records add up to; they move no stored number. */
export type Recorded = { total_births?: unknown; total_deaths?: unknown }

/** What somebody's count leaves in a project's `data`, so that later news of before it are known. */
export type HerdCount = {
  /** The moment and the day, by the counter's phone. */
  at: number
  day: string
  groups: HerdGroup[]
  /** How many animals there were beyond the books, or fewer, as far as no news have explained it. */
  surprise: number
  /**
   * The deaths recorded by then, and those that had `strayed`: they lack in none of these groups any
   * more. Missing where only the total was counted.
   */
  deaths?: number
  strayed?: number
}

export const listIn = <Entry>({ data }: HerdProject, key: string) =>
  (Array.isArray(data?.[key]) ? data[key] : []) as Entry[]

export const countsOf = (project: HerdProject) => listIn<HerdCount>(project, 'herd_counts')

export const unsoldCalves = (project: HerdProject) =>
  listIn<CalfRecord>(project, 'calf_records').filter(({ sold }) => !sold)

export const hatchedChicks = (project: HerdProject) =>
  sumOf(listIn<Data>(project, 'hatch_records'), (hatch) => hatch.hatched_count)

export const byGroup = (count: (group: HerdGroup) => number) =>
  Object.fromEntries(HERD_GROUPS.map((group) => [group, count(group)])) as HerdCounts

export const together = (counts: Partial<HerdCounts>) =>
  sumOf(HERD_GROUPS, (group) => counts[group])

export const beyond = (count: number, other: number) => Math.max(0, count - other)

function valueAt(data: HerdProject['data'], place: string) {
  const [outer = '', inner] = place.split('.')
  return inner ? (data?.[outer] as Data | undefined)?.[inner] : data?.[outer]
}

function withValue(data: Data, place: string, value: number): Data {
  const [outer = '', inner] = place.split('.')
  return { ...data, [outer]: inner ? { ...(data[outer] as Data), [inner]: value } : value }
}

/** Of the recorded births, deaths and hatches those that the stored numbers hold. */
export function heldRecords({ data }: HerdProject) {
  const held = (data?.recorded_at_count ?? {}) as Record<string, unknown>
  return {
    total_births: amountOf(held.total_births),
    total_deaths: amountOf(held.total_deaths),
    hatched: amountOf(held.hatched),
    /** Deaths beyond these that a count found missing from nobody: the young to come don't lack them. */
    mistaken: amountOf(held.mistaken),
  }
}

function storedCount(project: HerdProject, { places, youngPlaces, saleType }: Animals) {
  const values = (order: string[]) => order.map((place) => valueAt(project.data, place))
  if (!youngPlaces) return amountOf(values(places).find((value) => value != null))
  const stored = values(youngPlaces).map(amountOf).find(Boolean) ?? 0
  if (saleType === 'calf')
    return countsOf(project).length > 0 ? stored : stored || unsoldCalves(project).length
  const hatched = hatchedChicks(project) - heldRecords(project).hatched
  return hatched > 0 ? Math.max(stored, hatched) : stored
}

/** The `mistaken` deaths, but for those that were taken back since the count. */
export function mistakenDeaths(project: HerdProject, { total_deaths }: Recorded) {
  const atCount = countsOf(project).at(-1)?.deaths ?? 0
  return beyond(heldRecords(project).mistaken, beyond(atCount, amountOf(total_deaths)))
}

/** The numbers as they are stored: `held` and `quantity` still hold the `sold`. */
export function storedHerd(project: HerdProject) {
  const { project_type, data } = project
  const herd = HERDS[project_type]
  const held = byGroup((group) => (herd ? storedCount(project, herd[group]) : 0))
  const sold = byGroup((group) => {
    const place = herd?.[group].soldPlace
    return place ? amountOf(valueAt(data, place)) : 0
  })
  const quantity = amountOf(project.quantity ?? (project_type === 'apiary' ? data?.hive_count : 0))
  return { held, sold, quantity: herd ? Math.max(quantity, together(held)) : quantity }
}

type Changes = { held?: Partial<HerdCounts>; sold?: Partial<HerdCounts>; quantity: number }

/** The two fields of a project that hold a herd. A group that is not named stays as it is stored. */
export function writeHerd({ project_type, data: stored }: HerdProject, changes: Changes) {
  const { held = {}, sold = {}, quantity } = changes
  const herd = HERDS[project_type]
  let data = stored ?? {}
  if (project_type === 'apiary') data = { ...data, hive_count: quantity }
  if (!herd) return { data, quantity }
  for (const group of HERD_GROUPS) {
    const { places, youngPlaces = [], soldPlace } = herd[group]
    const filled = youngPlaces.filter((place) => valueAt(stored, place) != null)
    if (held[group] !== undefined)
      for (const place of [...places, ...filled]) data = withValue(data, place, held[group])
    if (soldPlace && sold[group] !== undefined) data = withValue(data, soldPlace, sold[group])
  }
  if (herd.record) data = withValue(data, `${herd.record}.total_count`, quantity)
  return { data, quantity }
}

/** A herd as it adds up. A group lies below zero when more have left it than were known in it. */
export type Books = {
  groups: HerdCounts
  /** Those whose group nobody has told. */
  ungrouped: number
  /** Nobody knows the group of an animal that has died. */
  dead: number
}

/** The stored numbers with what was recorded since. A birth is a young animal. */
export function booksOf(project: HerdProject, recorded: Recorded = {}): Books & { born: number } {
  const { held, sold, quantity } = storedHerd(project)
  const before = heldRecords(project)
  // Older sales of young that only the daily records knew lowered no number.
  const births = before.total_births + amountOf(project.data?.recorded_births_sold)
  const born = beyond(amountOf(recorded.total_births), births)
  const dead = beyond(amountOf(recorded.total_deaths), before.total_deaths)
  const groups = byGroup((group) => held[group] - sold[group])
  const ungrouped = quantity - together(held)
  return HERDS[project.project_type]
    ? { groups: { ...groups, young: groups.young + born }, ungrouped, dead, born }
    : { groups, ungrouped: ungrouped + born, dead, born }
}

export const sumOfBooks = ({ groups, ungrouped, dead }: Books) =>
  together(groups) + ungrouped - dead

/** Who left too small a group had been in none; those beyond that have strayed from another one. */
const leftTooSmall = ({ groups }: Books) => sumOf(HERD_GROUPS, (group) => beyond(0, groups[group]))

export const ungroupedLeft = (books: Books) => beyond(books.ungrouped, leftTooSmall(books))

export const strayedFrom = (books: Books) => beyond(leftTooSmall(books), books.ungrouped)

/** How many of the dead and strayed a group may lack: those who went since somebody last counted it. */
export function goneSince(
  project: HerdProject,
  group: HerdGroup,
  { total_deaths }: Recorded,
  strayed: number,
) {
  const count = countsOf(project).findLast(({ groups }) => groups.includes(group))
  if (count?.deaths === undefined) return Infinity
  return beyond(amountOf(total_deaths), count.deaths) + beyond(strayed, count.strayed ?? 0)
}

/** So many can be missing from the groups at most: from each those who may have gone `since` its count. */
export const missingInGroups = (groups: HerdCounts, since: HerdCounts) =>
  [...HERD_GROUPS]
    .sort((one, other) => since[one] - since[other])
    .reduce((sum, group) => Math.min(sum + beyond(groups[group], 0), since[group]), 0)
