/*
 * Reopens task sheets that were kept, by giving `ReopenKept` a form name and a way to draw what it
 * hands back.
 */
import { type KeptSheet, ProgressSheet } from '@/features/work'
import { ReopenKept } from '@/ui/forms/kept-form'
import { type GeneralTask, useGeneralTaskWrites } from './general-task'
import { TaskForm, type TaskFormProps } from './task-form'

type TaskSheet = KeptSheet<GeneralTask>

function TaskProgressSheet(sheet: TaskSheet) {
  const { update } = useGeneralTaskWrites()
  return <ProgressSheet {...sheet} save={(progress, { id }) => update(id, progress)} />
}

export const KeptTaskProgress = () => (
  <ReopenKept<TaskSheet> form="general task">
    {(sheet) => <TaskProgressSheet {...sheet} />}
  </ReopenKept>
)

/**
 * Uses the name that `TaskForm` gives in `reopening`. `visible` comes after the spread, so it wins
 * over a kept value.
 */
export const KeptTask = () => (
  <ReopenKept<TaskFormProps> form="task form">
    {(form) => <TaskForm {...form} visible />}
  </ReopenKept>
)
