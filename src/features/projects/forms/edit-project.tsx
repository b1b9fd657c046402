/*
 * Edits a stored project, either in a sheet or in a tab. Both take their schema, first values and
 * save step from `useEditOptions` and draw the same `EditEntries`, so a change to either applies
 * to both. Saving sends only what was changed, except that a changed head count first needs the
 * newest totals of the records and may then be written in another way. `EndButton` goes through
 * that same save after setting the status.
 */
import { useEffect, useState } from 'react'
import { useFormContext, useFormState, useWatch } from 'react-hook-form'
import type { z } from 'zod'
import {
  type FarmProject,
  GONE_LABEL,
  PROJECT_STATUS_EXTENDED_LABELS,
  readProjectSummaries,
  summaryOf,
  useProjectSummary,
} from '@/features/farm-records'
import { extractError } from '@/lib/errors'
import { optionsOf } from '@/lib/labels'
import { sendEarlier } from '@/lib/offline/send-live'
import { useInView } from '@/lib/records'
import { Button } from '@/ui/button'
import { platformConfirm } from '@/ui/sheets/dialogs'
import { formatFigure } from '@/ui/format'
import { RecordForm } from '@/ui/forms/record-form'
import { FormFields, FormScope, useFormSaving, useRecordForm } from '@/ui/forms/use-record-form'
import { changedValues } from '@/ui/forms/value-kinds'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { Facts } from '@/ui/record-card'
import { TabPage } from '@/ui/bars/tab-page'
import { useLastOpened } from '@/ui/sheets/use-opening-key'
import {
  AmountEntry,
  CapitalEntry,
  ChipEntry,
  DateEntry,
  DetailsEntry,
  HerdEntries,
  SeasonEntries,
  SizeEntries,
  TextEntry,
  UnitEntry,
} from './project-entries'
import {
  headCountsIn,
  emptyProject,
  projectChanges,
  projectSchema,
  storedValues,
  typedTotal,
} from './project-values'
import { getProjectFieldConfig } from '../project-fields'
import { useProjectWrites } from '../use-project-writes'

type EditProps = { project: FarmProject; currency?: string | null; onClose: () => void }

/** The edit form as a sheet, open while it has a project. */
export function EditProjectModal({
  project,
  ...props
}: Omit<EditProps, 'project'> & { project: FarmProject | null }) {
  // `shown` is still the last project after `project` has become null, so the sheet keeps its
  // contents while it closes.
  const { shown } = useLastOpened(project ?? undefined)
  return shown ? <EditSheet {...props} project={shown} visible={project !== null} /> : null
}

function EditSheet({ visible, ...props }: EditProps & { visible: boolean }) {
  return (
    <RecordForm
      {...useEditOptions(props)}
      visible={visible}
      title="تعديل المشروع"
      tone="primary"
      saveLabel="حفظ التعديلات"
      savingLabel="جاري الحفظ..."
    >
      <EditEntries {...props} />
      <EndButton project={props.project} />
    </RecordForm>
  )
}

/** The edit form as a tab. Typed values stay while another tab is shown; an untouched form is filled anew. */
export function EditProjectTab({ onClose, ...props }: EditProps) {
  // Out of view, an untouched form is unmounted, and mounting it again fills it from the project
  // as it is by then. One with typed values stays mounted, because its values live in the form and
  // would go with it.
  const inView = useInView()
  const [isTouched, setTouched] = useState(false)
  // Clears the mark, so that the form no longer counts as touched on account of values that are
  // done with.
  const close = () => {
    setTouched(false)
    onClose()
  }
  return inView || isTouched ? <TabForm {...props} onClose={close} onTouched={setTouched} /> : null
}

function TabForm({ onTouched, ...props }: EditProps & { onTouched: (is: boolean) => void }) {
  const form = useRecordForm(useEditOptions(props))
  // A form whose fields aren't ready counts as touched as well, so leaving the tab at that moment
  // doesn't unmount it.
  const isTouched = useFormState({ control: form.fields.control }).isDirty || !form.fieldsReady
  // Reported from an effect, because a parent's state must not be set while a child renders.
  // `setTouched` keeps its identity, so the effect runs again only when the answer changes.
  useEffect(() => onTouched(isTouched), [isTouched, onTouched])
  return (
    <FormScope form={form}>
      <TabPage>
        <FormFields saving={form.saving}>
          <EditEntries {...props} />
        </FormFields>
        <Button
          label={form.saving ? 'جاري الحفظ...' : 'حفظ التعديلات'}
          disabled={form.saving || !form.fieldsReady}
          onPress={form.submit}
        />
        <EndButton project={props.project} />
      </TabPage>
    </FormScope>
  )
}

/**
 * The newest totals of the records, to store beside a new head count. Waiting writes are sent
 * first, otherwise the deaths in them would be taken from the new count too.
 */
async function readNewestTotals(project: FarmProject) {
  await sendEarlier()
  // Summaries are read for the whole farm, and this project's is picked out. If the reading fails,
  // the error reaches `save`, which stores nothing.
  return summaryOf(project, await readProjectSummaries(project.farm_id))
}

