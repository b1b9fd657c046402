import { waitingSeedlings } from '@/features/farm-records'
import { type Amount, amountOf, roundQuantity } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord, type Waiting, type WaitingWrite, WEEK, withChange } from '@/lib/records'
import { formatFigure } from '@/ui/format'

/** What lies in a farm's store of one project's produce, or of one nursery item. */
export type ProjectInventory = {
  id: string
  farm_id: string
  project_id: string
  project_name?: string | null
  project_type?: string | null
  farm_name?: string | null
  item_name?: string | null
  item_category?: string | null
  nursery_item_id?: string | null
  /** Below zero when more was sold than the records have stored. */
  current_stock: Amount
  stock_unit?: string | null
  last_updated?: string | null
  /** The project no longer exists. */
  is_stale?: boolean
}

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
  inventoryId: row.id,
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

/** A sale that waits on the phone already lowers the stock, so that nothing is sold twice. */
export function withWaitingSale<Row extends ProjectInventory>(
  row: Row,
  write: WaitingWrite,
): Waiting<Row> {
  const sale = write.body as { project_id?: string; sale_quantity?: number }
  const change = row.nursery_item_id
    ? waitingSeedlings(row.nursery_item_id, write)
    : write.path === '/sell-from-storage' && sale.project_id === row.project_id
      ? -amountOf(sale.sale_quantity)
      : 0
  if (!change) return row
  const current_stock = roundQuantity(amountOf(row.current_stock) + change)
  return withChange(row, write, { current_stock } as Partial<Row>)
}

export const useFarmStock = (farmId: string) =>
  useRecord<Waiting<ProjectInventory>[]>({
    key: ['farm-stock', farmId],
    read: async () => {
      const path = `/farm-history/${farmId}/inventory`
      return (await apiGet<{ items?: ProjectInventory[] } | null>(path))?.items ?? []
    },
    offlineCopy: { key: `farm_stock:${farmId}`, seconds: WEEK },
    waiting: (rows, write) => rows.map((row) => withWaitingSale(row, write)),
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
    waiting: (row, write) => row && withWaitingSale(row, write),
  })
