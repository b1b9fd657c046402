import { apiPatch, apiPost, type WriteOptions } from '@/lib/api'
import { ownStep } from '@/lib/own-changes'
import {
  readRows,
  type RecordKind,
  useRecordList,
  useWrite,
  type Waiting,
  type WaitingWrite,
  withWaitingWrite,
} from '@/lib/records'
import { type Contract, CONTRACT_STATUS_LABELS } from './contract'

export const contractKind: RecordKind<Contract> = {
  path: '/contracts',
  fallbacks: { read: 'فشل تحميل العقود', archive: 'فشل أرشفة العقد' },
  readPage: () => readRows('/contracts'),
  offlineCopy: () => ({ key: 'contracts_list', seconds: 3600 }),
  created: { row: (body: Partial<Contract>) => ({ status: 'draft', ...body }) },
  waiting: () => withWaitingContract,
}

/** Lays a write over contracts. The client's name is not sent: it stays with the write on the phone. */
export function withWaitingContract(rows: Waiting<Contract>[], write: WaitingWrite) {
  if (!write.path.startsWith(contractKind.path)) return rows
  const body = { ...(write.body as object), ...(write.about as object) }
  return withWaitingWrite(contractKind)(rows, { ...write, body })
}

/** All contracts that the person may see, in one read. */
export const useContracts = (options?: { enabled: boolean }) =>
  useRecordList(contractKind, {}, options)

type Entered = Partial<Contract>

const naming = (client_name: Entered['client_name']) =>
  client_name === undefined ? {} : { about: { client_name } }

const useContractChange = (fallback: string) =>
  useWrite(
    ({ id, client_name, ...changes }: Entered & { id: string }) =>
      apiPatch(`/contracts/${id}`, changes, naming(client_name)),
    { record: ({ id }) => id, fallback },
  )

/** A contract as it is shown, and the status that it takes from there. */
type Step = { contract: Pick<Contract, 'id' | 'status'>; next: string }

/** A contract is signed at the moment in which it becomes active. */
const useStatusWrite = (options?: WriteOptions) =>
  useWrite(
    ({ contract: { id, status }, next }: Step) =>
      apiPatch(
        `/contracts/${id}`,
        {
          status: ownStep([status], next, CONTRACT_STATUS_LABELS),
          ...(next === 'active' && { signed_at: new Date().toISOString() }),
        },
        { storedIn: { table: 'contracts', id }, ...options },
      ),
    { record: ({ contract }) => contract.id, fallback: 'فشل تحديث الحالة' },
  )

export function useContractWrites() {
  const creation = useWrite(
    ({ client_name, value, ...values }: Entered) =>
      apiPost<Contract>(
        '/contracts',
        { ...values, value: value || null, branch_id: null, assigned_to: null, farm_id: null },
        naming(client_name),
      ),
    { fallback: 'فشل إنشاء العقد' },
  )
  const edit = useContractChange('فشل تحديث العقد')
  const assignment = useContractChange('فشل إسناد العقد')
  const move = useStatusWrite()
  // A signature can't be taken back: the person is told of it once the server has it.
  const signing = useStatusWrite({ queue: false })
  return {
    createContract: creation.run,
    updateContract: (id: string, changes: Entered) => edit.run({ ...changes, id }),
    assignContractClient: (id: string, client_id: string, client_name: string) =>
      assignment.run({ id, client_id, client_name }),
    updateContractStatus: (contract: Step['contract'], next: string) =>
      move.run({ contract, next }),
    signContract: (contract: Step['contract']) => signing.run({ contract, next: 'active' }),
    isMoving: (id: string) => move.isRunning(id) || signing.isRunning(id),
  }
}
