/*
 * Lists the reports with their builders, picks those that a role gets and runs one under a time
 * limit. The screen takes a definition from `reportsFor` and hands it to `loadReport`. That
 * function gives the builder a signal of its own in place of the caller's, so that leaving, a
 * timeout and a failure all end the reads in the same way.
 */
import { within } from '@/lib/api/time-limits'
import type { StoredRole } from '@/lib/roles'
import type { IconName } from '@/ui/icon'
import {
  buildContractsReport,
  buildOffersReport,
  buildSalesOpportunitiesReport,
} from './builders/business'
import { buildDailyReport } from './builders/daily'
import { buildFarmsReport, buildProjectsReport } from './builders/farms'
import { buildAssetsReport, buildEquipmentReport, buildInventoryReport } from './builders/holdings'
import { buildBranchesReport, buildCustomersReport, buildEmployeesReport } from './builders/people'
import { buildCareReport, buildGeneralTasksReport } from './builders/work'
import type { ReportRequest, ReportResult } from './report'

type ReportDefinition = {
  id: string
  label: string
  icon: IconName
  build: (request: ReportRequest) => Promise<ReportResult>
  /**
   * If missing, the screen shows no date fields and passes `NO_RANGE`.
   */
  hasDateFilter?: boolean
}

const report = (
  id: string,
  label: string,
  icon: IconName,
  build: ReportDefinition['build'],
): ReportDefinition => ({ id, label, icon, build })

const dated = (...given: Parameters<typeof report>) => ({
  ...report(...given),
  hasDateFilter: true,
})

/**
 * The order here is the order of the tabs, and the first report stands in when the selected one
 * isn't found.
 */
const REPORT_DEFINITIONS = [
  report('farms', 'المزارع', 'map', buildFarmsReport),
  report('projects', 'المشاريع', 'layers', buildProjectsReport),
  report('employees', 'الموظفون', 'users', buildEmployeesReport),
  dated('contracts', 'العقود', 'file-text', buildContractsReport),
  dated('offers', 'العروض', 'tag', buildOffersReport),
  report('assets', 'الأصول', 'tool', buildAssetsReport),
  dated('care', 'الرعاية', 'calendar', buildCareReport),
  dated('daily', 'السجل اليومي', 'clipboard', buildDailyReport),
  report('inventory', 'المخزون', 'archive', buildInventoryReport),
  report('equipment', 'المعدات', 'cpu', buildEquipmentReport),
  report('customers', 'العملاء', 'user-check', buildCustomersReport),
  report('branches', 'الفروع', 'git-branch', buildBranchesReport),
  dated('sales_opportunities', 'فرص المبيعات', 'trending-up', buildSalesOpportunitiesReport),
  dated('general_tasks', 'المهام العامة', 'check-square', buildGeneralTasksReport),
]

/**
 * These must equal the ids above. They are plain strings, so the compiler doesn't notice a
 * misspelt one, and that report would stay in the list.
 */
const NOT_FOR_FARM_MANAGERS = ['customers', 'branches', 'sales_opportunities']

export const reportsFor = (role: StoredRole) =>
  REPORT_DEFINITIONS.filter(
    ({ id }) => role !== 'farm_manager' || !NOT_FOR_FARM_MANAGERS.includes(id),
  )

const TIMEOUT_MS = 35_000

/** Builds a report. If the person leaves it, or it fails or times out, its reads are cancelled. */
export function loadReport({ build }: ReportDefinition, { signal, ...range }: ReportRequest) {
  const reads = new AbortController()
  const stop = () => reads.abort()
  signal.addEventListener('abort', stop)
  // `stop` also runs after a success, when the builder has finished and there is nothing left to
  // cancel.
  return within(TIMEOUT_MS, build({ ...range, signal: reads.signal }), () => {
    throw new Error('انتهت مهلة تحميل التقرير — يرجى المحاولة مرة أخرى')
  }).finally(stop)
}
