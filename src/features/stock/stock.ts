import { type Amount, amountOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { readRows, useRecord, type Waiting, WEEK } from '@/lib/records'
import { formatFigure } from '@/ui/format'
import { type ProjectInventory, withWaitingStock } from './stock-rows'

export type DirectSellTarget = {
  farmId: string
  projectId: string
  inventoryId: string | null
  projectName?: string | null
  projectType?: string | null
  currentStock: Amount
  stockUnit?: string | null
  nurseryItemId?: string | null
}

export const sellTargetOf = (row: ProjectInventory): DirectSellTarget => ({
  farmId: row.farm_id,
  projectId: row.project_id,
  inventoryId: row.isExpected ? null : row.id,
  projectName: row.item_name ?? row.project_name,
  projectType: row.project_type,
  currentStock: row.current_stock,
  stockUnit: row.stock_unit,
  nurseryItemId: row.nursery_item_id,
})

/** A stock below zero reads as none. */
export const formatStock = (value: Amount | undefined, decimals?: number) =>
  formatFigure(Math.max(amountOf(value), 0), decimals)

export function inferStockUnit(unit: string | null | undefined, type: string | null | undefined) {
  if (unit && !['', '—'].includes(unit.trim())) return unit
  if (!type) return 'وحدة'
  if (['sheep', 'cows', 'cattle', 'goat', 'camel'].includes(type)) return 'لتر'
  return type === 'chicken' || type === 'poultry' ? 'بيضة' : 'كجم'
}

export const useFarmStock = (farmId: string) =>
  useRecord<Waiting<ProjectInventory>[]>({
    key: ['farm-stock', farmId],
    read: async () => {
      const path = `/farm-history/${farmId}/inventory`
      return (await apiGet<{ items?: ProjectInventory[] } | null>(path))?.items ?? []
    },
    offlineCopy: { key: `farm_stock:${farmId}`, seconds: WEEK },
    waiting: withWaitingStock({ farm_id: farmId }),
  })

/** The stock of all farms that the person may see. */
export const useAllStock = () =>
  useRecord<Waiting<ProjectInventory>[]>({
    key: ['all-stock'],
    read: async () => (await readRows<ProjectInventory>('/all-inventory')).rows,
    waiting: withWaitingStock({}),
  })

/** A project's stock row; null when it has none. */
export const useProjectStock = (project: { id: string; farm_id: string }) =>
  useRecord<Waiting<ProjectInventory> | null>({
    key: ['project-stock', project.id],
    read: async () => {
      const row = await apiGet<ProjectInventory | null>(`/project-inventory/${project.id}`)
      return row?.id ? { ...row, farm_id: project.farm_id, project_id: project.id } : null
    },
    offlineCopy: { key: `project_stock:${project.id}`, seconds: WEEK },
    waiting: (row, write) =>
      withWaitingStock({ farm_id: project.farm_id, project_id: project.id })(
        row ? [row] : [],
        write,
      )[0] ?? null,
  })
