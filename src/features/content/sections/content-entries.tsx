/*
 * Draws the content inputs that SECTION_INPUTS lists for the type now chosen in the form, so it
 * must stand inside a form provider. A type without `newItem` gets one form entry per key of
 * `content`. A type with it gets rows under `content.items`, where each row is one entry holding
 * the whole item. Both ways end in Field, which shows a stored value of unknown type as text and
 * writes text back.
 */
import { useWatch } from 'react-hook-form'
import { StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import type { SectionType } from '@/lib/sections'
import { FormField } from '@/ui/fields/form-field'
import { useEntry } from '@/ui/forms/entries'
import { RowsEntry } from '@/ui/forms/rows-entry'
import { storedFields } from '@/ui/sections/stored-fields'
import { type Input, SECTION_INPUTS } from './section-inputs'

/** The inputs of the chosen type. Each sets one key of the content; all other keys stay. */
export function ContentEntries() {
  const type: SectionType = useWatch({ name: 'type' })
  const count = useWatch({
    name: 'content.items',
    // Reduces the watched items to their number, so typing in an item doesn't render this
    // component again through this watch.
    compute: (items) => storedFields({ items }).items.length,
  })
  // The form's schema accepts any string as type, so a stored one may have no inputs here.
  // Object.hasOwn also refuses inherited names such as "toString".
  if (!Object.hasOwn(SECTION_INPUTS, type)) return null
  const { inputs, newItem } = SECTION_INPUTS[type]
  if (!newItem) return inputs.map((input) => <ContentEntry key={input.key} input={input} />)
  // `newRow` copies `newItem` each time; otherwise the rows would share the object that belongs to
  // the table.
  return (
    <RowsEntry
      name="content.items"
      label={`العناصر (${count})`}
      rowLabel="#"
      addLabel="إضافة عنصر"
      newRow={() => ({ ...newItem })}
    >
      {(index) => <ItemEntries index={index} inputs={inputs} />}
    </RowsEntry>
  )
}

/**
 * Wraps a single value in an object, because storedFields reads texts by key.
 */
const textOf = (value: unknown) => storedFields({ value }).text('value')

function ContentEntry({ input }: { input: Input }) {
  const { value, onChange } = useEntry<unknown>(`content.${input.key}`, input.label, textOf)
  return <Field input={input} value={value} onChange={onChange} />
}

/**
 * The whole item is one form field. If each key were one, an item that lacks a key would show the
 * value of the item that was at this index before.
 */
function ItemEntries({ index, inputs }: { index: number; inputs: Input[] }) {
  // The third argument sums up an item as text. An empty text becomes `[]`, which flatMap drops: a
  // question "A" with an empty answer gives "A", without a trailing comma.
  const { value: item, onChange } = useEntry<Record<string, unknown> | undefined>(
    `content.items.${index}`,
    'المحتوى',
    (stored) => inputs.flatMap(({ key }) => textOf(stored?.[key]) || []).join('، '),
  )
  // Spreading the item first keeps its keys that have no input here, such as the `subtitle` of a
  // KPI card. A missing item spreads to nothing, so the first edit creates it.
  return inputs.map((input) => (
    <Field
      key={input.key}
      input={input}
      value={item?.[input.key]}
      onChange={(text) => onChange({ ...item, [input.key]: text })}
    />
  ))
}

type FieldProps = { input: Input; value: unknown; onChange: (text: string) => void }

/**
 * A placeholder made up only of printable ASCII, such as "#hex", goes through leftToRight. One
 * with Arabic letters in it, even beside a URL, is used as it is.
 */
const Field = ({ input: { label, placeholder, kind }, value, onChange }: FieldProps) => (
  <FormField
    label={label}
    placeholder={/^[ -~]+$/.test(placeholder) ? leftToRight(placeholder) : placeholder}
    multiline={kind === 'lines'}
    {...(kind === 'code' && { autoCapitalize: 'none', autoCorrect: false, style: styles.code })}
    value={textOf(value)}
    onChangeText={onChange}
  />
)

const styles = StyleSheet.create({ code: { textAlign: 'auto' } })
