import { useIsFocused } from 'expo-router'
import { Tabs } from 'expo-router/js-tabs'
import { type ComponentProps, type ReactNode, useState } from 'react'
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native'
import { InView } from '@/lib/records'
import { useAccount } from '@/lib/records/use-account'
import { ErrorBoundary } from '@/ui/states/error-boundary'
import { HasNoTab } from '@/ui/bars/way-back'
import { replacingRouter } from './replacing-router'
import { useScreenDay } from './screen-day'

type StableTabsProps = {
  tabBar: NonNullable<ComponentProps<typeof Tabs>['tabBar']>
  background: string
  /** The names of the screens that the bar leads to. */
  inBar: readonly string[]
}

/**
 * The signed-in screens. Each is mounted on its first visit and keeps its state from then on.
 * The first declared screen is where the navigator starts; the others come from the route files.
 */
export function StableTabs({ tabBar, background, inBar }: StableTabsProps) {
  return (
    <Tabs
      tabBar={tabBar}
      backBehavior="fullHistory"
      detachInactiveScreens={false}
      screenOptions={{
        headerShown: false,
        animation: 'none',
        lazy: true,
        sceneStyle: { backgroundColor: background },
      }}
      screenLayout={({ children, route }) => (
        <HasNoTab value={!inBar.includes(route.name)}>
          <VisitedScreen>{children}</VisitedScreen>
        </HasNoTab>
      )}
      UNSTABLE_router={replacingRouter}
    >
      <Tabs.Screen name="dashboard" />
    </Tabs>
  )
}

/** A screen out of sight reads nothing, and can't be reached by keyboard in the browser. */
function VisitedScreen({ children }: { children: ReactNode }) {
  const focused = useIsFocused()
  // A screen starts anew on another day, and when support mode begins or ends: nothing that was
  // typed or opened may stay for the other company.
  const visit = `${useAccount()} ${useScreenDay()}`
  const [visited, setVisited] = useState(visit)
  if (focused && visited !== visit) setVisited(visit)
  if (visited !== visit) return null
  return (
    <InView key={visit} value={focused}>
      <View style={[styles.screen, !focused && styles.outOfSight]}>
        {/* When a screen fails or can't be fetched, the others can still be opened. */}
        <ErrorBoundary>{children}</ErrorBoundary>
      </View>
    </InView>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  outOfSight: Platform.OS === 'web' ? ({ visibility: 'hidden' } as ViewStyle) : {},
})
