/*
 * Reads a farm's warehouse list, words its quantities and units in Arabic, and books supplies out
 * of it. The reading and the booking build their paths with `pathOf`, so the list can recognise a
 * booking by its path ending in `/use` and lower the affected quantities itself. Writes to other
 * paths go to `withWaitingWrite` instead.
 */
import { amountOf, roundQuantity, sumOf } from '@/lib/amount'
import { apiPost, type WriteOptions } from '@/lib/api'
import { labelOf } from '@/lib/labels'
import {
  readRows,
  type RecordKind,
  useRecordList,
  useWrite,
  type Waiting,
  type UnseenWrite,
  WEEK,
  withChange,
  withWaitingWrite,
} from '@/lib/records'
import { HUES } from '@/ui/colors'
import { arabicFigure } from '@/ui/format'
import type { StatusTable } from '@/ui/status-badge'

/** A supply that a farm keeps for its work: feed, fertiliser, medicine. */
export type WarehouseItem = {
  id: string
  name: string
  category: string
  /** Negative if more was used than was entered. */
  quantity: number
  unit: string
  price_per_unit: number
  notes: string | null
}

export const WAREHOUSE_CATEGORIES: StatusTable = {
  feed: { label: 'علف', color: HUES.darkAmber },
  fertilizer: { label: 'سماد', color: HUES.green },
  medicine: { label: 'دواء / علاج', color: HUES.red },
  pesticide: { label: 'مبيد', color: HUES.violet },
  seed: { label: 'بذور', color: HUES.cyan },
  equipment: { label: 'معدات', color: HUES.slate },
  fuel: { label: 'وقود', color: HUES.orange },
  other: { label: 'أخرى', color: HUES.grey },
}

export const UNIT_LABEL = {
  kg: 'كغ',
  g: 'غرام',
  ton: 'طن',
  liter: 'لتر',
  ml: 'مل',
  piece: 'قطعة',
  bag: 'كيس',
  box: 'صندوق',
  bottle: 'قارورة',
  other: 'أخرى',
}

export const warehouseUnit = (item: WarehouseItem) => labelOf(UNIT_LABEL, item.unit)

export const warehouseQuantity = (item: WarehouseItem) =>
  `${arabicFigure(amountOf(item.quantity))} ${warehouseUnit(item)}`

const pathOf = (farmId: string) => `/farms/${farmId}/warehouse`

export const warehouseKind = (farmId: string): RecordKind<WarehouseItem> => ({
  path: pathOf(farmId),
  fallbacks: {
    read: 'فشل تحميل المخزن',
    save: 'فشل حفظ البيانات. حاول مرة أخرى.',
    archive: 'فشل الحذف.',
  },
  readPage: () => readRows(pathOf(farmId)),
  storedIn: (id) => ({ path: pathOf(farmId), id }),
  // The farm id is part of the key, so that one farm's copy is not taken for another's.
  offlineCopy: () => ({ key: `warehouse:${farmId}`, seconds: WEEK }),
  // A `/use` write names its items in the body and not in the path, so each item of the list is
  // checked against it.
  applyWriteFor: () => (items, write) =>
    write.path === `${pathOf(farmId)}/use`
      ? items.map((item) => withWaitingUse(item, write))
      : withWaitingWrite(warehouseKind(farmId))(items, write),
})

export const useWarehouse = (farmId: string) => useRecordList(warehouseKind(farmId))

export type SupplyUse = { item_id: string; quantity_used: number }

/**
 * The cast below holds only for writes to `/use`, whose body `useSupplyUse` builds.
 * `applyWriteFor` checks the path before it calls this.
 */
function withWaitingUse(item: WarehouseItem, write: UnseenWrite): Waiting<WarehouseItem> {
  const { usages } = write.body as { usages: SupplyUse[] }
  const own = usages.filter(({ item_id }) => item_id === item.id)
  if (own.length === 0) return item
  // One write may name the same item twice, so its lines are added up first: 10 in stock with uses
  // of 2 and 3 leaves 5. The result is not held at zero, so 2 less 3 gives -1. Rounding removes
  // the tail that a subtraction of fractions can leave, as in 0.3 - 0.1.
  const used = sumOf(own, (usage) => usage.quantity_used)
  return withChange(item, write, { quantity: roundQuantity(amountOf(item.quantity) - used) })
}

/** Takes supplies out of the warehouse: all of them or none. */
export const useSupplyUse = (farmId: string) =>
  useWrite(({ usages, ...options }: { usages: SupplyUse[] } & WriteOptions) =>
    apiPost(`${pathOf(farmId)}/use`, { usages }, options),
  )
