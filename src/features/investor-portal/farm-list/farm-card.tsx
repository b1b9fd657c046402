/*
 * Draws one farm of the investor's list as a card that opens the farm when pressed. FarmCard lays
 * out the facts and the notice of pending care, and leaves the year's task progress to ThisYear,
 * which may draw nothing. Many figures can be null, so their texts are built behind a check and a
 * fact without a value gets a falsy text instead of a broken one.
 */
import { FLOW_TYPE_LABELS } from '@/features/farm-records'
import { today } from '@/lib/dates'
import { labelOf } from '@/lib/labels'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { formatDate, formatQuantity } from '@/ui/format'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { Legend } from '../parts/dot'
import { FarmHead } from '../parts/farm-head'
import { ageText } from '../age-text'
import { FARM_STATUS_BADGES } from '../farm-status'
import { openFarm } from '../links'
import { Notice } from '../parts/notice'
import { MoreLabel } from '../parts/more-label'
import { Progress } from '../parts/progress'
import type { InvestorFarmSummary } from './investor-farms'

export function FarmCard({ farm }: { farm: InvestorFarmSummary }) {
  const { area_total, currency, phases_total, management_start_date: managedSince } = farm
  // Given only for a farm being established that has phases. The !! turns a total of 0 into false,
  // so the number itself cannot end up as the text. Missing parts read as 0: 2 completed of 5 with
  // no average gives 2/5 and 0%.
  const phases =
    farm.flow_type === 'establish' &&
    !!phases_total &&
    `${farm.phases_completed ?? 0}/${phases_total} مراحل (${farm.phases_avg_pct ?? 0}%)`
  // Area and project count are compared with null, so a real 0 is still shown. A pending care
  // count of 0 is treated like a missing one and gives no notice.
  return (
    <RecordCard onPress={() => openFarm(farm)}>
      <FarmHead farm={farm} statuses={FARM_STATUS_BADGES} />
      <Facts
        facts={[
          { icon: 'maximize-2', text: area_total != null && formatQuantity(area_total, 'دونم') },
          { icon: 'layers', text: farm.projectCount != null && `${farm.projectCount} مشروع` },
          { icon: 'tag', text: labelOf(FLOW_TYPE_LABELS, farm.flow_type) },
          { icon: 'dollar-sign', text: currency && getCurrencySymbol(currency) },
        ]}
      />
      <ThisYear farm={farm} />
      {farm.carePendingCount ? (
        <Notice
          icon="alert-circle"
          color={HUES.darkYellow}
          text={`${farm.carePendingCount} مهمة رعاية معلقة`}
        />
      ) : null}
      <Facts
        facts={[
          { icon: 'clock', text: ageText(farm.age_months, 'short') },
          { icon: 'activity', text: phases, color: HUES.azure },
          { icon: 'calendar', text: managedSince && `بدء الإدارة: ${formatDate(managedSince)}` },
        ]}
      />
      <MoreLabel label="عرض التفاصيل" />
    </RecordCard>
  )
}

function ThisYear({ farm }: { farm: InvestorFarmSummary }) {
  const total = farm.current_year_total ?? 0
  // A percentage of 0 is still a known figure: total 0 with 0% draws the bar, while total 0 with
  // no percentage draws nothing.
  if (!total && farm.current_year_pct == null) return null
  const percent = farm.current_year_pct ?? 0
  // The array order is the order of the legend. Counts of 0 or null are filtered out below: 3
  // active, 0 pending, null done and 2 upcoming leave the first and the last entry.
  const tasks = [
    { word: 'جارية', count: farm.tasksActive, color: HUES.azure },
    { word: 'معلقة', count: farm.tasksPending, color: 'warning' },
    { word: 'منجزة', count: farm.tasksDone, color: 'success' },
    { word: 'القادمة', count: farm.tasksUpcoming, color: HUES.brown },
  ]
  // The year in the label relies on today() returning text that begins with the four-digit year.
  return (
    <Column gap={6}>
      <Progress
        label={`إنجاز ${today().slice(0, 4)} (${total} مهمة)`}
        value={`${percent}% مكتمل`}
        percent={percent}
      />
      <Legend
        entries={tasks
          .filter(({ count }) => !!count)
          .map(({ word, count, color }) => ({ text: `${word} ${count}`, color }))}
      />
    </Column>
  )
}
