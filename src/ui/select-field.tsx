/*
 * Shows the label of the chosen option in a field, and opens an `OptionSheet` to change it. The
 * parent owns the choice through `value` and `onChange`; only whether the sheet is open is kept
 * here.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { FieldFrame, fieldBox } from './field-frame'
import { Icon } from './icon'
import { OptionSheet, type Option } from './option-sheet'
import { Text } from './text'

type SelectFieldProps = {
  label: string
  value: string
  options: readonly Option[]
  onChange: (value: string) => void
  placeholder?: string
  /** Names a first row that empties the choice. */
  none?: string
  error?: string | null
  hint?: string
  required?: boolean
  /** The options are still on their way. */
  loading?: boolean
  disabled?: boolean
}

export function SelectField({
  label,
  value,
  options,
  onChange,
  placeholder = 'اختر...',
  none,
  error,
  hint,
  required,
  loading = false,
  disabled = false,
}: SelectFieldProps) {
  const [open, setOpen] = useState(false)
  // While loading, no option counts as chosen, even if `value` is already set. The `none` row
  // exists only in the sheet, so an empty value shows the placeholder here, not that row's label.
  // A value missing from `options` does the same.
  const chosen = loading ? undefined : options.find((option) => option.value === value)
  const text = loading ? 'جاري التحميل...' : (chosen?.label ?? placeholder)
  // Both states stop presses, but they look different: `disabled` goes to `fieldBox`, while
  // loading dims the field and reports it as busy.
  const blocked = loading || disabled
  return (
    <FieldFrame label={label} required={required} error={error} hint={hint}>
      <Pressable
        accessibilityRole="combobox"
        accessibilityLabel={`${label}: ${text}`}
        accessibilityHint={error ?? undefined}
        accessibilityState={{ disabled: blocked, expanded: open, busy: loading }}
        disabled={blocked}
        onPress={() => setOpen(true)}
        style={[fieldBox({ error, disabled }), loading && styles.loading]}
      >
        <Text
          size={15}
          numberOfLines={1}
          color={chosen ? 'foreground' : 'mutedForeground'}
          style={styles.text}
        >
          {text}
        </Text>
        <Icon name="chevron-down" size={18} color="mutedForeground" />
      </Pressable>
      <OptionSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={label}
        options={none ? [{ value: '', label: none }, ...options] : options}
        value={value}
        onChoose={onChange}
      />
    </FieldFrame>
  )
}

const styles = StyleSheet.create({ text: { flex: 1 }, loading: { opacity: 0.6 } })
