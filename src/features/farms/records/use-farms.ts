import { apiDelete, apiGet, apiPatch, apiPost } from '@/lib/api'
import { usePagedRecords, useWrite } from '@/lib/records'
import type { Farm, FarmInfrastructure, FarmProject, ListedFarm, NewFarm } from './farm'

export type FarmFilters = {
  search?: string
  branchId?: string
  investorId?: string
  status?: string
  flowType?: string
}

/** The farms that the person may see, page by page, with what creates, changes and archives them. */
export function useFarms(filters: FarmFilters = {}) {
  const list = usePagedRecords<ListedFarm>({
    key: ['farms', filters],
    page: async (page) => {
      const answer = await apiGet<{ data?: Farm[]; hasMore?: boolean }>(`/farms?page=${page}`)
      return { rows: answer.data ?? [], hasMore: answer.hasMore ?? false }
    },
  })
  return { ...list, farms: list.rows, ...useFarmWrites() }
}

export function useFarmWrites() {
  const create = useWrite(
    (body: { farm: NewFarm; projects: FarmProject[]; infrastructure: FarmInfrastructure | null }) =>
      apiPost<Farm>('/farms', body),
    { fallback: 'فشل إنشاء المزرعة' },
  )
  const update = useWrite(
    ({ id, changes }: { id: string; changes: Partial<Farm> }) => apiPatch(`/farms/${id}`, changes),
    { record: ({ id }) => id, fallback: 'فشل تحديث المزرعة' },
  )
  const archive = useWrite((id: string) => apiDelete(`/farms/${id}`), {
    record: (id) => id,
    fallback: 'فشل أرشفة المزرعة',
  })
  return {
    createFarm: (
      farm: NewFarm,
      projects: FarmProject[] = [],
      infrastructure: FarmInfrastructure | null = null,
    ) => create.run({ farm, projects, infrastructure }),
    updateFarm: async (id: string, changes: Partial<Farm>) => ({
      error: (await update.run({ id, changes })).error,
    }),
    archiveFarm: async (id: string) => ({ error: (await archive.run(id)).error }),
  }
}
