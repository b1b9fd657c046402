/*
 * Reads the company's key figures and makes a number of each one. `useSummaryKPIs` keeps them as
 * one record, and `useFarmKPIs` builds on that hook, so the farm figures are a renamed selection
 * from the same record and not a second source.
 */
import { amountOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { type RecordOptions, useRecord } from '@/lib/records'

/**
 * The type and the reader both follow this list; a field of the answer that isn't listed here is
 * dropped.
 */
const FIELDS = [
  'farms_establish_count',
  'farms_manage_count',
  'farms_total_count',
  'projects_establish_count',
  'projects_manage_count',
  'care_completed_count',
  'care_pending_count',
  'care_overdue_count',
  'care_completed_this_month',
  'care_pending_this_month',
  'open_tasks',
  'completed_tasks',
  'overdue_tasks',
  'total_revenue',
  'total_cost',
  'net',
  'customers_count',
  'employees_count',
  'services_count',
  'services_completed_count',
  'services_in_progress_count',
  'investors_count',
  'subscribers_count',
] as const

/** The company's figures as the server computes them; money is in dollars. */
export type SummaryKPIs = Record<(typeof FIELDS)[number], number>

export async function readSummaryKPIs() {
  // Fields may be missing, so the result is built from `FIELDS` and not from the answer: it has
  // every key.
  const answer = await apiGet<Partial<SummaryKPIs>>('/dashboard/kpis')
  return Object.fromEntries(FIELDS.map((field) => [field, amountOf(answer[field])])) as SummaryKPIs
}

/** One answer serves the home screen, the key figures and their detail. */
export const useSummaryKPIs = (options?: Partial<RecordOptions<SummaryKPIs>>) =>
  useRecord({
    key: ['summary-kpis'],
    read: readSummaryKPIs,
    offlineCopy: { key: 'summary_kpis', seconds: 1800 },
    fallback: 'فشل تحميل مؤشرات الأداء',
    ...options,
  })

/**
 * The care figures are the overall counts, not those of `care_completed_this_month` and
 * `care_pending_this_month`.
 */
const farmViewOf = (kpis: SummaryKPIs) => ({
  totalFarms: kpis.farms_total_count,
  establishmentFarms: kpis.farms_establish_count,
  managementFarms: kpis.farms_manage_count,
  openCareTasks: kpis.care_pending_count,
  completedCareTasks: kpis.care_completed_count,
  overdueCareTasks: kpis.care_overdue_count,
  /** Counts investors, not farms. */
  investorFarms: kpis.investors_count,
})

export type FarmKPIs = ReturnType<typeof farmViewOf>

/**
 * These options are spread last in `useSummaryKPIs`, so this error text replaces the general one,
 * while key, reader and offline copy stay shared. Until there is data, `&&` passes the empty value
 * on, and `farmViewOf` isn't called.
 */
export function useFarmKPIs() {
  const summary = useSummaryKPIs({ everyMinute: true, fallback: 'خطأ في تحميل مؤشرات المزارع' })
  return { ...summary, data: summary.data && farmViewOf(summary.data) }
}
