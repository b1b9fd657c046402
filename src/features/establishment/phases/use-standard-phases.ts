/*
 * Books the preset phases of a farm in one request and turns a failure into an alert, so the
 * caller's function doesn't report the error back. The hook passes only the farm's id, which makes
 * `wanted` the full default list.
 */
import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'
import { STANDARD_PHASES } from './phases'
import { phasesPath } from '../waiting-writes'

export const PHASES_LATER =
  'لم تُنشأ مراحل التأسيس بعد. أضفها لاحقاً بزر «إنشاء مراحل معيارية شاملة» في صفحة المزرعة.'

/**
 * The fixed fields follow the spread, so they win over whatever a preset holds under the same
 * names.
 */
export const createStandardPhases = (farmId: string, wanted = STANDARD_PHASES) =>
  apiPost(`${phasesPath(farmId)}/bulk`, {
    phases: wanted.map((phase) => ({ ...phase, status: 'pending', show_cost_to_investor: false })),
  })

/** Creates the standard phases of a new farm, or says where to add them later. */
export function useStandardPhases() {
  const { run } = useWrite(createStandardPhases)
  return async (farmId: string) => {
    const { error } = await run(farmId)
    if (error !== null) platformAlert('تنبيه', `${PHASES_LATER}\n${error}`)
  }
}
