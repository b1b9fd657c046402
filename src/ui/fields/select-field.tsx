/*
 * Shows one chosen option in a box and opens a sheet to change it. The caller owns the value; the
 * field keeps whether the sheet is open and the option last picked, so that it can still name a
 * choice that `options` lacks. The box is also used by the multi-select field, which is why it
 * takes a finished text instead of an option.
 */
import { type Ref, useState } from 'react'
import { Pressable, StyleSheet, type View } from 'react-native'
import type { Choices } from '@/lib/choices'
import type { Option } from '@/lib/labels'
import { FieldFrame, fieldBox } from './field-frame'
import { Icon } from '../icon'
import { OptionSheet } from './option-sheet'
import { type FocusRef, useFocusable } from '../sheets/reveal'
import { Text } from '../text'

type SelectFieldProps = Choices & {
  label: string
  value: string
  /**
   * Also gets the whole option, since the caller may not find a server result in its own
   * `options`.
   */
  onChange: (value: string, option: Option) => void
  /** The record's stored choice, which is shown even if `options` lacks it. */
  current?: Option | null
  placeholder?: string
  /** The title of the list, if it differs from the label. */
  title?: string
  /** The list's text when it has no options. */
  emptyText?: string
  searchPlaceholder?: string
  withAvatars?: boolean
  /** The field's text for the chosen option, if that is more than its label. */
  describe?: (option: Option) => string
  /** The label of a first row that clears the choice. */
  none?: string
  noneDetail?: string
  error?: string | null
  hint?: string
  required?: boolean
  disabled?: boolean
  ref?: FocusRef
}

export function SelectField({
  label,
  value,
  options,
  failure,
  find,
  onChange,
  current,
  placeholder = 'اختر...',
  title = label,
  emptyText,
  searchPlaceholder,
  withAvatars,
  describe,
  none,
  noneDetail,
  error,
  hint,
  required,
  loading,
  disabled,
  ref,
}: SelectFieldProps) {
  const control = useFocusable(ref)
  const [open, setOpen] = useState(false)
  // The sheet can return a result of `find` that is not in `options`. Without this the box would
  // fall back to the placeholder after such a choice.
  const [picked, setPicked] = useState<Option>()
  // An empty value means no choice, so it matches no option here. An option that does not belong
  // to the current value fails too, which makes an outdated `picked` harmless once the caller
  // changes the value.
  const isChosen = (option: Option | null | undefined) => value !== '' && option?.value === value
  // Stays undefined if the list already has the value, so that the option does not appear twice
  // under the same key. With value "7", options "1" and "2" and a `current` of "7", the rows
  // become "7", "1", "2".
  const unlisted = options.some(isChosen) ? undefined : [picked, current].find(isChosen)
  const offered = unlisted ? [unlisted, ...options] : options
  // Searches without the row for `none`, which is added only for the sheet. After clearing, the
  // box therefore shows the placeholder and not that row's label.
  const chosen = offered.find((option) => option.value === value)
  return (
    <FieldFrame label={label} required={required} error={error} hint={hint}>
      <SelectBox
        ref={control}
        label={label}
        open={open}
        loading={loading}
        disabled={disabled}
        error={error}
        text={chosen ? (describe?.(chosen) ?? chosen.label) : placeholder}
        isChosen={!!chosen}
        onPress={() => setOpen(true)}
      />
      <OptionSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={title}
        emptyText={emptyText}
        searchPlaceholder={searchPlaceholder}
        withAvatars={withAvatars}
        options={none ? [{ value: '', label: none, detail: noneDetail }, ...offered] : offered}
        failure={failure}
        find={find}
        value={value}
        onChoose={(option) => {
          // Remembered for every choice, listed or not; it is used only while `options` lacks the
          // value.
          setPicked(option)
          onChange(option.value, option)
        }}
      />
    </FieldFrame>
  )
}

type SelectBoxProps = Pick<SelectFieldProps, 'label' | 'loading' | 'disabled' | 'error'> & {
  /**
   * The finished text for the box, whether a label, a summary or a placeholder; `isChosen` decides
   * whether it is drawn in full colour or muted.
   */
  text: string
  isChosen: boolean
  open: boolean
  onPress: () => void
  ref?: Ref<View>
}

/** Shows what is chosen, and opens the list. */
export function SelectBox({
  label,
  loading = false,
  disabled = false,
  error,
  ref,
  ...box
}: SelectBoxProps) {
  // While loading, this replaces the caller's text in the accessibility label as well.
  const text = loading ? 'جاري التحميل...' : box.text
  // Both states stop presses, but they look different: `disabled` changes the box's background,
  // while loading fades the whole box.
  const blocked = loading || disabled
  return (
    <Pressable
      ref={ref}
      accessibilityRole="combobox"
      accessibilityLabel={`${label}: ${text}`}
      accessibilityHint={error ?? undefined}
      accessibilityState={{ disabled: blocked, expanded: box.open, busy: loading }}
      disabled={blocked}
      onPress={box.onPress}
      style={[fieldBox({ error, disabled }), loading && styles.loading]}
    >
      <Text
        size={15}
        numberOfLines={1}
        color={box.isChosen && !loading ? 'foreground' : 'mutedForeground'}
        style={styles.text}
      >
        {text}
      </Text>
      <Icon name="chevron-down" size={18} color="mutedForeground" />
    </Pressable>
  )
}

const styles = StyleSheet.create({ text: { flex: 1 }, loading: { opacity: 0.6 } })
