import { hasModuleAccess, type ModuleId, type StoredRole } from '@/lib/roles'
import { COMMON_ROUTE, getRoleDefaultRoute, SEGMENT_MODULES } from './landing-routes'

/** What a person may open; without any, the role's defaults count. */
export type Modules = readonly string[] | null | undefined

function mayOpen(moduleId: ModuleId, role: StoredRole, modules: Modules) {
  if (moduleId === 'notifications') return true
  return modules?.length ? modules.includes(moduleId) : hasModuleAccess(role, moduleId)
}

/** Whether a person may be on this screen, named as its route file or by its whole path. */
export function mayOpenScreen(screen: string, role: StoredRole, modules: Modules) {
  const name = screen.replace('/(app)/', '')
  const moduleId = Object.hasOwn(SEGMENT_MODULES, name) ? SEGMENT_MODULES[name] : undefined
  return !role || !moduleId || mayOpen(moduleId, role, modules)
}

/** Where a person is sent from a screen that they may not see; null when they may. */
export function redirectFrom(screen: string, role: StoredRole, modules: Modules) {
  if (mayOpenScreen(screen, role, modules)) return null
  const landing = getRoleDefaultRoute(role)
  return mayOpenScreen(landing, role, modules) ? landing : COMMON_ROUTE
}
