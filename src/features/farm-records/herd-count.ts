import { amountOf, sumOf } from '@/lib/amount'
import { dayOf } from '@/lib/dates'
import { moveHerd } from './herd'
import {
  beyond,
  booksOf,
  byGroup,
  countsOf,
  goneSince,
  hatchedChicks,
  type HerdCount,
  type HerdCounts,
  type HerdMoves,
  type HerdProject,
  heldRecords,
  missingInGroups,
  mistakenDeaths,
  type Recorded,
  storedHerd,
  strayedFrom,
  sumOfBooks,
  together,
  ungroupedLeft,
  writeHerd,
} from './herd-books'
import { HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'

/** News of before an older count than these come no more. */
const MOST_COUNTS = 20

/** What somebody has counted: some groups, or all animals together. */
export type HerdNumbers = Partial<HerdCounts> & { total?: number }

/**
 * The herd after somebody has counted it. At first that only sorts: more ewes than were known had
 * been in no group, fewer are among the dead. What is left of the difference is the count's surprise,
 * and changes the total.
 */
export function countHerd(
  project: HerdProject,
  { total, ...counted }: HerdNumbers,
  recorded: Recorded = {},
  at = new Date(),
) {
  const before = booksOf(project, recorded)
  const groups = { ...before.groups, ...counted }
  const names = HERD_GROUPS.filter((group) => counted[group] !== undefined)
  let { ungrouped, dead } = before
  let mistaken = 0
  if (names.length === HERD_GROUPS.length) {
    ungrouped = dead = 0
  } else if (total === undefined) {
    const more = together(groups) - together(before.groups)
    const strayed = strayedFrom(before)
    const gone = byGroup((group) => goneSince(project, group, recorded, strayed))
    const found = Math.max(0, ...names.map((name) => gone[name]))
    ungrouped = beyond(ungrouped, beyond(more, 0))
    dead = beyond(dead, Math.min(found, beyond(0, more)))
    // Now nobody is missing from the groups that were counted.
    const left = { ...gone, ...Object.fromEntries(names.map((name) => [name, 0])) }
    const room = ungroupedLeft({ groups, ungrouped, dead }) + missingInGroups(groups, left)
    mistaken = Math.min(dead, Math.max(beyond(dead, room), mistakenDeaths(project, recorded)))
  } else {
    const more = total - sumOfBooks({ groups, ungrouped, dead })
    ungrouped += beyond(more, 0)
    dead += beyond(0, more)
    if (!HERDS[project.project_type]?.sectionLabel) {
      // Nobody counts its groups, so the stored total can be the one that was counted.
      const gone = Math.min(dead, ungroupedLeft({ groups, ungrouped, dead }))
      ungrouped -= gone
      dead -= gone
    }
  }

  const after = { groups, ungrouped, dead }
  const deaths = amountOf(recorded.total_deaths)
  const count: HerdCount = {
    at: at.getTime(),
    day: dayOf(at),
    groups: total === undefined ? names : [...HERD_GROUPS],
    surprise: sumOfBooks(after) - sumOfBooks(before),
    ...(total === undefined && { deaths, strayed: strayedFrom(after) }),
  }
  const { held, sold } = storedHerd(project)
  const stored = byGroup((group) => groups[group] + sold[group])
  const changed = HERD_GROUPS.filter((group) => stored[group] !== held[group])
  const { data, quantity } = writeHerd(project, {
    held: Object.fromEntries(changed.map((group) => [group, stored[group]])),
    quantity: together(stored) + ungrouped,
  })
  return {
    quantity,
    data: {
      ...data,
      herd_counts: [...countsOf(project), count].slice(-MOST_COUNTS),
      recorded_at_count: {
        total_births: amountOf(recorded.total_births),
        total_deaths: deaths - dead,
        hatched: hatchedChicks(project),
        mistaken,
      },
      recorded_births_sold: undefined,
    },
  }
}

/** When something was entered and for which day; without either it is of now. */
export type Told = { at?: number; day?: string | null }

/** What somebody tells of a herd: who came or went, and by how much the recorded totals have grown. */
export type HerdNews = Told & {
  moves?: HerdMoves
  isSale?: boolean
  births?: number
  deaths?: number
}

const isBefore =
  ({ at = Infinity, day }: Told) =>
  (count: HerdCount) =>
    at < count.at || (!!day && day < count.day)

/** How many animals fewer the counts after these news have found without knowing why. */
export const missedSince = (project: HerdProject, told: Told) =>
  sumOf(countsOf(project).filter(isBefore(told)), ({ surprise }) => beyond(0, surprise))

/**
 * The herd after news, which are in `recorded` already. Those of before a count explain its
 * surprise. Only what goes beyond that changes the total: a gain joins the ungrouped, a loss the dead.
 */
export function withNews<Project extends HerdProject>(
  project: Project,
  news: HerdNews,
  recorded: Recorded = {},
): Project {
  const { moves = {}, isSale, births = 0, deaths = 0 } = news
  const moved = news.moves ? { ...project, ...moveHerd(project, moves, { isSale }) } : project
  const counts = countsOf(project).map((count) => ({ ...count }))
  const late = counts.filter(isBefore(news))
  if (late.length === 0) return moved

  const beyondSurprise = (change: number) => {
    for (const count of late) {
      if (count.surprise * change <= 0) continue
      const explained = Math.sign(change) * Math.min(Math.abs(change), Math.abs(count.surprise))
      count.surprise -= explained
      change -= explained
    }
    return change
  }
  // Whoever counted a group saw what had become of it by then.
  const wasSeen = (group: HerdGroup) => late.some(({ groups }) => groups.includes(group))
  const seen = byGroup((group) => (wasSeen(group) ? (moves[group] ?? 0) : 0))
  const seenBirths = wasSeen('young') ? births : 0
  const unseen =
    sumOf(HERD_GROUPS, (group) => beyond((moves[group] ?? 0) - seen[group], 0)) +
    births -
    seenBirths
  const { ungrouped = 0 } = moves
  const changes = [seen.male, seen.female, seen.young + seenBirths, ungrouped].map(beyondSurprise)
  const joined = sumOf(changes, (change) => beyond(change, 0))
  const lost = sumOf(changes, (change) => beyond(0, change))
  const moreDead = -beyondSurprise(-deaths)

  const held = heldRecords(project)
  const total_deaths = held.total_deaths + deaths
  const unplaced = beyond(amountOf(recorded.total_deaths), total_deaths)
  // Whom a count took for dead by mistake are missing all the same, and nobody knows why any more.
  late.at(-1)!.surprise -= beyond(-moreDead, unplaced)
  for (const count of late)
    if (count.deaths !== undefined) count.deaths += deaths - lost - beyond(moreDead, 0)

  const { data, quantity } = moveHerd(moved, {
    ...byGroup((group) => -seen[group]),
    ungrouped: joined - ungrouped,
  })
  const recorded_at_count = {
    ...held,
    total_births: held.total_births + seenBirths,
    total_deaths: total_deaths - lost - Math.max(moreDead, -unplaced),
    mistaken: beyond(held.mistaken, beyond(0, deaths) + joined + unseen),
  }
  return { ...project, quantity, data: { ...data, herd_counts: counts, recorded_at_count } }
}
