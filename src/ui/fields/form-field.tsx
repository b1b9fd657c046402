/*
 * Wraps a text input in the common field frame and adds an eye button when the text is secret.
 * Focus and visibility are local state, while the text itself stays with the caller and passes
 * through `onChangeText`.
 */
import { useState } from 'react'
import { View } from 'react-native'
import { westernDigits } from '@/lib/text/numbers'
import { FieldFrame, fieldBox, fieldAccessibility } from './field-frame'
import { IconButton } from '../icon-button'
import { TextInput, type TextInputProps } from './text-input'

export type FormFieldProps = TextInputProps & {
  label: string
  error?: string | null
  hint?: string
  required?: boolean
}

/** Otherwise the keyboard would correct a visible password like a sentence. */
const asTyped = { autoCapitalize: 'none', autoCorrect: false } as const

/**
 * The order of the spreads decides who wins. `input` comes after the accessibility props and
 * `asTyped`, so a caller can override those. The handlers taken out by name are not in `input`, so
 * a caller's `onFocus` cannot replace the one that tracks the focus.
 */
export function FormField({
  label,
  error,
  hint,
  required,
  secureTextEntry = false,
  onChangeText,
  onFocus,
  onBlur,
  ...input
}: FormFieldProps) {
  // Matters only with `secureTextEntry`: a secret starts hidden, and a plain field stays readable
  // whatever this holds.
  const [hidden, setHidden] = useState(true)
  const [focused, setFocused] = useState(false)
  return (
    <FieldFrame label={label} required={required} error={error} hint={hint}>
      <View style={fieldBox({ error, focused, disabled: input.editable === false })}>
        <TextInput
          {...fieldAccessibility(label, required, error)}
          secureTextEntry={secureTextEntry && hidden}
          {...(secureTextEntry && asTyped)}
          onFocus={(event) => {
            // The frame's own state is set first, then the caller's handler gets the same event.
            setFocused(true)
            onFocus?.(event)
          }}
          onBlur={(event) => {
            setFocused(false)
            onBlur?.(event)
          }}
          {...input}
          // A new password gets Western digits, because the person may sign in with another keyboard.
          onChangeText={(text) =>
            onChangeText?.(input.autoComplete === 'new-password' ? westernDigits(text) : text)
          }
        />
        {secureTextEntry ? (
          <IconButton
            icon={hidden ? 'eye' : 'eye-off'}
            label={hidden ? 'إظهار النص' : 'إخفاء النص'}
            onPress={() => setHidden(!hidden)}
          />
        ) : null}
      </View>
    </FieldFrame>
  )
}
