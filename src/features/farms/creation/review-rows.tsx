/*
 * Draws label and value pairs in two columns and leaves the choice of rows to the caller.
 */
import { StyleSheet, View } from 'react-native'
import { Text } from '@/ui/text'

/** What was entered, line by line: a label and its value. */
export function ReviewRows({
  rows,
}: {
  rows: readonly (readonly [label: string, value: string])[]
}) {
  // Labels serve as keys and must be unique within one list. An empty value still takes up a line.
  return rows.map(([label, value]) => (
    <View key={label} style={styles.row}>
      <Text color="mutedForeground" style={styles.label}>
        {label}:
      </Text>
      <Text weight="semibold" style={styles.value}>
        {value}
      </Text>
    </View>
  ))
}

/**
 * The flex values split the width two to three, so the values line up across rows.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  label: { flex: 2 },
  value: { flex: 3 },
})
