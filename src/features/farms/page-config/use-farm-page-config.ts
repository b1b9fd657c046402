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

/** For readers: until it is known, a farm shows its built-in tabs. */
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
 * For the editor. Everybody shares this one document: it is read afresh at each opening, and a save
 * lays only the entries that were arranged here over what is stored at that moment.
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
  // What was saved stays in sight until the next opening reads it back.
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
