import { useRouter, useSegments } from 'expo-router'
import { useEffect } from 'react'
import type { StoredRole } from '@/lib/roles'
import { type Modules, redirectFrom } from './route-access'

/** The name of the screen shown inside the signed-in area, empty when there is none. */
export function useScreenName(): string {
  const segments: string[] = useSegments()
  return segments[1] ?? ''
}

/** Sends a person on from a screen of another role, once it is known what they may open. */
export function useRouteGuard(role: StoredRole, modules: Modules, known = true) {
  const router = useRouter()
  const screen = useScreenName()
  const target = known ? redirectFrom(screen, role, modules) : null

  useEffect(() => {
    if (target) router.replace(target)
  }, [router, screen, target])
}
