import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { failedReadsText } from '@/features/work'
import { today } from '@/lib/dates'
import { useRecord } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { FilterChip, FilterChipRow } from '@/ui/filter-chip'
import { Heading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { Text } from '@/ui/text'
import { Calendar } from './calendar'
import { COMPANY_EVENT_TYPES, readCompanyEvents } from './company-events'
import { periodOf, type Place } from './period'

const TYPE_FILTERS = [
  'all',
  'general_task',
  'care_task',
  'service',
  'contract',
  'asset',
  'sales_followup',
]

/** The company's dated work on one grid. */
export function CalendarScreen() {
  const { isSupportMode } = useSupportMode()
  const [place, setPlace] = useState<Place>(() => ({ view: 'month', day: today() }))
  const [chosen, setChosen] = useState('all')
  const period = periodOf(place)
  const { data, ...reading } = useRecord({
    key: ['calendar', period],
    read: () => readCompanyEvents(period),
  })
  const all = data?.rows ?? []

  return (
    <Calendar
      head={
        <Column grow>
          <Heading title="التقويم" />
        </Column>
      }
      tools={
        <>
          <FilterChipRow plain>
            {TYPE_FILTERS.map((type) => (
              <FilterChip
                key={type}
                label={COMPANY_EVENT_TYPES[type]?.plural ?? 'الكل'}
                accent={COMPANY_EVENT_TYPES[type]?.color ?? 'primary'}
                selected={type === chosen}
                onPress={() => setChosen(type)}
              />
            ))}
          </FilterChipRow>
          {isSupportMode ? (
            <Text size={12} color="mutedForeground" style={styles.note}>
              لا يمكن عرض مهام الرعاية المنجزة في وضع الدعم
            </Text>
          ) : null}
        </>
      }
      viewLabels={{ month: 'شهر', week: 'أسبوع', day: 'يوم' }}
      types={COMPANY_EVENT_TYPES}
      place={place}
      onPlace={setPlace}
      reading={reading}
      failure={failedReadsText(data?.failed)}
      events={chosen === 'all' ? all : all.filter(({ type }) => type === chosen)}
      noEventsText={all.length > 0 ? 'لا توجد أحداث من هذا النوع هذا الشهر' : undefined}
    />
  )
}

const styles = StyleSheet.create({ note: { paddingHorizontal: 16 } })
