/*
 * Draws a month or a week as rows of day cells under the weekday names, and a legend for the
 * colours. `periodOf` and `weeksOf` turn the position into weeks, in which a gap becomes an empty
 * cell that keeps the columns aligned. Each day finds its events in `days` by its date string, and
 * a press reports the same string through `onSelect`. The grid keeps no state: the selected day is
 * the one in `position`, so the caller has to update it.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { today } from '@/lib/dates'
import { leftToRight } from '@/lib/text/left-to-right'
import { Colors, HUES } from '@/ui/colors'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import type { CalendarEvent, EventTypes } from './calendar-event'
import { dayNumber, fullDayLabel, periodOf, type CalendarPosition, weeksOf } from './period'

const MAX_DOTS = 3

type CalendarGridProps = {
  position: CalendarPosition
  /**
   * Keyed by the date strings that `weeksOf` yields. A day without events may be missing, and is
   * then drawn with an empty list.
   */
  days: ReadonlyMap<string, readonly CalendarEvent[]>
  types: EventTypes
  /** From Saturday to Friday. */
  weekdays: readonly string[]
  /**
   * Shows the total number of events on a day in place of the number beyond `MAX_DOTS`.
   */
  withCounts?: boolean
  onSelect: (day: string) => void
}

/** A month or a week. Dots on each day show the kinds of its events, up to `MAX_DOTS`. */
export const CalendarGrid = ({
  position,
  days,
  types,
  weekdays,
  withCounts,
  onSelect,
}: CalendarGridProps) => (
  <Column gap={2}>
    <Row gap={2}>
      {weekdays.map((name) => (
        <Text key={name} size={11} color="mutedForeground" style={styles.weekday}>
          {name}
        </Text>
      ))}
    </Row>
    {weeksOf(periodOf(position)).map((week, row) => (
      <Row key={row} gap={2}>
        {week.map((day, column) =>
          day ? (
            <DayCell
              key={day}
              day={day}
              types={types}
              events={days.get(day) ?? []}
              selected={day === position.day}
              withCount={withCounts}
              onPress={() => onSelect(day)}
            />
          ) : (
            <View key={column} style={styles.cell} />
          ),
        )}
      </Row>
    ))}
  </Column>
)

type DayCellProps = {
  day: string
  events: readonly CalendarEvent[]
  types: EventTypes
  selected: boolean
  withCount?: boolean
  onPress: () => void
}

function DayCell({ day, events, types, selected, withCount, onPress }: DayCellProps) {
  const isToday = day === today()
  // On the selected day the number, the dots and the count are all white, to stand out from the
  // primary background. Elsewhere this is undefined, and each falls back to its own colour.
  const ink = selected ? HUES.white : undefined
  // The set leaves one dot per colour: five events of two kinds with different colours give two
  // dots. It also keeps the colours fit to be keys below. The type of each event must be a key of
  // `types`, as its colour is read without a fallback.
  const colors = [...new Set(events.map(({ type }) => types[type]!.color))].slice(0, MAX_DOTS)
  // Counts events, not colours: 5 events give "+2", while 3 or fewer give false and no text.
  const more = events.length > MAX_DOTS && leftToRight(`+${events.length - MAX_DOTS}`)
  // With counts, a day without events has 0 here, which the condition below treats as nothing to
  // draw.
  const countText = withCount ? events.length : more
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={fullDayLabel(day) + (events.length ? `، ${events.length} حدث` : '')}
      accessibilityState={{ selected }}
      aria-pressed={selected}
      onPress={onPress}
      style={[styles.cell, isToday && styles.today, selected && styles.selected]}
    >
      <Text
        weight={isToday || selected ? 'bold' : 'regular'}
        color={ink ?? (isToday ? 'primary' : undefined)}
      >
        {dayNumber(day)}
      </Text>
      <Row gap={2} style={styles.dots}>
        {colors.map((color) => (
          <Dot key={color} color={ink ?? color} size={5} />
        ))}
        {countText ? (
          <Text size={9} color={ink ?? 'mutedForeground'} style={styles.more}>
            {countText}
          </Text>
        ) : null}
      </Row>
    </Pressable>
  )
}

const Dot = ({ color, size }: { color: string; size: number }) => (
  <View style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: color }} />
)

/**
 * The labels serve as keys, so no two types may share one.
 */
export const CalendarLegend = ({ types }: { types: EventTypes }) => (
  <Row wrap style={styles.legend}>
    {Object.values(types).map(({ label, color }) => (
      <Row key={label} gap={4}>
        <Dot color={color} size={8} />
        <Text size={11} color="mutedForeground">
          {label}
        </Text>
      </Row>
    ))}
  </Row>
)

/**
 * The row of dots has a fixed height, so the day numbers stay level whether or not a day has
 * events. In a cell `selected` comes after `today`, so its background wins when today is the
 * selected day.
 */
const styles = StyleSheet.create({
  weekday: { flex: 1, textAlign: 'center' },
  cell: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Colors.radius,
  },
  today: { backgroundColor: Colors.light.primaryLight },
  selected: { backgroundColor: Colors.light.primary },
  dots: { height: 12 },
  more: { lineHeight: 12 },
  legend: { justifyContent: 'center', columnGap: 12, rowGap: 0 },
})
