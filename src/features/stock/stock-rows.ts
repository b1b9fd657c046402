import {
  type NurseryItem,
  nurseryItemKind,
  type StockMove,
  stockMovesOf,
} from '@/features/farm-records'
import { type Amount, amountOf, roundQuantity } from '@/lib/amount'
import { type Waiting, type WaitingWrite, withChange } from '@/lib/records'

/** What lies in a farm's store of one project's produce, or of one nursery item. */
export type ProjectInventory = {
  id: string
  farm_id: string
  project_id: string
  project_name?: string | null
  project_type?: string | null
  farm_name?: string | null
  /** The farm's, where the server tells it. */
  currency?: string | null
  item_name?: string | null
  item_category?: string | null
  nursery_item_id?: string | null
  /** Below zero when more was sold than the records have stored. */
  current_stock: Amount
  stock_unit?: string | null
  last_updated?: string | null
  /** The project no longer exists. */
  is_stale?: boolean
  /** The server makes this row of a record that its answer lacks; it has no id there yet. */
  isExpected?: boolean
}

type Row = Waiting<ProjectInventory>
/** Whose stock a list is. In that of all farms no row is foreseen: it would lack its farm's currency. */
type Scope = { farm_id?: string; project_id?: string }

/** People write the kilogram in several ways. */
export const plainUnit = (unit: string | null | undefined) =>
  (unit ?? '')
    .trim()
    .replace(/^(كجم|كغم|كيلو)$/, 'كغ')
    .replace(/^—$/, '')

const produceOf = (rows: Row[], { record }: StockMove) =>
  rows.filter((row) => row.project_id === record.project_id && !row.nursery_item_id)

/** Kilos and crates don't add up; an empty row takes any unit. */
function rowOf(rows: Row[], move: StockMove) {
  const { itemId, record } = move
  if (itemId) return rows.find((row) => row.nursery_item_id === itemId)
  if (record.inventory_id) return rows.find((row) => row.id === record.inventory_id)
  const produce = produceOf(rows, move)
  const unit = plainUnit(record.production_unit)
  return (
    produce.find((row) => plainUnit(row.stock_unit) === unit) ??
    produce.find((row) => !unit || !plainUnit(row.stock_unit) || !amountOf(row.current_stock))
  )
}

/** Only a project's first row is foreseen: a sale that names no row is taken from that one. */
function withExpectedRow(rows: Row[], move: StockMove, scope: Scope): Row[] {
  const { farm_id, project_id, project } = move.record
  const isHere = farm_id === scope.farm_id && (!scope.project_id || project_id === scope.project_id)
  const isFirst = !move.itemId && move.quantity > 0 && produceOf(rows, move).length === 0
  if (!isHere || !isFirst || !farm_id || !project_id) return rows
  const names = project && { project_name: project.name, project_type: project.project_type }
  const id = `expected-${project_id}`
  return [...rows, { ...names, id, farm_id, project_id, current_stock: 0, isExpected: true }]
}

function moved(row: Row, { record, quantity }: StockMove) {
  const stock = amountOf(row.current_stock)
  const takesUnit = !plainUnit(row.stock_unit) || (stock === 0 && quantity > 0)
  return {
    current_stock: roundQuantity(stock + quantity),
    stock_unit: (takesUnit && !row.nursery_item_id && record.production_unit) || row.stock_unit,
  }
}

const isItemChange = ({ method, path }: WaitingWrite) =>
  method !== 'POST' && path.startsWith(nurseryItemKind.path)

/** A nursery item's row follows the item when that is counted anew or deleted. */
const withWaitingItem = (rows: Row[], write: WaitingWrite) =>
  rows.flatMap((row) => {
    if (write.path !== `${nurseryItemKind.path}/${row.nursery_item_id}`) return row
    if (write.method === 'DELETE') return []
    const { count, name, category } = write.body as Partial<NurseryItem>
    return withChange(row, write, {
      current_stock: count ?? row.current_stock,
      item_name: name ?? row.item_name,
      item_category: category ?? row.item_category,
    })
  })

/** The stock after a write of this phone: what was stored can be sold, and nothing is sold twice. */
export const withWaitingStock = (scope: Scope) => (listed: Row[], write: WaitingWrite) => {
  let rows = isItemChange(write) ? withWaitingItem(listed, write) : listed
  for (const move of stockMovesOf(write)) {
    rows = withExpectedRow(rows, move, scope)
    const target = rowOf(rows, move)
    rows = rows.map((row) => (row === target ? withChange(row, write, moved(row, move)) : row))
  }
  return rows
}
