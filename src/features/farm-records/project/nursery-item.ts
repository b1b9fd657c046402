/*
 * Reads and changes the stock of a nursery, one row for each kind of plant. Rows from the server
 * are brought into one shape in readPage, and writes that still wait are applied on top of them,
 * so the counts already include sales and additions not yet sent. The quantity hook sums these
 * rows for a nursery and leaves other projects to currentQuantity. Reading and changing share one
 * query path, built from the farm and the project.
 */
import { amountOf, roundQuantity, sumOf } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import {
  type Filters,
  readRows,
  type RecordKind,
  useRecordList,
  WEEK,
  withChange,
  withWaitingWrite,
} from '@/lib/records'
import { HUES } from '@/ui/colors'
import { stockMovesOf } from '../daily/entered-records'
import type { DailyRecord } from '../daily/daily-record'
import { type HerdProject, currentQuantity, type RecordedTotals } from '../herd/herd'
import { NURSERY_TYPE_SET } from './project-types'

/** One kind of young plant in a nursery's stock. */
export type NurseryItem = {
  id: string
  farm_id: string
  project_id: string
  name: string
  category: string
  /**
   * A number once readPage has run, which applyWriteFor relies on when it adds to it.
   */
  count: number
  /** Of one seedling; unknown when it is 0 or missing. */
  cost_price?: number | null
}

export const NURSERY_CATEGORIES = [
  { value: 'tree', label: 'أشجار', color: HUES.green },
  { value: 'ornamental', label: 'نباتات زينة', color: HUES.darkPink },
  { value: 'vegetable', label: 'شتلات خضار', color: HUES.darkAmber },
]

/**
 * An unknown key becomes its own label in grey, so an item with an unlisted category can still be
 * shown.
 */
export const nurseryCategory = (key: string) =>
  NURSERY_CATEGORIES.find(({ value }) => value === key) ?? { label: key, color: HUES.grey }

export const nurseryItemKind: RecordKind<NurseryItem> = {
  path: '/nursery/items',
  fallbacks: { read: 'فشل تحميل أصناف المشتل', save: 'فشل الحفظ', archive: 'فشل الحذف' },
  readPage: async (_, place) => {
    const { rows } = await readRows<NurseryItem & { item_name?: string; current_count?: number }>(
      itemsPath(place),
    )
    // A current_count of 0 is kept, since ?? passes on only for null or undefined. The other
    // fields of the row stay as they came.
    const items = rows.map((item) => ({
      ...item,
      name: item.item_name ?? item.name ?? '',
      count: amountOf(item.current_count ?? item.count),
    }))
    return { rows: items, hasMore: false }
  },
  offlineCopy: ({ project_id }) => ({ key: `nursery_items:${project_id}`, seconds: WEEK }),
  applyWriteFor: (filters) => (items, write) => {
    const moves = stockMovesOf(write)
    // A write that moves no stock is left to the general handling of waiting writes.
    if (moves.length === 0) return withWaitingWrite(nurseryItemKind, filters)(items, write)
    return items.map((item) => {
      // Moves of other items add nothing. With a count of 100 and moves of -30 and 10, the change
      // is -20 and the count becomes 80; a change of 0 returns the item as it was.
      const change = sumOf(moves, ({ itemId, quantity }) => itemId === item.id && quantity)
      return change ? withChange(item, write, { count: roundQuantity(item.count + change) }) : item
    })
  },
}

const itemsPath = ({ farm_id, project_id }: Filters) =>
  `${nurseryItemKind.path}?farmId=${farm_id}&projectId=${project_id}`

/** The kind for changes to the items of one nursery. */
export const itemKindOf = (place: { farm_id: string; project_id: string }) => ({
  ...nurseryItemKind,
  // The id is paired with the path that the list is read by, query included, because the bare path
  // names neither farm nor project.
  storedIn: (id: string) => ({ path: itemsPath(place), id }),
})

export const useNurseryItems = (project: { id: string; farm_id: string }, enabled = true) =>
  useRecordList(nurseryItemKind, { farm_id: project.farm_id, project_id: project.id }, { enabled })

/** Like `currentQuantity`, but for a nursery the sum of its items, as soon as they are loaded. */
export function useCurrentQuantity(
  project: HerdProject & { id: string; farm_id: string },
  recorded?: RecordedTotals,
) {
  const isNursery = NURSERY_TYPE_SET.has(project.project_type)
  // Called for every project, as React hooks may not be called conditionally; the flag turns the
  // list off for other types.
  const { rows, loading, error } = useNurseryItems(project, isNursery)
  // While the items load or after an error, currentQuantity answers instead. A loaded list without
  // items gives 0.
  return isNursery && !loading && !error
    ? sumOf(rows, ({ count }) => count)
    : currentQuantity(project, recorded)
}

/** Sells seedlings of an item, or adds newly grown ones. */
export const changeSeedlingStock = (
  action: 'sell' | 'restock',
  { id, farm_id, project_id, name }: Pick<NurseryItem, 'id' | 'farm_id' | 'project_id' | 'name'>,
  body: object,
  project?: DailyRecord['project'],
) =>
  apiPost(`${nurseryItemKind.path}/${id}/${action}`, body, {
    about: { farm_id, project_id, project, extra_data: { nursery_item_name: name } },
  })
