import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import {
  ActiveFilterBar,
  applyTaskFilters,
  type Assignee,
  countActiveFilters,
  EMPTY_FILTERS,
  FilterButton,
  holdsSearch,
  isAssignedTo,
  StatusCounters,
  type TaskFilterProps,
  useAssignees,
} from '@/features/work'
import { optionsOf } from '@/lib/labels'
import { readRows, useRecord, type Waiting } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/list-toolbar'
import { RecordList } from '@/ui/record-list'
import { ScreenTitle } from '@/ui/screen-title'
import { GENERAL_TASK_TYPE_LABELS, type GeneralTask, useGeneralTasks } from './general-task'
import { TaskCard } from './task-card'
import { TaskForm } from './task-form'

const MANAGER_ROLES: readonly (string | null)[] = ['admin', 'farm_manager', 'super_admin']

/** The company's work that belongs to no farm's care. */
export function GeneralTasksScreen() {
  const { role, user } = useAuth()
  const { isSupportMode } = useSupportMode()
  const isManager = MANAGER_ROLES.includes(role)
  const canAssign = (isManager || role === 'field_supervisor') && !isSupportMode
  const canEdit = (task: GeneralTask) =>
    (isManager || task.created_by === user?.id) && !isSupportMode

  const list = useGeneralTasks()
  const { nameOf } = useAssignees()
  const employees = useFilterEmployees(isAdminLike(role) && !isSupportMode)
  const [search, setSearch] = useState('')
  const [filters, setFilters] = useState(EMPTY_FILTERS)
  const [form, setForm] = useState<{ task?: GeneralTask } | null>(null)
  const [wanted, setWanted] = useState<{ id: string } | null>(null)

  const showAnew = (status?: string, id?: string) => {
    setSearch('')
    setFilters({ ...EMPTY_FILTERS, status })
    setWanted(id ? { id } : null)
  }
  useArrivingParam('filter', (status) => showAnew(status))
  useArrivingParam('openId', (id) => showAnew(undefined, id))

  const employee = employees.find(({ id }) => id === filters.employeeId)
  const tasks = applyTaskFilters(list.rows, filters).filter(
    (task) =>
      (!employee || isAssignedTo(task, employee)) &&
      holdsSearch(search, task.title, task.description),
  )
  const cards = useScrollingTo(wanted, tasks)

  const filtering: TaskFilterProps = {
    filters,
    onChange: setFilters,
    taskTypeOptions: optionsOf(GENERAL_TASK_TYPE_LABELS),
    employees: employees.map(({ id, full_name }) => ({ value: id, label: full_name })),
  }
  const whyEmpty = () => {
    if (countActiveFilters(filters) > 0) return 'لا توجد مهام تطابق الفلاتر المحددة'
    if (search.trim()) return 'لا توجد مهام تطابق بحثك'
    return canAssign ? 'اضغط + لإضافة مهمة جديدة' : 'لم يتم تعيين مهام لك بعد'
  }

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
        key={`${JSON.stringify(filters)} ${search}`}
        ref={cards}
        list={{ ...list, rows: tasks }}
        header={<StatusCounters works={list.loading || list.error ? null : tasks} />}
        empty={{ icon: 'list', title: 'لا توجد مهام', description: whyEmpty() }}
        card={(task) => (
          <TaskCard
            task={task}
            assigneeName={nameOf(task)}
            canMove={!isSupportMode}
            plan={
              canEdit(task) && {
                edit: () => setForm({ task }),
                remove: () => list.archive(task.id),
              }
            }
            isMarked={task.id === wanted?.id}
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

/** The employees whom the server offers this person as a filter; all, when it does not answer. */
function useFilterEmployees(enabled: boolean) {
  const { current } = useAssignees(enabled)
  const { data, error } = useRecord({
    key: ['/employees/filter-list'],
    read: async () => (await readRows<Assignee>('/employees/filter-list')).rows,
    enabled,
  })
  return enabled ? (data ?? (error ? current : [])) : []
}

/** Brings a task into view once, as soon as the list holds it. */
function useScrollingTo(wanted: { id: string } | null, tasks: readonly GeneralTask[]) {
  const cards = useRef<FlashListRef<Waiting<GeneralTask>>>(null)
  const reached = useRef(wanted)
  const index = tasks.findIndex(({ id }) => id === wanted?.id)
  const scroll = useEffectEvent(() => {
    reached.current = wanted
    void cards.current?.scrollToIndex({ index, viewPosition: 0.3 })
  })
  useEffect(() => {
    if (index < 0 || reached.current === wanted) return
    // A list that has just got its rows has to measure them first.
    const timer = setTimeout(() => scroll(), 200)
    return () => clearTimeout(timer)
  }, [wanted, index])
  return cards
}
