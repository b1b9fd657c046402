import { StyleSheet, View } from 'react-native'
import { Colors } from '@/ui/colors'
import { Text } from '@/ui/text'

type HarvestRowProps = { label: string; value: string | number; icon?: string }

export function HarvestRow({ label, value, icon }: HarvestRowProps) {
  return (
    <View accessible accessibilityLabel={`${label}: ${value}`} style={styles.row}>
      <Text color="mutedForeground" style={styles.label}>
        {icon ? `${icon} ${label}` : label}
      </Text>
      <Text weight="semibold" style={styles.value}>
        {value}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 8,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.light.border,
  },
  label: { flex: 1 },
  value: { flexShrink: 1, maxWidth: '65%' },
})
