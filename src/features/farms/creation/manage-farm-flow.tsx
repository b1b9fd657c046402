import { zodResolver } from '@hookform/resolvers/zod'
import { FormProvider, useForm } from 'react-hook-form'
import { useAuth } from '@/lib/session'
import { platformAlert } from '@/ui/dialogs'
import { formValues } from '@/ui/forms/value-kinds'
import { useOpenings } from '@/ui/use-openings'
import { useValidity } from '@/ui/use-validity'
import { Wizard } from '@/ui/wizard'
import type { FarmFlowProps } from './flow'
import { ManagementFields } from './management-fields'
import { ManagementReview } from './management-review'
import { emptyManagement, managedFarm, managementValues } from './management-values'

/** Registers an existing farm that the company takes under its management. */
export function ManageFarmFlow(props: FarmFlowProps) {
  return <Management key={useOpenings(props.visible)} {...props} />
}

function Management({ visible, onClose, onSuccess, onCreateFarm, entered }: FarmFlowProps) {
  const { profile } = useAuth()
  const form = useForm({
    resolver: zodResolver(managementValues),
    defaultValues: formValues(emptyManagement, entered ?? {}),
  })
  const dates = useValidity()

  const save = form.handleSubmit(async (values) => {
    const { error } = await onCreateFarm(managedFarm(values, profile))
    if (error !== null) return platformAlert('خطأ', error)
    onClose()
    onSuccess()
  })

  return (
    <FormProvider {...form}>
      <Wizard
        visible={visible}
        onClose={onClose}
        title="إدارة مزرعة قائمة"
        tone="accent"
        steps={[
          {
            label: 'معلومات الإدارة',
            content: <ManagementFields report={dates.report} />,
          },
          { label: 'المراجعة', content: <ManagementReview /> },
        ]}
        mayGoOn={async () => (await form.trigger(undefined, { shouldFocus: true })) && dates.ok}
        saveLabel="حفظ المزرعة"
        onSave={save}
      />
    </FormProvider>
  )
}
