/*
 * Shows the sign-in page, and sends people who are signed in to the first screen of their role.
 * The form itself doesn't navigate: a successful sign-in changes the session, and this screen
 * renders again with the redirect. Meanwhile the page loads the signed-in area ahead of time. Five
 * quick taps on the last line of the brand open the diagnostic log.
 */
import { Redirect } from 'expo-router'
import { lazy, Suspense, useEffect, useState } from 'react'
import { Image, Pressable, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { dlog } from '@/lib/log'
import { useAuth } from '@/lib/session'
import { useColors } from '@/ui/colors'
import { afterFirstScreen } from '@/platform/idle'
import { KeyboardAwareScrollView } from '@/ui/keyboard'
import { Text } from '@/ui/text'
import logo from '../../../assets/images/logo.png'
import { entryRoute } from '../navigation/landing-routes'
import { loadSignedInArea } from '../signed-in/app-layout'
import { ProfileGuard } from '../start-up/profile-guard'
import { APP_VERSION_LABEL } from '../updates/app-version'
import { SignInForm } from './sign-in-form'
import { useFiveTaps } from './use-five-taps'

export function LoginScreen() {
  const { isLoading, isAuthenticated, role } = useAuth()
  const { background } = useColors()
  // Loading and signed out share one branch, so the form stays mounted and keeps what was typed
  // when loading ends.
  if (isLoading || !isAuthenticated) return <SignInPage />
  if (role) return <Redirect href={entryRoute(role)} />
  // Signed in without a role: an empty page stands inside the guard until a role arrives and the
  // redirect above applies.
  return (
    <ProfileGuard>
      <View style={{ flex: 1, backgroundColor: background }} />
    </ProfileGuard>
  )
}

/**
 * Loading ahead is only a head start, so its failure is ignored here and the form stays usable.
 */
function SignInPage() {
  const { background } = useColors()
  const insets = useSafeAreaInsets()
  // The signed-in screens load while the person types.
  useEffect(() => afterFirstScreen(() => void loadSignedInArea().catch(() => {})), [])
  return (
    <KeyboardAwareScrollView
      keyboardShouldPersistTaps="handled"
      style={{ backgroundColor: background }}
      contentContainerStyle={[
        styles.content,
        { paddingTop: insets.top + 20, paddingBottom: insets.bottom + 40 },
      ]}
    >
      <Text size={12} color="mutedForeground" style={[styles.centred, styles.faint]}>
        {APP_VERSION_LABEL}
      </Text>
      <Brand />
      <SignInForm />
    </KeyboardAwareScrollView>
  )
}

/**
 * `lazy` needs a default export and the viewer has a named one, so the module is wrapped. The
 * import starts when the viewer is first rendered, which is after the fifth tap.
 */
const DebugLogViewer = lazy(async () => {
  const { DebugLogViewer } = await import('../debug-log/debug-log-viewer')
  return { default: DebugLogViewer }
})

function Brand() {
  const [viewerOpen, setViewerOpen] = useState(false)
  const countTap = useFiveTaps(() => {
    dlog('DEBUG_LOG_VIEWER_OPENED')
    setViewerOpen(true)
  })
  // The viewer is mounted only while it is open, so each opening reads the log afresh. `Suspense`
  // has no fallback: nothing is shown while the viewer's code loads.
  return (
    <View style={styles.brand}>
      <Image
        source={logo}
        accessibilityLabel="شعار ترفيو"
        resizeMode="contain"
        style={styles.logo}
      />
      <Text weight="bold" size={24} color="primary" style={styles.centred}>
        تطبيق ترفيو
      </Text>
      <Text color="mutedForeground" style={styles.centred}>
        لإدارة وتأسيس المزارع
      </Text>
      <Pressable focusable={false} hitSlop={8} onPress={countTap}>
        <Text size={11} color="mutedForeground" style={[styles.centred, styles.faint]}>
          تطوير: شركة ترفيو للاستثمار والخدمات الزراعية
        </Text>
      </Pressable>
      {viewerOpen ? (
        <Suspense>
          <DebugLogViewer visible onClose={() => setViewerOpen(false)} />
        </Suspense>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 480, alignSelf: 'center', paddingHorizontal: 20, gap: 20 },
  brand: { alignItems: 'center', gap: 4 },
  logo: { width: 120, height: 120 },
  centred: { textAlign: 'center' },
  faint: { opacity: 0.6 },
})
