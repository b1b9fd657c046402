import { defaultModules, MODULE_LABELS, type ModuleId, type StoredRole } from '@/lib/roles'
import type { IconName } from '@/ui/icon'

export const MODULE_ICONS: Record<ModuleId, IconName> = {
  users: 'shield',
  dashboard: 'home',
  employee_dashboard: 'clipboard',
  farms: 'map',
  services: 'tool',
  tasks: 'list',
  branches: 'git-branch',
  employees: 'users',
  customers: 'user-check',
  contracts: 'file-text',
  sales: 'trending-up',
  assets: 'package',
  offers: 'tag',
  reports: 'bar-chart-2',
  notifications: 'bell',
  ai_assistant: 'cpu',
  my_tasks: 'check-circle',
  employee_calendar: 'calendar',
  investor_farms: 'map-pin',
  investor_requests: 'inbox',
  investor_assets: 'package',
  my_farms: 'map',
  admin_kpi: 'trending-up',
  my_requests: 'message-square',
  employee_requests: 'message-square',
  subscriptions: 'credit-card',
  send_notification: 'send',
}

export const MODULE_ROUTES = {
  users: '(app)/users',
  dashboard: '(app)/dashboard',
  employee_dashboard: '(app)/employee-dashboard',
  farms: '(app)/farms',
  services: '(app)/services',
  tasks: '(app)/tasks',
  branches: '(app)/branches',
  employees: '(app)/employees',
  customers: '(app)/customers',
  contracts: '(app)/contracts',
  sales: '(app)/sales',
  assets: '(app)/assets',
  offers: '(app)/offers',
  reports: '(app)/reports',
  notifications: '(app)/notifications',
  ai_assistant: '(app)/ai-assistant',
  my_tasks: '(app)/my-tasks',
  employee_calendar: '(app)/employee-calendar',
  investor_farms: '(app)/investor-farms',
  investor_requests: '(app)/investor-requests',
  investor_assets: '(app)/investor-assets',
  my_farms: '(app)/my-farms',
  admin_kpi: '(app)/admin-kpi',
  my_requests: '(app)/my-requests',
  employee_requests: '(app)/employee-requests',
  subscriptions: '(app)/subscriptions',
  send_notification: '(app)/send-notification',
} as const satisfies Record<ModuleId, `(app)/${string}`>

/** How many bottom tabs a role has, where that is not the usual number. */
const ROLE_TAB_COUNTS: Record<string, number> = { contracts_officer: 4, investor: 4, client: 3 }
const USUAL_TAB_COUNT = 5

export type NavTab = {
  moduleId: ModuleId
  label: string
  icon: IconName
  route: (typeof MODULE_ROUTES)[ModuleId]
}

const isModule = (id: string): id is ModuleId => Object.hasOwn(MODULE_ROUTES, id)

const navTab = (moduleId: ModuleId): NavTab => ({
  moduleId,
  label: MODULE_LABELS[moduleId],
  icon: MODULE_ICONS[moduleId],
  route: MODULE_ROUTES[moduleId],
})

/** The full path under which the router opens a tab's screen. */
export const tabPath = (tab: NavTab) => `/${tab.route}` as const

/** The name of a tab's route file. */
export const screenOf = ({ route }: NavTab) => route.replace('(app)/', '')

/**
 * Splits a person's modules into the bottom tabs and the More list. The given modules replace the
 * role's defaults when there is at least one; the assistant always ends the More list.
 */
export function roleNavigation(role: StoredRole, modules?: readonly string[] | null) {
  if (!role) return { bottomTabs: [], moreModules: [], allTabs: [] }

  const source: readonly string[] = modules?.length ? modules : defaultModules(role)
  const tabs = [...new Set(source)]
    .filter(isModule)
    .filter((id) => id !== 'ai_assistant')
    .map(navTab)
  const count = ROLE_TAB_COUNTS[role] ?? USUAL_TAB_COUNT
  const bottomTabs = tabs.slice(0, count)
  const moreModules = [...tabs.slice(count), navTab('ai_assistant')]
  return { bottomTabs, moreModules, allTabs: [...bottomTabs, ...moreModules] }
}

/** The same lists as long as role and modules stay the same, so that the tab bar is not redrawn. */
export function useRoleNavigation(role: StoredRole, modules?: readonly string[] | null) {
  'use memo'
  return roleNavigation(role, modules)
}
