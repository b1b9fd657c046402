/*
 * Turns a project and its optional summary into the figures of a herd's overview and the rows of
 * animals it can sell. Both start from `shownHerd`, so they agree on the counts, and both let the
 * overview kind of the project type decide on special cases. Nothing is stored or fetched here.
 */
import {
  type FarmProject,
  HERD_GROUPS,
  HERDS,
  type ProjectSummary,
  readHerd,
  saleCategoryOf,
  saleKindsOf,
  yieldOf,
} from '@/features/farm-records'
import { HUES } from '@/ui/colors'
import { formatFigure } from '@/ui/format'
import { LIVESTOCK_TYPE_META } from './herd-types'
import { SALE_CATEGORY_COLORS } from './sales'

type Project = Pick<FarmProject, 'project_type' | 'quantity' | 'data'>

const GROUP_COLORS = {
  male: HUES.blue,
  female: HUES.darkPink,
  young: HUES.darkEmerald,
  ungrouped: HUES.darkAmber,
}

/** A herd's yield comes from its daily records; if it has none, from the project's `data`. */
const PRODUCE: Record<
  string,
  [label: string, unit: string, recorded: keyof ProjectSummary, stored: string]
> = {
  poultry: ['بيض', 'بيضة', 'total_eggs', 'egg_count'],
  cattle: ['حليب (لتر)', 'لتر', 'total_milk_liters', 'milk_liters'],
  apiary: ['عسل (كجم)', 'كغ', 'total_honey_kg', 'honey_kg'],
}

/**
 * The type must be listed in `LIVESTOCK_TYPE_META`; for any other, reading `overview` throws.
 */
export const overviewOf = ({ project_type }: Project) => LIVESTOCK_TYPE_META[project_type]!.overview

/** Sheep without a group count as lambs here. */
function shownHerd(project: Project, summary?: ProjectSummary) {
  const { counts, ...herd } = readHerd(project, summary)
  // Sheep with 5 young and 3 ungrouped show 8 young. The total and the sale limits stay as
  // `readHerd` gave them.
  const young = counts.young + (project.project_type === 'sheep' ? herd.ungrouped : 0)
  return { ...herd, counts: { ...counts, young } }
}

/** The figures of a herd's overview. Without a summary, its yield is not known. */
export function herdFigures(project: Project, summary?: ProjectSummary) {
  const overview = overviewOf(project)
  // A type without an entry here gets no figures by group, only the total and perhaps a yield.
  const herd = HERDS[project.project_type]
  const { counts, total } = shownHerd(project, summary)

  const figures = [
    {
      label: overview === 'apiary' ? 'خلايا' : 'الإجمالي',
      value: formatFigure(total),
      color: 'primary',
    },
    ...(herd ? HERD_GROUPS : []).map((group) => ({
      label: overview === 'goat' && group === 'young' ? 'مواليد' : herd![group].saleLabel,
      value: formatFigure(counts[group]),
      color: GROUP_COLORS[group],
    })),
  ]
  if (!PRODUCE[overview]) return figures
  const [label, unit, recorded, stored] = PRODUCE[overview]
  // The number of records decides, not the sum: with records whose sum is 0, the 0 counts and
  // `data` is not consulted.
  const counted = summary?.records_count ? summary[recorded] : project.data?.[stored]
  // Without a summary a dash is shown, even if `data` holds a value.
  const value = summary ? formatFigure(yieldOf(project, counted, unit, summary)) : '—'
  return [...figures, { label, value, color: 'accent' }]
}

/** The kinds of animal that a herd can sell, in most herds the females first. */
export function saleRows(project: Project, summary?: ProjectSummary) {
  const { counts, limits, total } = shownHerd(project, summary)
  // The ungrouped kind stands for the whole herd, so its count is the total. A colour for the sale
  // category goes before that of the group.
  const rows = saleKindsOf(project.project_type).map((kind) => ({
    ...kind,
    count: kind.group === 'ungrouped' ? total : counts[kind.group],
    available: limits[kind.group],
    color: SALE_CATEGORY_COLORS[saleCategoryOf(kind.label)] ?? GROUP_COLORS[kind.group],
  }))
  // These two keep the order of `saleKindsOf`.
  if (['camel', 'species'].includes(overviewOf(project))) return rows
  // Females compare as 1 and others as 0, which moves them to the front; the sort is stable, so
  // the rest keep their order.
  return rows.sort(
    (one, other) => Number(other.group === 'female') - Number(one.group === 'female'),
  )
}

export type SaleRow = ReturnType<typeof saleRows>[number]
