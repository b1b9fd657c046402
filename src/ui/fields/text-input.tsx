import type { Ref } from 'react'
import {
  Platform,
  TextInput as NativeTextInput,
  StyleSheet,
  type TextInputProps as NativeTextInputProps,
  type TextStyle,
} from 'react-native'
import { Colors } from '../colors'
import { fontFamilies } from '../fonts'

export type TextInputProps = NativeTextInputProps & { ref?: Ref<NativeTextInput> }

/** The browser takes an input's direction from its text; an empty one has an Arabic placeholder. */
const emptyBox = Platform.OS === 'web' ? { dir: 'rtl' } : undefined

/** The bare input in the app's typeface; the box around it shows focus and error. */
export function TextInput({ style, ...rest }: TextInputProps) {
  return (
    <NativeTextInput
      placeholderTextColor={Colors.light.mutedForeground}
      {...(rest.value ? undefined : emptyBox)}
      {...rest}
      style={[styles.input, rest.multiline && styles.multiline, style]}
    />
  )
}

const styles = StyleSheet.create({
  input: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 8,
    paddingHorizontal: 0,
    fontFamily: fontFamilies.regular,
    fontSize: 15,
    color: Colors.light.foreground,
    // Here `right` is right, unlike in `Text`. Without it, a Latin address would start at the left.
    textAlign: 'right',
    ...(Platform.OS === 'web' && ({ outlineStyle: 'none' } as unknown as TextStyle)),
  },
  multiline: { minHeight: 96, textAlignVertical: 'top' },
})
