/*
 * Draws one month of a farm's care program: the share of finished tasks, a row for each task, and
 * the buttons and forms that change them. `useProgramMonth` supplies the rows and the writes. One
 * `opened` state decides which form shows, so two can't be open together: the rows and buttons set
 * it, the forms get their task through it, and `close` clears it. `canEdit` governs adding,
 * editing, removing and archiving, while `canExecute` governs the report of progress.
 */
import { useState } from 'react'
import { isOpen, ProgressSheet } from '@/features/work'
import type { Waiting } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { platformAlert, platformConfirm } from '@/ui/sheets/dialogs'
import { ErrorState } from '@/ui/states/error-state'
import { formatDate, monthLabel } from '@/ui/format'
import { READ_BY_INVESTOR } from '@/ui/forms/investor-visible-notes'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PhotoStrip } from '@/ui/photos/photo-strip'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { statusOf } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { carePhotoFolder, knownStatus } from '../care-task'
import { CareTaskRow, DONE_COLOR } from '../care-task-row'
import { EditTaskModal } from '../plan-form'
import { AddTaskModal } from './add-task-modal'
import {
  type CareProgram,
  type CareProgramTask,
  executionOf,
  PROGRAM_TASK_STATUS,
  useProgramMonth,
} from './care-program'

/**
 * The outcomes offered in the progress sheet. 'pending' isn't among them, so a report can't choose
 * it. `as const` keeps the values literal, which lets them index the status table.
 */
const results = (['completed', 'in_progress', 'cancelled'] as const).map((value) => ({
  value,
  label: PROGRAM_TASK_STATUS[value].label,
}))

type ProgramMonthViewProps = {
  farmId: string
  yearMonth: string
  /** Without a program, the month is drawn only if it has tasks. */
  program?: Waiting<CareProgram>
  /**
   * Also affects the rows: the mark for a task assigned to the signed-in person is drawn only when
   * this is false.
   */
  canEdit: boolean
  canExecute: boolean
}

