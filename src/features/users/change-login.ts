import { isOpen } from '@/features/work'
import { apiGetFast, apiPatch } from '@/lib/api'
import { emitDataChanged } from '@/lib/async/data-changes'
import { platformAlert } from '@/ui/sheets/dialogs'

type Task = { id: string; status: string; source: string }

/** An employee, as far as their login account goes. */
type EmployeeLogin = { id: string; user_id?: string | null }

const PATHS: Record<string, string> = {
  general: '/general-tasks',
  farm: '/care-tasks',
  service: '/services',
}

const NOT_GIVEN = 'بقي بعض عمل الموظف المفتوح على حسابه السابق. أسنده إليه من جديد.'

async function readOpenWork({ id }: EmployeeLogin) {
  const { tasks = [] } = await apiGetFast<{ tasks?: Task[] }>(`/employees/${id}/tasks`)
  return tasks.filter(isOpen)
}

/**
 * Takes an employee's login account away, or gives them `next` in its place. Their open work is to
 * follow them: what a server leaves with the former account is given to them again.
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
  const left = before.filter(({ id }) => !after.some((task) => task.id === id))
  if (left.length === 0) return answer

  const given = await Promise.allSettled(
    left.map(({ id, source }) =>
      apiPatch(`${PATHS[source]}/${id}`, { assigned_to: next || employee.id }),
    ),
  )
  if (given.some(({ status }) => status === 'rejected')) platformAlert('تنبيه', NOT_GIVEN)
  emitDataChanged()
  return answer
}

/** The employee who signs in with an account, if one does. */
export async function employeeOfLogin(account: string) {
  const { data = [] } = await apiGetFast<{ data?: EmployeeLogin[] }>('/employees/filter-list')
  return data.find(({ user_id }) => user_id === account)
}
