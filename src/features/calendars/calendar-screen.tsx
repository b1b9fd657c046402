/*
 * Shows the company's events in the shared `Calendar` and holds the state which that component
 * leaves to its caller: the chosen day with its view, and the chosen kind. The position gives a
 * period, `readCompanyEvents` reads that period, and `shownEvents` trims and titles the result on
 * each render. The filter by kind comes last, so another chip changes what is drawn but not the
 * key of the read.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { today } from '@/lib/dates'
import { failedReadsText } from '@/lib/tables'
import { useRecord } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { FilterChip, FilterChipRow } from '@/ui/lists/filter-chip'
import { Heading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { Text } from '@/ui/text'
import { WayBack } from '@/ui/bars/way-back'
import { Calendar, type CalendarWords } from './calendar'
import { CALENDAR_EVENT_TYPES, readCompanyEvents, shownEvents } from './company-events'
import { periodOf, type CalendarPosition } from './period'
import { withWaitingEvent } from './waiting-events'

/**
 * Apart from `all`, each entry must be a key of `CALENDAR_EVENT_TYPES`. A value without an entry
 * there gets the label and colour meant for `all`.
 */
const CALENDAR_TYPE_FILTERS = [
  'all',
  'general_task',
  'care_task',
  'service',
  'contract',
  'asset',
  'sales_followup',
]

const words: CalendarWords = {
  views: { month: 'شهر', week: 'أسبوع', day: 'يوم' },
  weekdays: ['سبت', 'أحد', 'اثن', 'ثلا', 'أرب', 'خمي', 'جمع'],
  count: (events, view) => {
    if (view !== 'day') return `${events} حدث`
    return events > 0 ? `${events} أحداث` : 'لا أحداث'
  },
  noEvents: (view) =>
    view === 'day'
      ? { icon: 'sun', title: 'يوم هادئ بلا أحداث' }
      : { icon: 'calendar', title: 'لا توجد أحداث' },
}

/**
 * `withWaitingEvent` takes the kinds first and returns the function that merges a write into a
 * list of events.
 */
const withWaiting = withWaitingEvent(CALENDAR_EVENT_TYPES)

/** The company's dated work on one grid. */
export function CalendarScreen() {
  const { isSupportMode } = useSupportMode()
  const [position, setPosition] = useState<CalendarPosition>(() => ({
    view: 'month',
    day: today(),
  }))
  const [chosen, setChosen] = useState('all')
  // The key holds the period and not the day, so 2027-03-05 and 2027-03-20 share one key in the
  // month view.
  const period = periodOf(position)
  const { data, ...reading } = useRecord({
    key: ['calendar', period],
    read: () => readCompanyEvents(period),
    // The data is an object, so only its `events` are replaced and the names in `failed` stay.
    applyWrite: (read, write) => ({ ...read, events: withWaiting(read.events, write) }),
  })
  // Kept apart from the filtered list, because the text for an empty month depends on whether
  // other kinds have events.
  const all = shownEvents(data?.events ?? [], period)

  return (
    <Calendar
      errorAlone
      head={
        <>
          <WayBack />
          <Column grow>
            <Heading title="التقويم" />
          </Column>
        </>
      }
      tools={
        <>
          <FilterChipRow plain>
            {CALENDAR_TYPE_FILTERS.map((type) => (
              <FilterChip
                key={type}
                label={CALENDAR_EVENT_TYPES[type]?.plural ?? 'الكل'}
                accent={CALENDAR_EVENT_TYPES[type]?.color ?? 'primary'}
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
      words={words}
      types={CALENDAR_EVENT_TYPES}
      position={position}
      onPosition={setPosition}
      reading={reading}
      failure={failedReadsText(data?.failed)}
      events={chosen === 'all' ? all : all.filter(({ type }) => type === chosen)}
      noEventsText={all.length > 0 ? 'لا توجد أحداث من هذا النوع هذا الشهر' : undefined}
    />
  )
}

const styles = StyleSheet.create({ note: { paddingHorizontal: 16 } })
