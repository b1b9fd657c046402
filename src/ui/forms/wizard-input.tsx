/*
 * Adapts the shared form field to forms that hold a `value` and take its new text through
 * `onChange`; the other props, `ref` included, pass through unchanged.
 */
import type { Ref } from 'react'
import type { TextInput } from 'react-native'
import { FormField, type FormFieldProps } from '../form-field'

type WizardInputProps = Pick<
  FormFieldProps,
  'label' | 'placeholder' | 'keyboardType' | 'required' | 'multiline' | 'error' | 'hint'
> & {
  value: string
  onChange: (text: string) => void
  ref?: Ref<TextInput>
}

/** A form's text, price or note. */
export function WizardInput({ onChange, ...field }: WizardInputProps) {
  return <FormField {...field} onChangeText={onChange} />
}
