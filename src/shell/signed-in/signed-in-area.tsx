/*
 * Wraps the shell in the providers for records, notifications and sync status, and starts the work
 * that runs beside the screens. The header and the tab bar read the notifications context, so the
 * shell must stay inside these providers. `children` are drawn after the shell and share the same
 * contexts.
 */
import { type ReactNode, useEffect } from 'react'
import { NotificationsProvider } from '@/lib/notifications/list'
import {
  runNotificationCheck,
  subscribeNotificationCheckOnResume,
} from '@/lib/notifications/scheduled-check'
import { SyncStatusProvider } from '@/lib/offline/sync-status'
import { RecordsProvider } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { fetchScreens } from '@/platform/screens'
import { useRouteGuard } from '../navigation/route-guard'
import { useUserModules } from '../navigation/user-modules'
import { useKeptFormOffer } from './kept-form-offer'
import { Shell } from './shell'

/** The screens of a signed-in person with the providers that they need. */
export function SignedInArea({ children }: { children: ReactNode }) {
  useEffect(() => {
    // A screen that can't be fetched now is fetched when somebody opens it.
    fetchScreens().catch(() => {})
  }, [])
  useKeptFormOffer()
  return (
    <RecordsProvider>
      <NotificationsProvider>
        <SyncStatusProvider>
          <GuardedShell />
          {children}
        </SyncStatusProvider>
      </NotificationsProvider>
    </RecordsProvider>
  )
}

function GuardedShell() {
  const { role } = useAuth()
  const { modules, known } = useUserModules()
  useRouteGuard(role, modules, known)
  useScheduledNotifications(role)
  return <Shell modules={modules} />
}

/**
 * Does nothing until the role is known. A changed role ends the old subscription through the
 * returned cleanup, then checks again and subscribes anew.
 */
function useScheduledNotifications(role: string | null) {
  useEffect(() => {
    if (!role) return
    void runNotificationCheck()
    return subscribeNotificationCheckOnResume()
  }, [role])
}
