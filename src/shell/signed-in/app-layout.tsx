import { Redirect } from 'expo-router'
import { lazy, type ReactNode, Suspense, useEffect, useState } from 'react'
import { View } from 'react-native'
import { dlog } from '@/lib/log'
import { useAuth } from '@/lib/session'
import { useColors } from '@/ui/colors'
import { ProfileGuard } from '../start-up/profile-guard'

let loadedArea: typeof import('./signed-in-area').SignedInArea | undefined

/** The signed-in area's code is loaded apart, so that the login form does not wait for it. */
export async function loadSignedInArea() {
  loadedArea = (await import('./signed-in-area')).SignedInArea
  return loadedArea
}

const LazyArea = lazy(async () => ({ default: await loadSignedInArea() }))

function SignedInArea({ children }: { children: ReactNode }) {
  // `lazy` shows its fallback for a moment even when the code is already loaded.
  const [Area] = useState(() => loadedArea ?? LazyArea)
  return (
    <Suspense fallback={<Blank />}>
      <Area>{children}</Area>
    </Suspense>
  )
}

/**
 * Shows the signed-in area, and only to signed-in people. The children serve every screen, and are
 * mounted once, beside the tabs.
 */
export function AppLayout({ children }: { children?: ReactNode }) {
  const { isAuthenticated, isLoading, role } = useAuth()
  const seenRole = useLastRole(role)

  if (isLoading && !seenRole) return <Blank reason="initial_boot" />
  if (!isAuthenticated) return <ToLogin />
  return (
    <ProfileGuard>
      {/* The signed-in area stays when the role is missing for a moment. */}
      {seenRole ? <SignedInArea>{children}</SignedInArea> : <Blank reason="profile_pending" />}
    </ProfileGuard>
  )
}

function useLastRole<Role>(role: Role | null) {
  const [lastRole, setLastRole] = useState(role)
  if (role && role !== lastRole) setLastRole(role)
  return role ?? lastRole
}

function Blank({ reason }: { reason?: 'initial_boot' | 'profile_pending' }) {
  const { background } = useColors()
  useEffect(() => {
    if (reason) dlog('FULLSCREEN_LOADING_RENDERED', { reason })
  }, [reason])
  return <View style={{ flex: 1, backgroundColor: background }} />
}

function ToLogin() {
  useEffect(() => {
    dlog('NAVIGATION_REDIRECT', { to: '/login', reason: 'not_authenticated' })
  }, [])
  return <Redirect href="/login" />
}
