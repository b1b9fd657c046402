import { isQueued } from '@/lib/api'
import { usePagedRecords } from '@/lib/records'
import type { ListedFarm } from './farm'
import { activeFilters, type FarmFilters } from './farm-filters'
import { readFarmPage } from './farm-page'
import { useFarmWrites } from './use-farm-writes'
import { withWaitingWrite } from './waiting-farms'

/** The farms that the person may see, page by page, with what creates, changes and archives them. */
export function useFarms(options: FarmFilters = {}) {
  const filters = activeFilters(options)
  const { rows, error, remove, ...list } = usePagedRecords<ListedFarm>({
    key: ['farms', filters],
    page: (page) => readFarmPage(page, filters),
    offlineCopy: offlineCopyOf(filters),
    waiting: withWaitingWrite(filters),
  })
  const writes = useFarmWrites()
  return {
    farms: rows,
    error: error === null ? null : `فشل تحميل المزارع: ${error}`,
    ...list,
    ...writes,
    archiveFarm: async (id: string) => {
      const { data, error } = await writes.archiveFarm(id)
      if (error === null && !isQueued(data)) remove(id)
      return { error }
    },
  }
}

/** Unfiltered lists are kept for use without a connection: everybody's farms, and each flow's own. */
function offlineCopyOf({ flowType, ...narrowing }: FarmFilters) {
  if (Object.values(narrowing).some((filter) => filter !== undefined)) return undefined
  return flowType
    ? { key: `farms_list_${flowType}`, seconds: 7200 }
    : { key: 'farms_list_p0', seconds: 3600 }
}