function useEditOptions({ project, onClose }: EditProps) {
  // Fills the form, but isn't used for saving a head count: it may be older than the records, so
  // `save` reads the totals again.
  const summary = useProjectSummary(project)
  const { change, changeFromStored } = useProjectWrites(project)
  return {
    schema: projectSchema,
    empty: emptyProject,
    record: storedValues(project, summary),
    invalidTitle: 'خطأ',
    onClose,
    // The full values are ignored. Sending only the changes keeps an edit of the name from writing
    // back other fields that may have changed elsewhere meanwhile.
    save: async (_: unknown, changes: Partial<z.output<typeof projectSchema>>) => {
      // Stays undefined unless a head count was changed, so other edits don't wait for the totals
      // to be read.
      let recorded
      try {
        // Must come before `projectChanges`, which works out the new count with these totals. A
        // failure returns here as an error of the form, before any change to the project is sent.
        if (headCountsIn(project, changes)) recorded = await readNewestTotals(project)
      } catch (failure) {
        return { error: extractError(failure) }
      }
      const { fields, recount } = projectChanges(project, changes, recorded)
      // A recount takes the place of the ordinary change; the two are never both sent.
      if (recount) return changeFromStored(recount)
      // A cleared `livestock_code` is no change, so there may be nothing to send.
      return Object.keys(fields).length > 0 ? change(fields) : { data: null, error: null }
    },
  }
}

function EditEntries({ project, currency }: EditProps) {
  // Follows the stored type, which has no entry here: the type of a project can't be changed in
  // this form.
  const config = getProjectFieldConfig(project.project_type)
  return (
    <>
      <TextEntry name="name" label="اسم المشروع" placeholder="اسم المشروع" required />
      {config.showLivestockCode ? (
        <TextEntry
          name="livestock_code"
          label="رمز المشروع"
          placeholder="LVS-001"
          autoCapitalize="characters"
        />
      ) : null}
      <ChipEntry
        name="status"
        label="الحالة"
        options={optionsOf(PROJECT_STATUS_EXTENDED_LABELS)}
        keepsChoice
      />
      <SizeEntries config={config} />
      <UnitEntry config={config} />
      {config.showPlantingDate ? (
        <Heading title={config.isTree ? 'معلومات الأشجار' : 'معلومات الزراعة والحصاد'} />
      ) : null}
      <SeasonEntries config={config} />
      <HerdEntries type={project.project_type}>
        <PresentHerd project={project} />
      </HerdEntries>
      <DateEntry name="start_date" label="تاريخ بدء المشروع" />
      <DetailsEntry />
      <TextEntry name="notes" label="ملاحظات" placeholder="أي ملاحظات إضافية..." multiline />
      <CapitalEntry currency={currency} />
    </>
  )
}

/** How many animals are missing from the herd, and how many it has according to what is typed. */
function PresentHerd({ project }: { project: FarmProject }) {
  // The values that the form was filled with, to compare with what is typed. They can be undefined
  // at first, hence the empty object.
  const { defaultValues: filled = {} } = useFormState<typeof emptyProject>()
  const typed = useWatch<typeof emptyProject>()
  const changes = changedValues(typed, filled, typed)
  // Calculated anew as somebody types, so the total can be checked before it is saved.
  const total = typedTotal(project, changes, useProjectSummary(project))
  // The entry for missing animals depends on the filled value, not the typed one; otherwise
  // clearing the field would remove it in the middle of typing.
  return (
    <>
      {filled.missing ? (
        <AmountEntry
          name="missing"
          label={GONE_LABEL}
          keyboardType="number-pad"
          hint="من عدّ القطيع كله يكتب 0"
        />
      ) : null}
      <Facts facts={[{ icon: 'info', text: `الإجمالي الآن: ${formatFigure(total)} رأس` }]} />
    </>
  )
}

/** Ends the project, and saves whatever else was typed. */
function EndButton({ project }: Pick<EditProps, 'project'>) {
  const { setValue } = useFormContext<typeof emptyProject>()
  const { submit, saving, fieldsReady } = useFormSaving()
  // Has to stay below the hooks, which must run in the same order on each render, also once the
  // project has ended.
  if (project.status === 'completed') return null
  // Runs only after the question is confirmed. The status is set before `submit`, so it goes out
  // in the same save as the other changes, and is subject to the same checks of the fields.
  const end = () => {
    setValue('status', 'completed')
    submit()
  }
  // Names the project as it is stored, even if another name has been typed but not saved.
  const question = `هل أنت متأكد من إنهاء مشروع "${project.name}"؟ سيتم تغيير حالته إلى "منتهي".`
  return (
    <Button
      label="إنهاء المشروع"
      variant="outline"
      color="danger"
      icon={<Icon name="stop-circle" size={18} color="danger" />}
      disabled={saving || !fieldsReady}
      onPress={() => platformConfirm('إنهاء المشروع', question, end, 'إنهاء', true)}
    />
  )
}
