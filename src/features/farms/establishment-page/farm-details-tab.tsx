/*
 * Shows a farm's basic facts, a breakdown of its area by kind of project, and its notes. Facts are
 * collected as rows first and get their dash for missing values in one place at the end. The area
 * card depends on both the farm's total area and its projects, and leaves itself out when no area
 * is allocated.
 */
import {
  type Farm,
  farmPlace,
  type FarmProject,
  SOIL_TYPE_LABELS,
  WATER_SOURCE_LABELS,
} from '@/features/farm-records'
import { amountOf, roundQuantity } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { Colors, HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { type Detail, DetailCard } from '@/ui/detail-row'
import { formatMoney, formatQuantity } from '@/ui/format'
import { NotesCard } from '@/ui/notes-card'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { AreaBar, AreaLine } from '../farm-page/overview/area-card'
import { splitArea } from '../farm-page/overview/area-split'

type FarmDetailsTabProps = { farm: Farm; projects: FarmProject[] }

/** The owner, place, land and water of a farm, and how its projects share its area. */
export function FarmDetailsTab({ farm, projects }: FarmDetailsTabProps) {
  // A missing price passes through unformatted, so the row shows a dash rather than a currency
  // symbol with no amount.
  const price = farm.land_price && formatMoney(farm.land_price, getCurrencySymbol(farm.currency))
  const rows: Detail[] = [
    { icon: 'user', label: 'المالك', value: farm.owner_name },
    { icon: 'map-pin', label: 'الموقع', value: farmPlace(farm) },
    { icon: 'tag', label: 'سعر المزرعة / الأرض', value: price },
    {
      icon: 'maximize',
      label: 'المساحة الإجمالية',
      value: farm.area_total && `${farm.area_total} دونم`,
    },
    { icon: 'layers', label: 'نوع التربة', value: labelOf(SOIL_TYPE_LABELS, farm.soil_type) },
    {
      icon: 'droplet',
      label: 'مصدر المياه',
      value: labelOf(WATER_SOURCE_LABELS, farm.water_source),
    },
    { icon: 'calendar', label: 'تاريخ التأسيس', value: farm.establishment_date },
  ]
  return (
    <TabPage>
      <DetailCard
        title="بيانات المزرعة"
        rows={rows.map((row) => ({ ...row, value: row.value || '—' }))}
      />
      <AllocationCard farm={farm} projects={projects} />
      <NotesCard notes={farm.notes} />
    </TabPage>
  )
}

const dunums = (area: number) => formatQuantity(area, 'دونم')

function AllocationCard({ farm, projects }: FarmDetailsTabProps) {
  const whole = amountOf(farm.area_total)
  const { total: allocated, parts } = splitArea(projects, whole)
  // With no allocated area there is nothing to divide, so the whole card is dropped.
  if (allocated <= 0) return null

  // Only parts of at least 12 percent get white text; smaller ones get null as their text colour.
  const segments = parts.map((part) => ({
    ...part,
    textColor: part.percent >= 12 ? HUES.white : null,
  }))
  // Rounded because subtracting decimals can leave a tail, as 0.3 - 0.1 gives 0.19999999999999998.
  // With 40 dunums and 30 allocated, 10 remain, which is 25 percent.
  const remaining = roundQuantity(whole - allocated)
  const rest = {
    label: 'مساحة متبقية',
    color: Colors.light.border,
    area: remaining,
    percent: Math.round((remaining / whole) * 100),
    textColor: 'mutedForeground',
  }
  // The remainder is added only when it is above zero. This also covers a total of 0, where the
  // division above gives no finite percentage, and projects that take more than the farm has.
  const shown = remaining > 0 ? [...segments, rest] : segments
  return (
    <TitledCard title="توزيع المساحة حسب نوع المشروع">
      <AreaBar segments={shown} />
      {shown.map(({ label, color, area }) => (
        <AreaLine key={label} color={color} text={`${label}: ${dunums(area)}`} />
      ))}
      <Text size={12} color="mutedForeground">
        {`إجمالي المخصص: ${dunums(allocated)} من ${dunums(whole)}`}
      </Text>
    </TitledCard>
  )
}
