/*
 * Reads, adds and removes the employees of a farm, and finds those who can still be assigned. All
 * paths are built from `staffPath`, which also lets `withOwnWrite` recognise the writes that
 * concern a farm's staff and apply them to the list already loaded.
 */
import { apiDelete, apiGet, apiPost } from '@/lib/api'
import {
  createdRow,
  readRows,
  useRecord,
  useWrite,
  type Waiting,
  type UnseenWrite,
} from '@/lib/records'

type Employee = { employee_code: string | null; role_title: string | null }

type FarmEmployeeAssignment = Employee & {
  id: string
  employee_id: string
  employee_name: string | null
  role: string | null
}

export type AssignmentCandidate = Employee & { id: string; full_name: string | null }

const staffPath = (farmId: string) => `/farms/${farmId}/employees`
const assignmentPath = (farmId: string, id: string) => `${staffPath(farmId)}/${id}`

export const useFarmEmployees = (farmId: string) =>
  useRecord<Waiting<FarmEmployeeAssignment>[]>({
    key: ['farm-employees', farmId],
    read: async () => (await readRows<FarmEmployeeAssignment>(staffPath(farmId))).rows,
    applyWrite: withOwnWrite(farmId),
  })

const withOwnWrite = (farmId: string) => (staff: FarmEmployeeAssignment[], write: UnseenWrite) => {
  // The path ends in `/employees` after the id, so a write for farm f10 does not pass for one of
  // f1.
  if (!write.path.startsWith(staffPath(farmId))) return staff
  if (write.method === 'DELETE')
    return staff.filter(({ id }) => write.path !== assignmentPath(farmId, id))
  // `about` is the candidate that `useAssignEmployee` sends along. Its `id` is the employee's and
  // is dropped, so that it cannot pass for the assignment's; `full_name` becomes the
  // `employee_name` that the list shows.
  const { id: _, full_name: employee_name, ...about } = write.about as AssignmentCandidate
  const entered = { ...(write.body as object), ...about, employee_name }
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
      // An empty search leaves the parameter out; otherwise the text is encoded, so `a&b` travels
      // as `a%26b`.
      const query = search ? `?search=${encodeURIComponent(search)}` : ''
      const answer = await apiGet<AssignmentCandidate[] | null>(
        `/farms/${farmId}/available-employees${query}`,
      )
      // The selector takes missing data for loading, so a null answer has to become an empty list.
      return answer ?? []
    },
  })

/** Only the server knows who is still free, so an assignment can't wait on the phone. */
export const useAssignEmployee = (farmId: string) =>
  useWrite(({ candidate, role }: { candidate: AssignmentCandidate; role: string }) =>
    apiPost(
      staffPath(farmId),
      { employee_id: candidate.id, role },
      { queue: false, about: candidate },
    ),
  )
