import { StyleSheet, Switch, View } from 'react-native'
import { Colors } from '../colors'
import { Text } from '../text'

type SwitchFieldProps = {
  label: string
  value: boolean
  onChange: (value: boolean) => void
  /** What on and off mean here, shown beside the switch. */
  states?: { on: string; off: string }
  disabled?: boolean
}

/** A question with yes or no for an answer. */
export function SwitchField({ label, value, onChange, states, disabled }: SwitchFieldProps) {
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text weight="semibold">{label}</Text>
        {states ? <Text color="mutedForeground">{value ? states.on : states.off}</Text> : null}
      </View>
      <Switch
        accessibilityLabel={label}
        value={value}
        onValueChange={onChange}
        disabled={disabled}
        trackColor={{ true: Colors.light.primaryMid, false: Colors.light.border }}
        thumbColor={value ? Colors.light.primary : Colors.light.surface1}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  words: { flex: 1 },
})
