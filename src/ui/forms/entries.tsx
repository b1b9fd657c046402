import { type ComponentProps, type ComponentType, useState } from 'react'
import { type FieldPathByValue, type FieldValues, useController } from 'react-hook-form'
import { type Option, toggled } from '@/lib/labels'
import { DateField } from '../fields/date-field'
import { FormField, type FormFieldProps } from '../fields/form-field'
import { formatDate } from '../format'
import { SelectField } from '../fields/select-field'
import { ChipPicker, MultiChipPicker } from './chip-picker'
import { useFormValidity } from './use-record-form'
import { useShownField } from './shown-fields'
import { SwitchField } from './switch-field'

type Named<Props> = Omit<
  Props,
  'value' | 'onChange' | 'onChangeText' | 'onSelect' | 'error' | 'ref'
> & { name: string }

export const labelIn = (options: readonly Option[]) => (value: string) =>
  options.find((option) => option.value === value)?.label ?? ''

export const labelsIn = (options: readonly Option[]) => (values: readonly string[]) =>
  values.map(labelIn(options)).join('، ')

/**
 * Connects a field to one value of the form around it. If the server refuses the save, the list of
 * refused writes shows the `label` and the text of the value.
 */
export function useEntry<Value = string>(
  name: string,
  label: string,
  textOf: (value: Value) => string = String,
) {
  const { field, fieldState } = useController({ name })
  useShownField(name, label, textOf(field.value))
  return {
    value: field.value as Value,
    onChange: field.onChange as (value: Value) => void,
    error: fieldState.error?.message,
    ref: field.ref,
  }
}

type TextEntryProps = FormFieldProps & {
  /** For a text that also fills other fields. */
  onTyped?: (text: string) => void
}

function TextEntry({ name, onTyped, ...own }: Named<TextEntryProps>) {
  const { onChange, ...entry } = useEntry(name, own.label)
  const type = (text: string) => {
    onChange(text)
    onTyped?.(text)
  }
  return <FormField {...own} {...entry} onChangeText={type} />
}

const AmountEntry = (props: Named<TextEntryProps>) => (
  <TextEntry keyboardType="decimal-pad" {...props} />
)

type ChipEntryProps = ComponentProps<typeof ChipPicker> & {
  /** For a choice that also fills other fields. */
  onChosen?: (chosen: string) => void
}

function ChipEntry({ name, onChosen, ...own }: Named<ChipEntryProps>) {
  const { onChange, ...entry } = useEntry(name, own.label, labelIn(own.options))
  const choose = (chosen: string) => {
    onChange(chosen)
    onChosen?.(chosen)
  }
  return <ChipPicker {...own} {...entry} onSelect={choose} />
}

type MultiChipProps = Omit<ComponentProps<typeof MultiChipPicker>, 'chosen' | 'onToggle'>

/** Its value lists the chosen keys in the order in which they were chosen. */
function MultiChipEntry({ name, ...own }: Named<MultiChipProps>) {
  const { value, onChange } = useEntry(name, own.label, labelsIn(own.options))
  return (
    <MultiChipPicker {...own} chosen={value} onToggle={(key) => onChange(toggled(value, key))} />
  )
}

type SelectEntryProps = ComponentProps<typeof SelectField> & {
  /** For a choice that also fills other fields. */
  onChosen?: ComponentProps<typeof SelectField>['onChange']
}

/** The choice can be left open, unless `required` or `none=""`. */
function SelectEntry({ name, onChosen, ...own }: Named<SelectEntryProps>) {
  // An option that was found by a search may be missing in `options`.
  const [found, setFound] = useState<Option>()
  const known = [...own.options, found, own.current].flatMap((option) => option ?? [])
  const { onChange, ...entry } = useEntry(name, own.label, labelIn(known))
  return (
    <SelectField
      placeholder={`اختر ${own.label}`}
      none={own.required ? undefined : '— بدون تحديد —'}
      {...own}
      {...entry}
      onChange={(chosen, option) => {
        setFound(option)
        onChange(chosen)
        onChosen?.(chosen, option)
      }}
    />
  )
}

function DateEntry({ name, ...own }: Named<ComponentProps<typeof DateField>>) {
  const entry = useEntry(name, own.label, (day) => day && formatDate(day))
  return <DateField {...own} {...entry} onValidity={useFormValidity(name)} />
}

function SwitchEntry({ name, ...own }: Named<ComponentProps<typeof SwitchField>>) {
  const { value, onChange } = useEntry<boolean>(name, own.label, (isOn) => (isOn ? 'نعم' : 'لا'))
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

/** The values of those fields whose value is no text. */
type OtherValues = { SwitchEntry: boolean; MultiChipEntry: string[] }

type Entries<Values extends FieldValues> = {
  [Kind in keyof typeof entries]: ComponentType<
    Omit<ComponentProps<(typeof entries)[Kind]>, 'name'> & {
      name: FieldPathByValue<Values, Kind extends keyof OtherValues ? OtherValues[Kind] : string>
    }
  >
}

/**
 * The fields of a form with these values. Their `name` has to be one that the form has:
 *
 *     const { TextEntry, DateEntry } = entriesOf<z.input<typeof schema>>()
 */
export const entriesOf = <Values extends FieldValues>() => entries as Entries<Values>
