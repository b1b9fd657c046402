import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'
import {
  DEFAULT_FARM_PAGE_CONFIG,
  mergeConfigWithDefaults,
  type StoredFarmPageConfig,
} from './farm-page-config'

export const useStoredFarmPageConfig = () =>
  useRecord({
    key: ['farm-page-config'],
    read: async () => {
      const answer = await apiGet<{ config?: StoredFarmPageConfig } | null>(
        '/page-config/farm_detail',
      )
      return mergeConfigWithDefaults(answer?.config)
    },
  })

/** For readers: until the server has answered, a farm shows its built-in tabs. */
export function useFarmPageConfig() {
  const { data, loading, refresh } = useStoredFarmPageConfig()
  return { config: data ?? DEFAULT_FARM_PAGE_CONFIG, loading, reload: refresh }
}
