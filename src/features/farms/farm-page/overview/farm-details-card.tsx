/*
 * Shows a farm's recorded details as one card of icon, label and value rows. The farm record is
 * turned into ready text here: codes such as the soil type go through label tables, areas get
 * their unit, and the price gets its currency. DetailCard receives the finished rows in the order
 * in which they are listed.
 */
import {
  type Farm,
  farmPlace,
  MANAGEMENT_TYPE_LABELS,
  SOIL_TYPE_LABELS,
  WATER_SOURCE_LABELS,
} from '@/features/farm-records'
import { type Amount, amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { getCurrencySymbol } from '@/lib/currencies'
import { type Detail, DetailCard } from '@/ui/detail-row'
import { formatMoney } from '@/ui/format'

/**
 * amountOf serves only as the test for a usable amount; the text shows the area as it was
 * recorded. An area that reads as 0 becomes a dash.
 */
const dunums = (area: Amount) => (amountOf(area) ? `${area} دونم` : '—')

/**
 * Unlike `dunums`, this formats the parsed number, not the recorded value. A price of 0 counts as
 * not given and shows a dash, not a zero amount.
 */
function landPrice({ land_price, currency }: Farm) {
  const price = amountOf(land_price)
  return price ? formatMoney(price, getCurrencySymbol(currency)) : '—'
}

export function FarmDetailsCard({ farm }: { farm: Farm }) {
  // Owner, price and areas bring their own dash when missing. The dates, the address and the
  // management type are passed on as they are, so an empty one reaches DetailCard empty. The `&&`
  // keeps labelOf from being asked about an empty management type.
  const rows: Detail[] = [
    { icon: 'hash', label: 'رقم المزرعة', value: farm.farm_code },
    { icon: 'user', label: 'المالك', value: farm.owner_name || '—' },
    { icon: 'map-pin', label: 'الموقع', value: farmPlace(farm) },
    { icon: 'tag', label: 'سعر المزرعة / الأرض', value: landPrice(farm) },
    { icon: 'maximize', label: 'المساحة الإجمالية', value: dunums(farm.area_total) },
    { icon: 'grid', label: 'المساحة المزروعة', value: dunums(farm.area_cultivated) },
    { icon: 'layers', label: 'نوع التربة', value: labelOf(SOIL_TYPE_LABELS, farm.soil_type) },
    {
      icon: 'droplet',
      label: 'مصدر المياه',
      value: labelOf(WATER_SOURCE_LABELS, farm.water_source),
    },
    { icon: 'zap', label: 'الكهرباء', value: farm.has_electricity ? 'متاحة' : 'غير متاحة' },
    { icon: 'navigation', label: 'الطرق', value: farm.has_roads ? 'متاحة' : 'غير متاحة' },
    { icon: 'calendar', label: 'تاريخ التأسيس', value: farm.establishment_date },
    { icon: 'calendar', label: 'بدء الإدارة', value: farm.management_start_date },
    { icon: 'calendar', label: 'انتهاء العقد', value: farm.management_end_date },
    {
      icon: 'briefcase',
      label: 'نوع الإدارة',
      value: farm.management_type && labelOf(MANAGEMENT_TYPE_LABELS, farm.management_type),
    },
    { icon: 'home', label: 'العنوان التفصيلي', value: farm.address },
  ]
  return <DetailCard title="تفاصيل المزرعة" rows={rows} />
}
