/*
 * Draws a calendar from events and a position that its caller owns: a period grid in the month and
 * week views, and below it the chosen day's events as cards. It keeps no position of its own; the
 * arrows, the tabs, the grid and the button for today all report a new one through `onPosition`,
 * and the caller passes it back. Search results, when given, take the place of both the grid and
 * the day's list. Loading and failure decide whether an empty list may be described as having no
 * events.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { today } from '@/lib/dates'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row, Screen } from '@/ui/layout'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { TabBar } from '@/ui/bars/tab-host'
import { Text } from '@/ui/text'
import {
  type CalendarEvent,
  type EventType,
  type EventTypes,
  groupByDay,
  statusLabelOf,
} from './calendar-event'
import { CalendarGrid, CalendarLegend } from './calendar-grid'
import {
  type CalendarView,
  fullDayLabel,
  periodTitle,
  type CalendarPosition,
  stepped,
} from './period'
import { useEventOpener } from './use-event-opener'

const LOAD_FAILED = 'فشل تحميل الأحداث. تحقق من الاتصال وأعد المحاولة.'

/** The texts that differ between the two calendars. */
export type CalendarWords = {
  /**
   * The order of the keys is the order of the tabs, which are built from these entries.
   */
  views: Record<CalendarView, string>
  /** From Saturday to Friday. */
  weekdays: readonly string[]
  /** Whether the week also shows on each day how many events it has. */
  countsByDay?: boolean
  /** How many events the chosen day has. */
  count: (events: number, view: CalendarView) => string
  /** Shown for a day without events. */
  noEvents: (view: CalendarView) => { icon: IconName; title: string }
}

type CalendarProps = {
  /** The screen's title and its own buttons; «اليوم» follows them. */
  head: ReactNode
  /** Drawn under the choice of view. */
  tools?: ReactNode
  words: CalendarWords
  /**
   * Needs an entry for the type of each event that is passed in, because a card reads its colour
   * and icon from here without a check.
   */
  types: EventTypes
  position: CalendarPosition
  onPosition: (position: CalendarPosition) => void
  /** What `useRecord` returns besides the events. */
  reading: { loading: boolean; error: string | null; isOutdated: boolean; refresh: () => unknown }
  /** Names the kinds of events that could not be read. */
  failure?: string | null
  /** Whether an error replaces the days if nothing could be read. Otherwise it shows above them. */
  errorAlone?: boolean
  events: readonly CalendarEvent[]
  /** Shown under a month without events. */
  noEventsText?: string
  /** The results of a search, which are shown instead of the days. */
  found?: readonly CalendarEvent[]
}

