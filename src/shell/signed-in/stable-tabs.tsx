import { useIsFocused } from 'expo-router'
import { Tabs } from 'expo-router/js-tabs'
import type { ComponentProps, ReactNode } from 'react'
import { Platform } from 'react-native'
import { InView } from '@/lib/records'
import { replacingRouter } from './replacing-router'

type TabsProps = ComponentProps<typeof Tabs>
/** Records of a screen that is out of sight are reloaded when it comes back into view. */
function VisitedScreen({ children }: { children: ReactNode }) {
  return <InView value={useIsFocused()}>{children}</InView>
}

type StableTabsProps = { tabBar: NonNullable<TabsProps['tabBar']>; background: string }

/**
 * The signed-in screens. Each is mounted on its first visit and keeps its state from then on.
 * The first declared screen is where the navigator starts; the others come from the route files.
 */
export function StableTabs({ tabBar, background }: StableTabsProps) {
  return (
    <Tabs
      tabBar={tabBar}
      backBehavior="fullHistory"
      // In the browser a detached screen is one that is not displayed and can't be reached by keyboard.
      detachInactiveScreens={Platform.OS === 'web'}
      screenOptions={{
        headerShown: false,
        animation: 'none',
        lazy: true,
        sceneStyle: { backgroundColor: background },
      }}
      screenLayout={({ children }) => <VisitedScreen>{children}</VisitedScreen>}
      UNSTABLE_router={replacingRouter}
    >
      <Tabs.Screen name="dashboard" />
    </Tabs>
  )
}
