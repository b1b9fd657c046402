import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformAlert } from '@/ui/dialogs'
import { PHASE_PRESETS } from './phases'

export const PHASES_LATER =
  'لم تُنشأ مراحل التأسيس بعد. أضفها لاحقاً من تبويب «مراحل التأسيس» في صفحة المزرعة.'

/** Creates the standard phases of a new farm, or says where to add them later. */
export function useStandardPhases() {
  const { run } = useWrite((farmId: string) =>
    apiPost(`/farms/${farmId}/phases/bulk`, {
      phases: PHASE_PRESETS.map((phase) => ({
        ...phase,
        status: 'pending',
        show_cost_to_investor: false,
      })),
    }),
  )
  return async (farmId: string) => {
    const { error } = await run(farmId)
    if (error !== null) platformAlert('تنبيه', `${PHASES_LATER}\n${error}`)
  }
}
