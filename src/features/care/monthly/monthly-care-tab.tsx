/*
 * Lists a farm's care tasks, the recurring ones in a card per month and the others in one card,
 * with sheets to add, edit and report. `useCareTasks` supplies the rows and most writes. Each task
 * is drawn by `row`, whose edit and report buttons only set `opened`; the sheets at the end read
 * it. `content` picks one view, the first that fits: a subscriber's farm, the first load, a list
 * still loading or failed, support mode, then the full page.
 */
import { useState } from 'react'
import { MONTH_WITHOUT_DATE, ProgressSheet, useAssignees } from '@/features/work'
import { monthOf } from '@/lib/dates'
import type { Waiting } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { SUBSCRIBERS_OWN, useFarmsSubscriber } from '@/lib/subscribers-farm'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { platformAlert, platformConfirm } from '@/ui/sheets/dialogs'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { monthLabel } from '@/ui/format'
import { IconHeading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PhotoStrip } from '@/ui/photos/photo-strip'
import { PageSections } from '@/ui/sections/page-sections'
import { statusOf, statusOptions } from '@/ui/status-badge'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import {
  CARE_TASK_STATUSES,
  carePhotoFolder,
  type CareTask,
  knownStatus,
  shownStatus,
} from '../care-task'
import { CareTaskRow } from '../care-task-row'
import { EditTaskModal } from '../plan-form'
import { useCareTasks, useUpdateTaskStatus } from '../use-care-tasks'
import { CreateTaskModal } from './create-task-modal'
import { MonthCard } from './month-card'

/**
 * `shownStatus` derives `overdue` from a task being late, so it isn't offered as something to
 * report.
 */
const statuses = statusOptions(CARE_TASK_STATUSES).filter(({ value }) => value !== 'overdue')

/**
 * The key a task is grouped by. `||` sends an empty date, as well as null, to the group without a
 * date.
 */
const monthOfTask = (task: CareTask) => monthOf(task.scheduled_date || MONTH_WITHOUT_DATE)

type MonthlyCareTabProps = {
  farmId: string
  farmName: string
  /** May plan the tasks. */
  canEdit: boolean
  /** May report on any task, not only on their own. */
  canExecute: boolean
}

