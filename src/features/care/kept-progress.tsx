/*
 * Rebuilds progress sheets from kept props, for care tasks and for program tasks. `ReopenKept`
 * hands over the props kept under a form name, and an inner component adds the `save` from its own
 * hook.
 */
import { type KeptSheet, ProgressSheet } from '@/features/work'
import { ReopenKept } from '@/ui/forms/kept-form'
import type { CareTask } from './care-task'
import { type CareProgramTask, executionOf, useProgramMonth } from './program/care-program'
import { useUpdateTaskStatus } from './use-care-tasks'

type CareSheet = KeptSheet<CareTask & { status: string }>
/**
 * The farm and month travel with the task, because saving needs them to reach its program.
 */
type ProgramSheet = KeptSheet<
  CareProgramTask & { status: string; farmId: string; yearMonth: string }
>

function CareProgressSheet(sheet: CareSheet) {
  const updateTaskStatus = useUpdateTaskStatus()
  return <ProgressSheet {...sheet} save={(progress, { id }) => updateTaskStatus(id, progress)} />
}

function ProgramProgressSheet(sheet: ProgramSheet) {
  // Hooks can't be skipped, so a sheet without work passes empty strings on.
  const { farmId = '', yearMonth = '' } = sheet.work ?? {}
  const { update } = useProgramMonth(farmId, yearMonth)
  return <ProgressSheet {...sheet} save={(progress, { id }) => update(id, executionOf(progress))} />
}

/**
 * The form name has to equal the `keptAs` of the sheet in `MonthlyCareTab`.
 */
export const KeptCareProgress = () => (
  <ReopenKept<CareSheet> form="care task">{(sheet) => <CareProgressSheet {...sheet} />}</ReopenKept>
)

export const KeptProgramProgress = () => (
  <ReopenKept<ProgramSheet> form="program task">
    {(sheet) => <ProgramProgressSheet {...sheet} />}
  </ReopenKept>
)
