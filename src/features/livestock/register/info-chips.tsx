/*
 * Draws labelled facts as tinted tiles that a screen reader reads as one phrase, such as "label:
 * value".
 */
import { StyleSheet, View } from 'react-native'
import { HUES, tintOf } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

/**
 * Zero is shown, but false, null and an empty text are not, so a caller can pass `condition &&
 * value`. The label is also the React key and must differ within one list.
 */
export type Info = {
  label: string
  value: string | number | false | null | undefined
  color?: string
}

/** Facts as small tiles; one without a value is left out. */
export const InfoChips = ({ infos }: { infos: Info[] }) => (
  <Row wrap gap={6}>
    {infos.map(({ label, value, color }) =>
      value || value === 0 ? (
        <View
          key={label}
          accessible
          accessibilityLabel={`${label}: ${value}`}
          style={[styles.chip, { backgroundColor: tintOf(color ?? HUES.grey) }]}
        >
          <Text size={11} color="mutedForeground">
            {label}
          </Text>
          <Text weight="semibold" size={13} color={color}>
            {value}
          </Text>
        </View>
      ) : null,
    )}
  </Row>
)

const styles = StyleSheet.create({
  chip: { maxWidth: '100%', paddingHorizontal: 10, paddingVertical: 4, borderRadius: 8 },
})
