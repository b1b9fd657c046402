import { type shownFigures, projectEntrySums } from '@/features/farm-records'
import { type Amount, roundMoney } from '@/lib/amount'
import { ownChange } from '@/lib/own-changes'

type CostEntry = { id?: string; date?: string; category: string; amount: Amount }
type ProductionEntry = {
  id?: string
  date: string
  quantity: Amount
  unit: string
  price: Amount
}

/** What a greenhouse or a hydroponic project stores in its `data`. */
export type Crop = {
  crop_type?: string
  variety?: string
  planted_area?: string
  seedling_count?: string
  harvest_frequency?: string
  cost_method?: string
  direct_cost?: Amount
  direct_cost_date?: string
  costs?: CostEntry[]
  production_entries?: ProductionEntry[]
}

export const COST_METHOD_LABELS = { detailed: 'تفصيلية', direct: 'مباشرة' }

/** The label itself is what is stored. */
const choices = (labels: string[]) => labels.map((label) => ({ value: label, label }))

export const CROP_COST_CATEGORIES = choices([
  'بذور/شتلات',
  'أسمدة',
  'مبيدات',
  'عمالة',
  'ري',
  'وقود',
  'حصاد',
  'نقل',
  'تغليف',
  'أخرى',
])

export const VEGETABLE_CROP_TYPES = choices([
  'طماطم (بندورة)',
  'خيار',
  'فلفل',
  'باذنجان',
  'كوسا',
  'بطاطس',
  'بطاطا',
  'بصل',
  'ثوم',
  'جزر',
  'ملفوف',
  'خس',
  'بروكلي',
  'قرنبيط',
  'فاصولياء',
  'بازلاء',
  'أخرى',
])

export const CROP_PRODUCTION_UNITS = choices(['كجم', 'طن', 'صندوق', 'كرتونة', 'شوال'])

export const listOf = <Entry>(stored: Entry[] | undefined) => (Array.isArray(stored) ? stored : [])

/**
 * The list with a new entry at its end. If an earlier, unanswered save has stored the entry
 * already, its id keeps it from being listed twice.
 */
export const withEntry = <Entry extends { id?: string }>(
  stored: Entry[] | undefined,
  entry: Entry,
) => [...listOf(stored).filter(({ id }) => id !== entry.id), entry]

/** Changes fields of the crop, and leaves what others have entered meanwhile. */
export const cropChange = (crop: Crop, fields: Crop) => ({
  data: ownChange<Record<string, unknown>>(crop, { ...crop, ...fields }),
})

/**
 * A crop's money, as far as this reader may see it. A customer who isn't sent the harvests sees no
 * revenue, because 0 would be wrong.
 */
export function visibleCropMoney(
  crop: Crop,
  { showsCosts, showsRevenue, showsProfit }: ReturnType<typeof shownFigures>,
  isCustomer: boolean,
) {
  const { costs, revenue } = projectEntrySums({ ...crop, costs: listOf(crop.costs) })
  const seesRevenue = showsRevenue && (!isCustomer || !!crop.production_entries)
  return {
    costs: showsCosts ? costs : undefined,
    revenue: seesRevenue ? revenue : undefined,
    net: showsCosts && seesRevenue && showsProfit ? roundMoney(revenue - costs) : undefined,
  }
}
