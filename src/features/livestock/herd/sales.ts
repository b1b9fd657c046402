import type { HerdRevenue } from '@/features/farm-records'
import { sumOf } from '@/lib/amount'
import { compareDates } from '@/lib/dates'
import { INKS } from '../register/inks'

export const SALE_CATEGORY_COLORS: Record<string, string | undefined> = {
  'مبيعات نعاج': '#ca8a04',
  'مبيعات كباش': '#b45309',
  'مبيعات حملان': '#15803d',
  'مبيعات مواليد': '#0284c7',
  'مبيعات أبقار': '#4B7A2B',
  'مبيعات ثيران': '#b45309',
  'مبيعات عجول': '#0284c7',
  'مبيعات دجاج': '#ca8a04',
  'مبيعات ديوك': '#b45309',
  'مبيعات صيصان': '#16a34a',
  'مبيعات ماعز': '#7C5C3E',
  'مبيعات جداء': '#6d4c1b',
  'مبيعات خلايا': '#b45309',
  'مبيعات جمال ذكور': '#92400E',
  'مبيعات جمال إناث': '#b45309',
  'مبيعات فصلان': '#0284c7',
}

export const categoryOf = ({ sub_category, category }: HerdRevenue) =>
  sub_category || category || ''

export const colorOfCategory = (category: string) => SALE_CATEGORY_COLORS[category] ?? INKS.grey

export const revenueOf = (sales: HerdRevenue[]) => sumOf(sales, ({ amount }) => amount)

/** The largest total first. */
export const totalsByCategory = (sales: HerdRevenue[]) =>
  [...new Set(sales.map(categoryOf))]
    .map((category) => {
      const own = sales.filter((sale) => categoryOf(sale) === category)
      return { category, total: revenueOf(own), head: sumOf(own, ({ count }) => count ?? 1) }
    })
    .sort((one, other) => other.total - one.total)

export const latestFirst = (sales: HerdRevenue[]) =>
  [...sales].sort((one, other) => compareDates(other.date, one.date))

export function headText({ count, newborn_id, gender }: HerdRevenue) {
  if (count) return `${count} رأس`
  if (newborn_id && gender === 'female') return 'أنثى'
  return newborn_id && gender === 'male' ? 'ذكر' : '١ رأس'
}
