import { readFarmCurrencies } from '@/features/farm-records'
import { type Amount, amountOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { readRows, useRecord, type Waiting, WEEK } from '@/lib/records'
import { UNKNOWN_CURRENCY } from '@/lib/currencies'
import { formatFigure } from '@/ui/format'
import { hasUnit, type ProjectInventory, withWaitingStock } from './stock-rows'

export type DirectSellTarget = {
  farmId: string
  projectId: string
  inventoryId: string | null
  projectName?: string | null
  projectType?: string | null
  currentStock: Amount
  stockUnit?: string | null
  nurseryItemId?: string | null
  isUnsellable?: boolean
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
  isUnsellable: row.isUnsellable,
})

/** The newest stock for an open sale, whose row the server may have created since it was opened. */
export function withNewestStock(target: DirectSellTarget, rows: ProjectInventory[]) {
  const row = rows.find((listed) =>
    target.inventoryId
      ? listed.id === target.inventoryId
      : listed.project_id === target.projectId &&
        !listed.nursery_item_id &&
        hasUnit(listed, target.stockUnit),
  )
  if (!row) return target
  const { inventoryId, currentStock, stockUnit } = sellTargetOf(row)
  return { ...target, inventoryId, currentStock, stockUnit }
}

/** A negative stock shows as 0. */
export const formatStock = (value: Amount | undefined) => formatFigure(Math.max(amountOf(value), 0))

export const useFarmStock = (farmId: string) =>
  useRecord<Waiting<ProjectInventory>[]>({
    key: ['farm-stock', farmId],
    read: async () => {
      const path = `/farm-history/${farmId}/inventory`
      return (await apiGet<{ items?: ProjectInventory[] } | null>(path))?.items ?? []
    },
    offlineCopy: { key: `farm_stock:${farmId}`, seconds: WEEK },
    applyWrite: withWaitingStock({ farm_id: farmId }),
  })

/** Finds a farm's currency. It is unknown if the person may see the stock, but not the farm. */
async function currencyFinder() {
  const currencies = await readFarmCurrencies().catch(() => new Map<string, string | null>())
  return (farmId: string) => (currencies.has(farmId) ? currencies.get(farmId) : UNKNOWN_CURRENCY)
}

/** The stock of all farms that the person may see. */
export const useAllStock = () =>
  useRecord<Waiting<ProjectInventory>[]>({
    key: ['all-stock'],
    read: async () => {
      const { rows } = await readRows<ProjectInventory>('/all-inventory')
      if (rows.every(({ currency }) => currency)) return rows
      const currencyOf = await currencyFinder()
      return rows.map((row) => ({ ...row, currency: row.currency ?? currencyOf(row.farm_id) }))
    },
    applyWrite: withWaitingStock({}),
  })

/** One project's stock: a row for each unit, or for each item of a nursery. */
export function useProjectStock(project: { id: string; farm_id: string }) {
  const { data, ...reading } = useFarmStock(project.farm_id)
  return { ...reading, rows: data?.filter((row) => row.project_id === project.id) ?? [] }
}