/** One month's program: its progress, its tasks and their forms. */
export function ProgramMonthView(props: ProgramMonthViewProps) {
  const { farmId, yearMonth, program, canEdit, canExecute } = props
  const { user } = useAuth()
  const { rows: tasks, archiving, ...month } = useProgramMonth(farmId, yearMonth, program)
  // Null means that no form is open. `id` is left out for 'add', because that task doesn't exist
  // yet.
  const [opened, setOpened] = useState<{ id?: string; to: 'add' | 'edit' | 'execute' } | null>(null)
  // The state holds an id and not the task, so the task is looked up among the current rows.
  const openedTask = useOpenRow(tasks, opened?.id)
  // Hands the task only to the form it was opened for. After a press on edit, `openedTo('edit')`
  // gives the task and `openedTo('execute')` gives undefined, so the progress sheet gets null as
  // its work.
  const openedTo = (to: string) => (to === opened?.to ? openedTask : undefined)
  const executed = openedTo('execute')
  const close = () => setOpened(null)

  const name = monthLabel(yearMonth)
  // Waits for the answer, because the message is made of its counts. With `archived` 5 and
  // `created` 2, it reports 5 archived tasks and adds a line about the 2 opened for the next
  // month; with `created` 0 that line is left out.
  const archive = async () => {
    const { data, error } = await archiving.run()
    if (error !== null) return platformAlert('خطأ', error)
    // The sentence about the next month is built even when it isn't shown, so a missing
    // `next_month` needs a default to pass to `monthLabel`.
    const { archived, created, next_month = '' } = data
    const carried = `\nتم فتح ${created} مهمة للشهر التالي (${monthLabel(next_month)})`
    platformAlert('تم', `تمت أرشفة ${archived} مهمة${created > 0 ? carried : ''}`)
  }
  // Archiving concerns the whole month and opens the next one, so it runs only after a
  // confirmation.
  const askToArchive = () =>
    platformConfirm(
      `أرشفة ${name}`,
      `سيتم أرشفة برنامج ${name} وفتح الشهر التالي للمهام المتكررة. هل تريد المتابعة؟`,
      archive,
      'أرشفة',
      true,
    )

  // Has to stay below the hooks, since their number may not change between renders. Without a
  // program, this also hides the spinner and a read error as long as there are no tasks.
  if (!program && tasks.length === 0) return null
  // False during loading and after a failure, so that a month not yet read isn't presented as 0/0
  // or as having no tasks. Rows already at hand are still drawn.
  const isKnown = !month.loading && !month.error
  const isEmpty = isKnown && tasks.length === 0
  return (
    <Column>
      {isKnown ? <ProgramProgress tasks={tasks} /> : null}
      {tasks.map((task) => (
        <CareTaskRow
          key={task.id}
          task={task}
          status={statusOf(PROGRAM_TASK_STATUS, knownStatus(task))}
          mark={!canEdit && !!task.assigned_to && task.assigned_to === user?.id && 'مكلف بك'}
          assignee={task.assigned_employee?.full_name}
          notes={task.execution_notes}
          manage={
            canEdit && {
              edit: () => setOpened({ id: task.id, to: 'edit' }),
              remove: () => month.remove(task.id),
            }
          }
          onExecute={canExecute && (() => setOpened({ id: task.id, to: 'execute' }))}
        >
          {task.completed_at ? (
            <Text size={12} color={DONE_COLOR}>
              {`تم التنفيذ: ${formatDate(task.execution_date || task.completed_at)}`}
            </Text>
          ) : null}
          <PhotoStrip images={task.images} size={44} />
        </CareTaskRow>
      ))}
      {month.loading ? <LoadingSpinner message="جار تحميل المهام..." fullScreen={false} /> : null}
      {month.error ? <ErrorState description={month.error} onRetry={month.refresh} /> : null}
      {isEmpty ? <Text color="mutedForeground">لا توجد مهام في هذا البرنامج</Text> : null}
      {canEdit ? (
        <Row wrap>
          <Button
            label={isEmpty ? 'إضافة أولى المهام' : 'إضافة مهمة'}
            icon={<Icon name="plus" size={16} color="primaryForeground" />}
            onPress={() => setOpened({ to: 'add' })}
          />
          {program?.status === 'archived' ? null : (
            <Button
              label="أرشفة الشهر"
              variant="outline"
              color="accent"
              icon={<Icon name="archive" size={16} color="accent" />}
              loading={archiving.running}
              onPress={askToArchive}
            />
          )}
        </Row>
      ) : null}

      <AddTaskModal
        farmId={farmId}
        yearMonth={yearMonth}
        visible={opened?.to === 'add'}
        onClose={close}
      />
      <EditTaskModal of="programTask" task={openedTo('edit')} save={month.update} onClose={close} />
      <ProgressSheet
        work={executed ? { ...executed, farmId, yearMonth, notes: executed.execution_notes } : null}
        firstStatus="completed"
        title="تنفيذ المهمة"
        statuses={results}
        dateLabel="تاريخ التنفيذ"
        notes={{
          label: 'ملاحظات التنفيذ',
          placeholder: 'أضف ملاحظات التنفيذ...',
          hint: READ_BY_INVESTOR,
        }}
        photos={{ folder: carePhotoFolder(executed) }}
        saveLabel="تأكيد التنفيذ"
        keptAs="program task"
        save={(progress, { id }) => month.update(id, executionOf(progress))}
        onClose={close}
      />
    </Column>
  )
}

/**
 * A task counts as done when `isOpen` rejects it. With 3 of 8 done the share is 0.375, drawn as
 * 3/8 and 38%.
 */
function ProgramProgress({ tasks }: { tasks: readonly CareProgramTask[] }) {
  const done = tasks.filter((task) => !isOpen(task)).length
  // Without tasks the division would be 0/0, which is NaN, so the share is set to 0.
  const share = tasks.length === 0 ? 0 : done / tasks.length
  // Compares the exact share, not the rounded one: 299 of 300 reads 100% but keeps the primary
  // colour until the last task is done.
  const color = share === 1 ? DONE_COLOR : Colors.light.primary
  return (
    <Row>
      <Text size={13} color="mutedForeground">{`${done}/${tasks.length}`}</Text>
      <Column grow>
        <ProgressBar value={share} max={1} color={color} />
      </Column>
      <Text weight="bold" size={13} color={color}>{`${Math.round(share * 100)}%`}</Text>
    </Row>
  )
}
