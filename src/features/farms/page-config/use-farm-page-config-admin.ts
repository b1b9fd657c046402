import { useState } from 'react'
import { apiPut } from '@/lib/api'
import { useWrite } from '@/lib/records'
import type { FarmPageConfig } from './farm-page-config'
import { useStoredFarmPageConfig } from './use-farm-page-config'

/**
 * For the editor: a working copy that no reload touches. Everybody shares this one document, so it
 * is saved only by somebody who has seen what is stored, and never later than now.
 */
export function useFarmPageConfigAdmin() {
  const stored = useStoredFarmPageConfig()
  const [changed, setChanged] = useState<FarmPageConfig | null>(null)
  const [saved, setSaved] = useState<FarmPageConfig | null>(null)
  const put = useWrite((config: FarmPageConfig) =>
    apiPut('/page-config/farm_detail', { config }, { queue: false }),
  )

  return {
    /** Undefined until the stored configuration has been read. */
    config: changed ?? stored.data,
    setConfig: setChanged,
    loading: stored.loading,
    error: stored.error,
    reload: stored.refresh,
    saving: put.running,
    save: async (config: FarmPageConfig) => {
      const { error } = await put.run(config)
      if (!error) setSaved(config)
      return error
    },
    /** Lets go of a working copy that holds nothing unsaved, so that others' changes show. */
    renew: () => {
      if (changed === saved) setChanged(null)
    },
  }
}
