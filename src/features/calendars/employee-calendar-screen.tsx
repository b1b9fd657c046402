/*
 * Shows the signed-in person's events in the shared `Calendar` and adds a search and a monthly
 * summary to it. Events come from one endpoint for the period around the chosen day, are cleaned
 * on arrival, and are checked against the period again before they are drawn. While the search has
 * text, its hits are passed as `found`, which replaces the grid and the day's list and hides the
 * summary.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { matchesSearch } from '@/lib/text/search'
import { apiGet } from '@/lib/api'
import { isCalendarDate, today } from '@/lib/dates'
import { useRecord } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { goBack } from '@/ui/bars/go-back'
import { Heading } from '@/ui/heading'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { SearchBar } from '@/ui/fields/search-bar'
import { Calendar, type CalendarWords } from './calendar'
import { type CalendarEvent, type EventType, statusLabelOf } from './calendar-event'
import { CALENDAR_EVENT_TYPES } from './company-events'
import { liesIn, type Period, periodOf, type CalendarPosition } from './period'
import { type EventRecords, withWaitingEvent } from './waiting-events'

const recordsOf = (type: string) => CALENDAR_EVENT_TYPES[type]?.records

/**
 * `task` is the key here for what the company's calendar calls `general_task`, so it borrows the
 * `records` of that kind. `daily_record` has none, as the company's calendar has no such kind. The
 * keys also decide which events are accepted from the server.
 */
const EMPLOYEE_EVENT_TYPES: Record<string, EventType & { records?: EventRecords }> = {
  task: {
    label: 'مهمة',
    color: HUES.brightOrange,
    icon: 'check-square',
    records: recordsOf('general_task'),
  },
  care_task: {
    label: 'رعاية',
    color: HUES.brightGreen,
    icon: 'heart',
    records: recordsOf('care_task'),
  },
  service: { label: 'خدمة', color: HUES.brightBlue, icon: 'tool', records: recordsOf('service') },
  daily_record: { label: 'سجل تشغيلي', color: '#a855f7', icon: 'clipboard' },
}

const EMPLOYEE_SUMMARY_TYPES = ['task', 'care_task', 'service']

const words: CalendarWords = {
  views: { month: 'شهري', week: 'أسبوعي', day: 'يومي' },
  weekdays: ['سبت', 'أحد', 'إثنين', 'ثلاثاء', 'أربعاء', 'خميس', 'جمعة'],
  countsByDay: true,
  // Only one event takes the singular; zero gives `0 أحداث`.
  count: (events) => `${events} ${events === 1 ? 'حدث' : 'أحداث'}`,
  noEvents: () => ({ icon: 'calendar', title: 'لا توجد أحداث في هذا اليوم' }),
}

/** Leaves out events without a valid date, and those of an unknown kind. */
async function readOwnEvents(period: Period): Promise<CalendarEvent[]> {
  const answer = await apiGet<{ events?: CalendarEvent[] }>(
    `/employee/calendar?${new URLSearchParams(period)}`,
  )
  // Cuts a timestamp to its day, so `2027-03-05T08:00:00Z` becomes `2027-03-05` and compares
  // correctly with the period's ends. `String` keeps a missing date from throwing before the
  // filter drops it. `Object.hasOwn` ignores inherited names, so a type such as `toString` doesn't
  // pass as a known kind.
  return (answer.events ?? [])
    .map((event) => ({ ...event, date: String(event.date).slice(0, 10) }))
    .filter(({ date, type }) => isCalendarDate(date) && Object.hasOwn(EMPLOYEE_EVENT_TYPES, type))
}

/**
 * Takes the search first and returns a test for `filter`. The labels of status and kind are
 * matched too, so typing the name of a kind finds its events.
 */
const isHit = (search: string) => (event: CalendarEvent) =>
  matchesSearch(
    search,
    event.title,
    statusLabelOf(event),
    EMPLOYEE_EVENT_TYPES[event.type]?.label,
    event.farm_name,
  )

/** The signed-in person's own work, by its date. */
export function EmployeeCalendarScreen() {
  const { user } = useAuth()
  const [position, setPosition] = useState<CalendarPosition>(() => ({
    view: 'month',
    day: today(),
  }))
  /** Null while the search bar is closed. */
  const [search, setSearch] = useState<string | null>(null)
  const period = periodOf(position)
  const { data = [], ...reading } = useRecord({
    key: ['employee-calendar', period],
    read: () => readOwnEvents(period),
    applyWrite: withWaitingEvent(EMPLOYEE_EVENT_TYPES, user?.id),
  })
  // Runs on the data after waiting writes are merged in, so an event dated outside the period is
  // neither counted nor found.
  const events = data.filter(({ date }) => liesIn(period, date))
  // Undefined, not an empty list, while the bar is closed or holds only spaces, so the calendar
  // stays visible until something is typed.
  const found = search?.trim() ? events.filter(isHit(search)) : undefined

  return (
    <Calendar
      head={
        <>
          <IconButton icon="arrow-right" color="primary" label="رجوع" onPress={goBack} />
          <Column grow>
            <Heading title="تقويمي" />
          </Column>
          <IconButton
            icon="search"
            color="primary"
            label="بحث"
            onPress={() => setSearch(search === null ? '' : null)}
          />
        </>
      }
      tools={
        <>
          {search === null ? null : (
            <View style={styles.tool}>
              <SearchBar
                value={search}
                onChangeText={setSearch}
                placeholder="بحث في جميع الأحداث..."
                autoFocus
              />
            </View>
          )}
          {position.view === 'month' && !found ? <MonthlySummary events={events} /> : null}
        </>
      }
      types={EMPLOYEE_EVENT_TYPES}
      onPosition={setPosition}
      words={words}
      position={position}
      reading={reading}
      events={events}
      found={found}
    />
  )
}

function MonthlySummary({ events }: { events: readonly CalendarEvent[] }) {
  // Kinds without events get no badge. Daily records have no badge of their own but do count in
  // the total: two tasks and one daily record give a 2 for tasks and a total of 3. With daily
  // records alone, nothing is drawn.
  const counts = EMPLOYEE_SUMMARY_TYPES.map((kind) => ({
    ...EMPLOYEE_EVENT_TYPES[kind]!,
    count: events.filter(({ type }) => type === kind).length,
  })).filter(({ count }) => count > 0)
  if (counts.length === 0) return null
  return (
    <Row wrap style={styles.tool}>
      {counts.map(({ label, color, count }) => (
        <Badge key={label} color={color} label={`${count} ${label}`} />
      ))}
      <Badge label={`${events.length} إجمالي`} />
    </Row>
  )
}

const styles = StyleSheet.create({
  tool: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 4 },
})
