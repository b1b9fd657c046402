/*
 * Lists permanent employees and daily workers on two tabs and opens the sheets for viewing,
 * adding, editing and logging hours. One set of filters drives both lists, and both are read
 * whichever tab is selected, because each tab label shows its count. A single `sheet` state says
 * which sheet is open and for whom, so opening one replaces another. Cards and sheets call back
 * into this screen, which asks for confirmation before it archives.
 */
import { useState } from 'react'
import { useAskToDeleteLogin } from '@/features/users'
import { useBranchChoices } from '@/lib/choices'
import { useFilter, useRecordList } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useMayManage } from '@/lib/use-may-manage'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { formatRowCount } from '@/ui/format'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { statusOptions } from '@/ui/status-badge'
import { TabBar } from '@/ui/bars/tab-host'
import { type DailyWorker, dailyWorkerKind } from './daily-worker'
import { DailyWorkerFormModal, WorkHoursModal } from './daily-worker-forms'
import { type Employee, EMPLOYEE_STATUSES, employeeKind, type Person } from './employee'
import { EmployeeDetailModal } from './employee-detail-modal'
import { EmployeeFormModal } from './employee-form-modal'
import { DailyWorkerCard, EmployeeCard } from './people-cards'

/**
 * Both kinds are given to each filter, because the filters are shared by the two lists.
 */
const kinds = [employeeKind, dailyWorkerKind]

/**
 * 'all' has to match the initial value of the status filter, or no chip would be selected at
 * first.
 */
const statusChips = [{ value: 'all', label: 'الكل' }, ...statusOptions(EMPLOYEE_STATUSES)]

/**
 * A form without an employee or worker adds a new one. The `never` fields keep the two kinds of
 * person apart and still let `sheet?.employee` and `sheet?.worker` be read without checking `is`
 * first.
 */
type Sheet =
  | { is: 'detail' | 'employee'; employee?: Employee; worker?: never }
  | { is: 'worker' | 'hours'; worker?: DailyWorker; employee?: never }

/**
 * Takes what both kinds of people share and leaves the archiving to the callback, because
 * employees need further steps that workers do not.
 */
const askToArchive = ({ full_name }: Person, archive: () => void) =>
  platformConfirm('أرشفة', `هل تريد أرشفة "${full_name}"؟`, archive, 'أرشفة', true)

/**
 * Picks the fields that the count needs, leaving out those that take a particular kind of record,
 * so that one helper accepts both lists.
 */
type CountedList = Pick<
  ReturnType<typeof useRecordList>,
  'rows' | 'hasMore' | 'loading' | 'error' | 'isOutdated' | 'notInSupportMode'
>

/** Adds the number of rows, if the newest list could be read. */
const withCount = (label: string, { rows, hasMore, ...list }: CountedList) =>
  list.loading || list.error || list.isOutdated || list.notInSupportMode
    ? label
    : `${label} (${formatRowCount(rows.length, hasMore)})`

