/*
 * Gives the home screen the figures of the current role, with one loading, error and refresh state
 * whichever way they are obtained. Some roles get a summary computed by the server, which
 * adminFigures turns into slots; others have a builder that counts in the tables. Both readers are
 * set up on each render, and the role decides which one is enabled and whose result is returned.
 */
import { extractError } from '@/lib/errors'
import { dlog } from '@/lib/log'
import { useRecord } from '@/lib/records'
import type { Role } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { readSummaryKPIs, useSummaryKPIs } from '../summary-kpis'
import type { RoleDashboardKPIs } from './figures'
import { fetchInvestorKPIs } from './investor-figures'
import { fetchContractsOfficerKPIs, fetchSalesAgentKPIs } from './office-figures'
import { adminFigures, fetchBranchManagerKPIs, fetchFieldSupervisorKPIs } from './work-figures'

const FAILED = 'خطأ في تحميل بيانات لوحة التحكم'

/** The server computes the figures of these roles. */
const SERVED_ROLES = ['admin', 'super_admin', 'farm_manager']

type Person = { id: string; email?: string; branchId?: string | null }

/** The figures of the other roles are counted in the tables. */
const BUILDERS: { [Of in Role]?: (person: Person) => Promise<RoleDashboardKPIs> } = {
  branch_manager: ({ branchId }) => fetchBranchManagerKPIs(branchId),
  sales_agent: fetchSalesAgentKPIs,
  contracts_officer: fetchContractsOfficerKPIs,
  field_supervisor: ({ id }) => fetchFieldSupervisorKPIs(id),
  engineer: ({ id }) => fetchFieldSupervisorKPIs(id),
  investor: fetchInvestorKPIs,
  client: fetchInvestorKPIs,
}

/**
 * Rethrows after logging, so the reader that called it still sees the failure and can report it to
 * the screen.
 */
async function logged<T>(role: unknown, read: () => Promise<T>) {
  dlog('DASHBOARD_FETCH_START', { role })
  try {
    const figures = await read()
    dlog('DASHBOARD_FETCH_DONE', { role })
    return figures
  } catch (failure) {
    dlog('DASHBOARD_FETCH_ERROR_NON_FATAL', { role, msg: extractError(failure, FAILED) })
    throw failure
  }
}

/**
 * Hooks can't be called conditionally, so both readers are called and `enabled` holds back the one
 * not wanted.
 */
export function useRoleDashboardKPIs() {
  const { user, role, profile } = useAuth()
  const { isSupportMode } = useSupportMode()
  const isServed = SERVED_ROLES.includes(role ?? '')
  const build = BUILDERS[role as Role]
  const branchId = profile?.branch_id

  const shared = { everyVisit: true, fallback: FAILED }
  const served = useSummaryKPIs({
    ...shared,
    read: () => logged(role, readSummaryKPIs),
    enabled: isServed,
  })
  const counted = useRecord({
    ...shared,
    key: ['role-figures', role, branchId],
    // The two assertions hold because `enabled` requires a user and a builder.
    read: () => logged(role, () => build!({ id: user!.id, email: user!.email, branchId })),
    enabled: !!user && !!build && !isSupportMode,
    offlineCopy: { key: `role_dashboard_kpis_${role}_${user?.id}`, seconds: 1800 },
  })

  // An `expired` message is shown in the error's place when there is no error. Missing data
  // becomes an empty object, so the screen can take slots from it at once. Support mode stops the
  // counted roles but not the served ones, hence the separate flag.
  const { loading, error, expired, refresh } = isServed ? served : counted
  return {
    kpis: (isServed ? served.data && adminFigures(served.data) : counted.data) ?? {},
    isLoading: loading,
    error: error ?? expired,
    refresh,
    hasFigures: isServed || !!build,
    notInSupportMode: isSupportMode && !!build,
  }
}
