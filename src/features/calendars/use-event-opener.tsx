import { useState } from 'react'
import { FarmDetailScreen } from '@/features/farms'
import { isOnServer } from '@/lib/records'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import type { CalendarEvent } from './calendar-event'

/** What a tap on an event opens: a tab of its farm, a screen, or a tab of the person's own work. */
const TARGETS: Record<string, { farmTab?: string; screen?: string; ownTab?: string }> = {
  care_task: { farmTab: 'tasks', ownTab: 'farms' },
  daily_record: { farmTab: 'overview' },
  general_task: { screen: 'tasks', ownTab: 'general' },
  task: { screen: 'tasks', ownTab: 'general' },
  service: { screen: 'services', ownTab: 'services' },
  contract: { screen: 'contracts' },
  asset: { screen: 'assets' },
  sales_followup: { screen: 'sales' },
}

/** Opens an event's record, if the person may see it. */
export function useEventOpener() {
  const openerFor = useRouteOpener()
  const [farm, setFarm] = useState<{ id: string; tab: string } | null>(null)
  const opening = useOpeningKey(farm !== null)

  return {
    /** Undefined for an event that can't be opened. */
    openerOfEvent: (event: CalendarEvent) => {
      if (!isOnServer(event)) return undefined
      const { id, type, farm_id } = event
      const { farmTab, screen, ownTab } = TARGETS[type] ?? {}
      if (farmTab && farm_id) return () => setFarm({ id: farm_id, tab: farmTab })
      const toScreen = screen
        ? openerFor(`/(app)/${screen}?openId=${encodeURIComponent(id)}`)
        : undefined
      return toScreen ?? (ownTab ? openerFor(`/(app)/my-tasks?tab=${ownTab}`) : undefined)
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
