import { hasModuleAccess, type ModuleId, type StoredRole } from '@/lib/roles'
import { COMMON_ROUTE, getRoleDefaultRoute, SEGMENT_MODULES } from './landing-routes'

/** What a person may open; without any, the role's defaults count. */
export type Modules = readonly string[] | null | undefined

function mayOpen(moduleId: ModuleId, role: StoredRole, modules: Modules) {
  if (moduleId === 'notifications') return true
  return modules?.length ? modules.includes(moduleId) : hasModuleAccess(role, moduleId)
}

/** Where a person belongs who opened this screen without being allowed to; null when they may stay. */
export function turnedAwayTo(screen: string, role: StoredRole, modules: Modules) {
  const moduleOf = (name: string) =>
    Object.hasOwn(SEGMENT_MODULES, name) ? SEGMENT_MODULES[name] : undefined
  const moduleId = moduleOf(screen)
  if (!role || !moduleId || mayOpen(moduleId, role, modules)) return null

  const landing = getRoleDefaultRoute(role)
  const landingModule = moduleOf(landing.slice('/(app)/'.length))
  return landingModule && mayOpen(landingModule, role, modules) ? landing : COMMON_ROUTE
}
