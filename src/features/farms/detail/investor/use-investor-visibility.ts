import { useState } from 'react'
import type { Farm, FarmProject } from '@/features/farm-records'
import { apiGet, apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { reportFailure } from '@/ui/dialogs'

type Flip = { flag: string; value: boolean }

export type Reload = () => Promise<{ error: string | null }>

export type ProjectFlag =
  'show_costs_to_investor' | 'show_revenue_to_investor' | 'show_profit_to_investor'

/**
 * A switch shows its new place at once and keeps it until an answer of the server speaks for itself,
 * also when the reading after the save fails. When the save fails it goes back.
 */
function useSwitches(
  isStored: (flag: string) => boolean,
  save: (flip: Flip) => Promise<{ error: string | null }>,
  reload: Reload,
) {
  const [saving, setSaving] = useState<Flip | null>(null)
  const [unread, setUnread] = useState<Flip[]>([])
  const differing = unread.filter(({ flag, value }) => isStored(flag) !== value)
  if (differing.length < unread.length) setUnread(differing)
  return {
    isVisible: (flag: string) =>
      [saving, ...unread].find((flip) => flip?.flag === flag)?.value ?? isStored(flag),
    savingKey: saving?.flag ?? null,
    setVisible: async (flag: string, value: boolean) => {
      setSaving({ flag, value })
      if (await reportFailure(save({ flag, value }), 'فشل حفظ الإعداد، حاول مجدداً')) {
        const { error } = await reload()
        setUnread((flips) =>
          error ? [{ flag, value }, ...flips.filter((flip) => flip.flag !== flag)] : [],
        )
      }
      setSaving(null)
    },
  }
}

type Visibility = Record<string, boolean>

/** What the investor sees of the farm. The `defaults` are stored along where nobody has decided yet. */
export function useFarmVisibility(farm: Farm, reload: Reload, defaults: Visibility = {}) {
  const write = useWrite(async ({ flag, value }: Flip) => {
    const path = `/farms/${farm.id}`
    // The server replaces the map, in which other screens and people keep switches of their own.
    const stored = (await apiGet<Farm>(path)).investor_visibility
    const investor_visibility = { ...defaults, ...stored, [flag]: value }
    return apiPatch(path, { investor_visibility }, { queue: false })
  })
  return useSwitches((key) => farm.investor_visibility?.[key] !== false, write.run, reload)
}

/** Which figures of one project the investor sees. */
export function useProjectVisibility(project: FarmProject, reload: Reload) {
  const write = useWrite(({ flag, value }: Flip) =>
    apiPatch(`/farms/${project.farm_id}/projects/${project.id}`, { [flag]: value }),
  )
  return useSwitches((flag) => project[flag as ProjectFlag] !== false, write.run, reload)
}
