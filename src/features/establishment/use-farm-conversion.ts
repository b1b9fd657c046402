import { apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { openItemsOfCompletedPhases } from './checklist/infra-items'
import { INFRA_SECTIONS } from './checklist/infra-sections'
import type { FarmPhase } from './phases/phases'
import { useChecklist, useChecklistWrites } from './checklist/use-checklist'

type Conversion = { phases: readonly FarmPhase[]; warning?: string; onConverted?: () => void }

/**
 * Asks for confirmation, and turns an established farm into a managed one. There an open section would
 * be shown as in need of repair, so the sections of completed phases are completed first.
 */
export function useFarmConversion(
  farmId: string,
  { phases, warning = '', onConverted }: Conversion,
) {
  const { data, refresh } = useChecklist(farmId)
  const checklist = useChecklistWrites(farmId, data ?? [])

  const readItems = async () => {
    if (data) return data
    // A checklist that isn't loaded yet would seem to have no open section.
    const { data: items, error } = await refresh()
    if (!items) throw new Error(error ?? '')
    return items
  }

  const completeSections = async () => {
    const saves = openItemsOfCompletedPhases(await readItems(), phases).flatMap((item) => {
      const section = INFRA_SECTIONS.find(({ key }) => key === item.item_type)
      const changes = { status: 'completed' }
      const values = { notes: item.notes, cost: item.cost, ...changes }
      return section ? checklist.save({ section, item, values, changes }) : []
    })
    const failed = (await Promise.all(saves)).find(({ error }) => error !== null)
    if (failed) throw new Error(failed.error!)
  }

  const conversion = useWrite(async () => {
    await completeSections()
    return apiPatch(`/farms/${farmId}`, { flow_type: 'manage', status: 'under_management' })
  })

  return () =>
    platformConfirm(
      'تحويل إلى مزرعة إدارة',
      `هل أنت متأكد من تحويل هذه المزرعة إلى مزرعة إدارة؟ ${warning}`.trim(),
      async () => {
        if (await reportFailure(conversion.run(), 'فشل التحويل')) onConverted?.()
      },
      'تحويل',
      true,
    )
}
