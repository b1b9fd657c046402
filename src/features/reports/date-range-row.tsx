/*
 * Shows the two date fields of a range, a button that applies it and, once a date is set, one that
 * clears it. The range belongs to the parent: a change to either day goes up as a whole new range,
 * and only the number of clearings is kept here.
 */
import { useState } from 'react'
import { Keyboard, StyleSheet } from 'react-native'
import { DateField } from '@/ui/fields/date-field'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { type DateRange, NO_RANGE } from './report'

type DateRangeRowProps = {
  range: DateRange
  onChange: (range: DateRange) => void
  onApply: () => unknown
}

export function DateRangeRow({ range, onChange, onApply }: DateRangeRowProps) {
  const { dateFrom, dateTo } = range
  // A new key also clears a half-typed date, which is not in `range` yet.
  const [clearings, setClearings] = useState(0)
  const clear = () => {
    onChange(NO_RANGE)
    setClearings(clearings + 1)
  }
  // The parent has the typed days already, so nothing is passed along.
  const apply = () => {
    Keyboard.dismiss()
    onApply()
  }
  // Days such as 2026-01-01 compare correctly as text. An end without a start gives no error,
  // since no text is less than an empty one.
  return (
    <Row style={styles.row}>
      <Column key={clearings} grow gap={6}>
        <DateField
          label="من"
          value={dateFrom}
          onChange={(day) => onChange({ ...range, dateFrom: day })}
        />
        <DateField
          label="إلى"
          value={dateTo}
          error={dateTo && dateTo < dateFrom ? 'يسبق تاريخ البداية' : null}
          onChange={(day) => onChange({ ...range, dateTo: day })}
        />
      </Column>
      <Column gap={10} style={styles.buttons}>
        <IconButton icon="filter" label="تصفية" color="primary" onPress={apply} />
        {dateFrom || dateTo ? (
          <IconButton icon="x" label="مسح الفترة" color="destructive" onPress={clear} />
        ) : null}
      </Column>
    </Row>
  )
}

const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', paddingHorizontal: 16, paddingTop: 8 },
  buttons: { paddingTop: 30 },
})
