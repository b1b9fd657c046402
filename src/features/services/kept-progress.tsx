/*
 * Reopens a kept progress sheet of a service. The form name `service` is the one
 * `completionSheetOf` gives as `keptAs`, and saving goes through `report`.
 */
import { type KeptSheet, ProgressSheet } from '@/features/work'
import { ReopenKept } from '@/ui/forms/kept-form'
import { type AgriculturalService, useServiceWrites } from './service'

type ServiceSheet = KeptSheet<AgriculturalService>

function ServiceProgressSheet(sheet: ServiceSheet) {
  const { report } = useServiceWrites()
  return <ProgressSheet {...sheet} save={(progress, { id }) => report(id, progress)} />
}

export const KeptServiceProgress = () => (
  <ReopenKept<ServiceSheet> form="service">
    {(sheet) => <ServiceProgressSheet {...sheet} />}
  </ReopenKept>
)
