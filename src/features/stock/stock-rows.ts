import {
  countedUnit,
  type DailyRecord,
  type NurseryItem,
  nurseryItemKind,
  plainUnit,
  stockChangeOf,
  type StockMove,
  stockMovesOf,
  sumsByUnit,
  unitOf,
} from '@/features/farm-records'
import { type Amount, amountOf, roundQuantity } from '@/lib/amount'
import type { Changes } from '@/lib/own-changes'
import { type Waiting, type UnseenWrite, withChange } from '@/lib/records'

/** A farm's stock of one project's produce, or of one nursery item. */
export type ProjectInventory = {
  id: string
  farm_id: string
  project_id: string
  project_name?: string | null
  project_type?: string | null
  farm_name?: string | null
  /** The farm's; not every server sends it. */
  currency?: string | null
  item_name?: string | null
  item_category?: string | null
  nursery_item_id?: string | null
  /** Negative if more was sold than the records have stored. */
  current_stock: Amount
  stock_unit?: string | null
  last_updated?: string | null
  /** The project no longer exists. */
  is_stale?: boolean
  /** Worked out on this phone: the server's answer has no such row yet, and no id for it. */
  isExpected?: boolean
  /** Can't be sold yet: a sale without a row's id is taken from the project's first row, not this one. */
  isUnsellable?: boolean
}

type Row = Waiting<ProjectInventory>
/**
 * Whose stock a list shows: without a `farm_id`, that of all farms. Such a list gets no expected
 * rows, because they would lack a currency.
 */
type Scope = { farm_id?: string; project_id?: string }

const produceOf = (rows: Row[], { record }: StockMove) =>
  rows.filter((row) => row.project_id === record.project_id && !row.nursery_item_id)

export const hasUnit = (row: Row, unit: string | null | undefined, type = row.project_type) =>
  countedUnit(row.stock_unit, type) === countedUnit(unit, type)

/**
 * The row whose stock a record changes: that of its unit, or an empty one, which takes any unit. A
 * sale that names no row, and whose unit no row has, is taken from the project's first row.
 */
function rowOf(rows: Row[], move: StockMove) {
  const { itemId, record } = move
  if (itemId) return rows.find((row) => row.nursery_item_id === itemId)
  if (record.inventory_id) return rows.find((row) => row.id === record.inventory_id)
  const produce = produceOf(rows, move)
  const type = produce[0]?.project_type ?? record.project?.project_type
  return (
    produce.find((row) => hasUnit(row, record.production_unit, type)) ??
    (record.record_source === 'stock_sale' ? produce[0] : undefined) ??
    produce.find((row) => !amountOf(row.current_stock))
  )
}

function withExpectedRow(rows: Row[], move: StockMove, scope: Scope): Row[] {
  const { farm_id, project_id, project, production_unit } = move.record
  const isHere = farm_id === scope.farm_id && (!scope.project_id || project_id === scope.project_id)
  const isNew = !move.itemId && move.quantity > 0 && !rowOf(rows, move)
  if (!isHere || !isNew || !farm_id || !project_id) return rows
  return [
    ...rows,
    {
      ...(project && { project_name: project.name, project_type: project.project_type }),
      farm_id,
      project_id,
      stock_unit: production_unit,
      current_stock: 0,
      ...expected(project_id, produceOf(rows, move).length),
    },
  ]
}

const expected = (projectId: string, index: number) => ({
  id: `expected-${projectId}-${index}`,
  isExpected: true,
  isUnsellable: index > 0,
})

type Project = { id: string; farm_id: string; name?: string; project_type?: string }

/** A project's stock, counted from its records, for a server that has no row for it. */
export const stockFromRecords = (
  { id, farm_id, name, project_type }: Project,
  records: DailyRecord[],
): Row[] =>
  // The oldest first, because the server takes a sale without a row's id from the oldest stock.
  sumsByUnit([...records].reverse(), (record) => ({
    quantity: stockChangeOf(record),
    unit: unitOf(record),
    type: project_type,
  }))
    .filter(({ sum }) => sum !== 0)
    .map(({ unit, sum }, index) => ({
      farm_id,
      project_id: id,
      project_name: name,
      project_type,
      stock_unit: unit,
      current_stock: sum,
      ...expected(id, index),
    }))

function stockAfterMove(row: Row, { record, quantity }: StockMove) {
  const stock = amountOf(row.current_stock)
  const { production_unit: unit } = record
  const takesUnit = !plainUnit(row.stock_unit) || (stock === 0 && !hasUnit(row, unit))
  return {
    current_stock: roundQuantity(stock + quantity),
    stock_unit: takesUnit && !row.nursery_item_id ? unit : row.stock_unit,
  }
}

const isItemChange = ({ method, path }: UnseenWrite) =>
  method !== 'POST' && path.startsWith(nurseryItemKind.path)

/** Changes and deletions of a nursery item also apply to its row. */
const withWaitingItem = (rows: Row[], write: UnseenWrite) =>
  rows.flatMap((row) => {
    if (write.path !== `${nurseryItemKind.path}/${row.nursery_item_id}`) return row
    if (write.method === 'DELETE') return []
    const { count, name, category } = write.body as Changes<NurseryItem>
    return withChange(row, write, {
      current_stock: count ?? row.current_stock,
      item_name: name ?? row.item_name,
      item_category: category ?? row.item_category,
    })
  })

/** Applies a write of this phone, so that what it stored can be sold, and nothing is sold twice. */
export const withWaitingStock = (scope: Scope) => (listed: Row[], write: UnseenWrite) => {
  let rows = isItemChange(write) ? withWaitingItem(listed, write) : listed
  for (const move of stockMovesOf(write)) {
    rows = withExpectedRow(rows, move, scope)
    const target = rowOf(rows, move)
    rows = rows.map((row) =>
      row === target ? withChange(row, write, stockAfterMove(row, move)) : row,
    )
  }
  return rows
}
