/*
 * Groups, sums, sorts and words a herd's sales for the overview card and the history sheet.
 * `categoryOf` settles the name under which a sale is counted, and the totals and the colours both
 * go by that name.
 */
import { type HerdRevenue, saleCategoryOf } from '@/features/farm-records'
import { sumOf } from '@/lib/amount'
import { compareDates } from '@/lib/dates'
import { HUES } from '@/ui/colors'

const COLORS = {
  نعاج: HUES.yellow,
  كباش: HUES.darkAmber,
  حملان: HUES.darkGreen,
  مواليد: HUES.sky,
  أبقار: '#4B7A2B',
  ثيران: HUES.darkAmber,
  عجول: HUES.sky,
  دجاج: HUES.yellow,
  ديوك: HUES.darkAmber,
  صيصان: HUES.green,
  ماعز: '#7C5C3E',
  جداء: '#6d4c1b',
  خلايا: HUES.darkAmber,
  'جمال ذكور': HUES.brown,
  'جمال إناث': HUES.darkAmber,
  فصلان: HUES.sky,
}

/**
 * The keys are what `saleCategoryOf` makes of the labels, not the labels themselves. If two labels
 * give the same key, the later colour wins.
 */
export const SALE_CATEGORY_COLORS: Record<string, string | undefined> = Object.fromEntries(
  Object.entries(COLORS).map(([label, color]) => [saleCategoryOf(label), color]),
)

export const REGISTERED_SALES_HINT = 'مبيعات الحيوانات المسجّلة تجدها في «المبيعات»'

/**
 * The narrower category wins: a sale with both counts under `sub_category` alone. An empty string
 * falls through like a missing value, and a sale with neither lands in the group ''.
 */
export const categoryOf = ({ sub_category, category }: HerdRevenue) =>
  sub_category || category || ''

export const colorOfCategory = (category: string) => SALE_CATEGORY_COLORS[category] ?? HUES.grey

export const revenueOf = (sales: HerdRevenue[]) => sumOf(sales, ({ amount }) => amount)

/** The largest total first. */
export const totalsByCategory = (sales: HerdRevenue[]) =>
  [...new Set(sales.map(categoryOf))]
    .map((category) => {
      const own = sales.filter((sale) => categoryOf(sale) === category)
      // A sale without a count stands for one animal, so a sale of 3 and one of a single calf make
      // 4.
      return { category, total: revenueOf(own), head: sumOf(own, ({ count }) => count ?? 1) }
    })
    .sort((one, other) => other.total - one.total)

/**
 * Copies the list first, since `sort` works in place and would reorder the caller's sales.
 */
export const latestFirst = (sales: HerdRevenue[]) =>
  [...sales].sort((one, other) => compareDates(other.date, one.date))

/**
 * A count goes before the sex. Only a registered young animal sold without a count is named by its
 * sex, and whatever is left reads as one head.
 */
export function headText({ count, newborn_id, gender }: HerdRevenue) {
  if (count) return `${count} رأس`
  if (newborn_id && gender === 'female') return 'أنثى'
  return newborn_id && gender === 'male' ? 'ذكر' : '١ رأس'
}
