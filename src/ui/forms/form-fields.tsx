import type { ComponentProps, ComponentType } from 'react'
import {
  type Control,
  type FieldPathByValue,
  type FieldValues,
  useController,
} from 'react-hook-form'
import { DateField } from '../date-field'
import { ChipPicker } from './chip-picker'
import { SelectPicker } from './select-picker'
import { SwitchField } from './switch-field'
import { WizardInput } from './wizard-input'

type FilledByForm = 'value' | 'onChange' | 'onSelect' | 'error' | 'ref'

/** Ties a widget to one value of a form: what it shows, what it changes, what is wrong with it. */
function bound<Value, Props extends object>(
  Widget: ComponentType<Props>,
  change: 'onChange' | 'onSelect',
) {
  return function BoundField<Values extends FieldValues>({
    control,
    name,
    ...rest
  }: Omit<Props, FilledByForm> & {
    control: Control<Values>
    name: FieldPathByValue<Values, Value>
  }) {
    const { field, fieldState } = useController({ control, name })
    const props = {
      ...rest,
      value: field.value,
      [change]: field.onChange,
      error: fieldState.error?.message,
      ref: field.ref,
    }
    return <Widget {...(props as unknown as Props)} />
  }
}

export const TextEntry = bound<string, ComponentProps<typeof WizardInput>>(WizardInput, 'onChange')
export const ChipEntry = bound<string, ComponentProps<typeof ChipPicker>>(ChipPicker, 'onSelect')
export const SelectEntry = bound<string, ComponentProps<typeof SelectPicker>>(
  SelectPicker,
  'onSelect',
)
export const DateEntry = bound<string, ComponentProps<typeof DateField>>(DateField, 'onChange')
export const SwitchEntry = bound<boolean, ComponentProps<typeof SwitchField>>(
  SwitchField,
  'onChange',
)
