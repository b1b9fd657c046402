import { useState } from 'react'
import type { Farm, FarmProject } from '@/features/farm-records'
import { apiGet, apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { reportFailure } from '@/ui/sheets/dialogs'

type Flip = { flag: string; value: boolean }

export type ProjectFlag =
  'show_costs_to_investor' | 'show_revenue_to_investor' | 'show_profit_to_investor'

/** A switch shows its new value at once, and goes back if saving fails. */
function useSwitches(
  isStored: (flag: string) => boolean,
  save: (flip: Flip) => Promise<{ error: string | null }>,
) {
  const [saving, setSaving] = useState<Flip | null>(null)
  return {
    isVisible: (flag: string) => (saving?.flag === flag ? saving.value : isStored(flag)),
    savingKey: saving?.flag ?? null,
    setVisible: async (flag: string, value: boolean) => {
      setSaving({ flag, value })
      await reportFailure(save({ flag, value }), 'فشل حفظ الإعداد، حاول مجدداً')
      setSaving(null)
    },
  }
}

type Visibility = Record<string, boolean>

/** What the investor sees of the farm. A save also stores the `defaults` of keys not set yet. */
export function useFarmVisibility(farm: Farm, defaults: Visibility = {}) {
  const write = useWrite(async ({ flag, value }: Flip) => {
    const path = `/farms/${farm.id}`
    // The server replaces the whole map, which also has the switches of other screens and people.
    const stored = (await apiGet<Farm>(path)).investor_visibility
    const investor_visibility = { ...defaults, ...stored, [flag]: value }
    return apiPatch(path, { investor_visibility }, { queue: false })
  })
  return useSwitches((key) => farm.investor_visibility?.[key] !== false, write.run)
}

/** Which figures of one project the investor sees. */
export function useProjectVisibility(project: FarmProject) {
  const write = useWrite(({ flag, value }: Flip) =>
    apiPatch(`/farms/${project.farm_id}/projects/${project.id}`, { [flag]: value }),
  )
  return useSwitches((flag) => project[flag as ProjectFlag] !== false, write.run)
}
