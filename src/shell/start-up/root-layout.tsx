/*
 * Starts the app's services and nests the providers around the navigation. The first import fills
 * in `DOMException` before the modules after it are evaluated, so it must stay first. Hooks here
 * produce the readiness values that `OtaContext` passes down, while slower work waits until after
 * the first screen. The outer error boundary has its own fallback and also catches failures of the
 * safe-area provider, which the inner one can't.
 */
import './dom-exception'
import { StatusBar } from 'expo-status-bar'
import { useEffect } from 'react'
import { I18nManager } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { emitDataChanged } from '@/lib/async/data-changes'
import { dlog, flushRemoteLogs } from '@/lib/log'
import { setupNotificationHandler } from '@/lib/notifications/channels'
import { hasActiveSync, pollAndPresentUnread } from '@/lib/notifications/delivery'
import { AuthProvider } from '@/lib/session'
import { SupportModeProvider } from '@/lib/support-mode'
import { isDevelopmentHost } from '@/platform/app-info'
import { afterFirstScreen } from '@/platform/idle'
import { requestNoticePermission } from '@/platform/notifications'
import { keepSplash } from '@/platform/splash'
import { ErrorBoundary, RootErrorFallback } from '@/ui/states/error-boundary'
import { GestureRoot } from '@/ui/gesture-root'
import { GlobalErrorBanner } from '@/ui/states/global-error-banner'
import { KeyboardProvider } from '@/ui/keyboard'
import { RightToLeft } from '@/ui/right-to-left'
import { BlankScreen } from '../landing/blank-screen'
import { OtaContext } from '../updates/ota-context'
import { markLaunchCompleted } from '../updates/update-flags'
import { useBackgroundUpdate } from './background-update'
import { useErrorReports } from './error-reports'
import { pingServer, useKeepAlive } from './keep-alive'
import { useNetworkRecovery } from './network-recovery'
import { RootLayoutNav } from './root-layout-nav'
import { useSafeBoot } from './safe-boot'
import { useFontsReady } from './use-fonts-ready'

// Runs while the module loads, before anything is rendered; an effect would come after the first
// render.
keepSplash()
if (!isDevelopmentHost) void setupNotificationHandler()

export function RootLayout() {
  const bootDecision = useSafeBoot()
  // `useKeepAlive` restarts its timer and its watcher whenever this callback changes, so it is a
  // function of the module and not one made in each render.
  useKeepAlive(pollAfterReturn)
  const fontsReady = useFontsReady()
  // Two gates: the navigation needs only the fonts, while the update check and the launch mark
  // also wait for the boot decision.
  const appReady = fontsReady && bootDecision !== 'pending'
  const backgroundUpdateReady = useBackgroundUpdate(appReady)
  useReadyMark(appReady)
  useErrorReports()
  // When a lost connection returns, this tells the app that data may have changed.
  useNetworkRecovery(emitDataChanged)

  useEffect(() => {
    I18nManager.allowRTL(true)
  }, [])
  useEffect(() => afterFirstScreen(startServices), [])

  return (
    <RightToLeft>
      {/* Dark icons, because start-up and sign-in are white. The shell sets its own colour. */}
      <StatusBar style="dark" />
      <ErrorBoundary FallbackComponent={RootErrorFallback}>
        <OtaContext value={{ bootDecision, appReady, backgroundUpdateReady }}>
          <SafeAreaProvider>
            <ErrorBoundary>
              <AuthProvider>
                <SupportModeProvider>
                  <GestureRoot style={{ flex: 1 }}>
                    <GlobalErrorBanner />
                    <KeyboardProvider>
                      {fontsReady ? <RootLayoutNav /> : <BlankScreen />}
                    </KeyboardProvider>
                  </GestureRoot>
                </SupportModeProvider>
              </AuthProvider>
            </ErrorBoundary>
          </SafeAreaProvider>
        </OtaContext>
      </ErrorBoundary>
    </RightToLeft>
  )
}

/**
 * Polls only while a sync is active. A failure is dropped, and the next return to the app polls
 * again.
 */
function pollAfterReturn() {
  if (hasActiveSync()) pollAndPresentUnread().catch(() => {})
}

/**
 * The steps don't wait for each other, so a failed import doesn't hold up the logs, the ping or
 * the permission request.
 */
function startServices() {
  // Imported only now, because the first screen needs neither the replay nor the offline store.
  import('@/lib/offline/replay').then(({ startOfflineSync }) => startOfflineSync()).catch(() => {})
  void flushRemoteLogs()
  pingServer()
  if (!isDevelopmentHost) requestNoticePermission().catch(() => {})
}

/**
 * Marks the launch as completed only when `appReady` is true, so a start that stops before the
 * fonts or the boot decision leaves no mark. The logs are flushed after the first screen, so as
 * not to compete with drawing it.
 */
function useReadyMark(appReady: boolean) {
  useEffect(() => {
    if (!appReady) return
    void markLaunchCompleted()
    dlog('APP_READY', { bootDecision: 'normal' })
    afterFirstScreen(() => void flushRemoteLogs())
  }, [appReady])
}
