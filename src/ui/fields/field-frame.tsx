import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors, QUIET_INK } from '../colors'
import { Text } from '../text'

type FieldFrameProps = {
  label: string
  required?: boolean
  error?: string | null
  hint?: string
  children: ReactNode
}

/** The frame of every input: its label, the mark for required, and its error or hint. */
export function FieldFrame({ label, required, error, hint, children }: FieldFrameProps) {
  return (
    <View style={styles.frame}>
      <Text weight="semibold">
        {label}
        {required ? <Text color="destructive"> *</Text> : null}
      </Text>
      {children}
      {error ? (
        <Text size={12} color="destructive" role="alert" accessibilityLiveRegion="polite">
          {error}
        </Text>
      ) : hint ? (
        <Text size={12} color={QUIET_INK}>
          {hint}
        </Text>
      ) : null}
    </View>
  )
}

type FieldState = { error?: string | null; focused?: boolean; disabled?: boolean }

/** The framed box around an input, the same for all kinds. */
export const fieldBox = ({ error, focused, disabled }: FieldState = {}) => [
  styles.box,
  focused && styles.focused,
  !!error && styles.wrong,
  disabled && styles.disabled,
]

/** How a screen reader names an input. */
export const fieldAccessibility = (label: string, required?: boolean, error?: string | null) => ({
  accessibilityLabel: label,
  accessibilityHint: [required && 'مطلوب', error].filter(Boolean).join('، ') || undefined,
  // For the browser. React Native's types lack these two, so fields spread the whole object.
  'aria-required': required || undefined,
  'aria-invalid': !!error || undefined,
})

const styles = StyleSheet.create({
  frame: { gap: 4 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: Colors.radius,
    borderColor: Colors.light.input,
    backgroundColor: Colors.light.surface2,
  },
  focused: { borderColor: Colors.light.primary },
  wrong: { borderColor: Colors.light.destructive },
  disabled: { backgroundColor: Colors.light.muted },
})
