import { defaultModules, type ModuleId, type StoredRole } from '@/lib/roles'
import { MODULE_ROUTES } from './role-navigation'

type ModulePath = `/${(typeof MODULE_ROUTES)[ModuleId]}`

const modulePath = (id: ModuleId): ModulePath => `/${MODULE_ROUTES[id]}`
const moduleIds = Object.keys(MODULE_ROUTES) as ModuleId[]

/** Notifications are open to everybody, so nobody is ever sent on from there. */
export const COMMON_ROUTE = modulePath('notifications')

const pathsOf = (ids: readonly ModuleId[]): Partial<Record<ModuleId, ModulePath>> =>
  Object.fromEntries(ids.map((id) => [id, modulePath(id)]))

/** Where people start after signing in; at the notifications if their first module isn't here. */
const ENTRY_LANDING_ROUTES = pathsOf([
  'dashboard',
  'farms',
  'services',
  'tasks',
  'branches',
  'employees',
  'customers',
  'contracts',
  'sales',
  'assets',
  'offers',
  'reports',
  'notifications',
  'ai_assistant',
  'my_tasks',
  'investor_farms',
  'investor_requests',
])

// No role's modules begin with the two that are left out.
const MODULE_LANDING_ROUTES = pathsOf(
  moduleIds.filter((id) => id !== 'subscriptions' && id !== 'employee_requests'),
)

const firstModuleIn = (routes: Partial<Record<ModuleId, ModulePath>>, role: StoredRole) => {
  const first = defaultModules(role)[0]
  return (first && routes[first]) ?? COMMON_ROUTE
}

export const entryRoute = (role: StoredRole) => firstModuleIn(ENTRY_LANDING_ROUTES, role)

/** The screen with which support mode begins, and which replaces a refused one. */
export const getRoleDefaultRoute = (role: StoredRole) => firstModuleIn(MODULE_LANDING_ROUTES, role)

/** The screens that belong to a module, by the name of their route file; all others are open. */
export const SEGMENT_MODULES: Record<string, ModuleId> = Object.fromEntries(
  moduleIds.map((id) => [MODULE_ROUTES[id].slice('(app)/'.length), id]),
)
