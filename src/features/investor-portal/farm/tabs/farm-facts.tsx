/*
 * Turns a farm's fields into labelled rows and arranges them in three ways: a short card, a
 * specification and a details page with notes. Small builders make the rows that several of these
 * share, so an owner, a soil type or a date reads the same in each. A missing field keeps its row
 * with an empty value, and the specification tests these values to decide whether to appear.
 */
import { placeOf, SOIL_TYPE_LABELS, WATER_SOURCE_LABELS } from '@/features/farm-records'
import { type Amount, amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { type Detail, DetailCard } from '@/ui/detail-row'
import { formatDate, formatQuantity } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import type { InvestorFarm } from '../investor-farm'

const dateRow = (label: string, date: string | null) => ({ label, value: date && formatDate(date) })

/**
 * Only a missing area has no value here; 0 is formatted like other numbers. A caller for whom 0
 * means unknown has to pass null.
 */
const areaRow = (label: string, area: Amount) => ({
  label,
  value: area != null && formatQuantity(area, 'دونم'),
})

const ownerRow = (farm: InvestorFarm) => ({ label: 'المالك', value: farm.owner_name })

const landRows = ({ soil_type, water_source }: InvestorFarm) => [
  { label: 'نوع التربة', value: soil_type && labelOf(SOIL_TYPE_LABELS, soil_type) },
  { label: 'مصدر المياه', value: water_source && labelOf(WATER_SOURCE_LABELS, water_source) },
]

/**
 * Kept apart from the other dates because the details page shows it without the management period.
 */
const foundingRow = (farm: InvestorFarm) => dateRow('تاريخ التأسيس', farm.establishment_date)

const dateRows = (farm: InvestorFarm) => [
  foundingRow(farm),
  dateRow('بدء الإدارة', farm.management_start_date),
  dateRow('انتهاء الإدارة', farm.management_end_date),
]

export const FarmInfoCard = ({ farm }: { farm: InvestorFarm }) => (
  <DetailCard
    title="معلومات المزرعة"
    rows={[ownerRow(farm), ...landRows(farm), ...dateRows(farm)]}
  />
)

export function SpecificationCard({ farm }: { farm: InvestorFarm }) {
  const rows: Detail[] = [
    ...landRows(farm),
    areaRow('المساحة الإجمالية', farm.area_total),
    areaRow('المساحة المزروعة', farm.area_cultivated),
    ...dateRows(farm),
    { label: 'المنطقة', value: placeOf(farm, ' — ') },
    ownerRow(farm),
  ]
  // One filled row is enough to draw the card; if none is filled, there is no card with a bare
  // title.
  return rows.some(({ value }) => value) ? (
    <DetailCard icon="info" title="مواصفات المزرعة" rows={rows} />
  ) : null
}

/**
 * An area of 0 is turned into null before it reaches `areaRow`, so it counts as missing here,
 * unlike in the specification.
 */
export const FarmDetailsTab = ({ farm }: { farm: InvestorFarm }) => (
  <TabPage>
    <DetailCard
      icon="map"
      title="تفاصيل المزرعة"
      rows={[
        { label: 'اسم المزرعة', value: farm.name },
        ownerRow(farm),
        { label: 'المدينة', value: farm.city },
        { label: 'المنطقة', value: farm.region },
        areaRow('المساحة الكلية', amountOf(farm.area_total) || null),
        areaRow('المساحة المزروعة', amountOf(farm.area_cultivated) || null),
        ...landRows(farm),
        foundingRow(farm),
      ]}
    >
      {farm.notes ? (
        <>
          <Heading title="ملاحظات" />
          <Text>{withNumbersInOrder(farm.notes)}</Text>
        </>
      ) : null}
    </DetailCard>
  </TabPage>
)
