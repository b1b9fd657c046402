/*
 * Draws one row with an icon, a label and a switch, and leaves the value and its saving to the
 * parent. Icon and label are dimmed when the value is off.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Switch } from '@/ui/fields/switch'
import { Text } from '@/ui/text'

type VisibilitySwitchProps = {
  icon: IconName
  label: string
  value: boolean
  onChange: (value: boolean) => void
  disabled?: boolean
  saving?: boolean
}

export function VisibilitySwitch({
  icon,
  label,
  value,
  onChange,
  disabled,
  saving,
}: VisibilitySwitchProps) {
  // While `saving`, a spinner stands in for the switch, so `disabled` has no effect then. The
  // minimum height keeps the row from shrinking below 48 during that swap.
  return (
    <View style={styles.row}>
      <Icon name={icon} size={18} color={value ? 'success' : 'mutedForeground'} />
      <Text color={value ? 'foreground' : 'mutedForeground'} style={styles.label}>
        {label}
      </Text>
      {saving ? (
        <ActivityIndicator size="small" color={Colors.light.primary} />
      ) : (
        <Switch label={label} value={value} onChange={onChange} disabled={disabled} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  label: { flex: 1 },
})
