/*
 * Shows the employee's work in three tabs, which the route or the tab bar can choose. The first
 * parameters decide the starting tab, and the `useArrivingParam` handlers switch tabs when a
 * parameter arrives, keeping a filter's status in `link` for the general tasks.
 */
import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { Screen } from '@/ui/layout'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { type Tab, TabBar, TabPanels } from '@/ui/bars/tab-host'
import { GeneralTasksTab, MyFarmsTab, MyServicesTab } from './tabs'

const TABS: Tab[] = [
  { id: 'services', label: 'خدماتي', icon: 'tool' },
  { id: 'general', label: 'مهامي العامة', icon: 'check-square' },
  { id: 'farms', label: 'مزارعي', icon: 'map' },
]

/**
 * An unknown or missing name falls back to the farms tab.
 */
const knownTab = (name: unknown) => TABS.find(({ id }) => id === name)?.id ?? 'farms'

/** An employee's own work. The route may name a `tab`, or as `filter` a status of general tasks. */
export function MyTasksScreen() {
  const firstParams = useLocalSearchParams()
  // A filter wins over a named tab, since it concerns general tasks alone.
  const [tab, setTab] = useState(firstParams.filter ? 'general' : knownTab(firstParams.tab))
  const [link, setLink] = useState<{ status?: string; arrivals: number }>({ arrivals: 0 })

  useArrivingParam('tab', (name) => setTab(knownTab(name)))
  useArrivingParam('filter', (status) => {
    setTab('general')
    // The count is the key of `GeneralTasksTab`, so each arrival mounts it anew with its
    // `initialFilter`, even if the same status arrives twice.
    setLink({ status, arrivals: link.arrivals + 1 })
  })

  return (
    <Screen>
      <ScreenTitle title="مهامي" />
      <TabBar fill tabs={TABS} selected={tab} onSelect={setTab} />
      <TabPanels selected={tab}>
        {(id) =>
          id === 'general' ? (
            <GeneralTasksTab key={link.arrivals} initialFilter={link.status} />
          ) : id === 'services' ? (
            <MyServicesTab />
          ) : (
            <MyFarmsTab />
          )
        }
      </TabPanels>
    </Screen>
  )
}
