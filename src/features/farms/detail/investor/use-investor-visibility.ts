import { useState } from 'react'
import { apiGet, apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformAlert } from '@/ui/dialogs'
import type { Farm, FarmProject } from '../../records/farm'
import { DEFAULT_INVESTOR_VISIBILITY } from '../../vocabulary/investor-visibility'

type Flip = { flag: string; value: boolean }

export type ProjectFlag =
  'show_costs_to_investor' | 'show_revenue_to_investor' | 'show_profit_to_investor'

/**
 * A switch shows its new place at once and keeps it until the farm's newest answer speaks for
 * itself; when the change fails it goes back.
 */
function useFlip(
  save: (flip: Flip) => Promise<{ error: string | null }>,
  reload: () => Promise<void>,
) {
  const [flip, setFlip] = useState<Flip | null>(null)
  return {
    flip,
    set: async (flag: string, value: boolean) => {
      setFlip({ flag, value })
      const { error } = await save({ flag, value })
      if (error) platformAlert('خطأ', `فشل حفظ الإعداد، حاول مجدداً\n${error}`)
      else await reload()
      setFlip(null)
    },
  }
}

/** What the investor sees of the farm. */
export function useFarmVisibility(farm: Farm, reload: () => Promise<void>) {
  const write = useWrite(async ({ flag, value }: Flip) => {
    // Other screens keep switches of their own in this map: what they changed meanwhile stays.
    const newest = await apiGet<Farm>(`/farms/${farm.id}`)
    const investor_visibility = {
      ...DEFAULT_INVESTOR_VISIBILITY,
      ...newest.investor_visibility,
      [flag]: value,
    }
    return apiPatch(`/farms/${farm.id}`, { investor_visibility }, { queue: false })
  })
  const { flip, set } = useFlip(write.run, reload)
  return {
    isVisible: (key: string) =>
      flip?.flag === key ? flip.value : farm.investor_visibility?.[key] !== false,
    savingKey: flip?.flag ?? null,
    setVisible: set,
  }
}

/** Which figures of one project the investor sees. */
export function useProjectVisibility(project: FarmProject, reload: () => Promise<void>) {
  const write = useWrite(({ flag, value }: Flip) =>
    apiPatch(`/farms/${project.farm_id}/projects/${project.id}`, { [flag]: value }),
  )
  const { flip, set } = useFlip(write.run, reload)
  return {
    isVisible: (flag: ProjectFlag) => (flip?.flag === flag ? flip.value : project[flag] !== false),
    saving: flip !== null,
    setVisible: (flag: ProjectFlag, value: boolean) => set(flag, value),
  }
}
