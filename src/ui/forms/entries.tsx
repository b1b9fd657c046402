import type { ComponentProps, ComponentType } from 'react'
import { type FieldPathByValue, type FieldValues, useController } from 'react-hook-form'
import { toggled } from '@/lib/labels'
import { DateField } from '../date-field'
import { FormField, type FormFieldProps } from '../form-field'
import { SelectField } from '../select-field'
import { ChipPicker, MultiChipPicker } from './chip-picker'
import { useFormValidity } from './record-form'
import { SwitchField } from './switch-field'

type Own<Props> = Omit<Props, 'value' | 'onChange' | 'onChangeText' | 'onSelect' | 'error' | 'ref'>
type Named<Props, Name = string> = Own<Props> & { name: Name }

/** Ties a field to one value of the form around it: what it shows, changes, and what is wrong with it. */
function useEntry(name: string) {
  const { field, fieldState } = useController({ name })
  return {
    value: field.value,
    onChange: field.onChange,
    error: fieldState.error?.message,
    ref: field.ref,
  }
}

type TextEntryProps = FormFieldProps & {
  /** For a text that also fills other fields. */
  onTyped?: (text: string) => void
}

function TextEntry({ name, onTyped, ...own }: Named<TextEntryProps>) {
  const { onChange, ...entry } = useEntry(name)
  const type = (text: string) => {
    onChange(text)
    onTyped?.(text)
  }
  return <FormField {...own} {...entry} onChangeText={type} />
}

const AmountEntry = (props: Named<TextEntryProps>) => (
  <TextEntry keyboardType="decimal-pad" {...props} />
)

function ChipEntry({ name, ...own }: Named<ComponentProps<typeof ChipPicker>>) {
  const { onChange, ...entry } = useEntry(name)
  return <ChipPicker {...own} {...entry} onSelect={onChange} />
}

type MultiChipProps = Omit<ComponentProps<typeof MultiChipPicker>, 'chosen' | 'onToggle'>

/** Its value lists the chosen keys in the order in which they were chosen. */
function MultiChipEntry({ name, ...own }: Named<MultiChipProps>) {
  const { value, onChange } = useEntry(name)
  return (
    <MultiChipPicker {...own} chosen={value} onToggle={(key) => onChange(toggled(value, key))} />
  )
}

type SelectEntryProps = ComponentProps<typeof SelectField> & {
  /** For a choice that also fills other fields. */
  onChosen?: ComponentProps<typeof SelectField>['onChange']
}

/** Unless it is required, the choice can be left open. */
function SelectEntry({ name, onChosen, ...own }: Named<SelectEntryProps>) {
  const { onChange, ...entry } = useEntry(name)
  return (
    <SelectField
      placeholder={`اختر ${own.label}`}
      none={own.required ? undefined : '— بدون تحديد —'}
      {...own}
      {...entry}
      onChange={(chosen, option) => {
        onChange(chosen)
        onChosen?.(chosen, option)
      }}
    />
  )
}

function DateEntry({ name, ...own }: Named<ComponentProps<typeof DateField>>) {
  return <DateField {...own} {...useEntry(name)} onValidity={useFormValidity(name)} />
}

function SwitchEntry({ name, ...own }: Named<ComponentProps<typeof SwitchField>>) {
  const { value, onChange } = useEntry(name)
  return <SwitchField {...own} value={value} onChange={onChange} />
}

const entries = {
  TextEntry,
  AmountEntry,
  ChipEntry,
  MultiChipEntry,
  SelectEntry,
  DateEntry,
  SwitchEntry,
}

/** What the fields hold that hold no text. */
type Held = { SwitchEntry: boolean; MultiChipEntry: string[] }

type Entries<Values extends FieldValues> = {
  [Kind in keyof typeof entries]: ComponentType<
    Omit<ComponentProps<(typeof entries)[Kind]>, 'name'> & {
      name: FieldPathByValue<Values, Kind extends keyof Held ? Held[Kind] : string>
    }
  >
}

/**
 * The fields of a form with these values, each of which takes only a name that the form has:
 *
 *     const { TextEntry, DateEntry } = entriesOf<z.input<typeof schema>>()
 */
export const entriesOf = <Values extends FieldValues>() => entries as Entries<Values>
