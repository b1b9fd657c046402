/*
 * Edits one checklist section in a form whose fields come from the section's definition. The form
 * holds a text for each field, the schema joins these into the single notes text, and `save`
 * receives the complete values together with the changes. For an item on the server the changes
 * hold what was touched, measured against what was there at opening. An item that is new or still
 * waits on the phone goes through `newSection` instead.
 */
import { useState } from 'react'
import { z } from 'zod'
import { ownChange } from '@/lib/own-changes'
import { isOnServer, type Waiting } from '@/lib/records'
import { FieldFrame } from '@/ui/fields/field-frame'
import { FormButtons } from '@/ui/forms/card-form'
import { entriesOf, useEntry } from '@/ui/forms/entries'
import { FormFields, FormScope, type Saved, useRecordForm } from '@/ui/forms/use-record-form'
import { amountNumber } from '@/ui/forms/value-kinds'
import { IconButton } from '@/ui/icon-button'
import type { StatusTable } from '@/ui/status-badge'
import { type InfrastructureItem, parseInfraFields, serializeInfraFields } from './infra-items'
import type { InfraField, InfraSection } from './infra-sections'
import { StatusChips } from '../status-chips'
import { type ItemValues, newSection, sectionStep } from './section-changes'
import type { ItemChanges } from './use-checklist'

/** The filled in fields as notes; a section without fields has none. */
function toNotes(fields: Record<string, string>) {
  const all = Object.entries(fields)
  // Tests the fields that exist, not those filled in: if all are blank, the result is still
  // structured text with empty `fields`, not null.
  if (all.length === 0) return null
  // Blank fields are dropped, so { a: '12', b: '' } is stored with `fields` { a: '12' }.
  return serializeInfraFields(Object.fromEntries(all.filter(([, value]) => value !== '')))
}

/**
 * Stored field values are parsed JSON and may be numbers. Coercing them first turns 12 into '12',
 * so `toNotes` has only strings to compare with ''.
 */
const schema = z.object({
  status: z.string(),
  notes: z.record(z.string(), z.coerce.string<string>()).transform(toNotes),
  cost: amountNumber,
})

const { TextEntry, AmountEntry, ChipEntry } = entriesOf<z.input<typeof schema>>()

type SectionEditorProps = {
  section: InfraSection
  item: Waiting<InfrastructureItem> | undefined
  statuses: StatusTable
  /** The status that is chosen at first in a section that nobody has entered. */
  firstStatus: string
  symbol: string
  save: (values: ItemValues, changes: ItemChanges) => Promise<Saved>
  onDelete?: () => void
  onClose: () => void
}

export function SectionEditor({
  section,
  item,
  statuses,
  firstStatus,
  symbol,
  save,
  onDelete,
  onClose,
}: SectionEditorProps) {
  // Gives each field of the section a key. `prefill` lays the stored values over it, so a field
  // that the notes don't mention still starts as ''.
  const blank = Object.fromEntries(section.fields.map(({ key }) => [key, '']))
  // Has no setter on purpose of the comparison in `save`: if the item is read again while the
  // editor is open, the notes are still measured against the text the person started from.
  const [notesAtOpening] = useState(item?.notes ?? '')
  // Kept from the opening like the notes, but cleared after a refused save; the next step then
  // falls back to the status of the current `item`.
  const [statusAtOpening, setStatusAtOpening] = useState(item?.status)
  const form = useRecordForm({
    schema,
    empty: { status: firstStatus, notes: blank, cost: '' },
    // Not a `record`, because a save without a change must still update the phase.
    prefill: item && { ...item, notes: { ...blank, ...parseInfraFields(item.notes) } },
    save: async (values, { notes: entered, status, ...changes }) => {
      // Notes and status are taken out of `changes` because each needs its own starting point. The
      // other changes are passed on as the form gives them. Without an item, `newSection` starts
      // from an empty object.
      const isStored = item && isOnServer(item)
      // A colleague may fill in other fields of the section meanwhile, or complete it.
      const own = isStored
        ? {
            ...changes,
            ...(entered && { notes: ownChange(notesAtOpening, entered) }),
            ...(status && {
              status: sectionStep(statusAtOpening ?? item.status, status, statuses),
            }),
          }
        : newSection(item ?? {}, values, status, statuses)
      const result = await save(values, own)
      // A refusal says what has become of the section, so the next save starts from there.
      if (result.error !== null) setStatusAtOpening(undefined)
      return result
    },
    onClose,
    invalidTitle: null,
  })
  return (
    <FormScope form={form}>
      <FormFields saving={form.saving} gap={14}>
        <StatusEntry statuses={statuses} />
        {section.fields.map((field) => (
          <FieldEntry key={field.key} field={field} />
        ))}
        <AmountEntry
          name="cost"
          label={`التكلفة (${symbol})`}
          placeholder="أدخل التكلفة (اختياري)"
        />
      </FormFields>
      <FormButtons form={form} onCancel={onClose}>
        {onDelete ? (
          <IconButton
            icon="trash-2"
            color="destructive"
            label={`حذف ${section.label}`}
            disabled={form.saving}
            onPress={onDelete}
          />
        ) : null}
      </FormButtons>
    </FormScope>
  )
}

function StatusEntry({ statuses }: { statuses: StatusTable }) {
  const label = 'الحالة'
  // A status that the table lacks gives an empty text here, not an error.
  const { value, onChange } = useEntry('status', label, (status) => statuses[status]?.label ?? '')
  return (
    <FieldFrame label={label}>
      <StatusChips statuses={statuses} value={value} onChange={onChange} />
    </FieldFrame>
  )
}

/**
 * The name is a path into the form's `notes`, and `as const` keeps it a template type that the
 * typed entries accept. With key 'a', label 'Depth' and unit 'm', the name is 'notes.a' and the
 * label 'Depth (m)'; the placeholder leaves the unit out.
 */
function FieldEntry({ field: { key, label, type, unit, options } }: { field: InfraField }) {
  const entry = { name: `notes.${key}`, label: unit ? `${label} (${unit})` : label } as const
  // Comes before the test of `type`, so a field with options gets chips even if its type is
  // 'number'.
  if (options)
    return <ChipEntry {...entry} options={options.map((value) => ({ value, label: value }))} />
  const Entry = type === 'number' ? AmountEntry : TextEntry
  return <Entry {...entry} placeholder={`أدخل ${label}`} />
}
