/*
 * Builds the forms that add and edit a phase from one schema, so both check the same three fields.
 * The schema yields the empty values, and these in turn type the entries, whose names must
 * therefore be keys of the schema. Saving goes through the writes passed in by the parent.
 */
import { z } from 'zod'
import { CardForm, FoldedForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { amountNumber, emptyValues, requiredText } from '@/ui/forms/value-kinds'
import type { FarmPhase } from './phases'
import type { PhaseWrites } from './use-farm-phases'

const schema = z.object({
  title: requiredText('اسم المرحلة مطلوب'),
  phase_cost: amountNumber,
  show_cost_to_investor: z.boolean(),
})

const empty = emptyValues(schema)

const form = { schema, empty, invalidTitle: null }

const { TextEntry, AmountEntry, SwitchEntry } = entriesOf<typeof empty>()

export const AddPhaseForm = ({ writes }: { writes: PhaseWrites }) => (
  <FoldedForm
    {...form}
    opener={{ label: 'إضافة مرحلة مخصصة', icon: 'plus' }}
    title="إضافة مرحلة مخصصة"
    saveLabel="إضافة"
    save={writes.create}
  >
    <Entries isNew />
  </FoldedForm>
)

type EditPhaseFormProps = { phase: FarmPhase; writes: PhaseWrites; onClose: () => void }

/**
 * Sends only the changes that the form reports, together with the phase's id, which selects the
 * record to update. Closing and cancelling do the same thing.
 */
export const EditPhaseForm = ({ phase, writes, onClose }: EditPhaseFormProps) => (
  <CardForm
    {...form}
    title="تعديل المرحلة"
    record={phase}
    save={(_, changes) => writes.update({ id: phase.id, ...changes })}
    onClose={onClose}
    onCancel={onClose}
  >
    <Entries />
  </CardForm>
)

/**
 * With `isNew` the title takes the focus and shows an example as its placeholder.
 */
const Entries = ({ isNew }: { isNew?: boolean }) => (
  <>
    <TextEntry
      name="title"
      label="اسم المرحلة"
      placeholder={isNew ? 'مثل: سياج المزرعة' : 'اسم المرحلة'}
      autoFocus={isNew}
    />
    <AmountEntry name="phase_cost" label="التكلفة (اختياري)" placeholder="0" />
    <SwitchEntry name="show_cost_to_investor" label="إظهار التكلفة للمستثمر" />
  </>
)
