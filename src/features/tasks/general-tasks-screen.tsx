/*
 * Shows the company's general tasks with search, filters, status counters and one form for adding
 * or editing. The rows of the shared list pass through the filters, then the chosen employee and
 * the search text, and are reordered last, so that a linked task leads. A navigation parameter
 * resets search, filters and link together. The rights of the person are worked out in the screen
 * and handed to the cards and the form, which don't look them up again.
 */
import { useState } from 'react'
import {
  ActiveFilterBar,
  applyTaskFilters,
  type Assignee,
  countActiveFilters,
  EMPTY_FILTERS,
  FilterButton,
  GENERAL_TASK_TYPE_LABELS,
  isAssignedTo,
  StatusCounters,
  type TaskFilterProps,
  useAssignees,
} from '@/features/work'
import { optionsOf } from '@/lib/labels'
import { readRows, useFilter, useRecord } from '@/lib/records'
import { matchesSearch } from '@/lib/text/search'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { useMayManage } from '@/lib/use-may-manage'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { type GeneralTask, generalTaskKind, useGeneralTasks } from './general-task'
import { TaskCard } from './task-card'
import { TaskForm } from './task-form'

/** Without branch managers, who here only change the status of tasks that others created. */
const MANAGER_ROLES = ['admin', 'farm_manager', 'super_admin']

/** The company's general tasks. */
export function GeneralTasksScreen() {
  const { user } = useAuth()
  const isManager = useMayManage(MANAGER_ROLES)
  // Opens both the add button and the assignee field. A role that is only in this longer list
  // still needs `canEdit` to change a task.
  const canAssign = useMayManage([...MANAGER_ROLES, 'field_supervisor'])
  const { isSupportMode } = useSupportMode()
  const canEdit = (task: GeneralTask) =>
    isManager || (!isSupportMode && task.created_by === user?.id)

  const list = useGeneralTasks()
  const { nameOf } = useAssignees()
  const employees = useFilterEmployees(useMayManage())
  const [search, setSearch] = useFilter('', generalTaskKind)
  const [filters, setFilters] = useFilter(EMPTY_FILTERS, generalTaskKind)
  // Null means closed, an empty object a new task, and an object with `task` the editing of that
  // one.
  const [form, setForm] = useState<{ task?: GeneralTask } | null>(null)
  // `arrivals` is part of the list's `filterKey`, so following the same link twice still changes
  // the key, although `taskId` stays the same.
  const [link, setLink] = useState<{ taskId?: string; arrivals: number }>({ arrivals: 0 })

  // Clears the search and replaces every filter, because a choice made earlier could hide what the
  // link points to. A status link passes no id, which also takes the mark off a task linked
  // before.
  const showAnew = (status?: string, id?: string) => {
    setSearch('')
    setFilters({ ...EMPTY_FILTERS, status })
    setLink(({ arrivals }) => ({ taskId: id, arrivals: arrivals + 1 }))
  }
  useArrivingParam('filter', (status) => showAnew(status))
  // Passes no status, so that the task isn't filtered out by the one it has now.
  useArrivingParam('openId', (id) => showAnew(undefined, id))

  // Stays undefined while the employees load or if the id isn't among them. The employee test
  // below then lets every row through.
  const employee = employees.find(({ id }) => id === filters.employeeId)
  // The sort after this is stable: comparing any task with the linked one gives 1 and moves the
  // linked one ahead, while two other tasks give 0 and keep their order.
  const tasks = applyTaskFilters(list.rows, filters).filter(
    (task) =>
      (!employee || isAssignedTo(task, employee)) &&
      matchesSearch(search, task.title, task.description),
  )
  // The task that a link points to comes first, because scrolling to it may miss in a long list.
  const rows = [...tasks].sort(
    (one, other) => Number(other.id === link.taskId) - Number(one.id === link.taskId),
  )

  const filtering: TaskFilterProps = {
    filters,
    onChange: setFilters,
    taskTypeOptions: optionsOf(GENERAL_TASK_TYPE_LABELS),
    employees: employees.map(({ id, full_name }) => ({ value: id, label: full_name })),
  }
  // Filters are named before the search, so with both in use the message is about the filters. A
  // search of spaces alone counts as none.
  const whyEmpty = () => {
    if (countActiveFilters(filters) > 0) return 'لا توجد مهام تطابق الفلاتر المحددة'
    if (search.trim()) return 'لا توجد مهام تطابق بحثك'
    return canAssign ? 'اضغط + لإضافة مهمة جديدة' : 'لم يتم تعيين مهام لك بعد'
  }

  // The counters count the filtered `tasks`, and get null while loading or after an error instead
  // of an unread list.
  return (
    <Screen>
      <ScreenTitle title="المهام العامة" />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في المهام..."
        onAdd={canAssign ? () => setForm({}) : undefined}
      >
        <FilterButton {...filtering} />
      </ListToolbar>
      <ActiveFilterBar {...filtering} />
      <RecordList
        filterKey={`${JSON.stringify(filters)} ${search} ${link.arrivals}`}
        list={{ ...list, rows }}
        header={<StatusCounters works={list.loading || list.error ? null : tasks} />}
        empty={{ icon: 'list', title: 'لا توجد مهام', description: whyEmpty() }}
        card={(task) => (
          <TaskCard
            task={task}
            assigneeName={nameOf(task)}
            canReport={!isSupportMode}
            manage={
              canEdit(task) && {
                edit: () => setForm({ task }),
                // The promise is returned so that the card can report a failed deletion.
                remove: () => list.archive(task.id),
              }
            }
            isMarked={task.id === link.taskId}
          />
        )}
      />
      <TaskForm
        visible={form !== null}
        task={form?.task}
        canAssign={canAssign}
        onClose={() => setForm(null)}
      />
    </Screen>
  )
}

/** The employees by whom this person may filter; all current ones, if that list can't be read. */
function useFilterEmployees(enabled: boolean) {
  const { current } = useAssignees(enabled)
  const { data, error } = useRecord({
    key: ['/employees/filter-list'],
    read: async () => (await readRows<Assignee>('/employees/filter-list')).rows,
    enabled,
  })
  // Data that was read wins, even if a later read fails. Without data, an error gives `current`,
  // and a read still running gives an empty list.
  return enabled ? (data ?? (error ? current : [])) : []
}
