/*
 * Shows one labelled value as a row with an optional icon before it and a hairline under it. It
 * draws whatever value it is given, a 0 included, so leaving out what is unknown is up to the
 * caller.
 */
import { StyleSheet, View } from 'react-native'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

type DetailRowProps = { icon?: IconName; label: string; value: string | number }

export function DetailRow({ icon, label, value }: DetailRowProps) {
  // `accessible` joins the icon and both texts into one element, which a screen reader speaks as
  // "label: value" instead of stopping at each part.
  return (
    <View accessible accessibilityLabel={`${label}: ${value}`} style={styles.row}>
      {icon ? <Icon name={icon} size={16} color="primary" /> : null}
      <Text color="mutedForeground" style={styles.label}>
        {label}
      </Text>
      <Text weight="semibold" style={styles.value}>
        {value}
      </Text>
    </View>
  )
}

/**
 * The label takes the spare width, while a long value may shrink and stops at 62% of the row, so
 * it cannot push the label out.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.light.border,
  },
  label: { flex: 1 },
  value: { flexShrink: 1, maxWidth: '62%' },
})
