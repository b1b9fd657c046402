import { isOpen } from '@/features/work'
import { apiGetFast, apiPatch } from '@/lib/api'
import { emitDataChanged } from '@/lib/async/data-changes'
import { platformAlert } from '@/ui/sheets/dialogs'

type Task = { id: string; status: string; source: string }

/** An employee, and the login account that is linked to them. */
type EmployeeLogin = { id: string; user_id?: string | null }

const PATHS: Record<string, string> = {
  general: '/general-tasks',
  farm: '/care-tasks',
  service: '/services',
}

const NOT_REASSIGNED = 'بقي بعض عمل الموظف المفتوح على حسابه السابق. أسنده إليه من جديد.'

async function readOpenWork({ id }: EmployeeLogin) {
  const { tasks = [] } = await apiGetFast<{ tasks?: Task[] }>(`/employees/${id}/tasks`)
  return tasks.filter(isOpen)
}

/**
 * Runs `change`, which gives an employee the login account `next`, or none. Open work that the
 * server leaves with the old account is then assigned to the employee again.
 */
export async function changeLogin<Answer>(
  employee: EmployeeLogin | undefined,
  next: string | null | undefined,
  change: () => Promise<Answer>,
): Promise<Answer> {
  if (!employee?.user_id || employee.user_id === next) return change()
  const before = await readOpenWork(employee).catch(() => [])
  const answer = await change()
  const after = before.length > 0 ? await readOpenWork(employee).catch(() => before) : []
  const leftBehind = before.filter(({ id }) => !after.some((task) => task.id === id))
  if (leftBehind.length === 0) return answer

  const reassigned = await Promise.allSettled(
    leftBehind.map(({ id, source }) =>
      apiPatch(`${PATHS[source]}/${id}`, { assigned_to: next || employee.id }),
    ),
  )
  if (reassigned.some(({ status }) => status === 'rejected')) platformAlert('تنبيه', NOT_REASSIGNED)
  emitDataChanged()
  return answer
}

/** The employee who is linked to this login account, if there is one. */
export async function employeeOfLogin(account: string) {
  const { data = [] } = await apiGetFast<{ data?: EmployeeLogin[] }>('/employees/filter-list')
  return data.find(({ user_id }) => user_id === account)
}
