/*
 * Lists the days on which one animal was treated or vaccinated, read from the project's daily
 * records. The same rule that picks the lines to show for a record also decides whether a record
 * still waiting to be sent belongs in the list.
 */
import { StyleSheet } from 'react-native'
import {
  type DailyRecord,
  readDailyRecords,
  toStringArray,
  withWaitingRecord,
} from '@/features/farm-records'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useRecord } from '@/lib/records'
import { HUES, tintOf } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { formatDate } from '@/ui/format'
import { Column } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Text } from '@/ui/text'
import type { RegisterProject } from '../registers'

/**
 * The limit for the one read this panel makes; there is no paging, so records beyond it do not
 * appear.
 */
const MAX_LOGS = 200

/**
 * Each entry ties a kind of care to two keys of extra_data: the text saying what was given, and
 * the ids of the animals that got it.
 */
const CARE = [
  { label: '💊 علاج', text: 'treatment_notes', animals: 'treatment_animal_ids', color: HUES.amber },
  { label: '💉 لقاح', text: 'vaccination_type', animals: 'vaccine_animal_ids', color: HUES.green },
]

/** A record may treat some animals and vaccinate others. Where none are chosen, all are meant. */
const careFor = (animalId: string, { extra_data }: DailyRecord) =>
  CARE.filter(({ text, animals }) => {
    // Without a text there was no such care, whatever the ids say. With a text, ids ["a", "b"]
    // match animal "a" but not "c", and an empty list matches both.
    const ids = toStringArray(extra_data[animals])
    return extra_data[text] && (ids.length === 0 || ids.includes(animalId))
  })

/** One animal's treatments and vaccinations, from the project's daily records. */
export function AnimalDailyLogsPanel(props: { project: RegisterProject; animalId: string }) {
  const { project, animalId } = props
  // One object serves as cache key, as filter for the read and as filter for waiting records, so
  // the three cannot drift apart.
  const query = { farm_id: project.farm_id, project_id: project.id, animal_id: animalId }
  const { data, error, refresh } = useRecord({
    key: ['animal-logs', query],
    read: () => readDailyRecords(query, MAX_LOGS),
    // Records that were already in the list are kept as they are. One that a waiting write has
    // added or replaced is a new object, so it stays only if it holds care for this animal.
    applyWrite: (records, write) =>
      withWaitingRecord(query)(records, write).filter(
        (record) => records.includes(record) || careFor(animalId, record).length > 0,
      ),
  })
  if (error) return <FailureLine text="تعذّر تحميل السجلات" onRetry={refresh} />
  if (!data) return <LoadingSpinner size="small" fullScreen={false} />
  if (data.length === 0) return <Text color="mutedForeground">لا توجد سجلات مرتبطة</Text>
  return data.map((record) => (
    <Column key={record.id} gap={0} style={styles.log}>
      <Text size={12} color="mutedForeground">
        {formatDate(record.record_date)}
      </Text>
      {careFor(animalId, record).map(({ label, text, color }) => (
        <Text key={text} size={13} color={color}>
          {withNumbersInOrder(`${label}: ${record.extra_data[text]}`)}
        </Text>
      ))}
    </Column>
  ))
}

const styles = StyleSheet.create({
  log: { padding: 8, borderRadius: 8, backgroundColor: tintOf(HUES.violet) },
})
