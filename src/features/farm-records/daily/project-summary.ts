import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord, type UnseenWrite, WEEK } from '@/lib/records'
import { bornBy } from '../herd/births-register'
import { recordedTotalsOf } from '../herd/recorded-totals'
import { type EnteredRecord, recordBeforeAndAfter } from './entered-records'
import { isQuantityUpdate, toDailyRecord, unitOf } from './daily-record'
import type { FarmProject } from '../project/project'
import { productionEntries, type ProjectTotals } from '../project/project-sums'
import { plainUnit, sumsByUnit } from '../project/units'
import { useFarmRights } from '../farm/use-farm-rights'

type Project = { id: string; farm_id: string }

/** The server's totals over all of a project's records. Money hidden from an investor is missing. */
export type ProjectSummary = ProjectTotals & {
  project_id: string
  records_count?: number
  /** In `unit`, which most of its records have. */
  total_production?: number
  unit?: string | null
  /** Set if a project was harvested in several units. */
  by_unit?: { unit: string | null; total_production: number }[]
  total_milk_liters?: number
  total_eggs?: number
  total_honey_kg?: number
  total_births?: number
  total_deaths?: number
  /** Registered animals that were sold. Missing if the server lowers the herd's stored number instead. */
  total_sold?: number
  last_record_date?: string | null
}

type ProducingProject = Pick<FarmProject, 'project_type' | 'data'>
type Produced = Pick<ProjectSummary, 'unit' | 'by_unit'> & { total_production?: Amount }

/** What was produced by a project's daily records, unit by unit. */
export const producedBy = ({ total_production, unit, by_unit }: Produced) =>
  (by_unit ?? [{ unit, total_production }])
    .map((one) => ({ unit: one.unit ?? '', sum: amountOf(one.total_production) }))
    .filter(({ sum }) => sum > 0)

/** All that a project has produced, for every screen: by its records and the project's entries. */
export const allProduced = (
  { project_type: type, data }: ProducingProject,
  totals?: Produced | null,
) =>
  sumsByUnit(
    [
      ...producedBy(totals ?? {}).map(({ unit, sum }) => ({ unit, quantity: sum })),
      ...productionEntries(data),
    ],
    ({ quantity, unit }) => ({ quantity, unit, type }),
  ).filter(({ sum }) => sum > 0)

/**
 * The eggs, honey or milk of a project. People enter them in a field of their own, as a harvest in this
 * unit, or in both, so the larger number counts.
 */
export function yieldOf(
  project: ProducingProject,
  counted: unknown,
  unit: string,
  totals?: Produced | null,
) {
  const harvested = allProduced(project, totals).find((sum) => plainUnit(sum.unit) === unit)
  return Math.max(amountOf(counted), harvested?.sum ?? 0)
}

/** What a record adds to the totals of its project, except its harvest. */
function totalsOf(entered: EnteredRecord) {
  const record = toDailyRecord(entered)
  const extra = record.extra_data
  return {
    records_count: 1,
    total_revenue: record.total_revenue,
    total_costs: record.costs_amount,
    total_milk_liters: extra.milk_quantity,
    total_honey_kg: extra.honey_quantity,
    total_eggs: extra.egg_count,
    ...recordedTotalsOf(record),
  }
}

/** A project's harvest by unit, after a write has changed a record from `was` to `is`. */
function harvestAfter(summary: ProjectSummary, was?: EnteredRecord, is?: EnteredRecord) {
  const type = (is ?? was)?.project?.project_type
  const harvest = (record: EnteredRecord | undefined, sign: 1 | -1) =>
    record?.production_quantity && !isQuantityUpdate(record)
      ? [{ unit: unitOf(record), quantity: sign * amountOf(record.production_quantity) }]
      : []
  const changes = [...harvest(is, 1), ...harvest(was, -1)]
  if (changes.length === 0) return summary.by_unit
  const known = producedBy(summary).map(({ unit, sum }) => ({ unit, quantity: sum }))
  return sumsByUnit([...known, ...changes], (one) => ({ ...one, type })).map(({ unit, sum }) => ({
    unit: plainUnit(unit),
    total_production: sum,
  }))
}

/** The totals after a write of this phone that the answer lacks, such as a harvest or a death. */
export const withWaitingTotals = (summaries: ProjectSummary[], write: UnseenWrite) => {
  const born = bornBy(write)
  if (born)
    return summaries.map((summary) =>
      summary.project_id === born.project_id
        ? { ...summary, total_births: amountOf(summary.total_births) + born.count }
        : summary,
    )
  const { before, after } = recordBeforeAndAfter(write)
  const id = (after ?? before)?.project_id
  if (!id) return summaries
  const [was, is] = [before, after].map((record) => record && totalsOf(record))
  return summaries.map((summary) => {
    if (summary.project_id !== id) return summary
    const total = (name: keyof ReturnType<typeof totalsOf>) =>
      sumOf([summary[name], is?.[name], -amountOf(was?.[name])], (part) => part)
    return {
      ...summary,
      records_count: total('records_count'),
      total_revenue: total('total_revenue'),
      total_costs: total('total_costs'),
      total_births: total('total_births'),
      total_deaths: total('total_deaths'),
      total_sold: total('total_sold'),
      total_milk_liters: total('total_milk_liters'),
      total_honey_kg: total('total_honey_kg'),
      total_eggs: total('total_eggs'),
      by_unit: harvestAfter(summary, before, after),
    }
  })
}

export const readProjectSummaries = async (farmId: string) =>
  (await apiGet<ProjectSummary[] | null>(`/farm-history/${farmId}/project-summaries`)) ?? []

/** A missing total is hidden if the reader is an investor, and 0 for everybody else. */
const NOTHING_HIDDEN = { total_revenue: 0, total_costs: 0 }

export function useProjectSummaries(farmId: string) {
  const { isReadOnly } = useFarmRights()
  return useRecord({
    key: ['project-summaries', farmId],
    read: async () =>
      (await readProjectSummaries(farmId)).map((summary): ProjectSummary => ({
        ...(!isReadOnly && NOTHING_HIDDEN),
        ...summary,
      })),
    offlineCopy: { key: `project_summaries:${farmId}`, seconds: WEEK },
    applyWrite: withWaitingTotals,
  })
}

export const summaryOf = ({ id }: { id: string }, summaries: ProjectSummary[] | undefined) =>
  summaries?.find(({ project_id }) => project_id === id)

export const useProjectSummary = (project: Project) =>
  summaryOf(project, useProjectSummaries(project.farm_id).data)
