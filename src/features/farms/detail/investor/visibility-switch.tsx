/*
 * Draws one visibility setting as a row with an icon, a label and a switch. It keeps no state:
 * `value` decides the switch and the colours, and a flip only calls `onChange`, so the row moves
 * once the parent passes the new value back.
 */
import { ActivityIndicator, StyleSheet, Switch, View } from 'react-native'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

type VisibilitySwitchProps = {
  icon: IconName
  label: string
  value: boolean
  onChange: (value: boolean) => void
  disabled?: boolean
  /**
   * Puts a spinner in the place of the switch, so this row cannot be flipped again until the save
   * ends.
   */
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
  return (
    <View style={styles.row}>
      <Icon name={icon} size={18} color={value ? 'success' : 'mutedForeground'} />
      <Text color={value ? 'foreground' : 'mutedForeground'} style={styles.label}>
        {label}
      </Text>
      {saving ? (
        <ActivityIndicator size="small" color={Colors.light.primary} />
      ) : (
        <Switch
          accessibilityLabel={label}
          value={value}
          onValueChange={onChange}
          disabled={disabled}
          trackColor={{ true: Colors.light.primaryMid, false: Colors.light.border }}
          thumbColor={value ? Colors.light.primary : Colors.light.background}
        />
      )}
    </View>
  )
}

/**
 * The minimum height stops the row from shrinking below 48 while the spinner stands in for the
 * switch.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  label: { flex: 1 },
})