/** Events by month, week or day, and under them those of the chosen day as cards. */
export function Calendar(props: CalendarProps) {
  const { head, tools, words, types, position, onPosition, reading, events, found } = props
  const { noEventsText = 'لا توجد أحداث هذا الشهر' } = props
  const { loading, error, isOutdated, refresh } = reading
  // The two belong together: a tap may only set which farm is open, and `openedFarm` must be drawn
  // below for that farm to appear.
  const { openerOfEvent, openedFarm } = useEventOpener()

  const days = groupByDay(events)
  // An empty `found` still counts as a search, since `??` passes over only null and undefined. A
  // search without hits therefore lists nothing instead of falling back to the day's events.
  const listed = found ?? days.get(position.day) ?? []
  const showsErrorAlone = !!error && !!props.errorAlone
  // An error or outdated data outranks the caller's `failure`, which names only some kinds. Both
  // show the same fixed text, not the error's own message.
  const failure = (error || isOutdated ? LOAD_FAILED : props.failure) ?? null
  // Guards every statement that there is nothing: the note under an empty month, the empty state
  // and a count of zero. If one kind failed to load, a day without events may still have some, so
  // none of these is shown. A count above zero shows regardless.
  const hasAllEvents = !loading && !failure

  // Kept apart from the rest of the header because it is also drawn when an error replaces the
  // days, so that the person can still move to another period. Earlier is on the right, as the
  // text runs from right to left.
  const steps = (
    <Row style={styles.steps}>
      <IconButton
        icon="chevron-right"
        size={24}
        color="primary"
        label="الفترة السابقة"
        onPress={() => onPosition(stepped(position, -1))}
      />
      <Heading title={periodTitle(position)} />
      <IconButton
        icon="chevron-left"
        size={24}
        color="primary"
        label="الفترة التالية"
        onPress={() => onPosition(stepped(position, 1))}
      />
    </Row>
  )
  const header = found ? (
    <Heading title={`نتائج البحث (${found.length})`} />
  ) : (
    <>
      {steps}
      {position.view === 'day' ? null : (
        <CalendarGrid
          position={position}
          days={days}
          types={types}
          weekdays={words.weekdays}
          withCounts={words.countsByDay && position.view === 'week'}
          onSelect={(day) => onPosition({ ...position, day })}
        />
      )}
      {position.view === 'month' && hasAllEvents && events.length === 0 ? (
        <Text color="mutedForeground" style={styles.note}>
          {noEventsText}
        </Text>
      ) : null}
      <CalendarLegend types={types} />
      <Row style={styles.day}>
        <Text weight="bold" size={15}>
          {fullDayLabel(position.day)}
        </Text>
        {listed.length > 0 || hasAllEvents ? (
          <Badge variant="primary" label={words.count(listed.length, position.view)} />
        ) : null}
      </Row>
    </>
  )

  // The order matters: an unfinished or failed read is ruled out first, and only then is the text
  // for a search or for a day chosen.
  const empty = () => {
    if (!hasAllEvents) return null
    if (found) return { icon: 'calendar', title: 'لا توجد نتائج مطابقة' } as const
    return words.noEvents(position.view)
  }

  // Each row's id joins the event's id and type, so records of different kinds with the same id
  // stay distinct. The button for today changes only the day and keeps the view.
  return (
    <Screen>
      <Row gap={12} style={styles.head}>
        {head}
        <Button
          label="اليوم"
          size="sm"
          variant="outline"
          onPress={() => onPosition({ ...position, day: today() })}
        />
      </Row>
      <TabBar
        fill
        tabs={Object.entries(words.views).map(([id, label]) => ({ id, label }))}
        selected={position.view}
        onSelect={(view) => onPosition({ ...position, view: view as CalendarView })}
      />
      {tools}
      <FailureLine band text={showsErrorAlone ? null : failure} onRetry={refresh} />
      <RecordList
        list={{
          rows: listed.map((event) => ({ id: `${event.id} ${event.type}`, event })),
          loading,
          error: showsErrorAlone ? LOAD_FAILED : null,
          refresh,
        }}
        loadingMessage="جاري التحميل…"
        header={<Column style={styles.header}>{showsErrorAlone ? steps : header}</Column>}
        empty={empty()}
        card={({ event }) => (
          <EventCard
            event={event}
            type={types[event.type]!}
            withDate={!!found}
            onPress={openerOfEvent(event)}
          />
        )}
      />
      {openedFarm}
    </Screen>
  )
}

/**
 * `withDate` is set for search results, which can be of different days; otherwise the heading
 * above the cards already gives the date. Without `onPress` the card also loses its chevron.
 */
type EventCardProps = {
  event: CalendarEvent
  type: EventType
  withDate: boolean
  onPress?: () => void
}

/**
 * The icon's background appends two hex digits of opacity to the kind's colour: `#a855f7` becomes
 * `#a855f720`, which is 32 of 255 or about 13%. This works only for colours written as `#` and six
 * digits.
 */
const EventCard = ({ event, type, withDate, onPress }: EventCardProps) => (
  <Card padding={12} onPress={onPress} style={[styles.card, { borderStartColor: type.color }]}>
    <View style={[styles.icon, { backgroundColor: `${type.color}20` }]}>
      <Icon name={type.icon} size={18} color={type.color} />
    </View>
    <Column grow gap={2}>
      <Text weight="semibold" numberOfLines={2}>
        {event.title}
      </Text>
      <Facts
        size={12}
        facts={[
          { text: type.label, color: type.color },
          { text: statusLabelOf(event) },
          { text: withDate && formatDate(event.date) },
        ]}
      />
      {event.waiting ? <WaitingBadge /> : null}
    </Column>
    {onPress ? <Icon name="chevron-left" color="mutedForeground" /> : null}
  </Card>
)

const styles = StyleSheet.create({
  head: { minHeight: 48, paddingHorizontal: 16, paddingTop: 4 },
  header: { marginTop: -8, marginBottom: 12 },
  steps: { justifyContent: 'space-between', paddingHorizontal: 8 },
  note: { textAlign: 'center' },
  day: { justifyContent: 'space-between', minHeight: 32 },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, borderStartWidth: 3 },
  icon: { padding: 9, borderRadius: Colors.radius },
})
