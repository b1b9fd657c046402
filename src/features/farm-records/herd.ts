import { type Amount, amountOf } from '@/lib/amount'
import { type Animals, HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'

type Data = Record<string, unknown>
type HerdProject = { project_type: string; quantity?: Amount; data?: Data | null }

export type HerdCounts = Record<HerdGroup, number>

function valueAt(data: Data | null | undefined, place: string) {
  const [outer = '', inner] = place.split('.')
  return inner ? (data?.[outer] as Data | undefined)?.[inner] : data?.[outer]
}

function withValue(data: Data, place: string, value: number): Data {
  const [outer = '', inner] = place.split('.')
  return { ...data, [outer]: inner ? { ...(data[outer] as Data), [inner]: value } : value }
}

const soldOf = (data: HerdProject['data'], { soldPlace }: Animals) =>
  soldPlace ? amountOf(valueAt(data, soldPlace)) : 0

const byGroup = (count: (group: HerdGroup) => number) =>
  Object.fromEntries(HERD_GROUPS.map((group) => [group, count(group)])) as HerdCounts

const sumOf = ({ male = 0, female = 0, young = 0 }: Partial<HerdCounts>) => male + female + young

/**
 * The animals that a project has now, without those that were sold. `ungrouped` are those of its
 * quantity that no group counts.
 */
export function readHerd({ project_type, quantity, data }: HerdProject) {
  const herd = HERDS[project_type]
  const sold = byGroup((group) => (herd ? soldOf(data, herd[group]) : 0))
  const counts = byGroup((group) => {
    const stored = herd?.[group].places.map((place) => valueAt(data, place))
    return Math.max(0, amountOf(stored?.find((value) => value != null)) - sold[group])
  })
  const hives = project_type === 'apiary' ? data?.hive_count : null
  const total = Math.max(amountOf(quantity ?? hives), sumOf(counts))
  return { counts, sold, total, ungrouped: total - sumOf(counts) }
}

type Standing = Pick<ReturnType<typeof readHerd>, 'counts' | 'sold' | 'total'>

/** The two fields of a project that hold a herd. */
function writeHerd({ project_type, data: stored }: HerdProject, { counts, sold, total }: Standing) {
  const herd = HERDS[project_type]
  let data = stored ?? {}
  if (project_type === 'apiary') data = { ...data, hive_count: total }
  if (!herd) return { data, quantity: total }
  for (const group of HERD_GROUPS) {
    const { places, soldPlace } = herd[group]
    const kept = soldPlace ? sold[group] : 0
    for (const place of places) data = withValue(data, place, counts[group] + kept)
    if (soldPlace && kept !== soldOf(data, herd[group])) data = withValue(data, soldPlace, kept)
  }
  if (herd.record) data = withValue(data, `${herd.record}.total_count`, total)
  return { data, quantity: total }
}

/**
 * The herd after somebody has counted it. Where the groups made up the whole herd the total follows
 * them; elsewhere they only sort animals that were there already.
 */
export function recountHerd(project: HerdProject, counted: Partial<HerdCounts>) {
  const before = readHerd(project)
  const counts = { ...before.counts, ...counted }
  const total = Math.max(sumOf(counts), before.ungrouped > 0 ? before.total : 0)
  return writeHerd(project, { ...before, counts, total })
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
  const before = readHerd(project)
  const counts = byGroup((group) => Math.max(0, before.counts[group] + (moves[group] ?? 0)))
  const sold = byGroup((group) =>
    Math.max(0, before.sold[group] - (isSale ? (moves[group] ?? 0) : 0)),
  )
  const total = Math.max(sumOf(counts), before.total + sumOf(moves) + (moves.ungrouped ?? 0))
  return writeHerd(project, { counts, sold, total })
}
