/*
 * Lists a farm's recorded details as label and value rows in a titled card. Every value is first
 * turned into text or null in one table, and the rendering then drops whatever is empty. The
 * choice between a dash and no row at all is therefore made in the table: a dash is text and keeps
 * its row.
 */
import { amountOf } from '@/lib/amount'
import { getCurrencySymbol } from '@/ui/currencies'
import type { IconName } from '@/ui/icon'
import type { Amount, Farm } from '../../records/farm'
import { SOIL_TYPE_LABELS, tr, WATER_SOURCE_LABELS } from '../../vocabulary/farm-labels'
import { DetailRow } from '../detail-row'
import { farmPlace } from '../farm-place'
import { TitledCard } from '../titled-card'

/** The overview has shorter names for these than the form in which they are chosen. */
const MANAGEMENT_TYPE_LABELS: Record<string, string> = {
  full: 'إدارة كاملة',
  partial: 'إدارة جزئية',
  consulting: 'استشارية',
  technical: 'فنية',
}

/**
 * The amount is parsed only to see whether there is one; the text shows the area as it was stored.
 * '50' gives '50 دونم', and 0 gives a dash.
 */
const dunums = (area: Amount) => (amountOf(area) ? `${area} دونم` : '—')

/**
 * A price of 0 counts as not given and becomes a dash. Other prices are grouped in the way of the
 * device's locale, so 1500000 reads 1,500,000 in English.
 */
function landPrice({ land_price, currency }: Farm) {
  const price = amountOf(land_price)
  return price ? `${price.toLocaleString()} ${getCurrencySymbol(currency)}` : '—'
}

export function FarmDetailsCard({ farm }: { farm: Farm }) {
  // Icons repeat but labels must not, since the label is also the row's React key. The dates, the
  // address and the management type have no dash to fall back on, so their rows vanish when
  // nothing is recorded.
  const rows: [icon: IconName, label: string, value: string | null][] = [
    ['hash', 'رقم المزرعة', farm.farm_code],
    ['user', 'المالك', farm.owner_name || '—'],
    ['map-pin', 'الموقع', farmPlace(farm)],
    ['tag', 'سعر المزرعة / الأرض', landPrice(farm)],
    ['maximize', 'المساحة الإجمالية', dunums(farm.area_total)],
    ['grid', 'المساحة المزروعة', dunums(farm.area_cultivated)],
    ['layers', 'نوع التربة', tr(SOIL_TYPE_LABELS, farm.soil_type)],
    ['droplet', 'مصدر المياه', tr(WATER_SOURCE_LABELS, farm.water_source)],
    ['zap', 'الكهرباء', farm.has_electricity ? 'متاحة' : 'غير متاحة'],
    ['navigation', 'الطرق', farm.has_roads ? 'متاحة' : 'غير متاحة'],
    ['calendar', 'تاريخ التأسيس', farm.establishment_date],
    ['calendar', 'بدء الإدارة', farm.management_start_date],
    ['calendar', 'انتهاء العقد', farm.management_end_date],
    [
      'briefcase',
      'نوع الإدارة',
      farm.management_type && tr(MANAGEMENT_TYPE_LABELS, farm.management_type),
    ],
    ['home', 'العنوان التفصيلي', farm.address],
  ]
  return (
    <TitledCard title="تفاصيل المزرعة">
      {rows.map(([icon, label, value]) =>
        value ? <DetailRow key={label} icon={icon} label={label} value={value} /> : null,
      )}
    </TitledCard>
  )
}
