import { useState } from 'react'
import { FarmDetailScreen } from '@/features/farms'
import { isOnServer } from '@/lib/records'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import type { CalendarEvent } from './calendar-event'

/** Where each kind of event is at home: a tab of its farm, a screen, a tab of somebody's own work. */
const HOMES: Record<string, { farmTab?: string; screen?: string; ownTab?: string }> = {
  care_task: { farmTab: 'tasks', ownTab: 'farms' },
  daily_record: { farmTab: 'overview' },
  general_task: { screen: 'tasks', ownTab: 'general' },
  task: { screen: 'tasks', ownTab: 'general' },
  service: { screen: 'services', ownTab: 'services' },
  contract: { screen: 'contracts' },
  asset: { screen: 'assets' },
  sales_followup: { screen: 'sales' },
}

/** Leads from an event to its record, as far as the person may go there. */
export function useEventOpener() {
  const wayTo = useRouteOpener()
  const [farm, setFarm] = useState<{ id: string; tab: string } | null>(null)
  const opening = useOpeningKey(farm !== null)

  return {
    /** Nothing for an event that leads nowhere. */
    openerOf: (event: CalendarEvent) => {
      if (!isOnServer(event)) return undefined
      const { id, type, farm_id } = event
      const { farmTab, screen, ownTab } = HOMES[type] ?? {}
      if (farmTab && farm_id) return () => setFarm({ id: farm_id, tab: farmTab })
      const toScreen = screen
        ? wayTo(`/(app)/${screen}?openId=${encodeURIComponent(id)}`)
        : undefined
      return toScreen ?? (ownTab ? wayTo(`/(app)/my-tasks?tab=${ownTab}`) : undefined)
    },
    openedFarm: (
      <FarmDetailScreen
        key={opening}
        farmId={farm?.id ?? ''}
        firstTab={farm?.tab}
        visible={farm !== null}
        onClose={() => setFarm(null)}
      />
    ),
  }
}
