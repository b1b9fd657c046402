/*
 * Shows a sheet for editing one farm and sends only what the user changed. The inner component is
 * keyed by farm and opening, so each opening mounts a new form filled from the farm as it is then.
 * Saving checks the values against the schema, picks the changed ones and patches the farm, then
 * closes the sheet, tells the opener and confirms. A failed check or a failed write shows an alert
 * and leaves the sheet open with the input kept.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { FormProvider, useForm } from 'react-hook-form'
import { apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { Button } from '@/ui/button'
import { platformAlert } from '@/ui/dialogs'
import { changedValues, formValues } from '@/ui/forms/value-kinds'
import { PageSheet } from '@/ui/page-sheet'
import { useOpenings } from '@/ui/use-openings'
import { useSingleRun } from '@/ui/use-single-run'
import { useValidity } from '@/ui/use-validity'
import type { Farm } from '../records/farm'
import { farmTypeOf } from '../vocabulary/farm-type'
import { EditFarmFields } from './edit-farm-fields'
import { emptyFarmEdits, farmEdits } from './farm-edits'

type EditFarmSheetProps = {
  farm: Farm
  flowType: string | null | undefined
  visible: boolean
  onClose: () => void
  /** For an opener with more to do; what shows the farm reads it anew after every write. */
  onSaved?: () => void
}

/** Changes a farm's record. The form is filled once, when it opens for a farm. */
export function EditFarmSheet(props: EditFarmSheetProps) {
  const opening = useOpenings(props.visible)
  // useForm takes defaultValues on its first render, so the new key is what fills the form again.
  // A farm that is refetched under the same id leaves typed input alone.
  return <EditFarm key={`${props.farm.id} ${opening}`} {...props} />
}

function EditFarm({ farm, flowType, visible, onClose, onSaved }: EditFarmSheetProps) {
  const farmType = farmTypeOf(flowType)
  const form = useForm({
    resolver: zodResolver(farmEdits),
    defaultValues: formValues(emptyFarmEdits, farm),
  })
  // Read during render because react-hook-form tracks dirtyFields only for components that read it
  // there.
  const { dirtyFields } = form.formState
  const dates = useValidity()
  const write = useWrite((changes: object) => apiPatch(`/farms/${farm.id}`, changes), {
    fallback: 'فشل حفظ التعديلات، حاول مجدداً',
  })

  const { run: save, running: saving } = useSingleRun(
    form.handleSubmit(
      async (values) => {
        const changes = changedValues(values, dirtyFields)
        // With nothing changed, the sheet closes without a request, without onSaved and without
        // the success alert.
        if (Object.keys(changes).length === 0) return onClose()
        const { error } = await write.run(changes)
        if (error !== null) return platformAlert('خطأ', error)
        onClose()
        onSaved?.()
        platformAlert('تم', 'تم حفظ تعديلات المزرعة بنجاح')
      },
      (faults) =>
        platformAlert('تنبيه', Object.values(faults)[0]?.message ?? 'راجع الحقول المشار إليها'),
    ),
  )

  // Gives the owner field a label for the present investor: the first name that is not null, else
  // a dash. Without an investor_id there is no current option at all.
  const owner = farm.investor_id
    ? {
        value: farm.investor_id,
        label: farm.investor_name ?? farm.investor?.full_name ?? farm.owner_name ?? '—',
      }
    : undefined

  return (
    <FormProvider {...form}>
      <PageSheet
        visible={visible}
        onClose={onClose}
        canClose={!saving}
        title={farmType === 'manage' ? 'تعديل مزرعة إدارة' : 'تعديل مزرعة تأسيس'}
        tone="primary"
        action={
          <Button
            label="حفظ"
            size="sm"
            variant="secondary"
            loading={saving}
            disabled={!dates.ok}
            onPress={() => void save()}
          />
        }
      >
        <EditFarmFields farmType={farmType} owner={owner} report={dates.report} />
      </PageSheet>
    </FormProvider>
  )
}
