import { apiDelete, apiGet, apiPost } from '@/lib/api'
import { useRecord, useWrite } from '@/lib/records'

/** An archived record. Its `id` is unique only together with its `type`. */
export type TrashItem = {
  /** The table that it comes from. */
  type: string
  id: string
  name: string
  typeLabel?: string
  daysLeft: number
  archivedAt: string
}

const [RESTORE, PURGE] = ['/trash/restore', '/trash/purge']

export const keyOf = ({ type, id }: Pick<TrashItem, 'type' | 'id'>) => `${type} ${id}`

export const useTrash = () =>
  useRecord({
    key: ['trash'],
    read: async () => (await apiGet<TrashItem[] | null>('/trash')) ?? [],
    fallback: 'فشل تحميل سلة المحذوفات',
    everyVisit: true,
    applyWrite: (items, { path, body }) =>
      path === RESTORE || path === PURGE
        ? items.filter((item) => keyOf(item) !== keyOf(body as TrashItem))
        : items,
  })

/** Never sent later, because by then the bin may differ from the one that the person saw. */
const NOW = { queue: false } as const

export function useTrashWrites() {
  const restoring = useWrite(({ type, id }: TrashItem) => apiPost(RESTORE, { type, id }, NOW), {
    record: keyOf,
  })
  const purging = useWrite(({ type, id }: TrashItem) => apiDelete(PURGE, { type, id }, NOW), {
    record: keyOf,
  })
  const purgingMany = useWrite(
    async (which: 'expired' | 'all') => {
      const path = `${PURGE}-${which}`
      const answer = await apiDelete<{ totalDeleted?: number }>(path, undefined, NOW)
      return answer.totalDeleted ?? 0
    },
    { fallback: 'فشل الحذف الكامل' },
  )
  return {
    restore: restoring.run,
    purge: purging.run,
    purgeMany: purgingMany.run,
    isPurgingMany: purgingMany.running,
    isBusy: (item: TrashItem) => restoring.isRunning(keyOf(item)) || purging.isRunning(keyOf(item)),
  }
}
