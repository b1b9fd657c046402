import { zodResolver } from '@hookform/resolvers/zod'
import { useState } from 'react'
import { FormProvider, useForm } from 'react-hook-form'
import { isQueued } from '@/lib/api'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { platformAlert } from '@/ui/dialogs'
import { formValues } from '@/ui/forms/value-kinds'
import { useOpenings } from '@/ui/use-openings'
import { useValidity } from '@/ui/use-validity'
import { Wizard } from '@/ui/wizard'
import { EstablishmentFields } from './establishment-fields'
import { EstablishmentReview } from './establishment-review'
import { emptyEstablishment, establishedFarm, establishmentValues } from './establishment-values'
import type { FarmFlowProps } from './flow'
import { PHASES_LATER, useStandardPhases } from './standard-phases'

/** Registers a farm that the company is to build up on bare land. */
export function EstablishFarmWizard(props: FarmFlowProps) {
  return <Establishment key={useOpenings(props.visible)} {...props} />
}

function Establishment({ visible, onClose, onSuccess, onCreateFarm, entered }: FarmFlowProps) {
  const { profile, role } = useAuth()
  const form = useForm({
    resolver: zodResolver(establishmentValues),
    defaultValues: formValues(emptyEstablishment, entered ?? {}),
  })
  const dates = useValidity()
  const [withPhases, setWithPhases] = useState(false)
  const createPhases = useStandardPhases()

  const save = form.handleSubmit(async (values) => {
    const { data: farm, error } = await onCreateFarm(establishedFarm(values, profile))
    if (error !== null) return platformAlert('خطأ', error)
    const isBooked = !isQueued(farm)
    onClose()
    onSuccess(withPhases && !isBooked ? PHASES_LATER : undefined)
    if (withPhases && isBooked) void createPhases(farm.id)
  })

  return (
    <FormProvider {...form}>
      <Wizard
        visible={visible}
        onClose={onClose}
        title="تأسيس مزرعة"
        steps={[
          {
            label: 'معلومات عامة',
            content: <EstablishmentFields report={dates.report} />,
          },
          {
            label: 'المراجعة',
            content: (
              <EstablishmentReview
                mayCreatePhases={isAdminLike(role)}
                withPhases={withPhases}
                onWithPhases={setWithPhases}
              />
            ),
          },
        ]}
        mayGoOn={async () => (await form.trigger(undefined, { shouldFocus: true })) && dates.ok}
        saveLabel="حفظ المزرعة"
        onSave={save}
      />
    </FormProvider>
  )
}
