/*
 * An on/off control that holds no state of its own: `value` comes in from the caller and a toggle
 * goes out through `onChange`.
 */
import { Platform, Switch as NativeSwitch } from 'react-native'
import { Colors } from '../colors'

type SwitchProps = {
  label: string
  value: boolean
  /**
   * Gets the new state. Unless the caller passes it back as `value`, the knob returns.
   */
  onChange: (value: boolean) => void
  disabled?: boolean
}

const { primary, primaryMid, border, surface1 } = Colors.light

/** The browser takes the knob's colour for "on" from a property of its own. */
const browserKnob = Platform.OS === 'web' ? { activeThumbColor: primary } : undefined

export function Switch({ label, value, onChange, disabled }: SwitchProps) {
  return (
    <NativeSwitch
      {...browserKnob}
      accessibilityLabel={label}
      value={value}
      onValueChange={onChange}
      disabled={disabled}
      style={disabled && { opacity: 0.45 }}
      trackColor={{ true: primaryMid, false: border }}
      thumbColor={value ? primary : surface1}
    />
  )
}
