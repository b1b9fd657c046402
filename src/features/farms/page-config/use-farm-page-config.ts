import { useId, useState } from 'react'
import type { FarmType } from '@/features/farm-records'
import { apiGet, apiPut } from '@/lib/api'
import { useRecord, useWrite, WEEK } from '@/lib/records'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import { ownChange, applyChange } from '@/lib/own-changes'
import {
  DEFAULT_FARM_PAGE_CONFIG,
  type FarmPageConfig,
  type FarmTypeConfig,
  mergeConfigWithDefaults,
  type StoredFarmPageConfig,
} from './farm-page-config'

const PATH = '/page-config/farm_detail'

const readConfig = async () =>
  mergeConfigWithDefaults((await apiGet<{ config?: StoredFarmPageConfig } | null>(PATH))?.config)

/** Until the configuration is loaded, farms show their built-in tabs. */
export function useFarmPageConfig() {
  const { data, loading, refresh } = useRecord({
    key: ['farm-page-config'],
    read: readConfig,
    offlineCopy: { key: 'farm_page_config', seconds: WEEK },
    applyWrite: (config, { path, body }) =>
      path === PATH ? (body as { config: FarmPageConfig }).config : config,
  })
  return { config: data ?? DEFAULT_FARM_PAGE_CONFIG, loading, reload: refresh }
}

/** The lists that somebody has arranged and not saved yet. */
type Edits = Partial<Record<FarmType, Partial<FarmTypeConfig>>>

const withEdits = (config: FarmPageConfig, edits: Edits): FarmPageConfig => ({
  manage: { ...config.manage, ...edits.manage },
  establish: { ...config.establish, ...edits.establish },
})

/**
 * For the editor. Everybody edits the same document, so it is read anew at each opening, and a save
 * applies only the changes made here to what is stored by then.
 */
export function useFarmPageConfigAdmin(visible: boolean) {
  const opening = useOpeningKey(visible)
  const editor = useId()
  const stored = useRecord({
    key: ['farm-page-config', editor, opening],
    read: readConfig,
    enabled: visible,
  })
  const [edits, setEdits] = useState<Edits>({})
  const [saved, setSaved] = useState<{ edits: Edits; opening: number }>()
  // Saved edits stay visible until the next opening, which reads them from the server.
  if (saved?.edits === edits && saved.opening !== opening) setEdits({})

  const put = useWrite(async () => {
    const shown = stored.data!
    const change = ownChange(shown, withEdits(shown, edits))
    return apiPut(PATH, { config: applyChange(change, await readConfig()) }, { queue: false })
  })
  return {
    config: stored.data && withEdits(stored.data, edits),
    change: (type: FarmType, lists: Partial<FarmTypeConfig>) =>
      setEdits({ ...edits, [type]: { ...edits[type], ...lists } }),
    loading: stored.loading,
    error: stored.error,
    reload: stored.refresh,
    saving: put.running,
    save: async () => {
      const result = await put.run()
      if (result.error === null) setSaved({ edits, opening })
      return result
    },
  }
}
