import { useRouter, useSegments } from 'expo-router'
import { useEffect } from 'react'
import { hasModuleAccess, type ModuleId, type StoredRole } from '@/lib/roles'
import { COMMON_ROUTE, getRoleDefaultRoute, SEGMENT_MODULES } from './landing-routes'

type Modules = readonly string[] | null | undefined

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

/** The name of the screen shown inside the signed-in area, empty when there is none. */
export function useScreenName(): string {
  const segments: string[] = useSegments()
  return segments[1] ?? ''
}

/** Sends a person on from a screen of another role, once it is known what they may open. */
export function useRouteGuard(role: StoredRole, modules: Modules, known = true) {
  const router = useRouter()
  const screen = useScreenName()
  const target = known ? turnedAwayTo(screen, role, modules) : null

  useEffect(() => {
    if (target) router.replace(target)
  }, [router, screen, target])
}