/** A farm's care: the recurring tasks month by month, and the one-off ones. */
export function MonthlyCareTab({ farmId, farmName, canEdit, canExecute }: MonthlyCareTabProps) {
  const { user } = useAuth()
  const { isSupportMode } = useSupportMode()
  const inSubscribersFarm = !!useFarmsSubscriber()
  // The hook has to run on every render, so a subscriber's farm passes an empty id rather than
  // skipping the call.
  const care = useCareTasks(inSubscribersFarm ? '' : farmId)
  const updateTaskStatus = useUpdateTaskStatus()
  const { nameOf } = useAssignees(canEdit || canExecute)
  // Both the visibility and the prefill of the creation form: undefined keeps it closed, and `{
  // is_recurring: true }` opens it with the switch on.
  const [added, setAdded] = useState<{ is_recurring: boolean }>()
  // Holds an id rather than a copy of the task, so that the sheets take the task from the list's
  // rows.
  const [opened, setOpened] = useState<{ id: string; to: 'edit' | 'report' } | null>(null)
  const openedTask = useOpenRow(care.rows, opened?.id)
  // Gives the task to the sheet it was opened for and undefined to the other. With `{ id: 'a', to:
  // 'edit' }`, `reported` is undefined and the progress sheet gets null.
  const openedTo = (to: string) => (to === opened?.to ? openedTask : undefined)
  const reported = openedTo('report')

  // Planners may do everything, executors may report on any task, and others only on their own.
  // `CareTaskRow` still hides the buttons for a task that isn't on the server yet.
  const row = (task: Waiting<CareTask>) => {
    const { id, assigned_to } = task
    // Nothing counts as one's own in support mode. Without `!!assigned_to`, an undefined assignee
    // would equal the id of a missing user.
    const isOwn = !isSupportMode && !!assigned_to && assigned_to === user?.id
    return (
      <CareTaskRow
        key={id}
        task={task}
        status={statusOf(CARE_TASK_STATUSES, shownStatus(task))}
        mark={isOwn && !canEdit && 'مُكلف بك'}
        assignee={task.assigned_employee?.full_name ?? nameOf(task)}
        notes={task.notes}
        manage={
          canEdit && {
            edit: () => setOpened({ id, to: 'edit' }),
            // Deleting archives the task; the row asks for confirmation first and reports the
            // error, if one comes back.
            remove: () => care.archiveTask(id),
          }
        }
        onExecute={(canEdit || canExecute || isOwn) && (() => setOpened({ id, to: 'report' }))}
      >
        <PhotoStrip images={task.images} size={44} />
      </CareTaskRow>
    )
  }

  // `count` only fills in the question; the write itself goes by the month.
  const archiveMonth = (month: string, count: number) =>
    platformConfirm(
      `أرشفة ${monthLabel(month)}`,
      `سيتم أرشفة ${count} مهمة وفتح الشهر التالي تلقائيًا للمهام المتكررة. هل تريد المتابعة؟`,
      async () => {
        const { data, error } = await care.archiveMonth(month)
        // Comparing with null, not by truthiness, reports even an empty message and tells the
        // compiler that `data` is there below.
        if (error !== null) return platformAlert('خطأ', error)
        // An archiving that opened no task for the next month, `created` being 0, ends without a
        // message.
        if (data.created > 0) {
          platformAlert('تم', `تمت الأرشفة. تم فتح ${data.created} مهمة للشهر التالي تلقائيًا`)
        }
      },
      'أرشفة',
      true,
    )

  const recurring = care.rows.filter((task) => task.is_recurring)
  const oneOff = care.rows.filter((task) => !task.is_recurring)
  // The year comes first in a month, so sorting as text sorts by time: `2027-02` and `2027-03` end
  // up with `2027-03` on top. The set leaves one entry per month.
  const months = [...new Set(recurring.map(monthOfTask))].sort().reverse()
  // Undefined for those who can't plan, which makes `PartHeading` leave out its button.
  const add = (is_recurring: boolean) => (canEdit ? () => setAdded({ is_recurring }) : undefined)

  const content = () => {
    // Comes before the loading and error checks, because the list was asked for with an empty id
    // and its state says nothing about this farm.
    if (inSubscribersFarm) {
      return (
        <>
          <PartHeading icon="check-square" title="مهام العناية" onAdd={add(false)} />
          <EmptyState icon="eye-off" title="لا يمكن عرض المهام هنا" description={SUBSCRIBERS_OWN} />
        </>
      )
    }
    if (care.loading && care.rows.length === 0)
      return <LoadingSpinner message="جار تحميل المهام..." />
    // While the list loads or can't be read, waiting tasks show and new ones can be added.
    if (care.loading || care.error) {
      // The rows stay ungrouped here: counted from an incomplete list, a month could look finished
      // and offer to be archived.
      return (
        <>
          <PartHeading icon="check-square" title="مهام العناية" onAdd={add(false)} />
          {care.rows.map(row)}
          {care.error ? (
            <ErrorState description={care.error} onRetry={care.refresh} />
          ) : (
            <LoadingSpinner size="small" fullScreen={false} />
          )}
        </>
      )
    }
    // This heading gets no `onAdd`, so support mode has no button for adding, whatever `canEdit`
    // says.
    if (isSupportMode) {
      return (
        <>
          <PartHeading icon="check-square" title={`المهام المفتوحة (${care.rows.length})`} />
          <Text color="mutedForeground">لا يمكن عرض المهام المنجزة في وضع الدعم</Text>
          {care.rows.map(row)}
        </>
      )
    }
    return (
      <>
        <PartHeading icon="repeat" title="برنامج العناية الشهري" onAdd={add(true)} />
        {months.length === 0 ? (
          <EmptyState
            icon="calendar"
            title="لا يوجد برنامج عناية"
            description={canEdit ? 'أضف مهام متكررة لبدء برنامج العناية الشهري' : undefined}
          />
        ) : null}
        {months.map((month) => {
          // Uses the same function that made the keys, so each recurring task lands in exactly one
          // card.
          const tasks = recurring.filter((task) => monthOfTask(task) === month)
          return (
            <MonthCard
              key={month}
              month={month}
              tasks={tasks}
              onArchive={canEdit ? () => archiveMonth(month, tasks.length) : undefined}
              archiving={care.isArchiving(month)}
            >
              {tasks.map(row)}
            </MonthCard>
          )
        })}
        <PartHeading icon="check-square" title="المهام المنفردة" onAdd={add(false)} />
        <Card padding={12}>
          {oneOff.length === 0 ? <Text color="mutedForeground">لا توجد مهام منفردة</Text> : null}
          <Column>{oneOff.map(row)}</Column>
        </Card>
      </>
    )
  }

  // The sheets stand outside `content`, so an open one stays mounted when the list behind it
  // changes view, for instance from loading to loaded.
  return (
    <>
      <TabPage>
        <PageSections page="farm_tasks" />
        {content()}
      </TabPage>
      <CreateTaskModal
        farmId={farmId}
        farmName={farmName}
        visible={!!added}
        prefill={added}
        onClose={() => setAdded(undefined)}
      />
      <EditTaskModal
        of="careTask"
        task={openedTo('edit')}
        save={care.updateTask}
        onClose={() => setOpened(null)}
      />
      <ProgressSheet
        work={reported ?? null}
        firstStatus={reported && knownStatus(reported)}
        title="تحديث حالة المهمة"
        statuses={statuses}
        photos={{ folder: carePhotoFolder(reported) }}
        saveLabel="تحديث"
        keptAs="care task"
        save={(progress, { id }) => updateTaskStatus(id, progress)}
        onClose={() => setOpened(null)}
      />
    </>
  )
}

type PartHeadingProps = { icon: IconName; title: string; onAdd?: () => void }

/**
 * The full page can show two of these buttons with the same label, so the accessible label adds
 * the part's title.
 */
const PartHeading = ({ icon, title, onAdd }: PartHeadingProps) => (
  <IconHeading icon={icon} title={title}>
    {onAdd ? (
      <Button
        label="إضافة"
        accessibilityLabel={`إضافة إلى ${title}`}
        size="sm"
        icon={<Icon name="plus" size={16} color="primaryForeground" />}
        onPress={onAdd}
      />
    ) : null}
  </IconHeading>
)
