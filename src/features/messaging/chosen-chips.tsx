/*
 * Draws a list of options that the parent owns, and hands back a shorter copy when one is removed.
 */
import { StyleSheet } from 'react-native'
import type { Option } from '@/lib/labels'
import { Colors } from '@/ui/colors'
import { IconButton } from '@/ui/icon-button'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

export type ChosenProps = {
  /**
   * Each `value` is also the React key of its chip, so values must be unique within the list.
   */
  chosen: readonly Option[]
  /**
   * Gets a new array without the removed entry, which is found by object identity. The array
   * passed in stays unchanged.
   */
  onChange: (chosen: readonly Option[]) => void
}

/** The chosen recipients, each with a button that removes it. */
export function ChosenChips({ chosen, onChange }: ChosenProps) {
  if (chosen.length === 0) return null
  return (
    <Row wrap>
      {chosen.map((option) => (
        <Row key={option.value} gap={4} style={styles.chip}>
          <Text size={13} color="primary" numberOfLines={1} style={styles.name}>
            {option.label}
          </Text>
          <IconButton
            icon="x"
            size={16}
            color="primary"
            label={`إزالة ${option.label}`}
            onPress={() => onChange(chosen.filter((other) => other !== option))}
          />
        </Row>
      ))}
    </Row>
  )
}

/**
 * `maxWidth` and `flexShrink` work together: a long label is cut to one line instead of widening
 * the chip beyond its row.
 */
const styles = StyleSheet.create({
  chip: {
    maxWidth: '100%',
    height: 36,
    paddingStart: 12,
    paddingEnd: 4,
    borderRadius: 999,
    borderWidth: 1,
    borderColor: Colors.light.border,
    backgroundColor: Colors.light.surface2,
  },
  name: { flexShrink: 1 },
})
