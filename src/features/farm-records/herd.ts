import {
  beyond,
  booksOf,
  byGroup,
  goneSince,
  type HerdCounts,
  type HerdMoves,
  type HerdProject,
  missingInGroups,
  mistakenDeaths,
  type Recorded,
  storedHerd,
  strayedFrom,
  together,
  ungroupedLeft,
  writeHerd,
} from './herd-books'
import { HERD_GROUPS, HERDS } from './herd-table'
import { LIVESTOCK_TYPE_SET } from './project-types'

/**
 * The animals that a project has now: the `counts` of its groups, and the `limits` of a sale. The
 * `ungrouped` can be sold as any, and the `born` are the young that only the daily records know.
 */
export function readHerd(project: HerdProject, recorded: Recorded = {}) {
  const books = booksOf(project, recorded)
  const ungrouped = ungroupedLeft(books)
  const strayed = strayedFrom(books)
  const groups = byGroup((group) => beyond(books.groups[group], 0))

  // Where every group was counted since, a death that was typed too often is missing from nobody.
  const since = byGroup((group) => goneSince(project, group, recorded, strayed))
  const gone = beyond(books.dead, mistakenDeaths(project, recorded)) + strayed
  const missing = Math.min(gone, ungrouped + missingInGroups(groups, since))
  const total = together(groups) + ungrouped - missing

  // They lack in a group as far as the others can't lack them, and among the newborn last of all.
  const lacking = byGroup((group) =>
    Math.min(beyond(groups[group], group === 'young' ? books.born : 0), since[group]),
  )
  const counts = byGroup((group) => {
    const inOthers = ungrouped + together(lacking) - lacking[group]
    return Math.min(beyond(groups[group], beyond(missing, inOthers)), total)
  })
  const left = beyond(ungrouped, missing)
  return {
    counts,
    limits: { ...byGroup((group) => Math.min(counts[group] + left, total)), ungrouped: total },
    sold: storedHerd(project).sold,
    born: Math.min(books.born, counts.young),
    ungrouped: left,
    /** So many of the `counts` have gone, and nobody knows of which group. */
    missing: together(counts) + left - total,
    total,
  }
}

/** Whose quantity counts animals, so that births and deaths change it. */
export const isHerd = ({ project_type }: Pick<HerdProject, 'project_type'>) =>
  !!HERDS[project_type] || LIVESTOCK_TYPE_SET.has(project_type)

/** What a project's quantity says; of a herd, the animals that it has now. */
export function presentQuantity(project: HerdProject, recorded?: Recorded) {
  if (!isHerd(project)) return project.quantity
  const { total } = readHerd(project, recorded)
  return total === 0 && project.quantity == null ? null : total
}

/** A herd with its first numbers, which are no count: there was nothing before them. */
export const enterHerd = (project: HerdProject, counts: HerdCounts) =>
  writeHerd(project, { held: counts, quantity: together(counts) })

/**
 * The herd after animals came or went by a register, a transfer or a sale. A number may fall below
 * zero: of three kids that only the daily records know, two were sold.
 */
export function moveHerd(project: HerdProject, moves: HerdMoves, { isSale = false } = {}) {
  const herd = HERDS[project.project_type]
  const before = storedHerd(project)
  const held: Partial<HerdCounts> = {}
  const sold: Partial<HerdCounts> = {}
  let quantity = before.quantity + (moves.ungrouped ?? 0)
  for (const group of HERD_GROUPS) {
    const move = moves[group]
    if (!move) continue
    if (isSale && herd?.[group].soldPlace) {
      sold[group] = before.sold[group] - move
    } else {
      held[group] = before.held[group] + move
      quantity += move
    }
  }
  return writeHerd(project, { held, sold, quantity })
}
