import { type Href, router } from 'expo-router'
import { useAuth } from '@/lib/session'
import { mayOpenScreen } from './route-access'
import { useUserModules } from './user-modules'

/** Returns the `onPress` that opens a route, or undefined where this person may not see it. */
export function useRouteOpener() {
  const { role } = useAuth()
  const { modules } = useUserModules()
  return (route: string | undefined) =>
    route && mayOpenScreen(route.split('?')[0]!, role, modules)
      ? () => router.push(route as Href)
      : undefined
}
