import { apiDelete, apiGet, apiPost } from '@/lib/api'
import {
  createdRow,
  readRows,
  useRecord,
  useWrite,
  type Waiting,
  type UnseenWrite,
} from '@/lib/records'
import { useFarmsSubscriber } from '@/lib/subscribers-farm'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/table-or-server'
import { answerOf } from '@/lib/tables'

type Employee = {
  full_name: string | null
  employee_code: string | null
  role_title: string | null
  archived_at?: string | null
}

/** One employee's place on one farm. */
type FarmEmployeeAssignment = {
  id: string
  farm_id: string
  employee_id: string
  role: string | null
  assigned_at: string
  permanent_employees: Employee | null
}

/** Somebody who could be assigned to a farm. */
export type AssignmentCandidate = Employee & { id: string }

const COLUMNS =
  'id, farm_id, employee_id, role, assigned_at, permanent_employees(full_name, employee_code, role_title, archived_at)'

const staffPath = (farmId: string) => `/farms/${farmId}/employees`
const assignmentPath = (farmId: string, id: string) => `${staffPath(farmId)}/${id}`

/** A farm in establishment has its staff `fromServer`, a managed one from the table. */
export function useFarmEmployees(farmId: string, { fromServer = false } = {}) {
  const asksServer = !!useFarmsSubscriber() || fromServer
  return useRecord<Waiting<FarmEmployeeAssignment>[]>({
    key: ['farm-employees', farmId, asksServer],
    read: () => {
      const ask = () => askServer(farmId)
      // The table answers for the operator, to whom a subscriber's farm has no staff.
      return asksServer ? ask() : tableOrServer(() => readTable(farmId), ask)
    },
    waiting: withOwnWrite(farmId),
  })
}

async function readTable(farmId: string) {
  const staff = getSupabase()
    .from('farm_employees')
    .select(COLUMNS)
    .eq('farm_id', farmId)
    .order('assigned_at')
    .order('id')
    .overrideTypes<FarmEmployeeAssignment[], { merge: false }>()
  // Who is restored is back on the farm.
  return (await answerOf(staff)).data.filter((one) => !one.permanent_employees?.archived_at)
}

async function askServer(farmId: string): Promise<FarmEmployeeAssignment[]> {
  type Answer = FarmEmployeeAssignment & Employee & { employee_name: string | null }
  const { rows } = await readRows<Answer>(staffPath(farmId))
  return rows.map((row) => ({
    ...row,
    farm_id: farmId,
    permanent_employees: { ...row, full_name: row.employee_name },
  }))
}

const withOwnWrite = (farmId: string) => (staff: FarmEmployeeAssignment[], write: UnseenWrite) => {
  if (!write.path.startsWith(staffPath(farmId))) return staff
  if (write.method === 'DELETE')
    return staff.filter(({ id }) => write.path !== assignmentPath(farmId, id))
  const entered = { ...(write.body as object), permanent_employees: write.about as Employee }
  return [...staff, ...createdRow(staff, write, entered)]
}

export const useRemoveEmployee = (farmId: string) =>
  useWrite((assignmentId: string) => apiDelete(assignmentPath(farmId, assignmentId)), {
    record: (assignmentId) => assignmentId,
  })

export const useAssignmentCandidates = (farmId: string, search: string) =>
  useRecord({
    key: ['farm-assignment-candidates', farmId, search],
    read: async () => {
      const query = search ? `?search=${encodeURIComponent(search)}` : ''
      const answer = await apiGet<AssignmentCandidate[] | null>(
        `/farms/${farmId}/available-employees${query}`,
      )
      return answer ?? []
    },
  })

/** The server alone knows who is still free, so an assignment does not wait for a connection. */
export const useAssignEmployee = (farmId: string) =>
  useWrite(({ candidate, role }: { candidate: AssignmentCandidate; role: string }) =>
    apiPost(
      staffPath(farmId),
      { employee_id: candidate.id, role },
      { queue: false, about: candidate },
    ),
  )
