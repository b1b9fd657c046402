import { Redirect } from 'expo-router'
import { type ReactNode, useEffect, useState } from 'react'
import { View } from 'react-native'
import { dlog } from '@/lib/log'
import { NotificationsProvider } from '@/lib/notifications/list'
import {
  runNotificationCheck,
  subscribeNotificationCheckOnResume,
} from '@/lib/notifications/scheduled-check'
import { SyncStatusProvider } from '@/lib/offline/sync-status'
import { RecordsProvider } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { useColors } from '@/ui/colors'
import { useRouteGuard } from '../navigation/route-guard'
import { useUserModules } from '../navigation/user-modules'
import { MissingProfile } from '../start-up/missing-profile'
import { Shell } from './shell'

/**
 * Everything a signed-in person sees is drawn in here; nothing of it shows to anybody else. What is
 * given as children serves every screen, above the tabs.
 */
export function AppLayout({ children }: { children?: ReactNode }) {
  const { isAuthenticated, isLoading, role } = useAuth()
  const seenRole = useLastRole()

  if (isLoading && !seenRole) return <Blank reason="initial_boot" />
  if (!isAuthenticated) return <ToLogin />
  // A role that goes missing for a while never takes the shell away.
  if (!role && !seenRole) {
    return (
      <MissingProfile>
        <Blank reason="profile_pending" />
      </MissingProfile>
    )
  }
  return (
    <RecordsProvider>
      <NotificationsProvider>
        <SyncStatusProvider>
          <SignedInArea />
          {children}
        </SyncStatusProvider>
      </NotificationsProvider>
    </RecordsProvider>
  )
}

function useLastRole() {
  const { role } = useAuth()
  const [lastRole, setLastRole] = useState(role)
  if (role && role !== lastRole) setLastRole(role)
  return role ?? lastRole
}

function SignedInArea() {
  const { role } = useAuth()
  const { modules, known } = useUserModules()
  useRouteGuard(role, modules, known)
  useScheduledNotifications(role)
  return <Shell modules={modules} />
}

function useScheduledNotifications(role: string | null) {
  useEffect(() => {
    if (!role) return
    void runNotificationCheck()
    return subscribeNotificationCheckOnResume()
  }, [role])
}

function Blank({ reason }: { reason: 'initial_boot' | 'profile_pending' }) {
  const { background } = useColors()
  useEffect(() => {
    dlog('FULLSCREEN_LOADING_RENDERED', { reason })
  }, [reason])
  return <View style={{ flex: 1, backgroundColor: background }} />
}

function ToLogin() {
  useEffect(() => {
    dlog('NAVIGATION_REDIRECT', { to: '/login', reason: 'not_authenticated' })
  }, [])
  return <Redirect href="/login" />
}
