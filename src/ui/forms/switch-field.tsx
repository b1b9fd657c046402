import { Pressable, StyleSheet, View } from 'react-native'
import { QUIET_INK } from '../colors'
import { Switch } from '../fields/switch'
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
      {/* Screen readers use the switch. */}
      <Pressable
        accessible={false}
        tabIndex={-1}
        disabled={disabled}
        onPress={() => onChange(!value)}
        style={styles.words}
      >
        <Text weight="semibold">{label}</Text>
        {states ? <Text color={QUIET_INK}>{value ? states.on : states.off}</Text> : null}
      </Pressable>
      <Switch label={label} value={value} onChange={onChange} disabled={disabled} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  words: { flex: 1, justifyContent: 'center', minHeight: 48 },
})
