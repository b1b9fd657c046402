/*
 * Frames the signed-in app and hands the navigation data down. The role and the modules yield the
 * bottom tabs and the remaining modules; of the latter only whether there are any matters here,
 * for the "more" button. The error boundary encloses just the screens, so a failure there leaves
 * the banners and the header standing.
 */
import { useRouter } from 'expo-router'
import { StatusBar } from 'expo-status-bar'
import { View } from 'react-native'
import { firstNameOf } from '@/lib/text/first-name'
import { useNotificationsContext } from '@/lib/notifications/list'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { AppHeader } from '@/ui/bars/app-header'
import { useColors } from '@/ui/colors'
import { ErrorBoundary } from '@/ui/states/error-boundary'
import { TopEdgeCovered } from '@/ui/bars/top-edge'
import { OfflineBanner } from '../banners/offline-banner'
import { SupportModeBanner } from '../banners/support-mode-banner'
import { SyncStatusBar, UnderSyncStatusBar } from '../banners/sync-status-bar'
import { COMMON_ROUTE } from '../navigation/landing-routes'
import { type NavTab, screenOf, useRoleNavigation } from '../navigation/role-navigation'
import { StableTabs } from './stable-tabs'
import { NotificationAwareTabBar } from './tab-bar'

/** Banners and header above, the screens with their tab bar below. */
export function Shell({ modules }: { modules: readonly string[] | null }) {
  const { role } = useAuth()
  const { bottomTabs, moreModules } = useRoleNavigation(role, modules)
  const { isSupportMode } = useSupportMode()
  const { background } = useColors()
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      <StatusBar style={isSupportMode ? 'dark' : 'light'} />
      <SupportModeBanner />
      <TopEdgeCovered value={isSupportMode}>
        <MobileAppHeader />
      </TopEdgeCovered>
      <OfflineBanner />
      <SyncStatusBar />
      <ErrorBoundary>
        <Screens tabs={bottomTabs} hasMore={moreModules.length > 0} />
      </ErrorBoundary>
    </View>
  )
}

/**
 * `StableTabs` compares route names with `inBar`, so the tabs are turned into screen names first.
 * 'more' is in that list even when `hasMore` is false and the bar leaves its button out.
 */
function Screens({ tabs, hasMore }: { tabs: readonly NavTab[]; hasMore: boolean }) {
  const { background } = useColors()
  return (
    <TopEdgeCovered value={true}>
      <UnderSyncStatusBar>
        <StableTabs
          tabBar={() => <NotificationAwareTabBar tabs={tabs} hasMore={hasMore} />}
          background={background}
          inBar={['more', ...tabs.map(screenOf)]}
        />
      </UnderSyncStatusBar>
    </TopEdgeCovered>
  )
}

/**
 * Reads the unread count itself, so that a new count doesn't by itself redraw the whole shell.
 */
function MobileAppHeader() {
  const router = useRouter()
  const { profile } = useAuth()
  const { unreadCount } = useNotificationsContext()
  // Without a first name there is no title at all, rather than a greeting that stops after its
  // comma.
  const firstName = firstNameOf(profile?.full_name)
  return (
    <AppHeader
      title={firstName ? `مرحباً، ${firstName}` : undefined}
      notificationCount={unreadCount}
      onNotificationsPress={() => router.push(COMMON_ROUTE)}
    />
  )
}