/** The company's permanent employees and daily workers. */
export function EmployeesScreen() {
  const [tab, setTab] = useState('employee')
  const [search, setSearch] = useFilter('', ...kinds)
  const [status, setStatus] = useFilter('all', ...kinds)
  const [branch, setBranch] = useFilter('all', ...kinds)
  const [sheet, setSheet] = useState<Sheet | null>(null)
  const close = () => setSheet(null)

  const { role } = useAuth()
  const canManage = useMayManage()
  const branches = useBranchChoices({ inactiveToo: true }).options
  // The lists get the trimmed, debounced text, while the search box keeps the raw one; typing
  // therefore stays immediate without a request for each key. Status and branch apply at once.
  const filters = { search: useDebounced(search.trim()), status, branch_id: branch }
  const employees = useRecordList(employeeKind, filters)
  const workers = useRecordList(dailyWorkerKind, filters)
  const askToDeleteLogin = useAskToDeleteLogin('الموظف')

  // The order matters: the login question comes after the archive has succeeded, so a failed
  // archive cannot lead to the deletion of a login that is still needed.
  const archiveEmployee = (employee: Employee) =>
    askToArchive(employee, async () => {
      // A failure is reported and ends here, with an open detail sheet left as it is.
      if (!(await reportFailure(employees.archive(employee.id)))) return
      close()
      // Asked after `close`, and skipped for employees without a linked account.
      if (employee.user_id) askToDeleteLogin(employee.user_id)
    })
  // Replaces the detail sheet with the form in one update when it is called from there.
  const editEmployee = (employee: Employee) => setSheet({ is: 'employee', employee })

  // Undefined for those who may not manage, which withholds the action from both the toolbar and
  // the empty lists. The comparison also narrows the tab from a plain string to a sheet name.
  const add = canManage ? () => setSheet({ is: tab === 'worker' ? tab : 'employee' }) : undefined
  // 'all' is a filter value and no branch id. Leaving the branch undefined is also what makes the
  // employee form set `beginsWithFirst`.
  const prefill = { branch_id: branch === 'all' ? undefined : branch }
  // False when no filter is set, so the empty list then invites the user to add the first person
  // instead of saying that nothing was found.
  const noneFound = (search || status !== 'all' || branch !== 'all') && 'لا توجد نتائج'
  // Changes with the tab and with the filters that the lists really use. On the employee tab, a
  // search for "ali" among active people in all branches gives "employee ali,active,all".
  const filterKey = `${tab} ${Object.values(filters)}`
  // Undefined for the other sheets, so the detail sheet hides when editing starts.
  const opened = sheet?.is === 'detail' ? sheet.employee : undefined

  return (
    <Screen>
      <ScreenTitle title="الموظفون" />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في الموظفين..."
        onAdd={add}
      />
      <TabBar
        fill
        tabs={[
          { id: 'worker', label: withCount('اليوميون', workers) },
          { id: 'employee', label: withCount('الدائمون', employees) },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      <FilterChips options={statusChips} value={status} onChange={setStatus} />
      {isAdminLike(role) && branches.length > 0 ? (
        <FilterChips
          plain
          options={[{ value: 'all', label: 'كل الفروع' }, ...branches].map((chip) => ({
            ...chip,
            color: 'accent',
          }))}
          value={branch}
          onChange={setBranch}
        />
      ) : null}
      {tab === 'employee' ? (
        <RecordList
          key="employees"
          filterKey={filterKey}
          list={employees}
          loadingMessage="جار تحميل الموظفين..."
          empty={{
            icon: 'users',
            title: 'لا يوجد موظفون دائمون',
            description: noneFound || 'أضف أول موظف',
            actionLabel: 'إضافة موظف',
            onAction: add,
          }}
          card={(employee) => (
            <EmployeeCard
              employee={employee}
              canManage={canManage}
              onPress={() => setSheet({ is: 'detail', employee })}
              onEdit={() => editEmployee(employee)}
              onArchive={() => archiveEmployee(employee)}
            />
          )}
        />
      ) : (
        <RecordList
          key="workers"
          filterKey={filterKey}
          list={workers}
          loadingMessage="جار تحميل الموظفين..."
          empty={{
            icon: 'clock',
            title: 'لا يوجد عمال يوميون',
            description: noneFound || 'أضف أول عامل يومي',
            actionLabel: 'إضافة عامل',
            onAction: add,
          }}
          card={(worker) => (
            <DailyWorkerCard
              worker={worker}
              canManage={canManage}
              onLog={() => setSheet({ is: 'hours', worker })}
              onEdit={() => setSheet({ is: 'worker', worker })}
              onArchive={() =>
                askToArchive(worker, () => reportFailure(workers.archive(worker.id)))
              }
            />
          )}
        />
      )}
      <EmployeeDetailModal
        // After a reload only the first page is loaded, perhaps without this employee.
        employee={opened && (employees.rows.find(({ id }) => id === opened.id) ?? opened)}
        onClose={close}
        manage={canManage ? { onEdit: editEmployee, onArchive: archiveEmployee } : undefined}
      />
      <EmployeeFormModal
        visible={sheet?.is === 'employee'}
        onClose={close}
        employee={sheet?.employee}
        prefill={prefill}
      />
      <DailyWorkerFormModal
        visible={sheet?.is === 'worker'}
        onClose={close}
        worker={sheet?.worker}
        prefill={prefill}
      />
      <WorkHoursModal worker={sheet?.is === 'hours' ? sheet.worker : undefined} onClose={close} />
    </Screen>
  )
}
