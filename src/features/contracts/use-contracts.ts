import { apiPatch, apiPost } from '@/lib/api'
import { newestRecord } from '@/lib/offline/stored-record'
import { onlyWhile, ownStep, type OnlyChanges } from '@/lib/own-changes'
import {
  readRows,
  type RecordKind,
  useRecordList,
  useWrite,
  type Waiting,
  type UnseenWrite,
  withWaitingWrite,
} from '@/lib/records'
import { type Contract, CONTRACT_STATUS_LABELS, termsOf } from './contract'

export const contractKind: RecordKind<Contract> = {
  path: '/contracts',
  fallbacks: { read: 'فشل تحميل العقود', archive: 'فشل أرشفة العقد' },
  readPage: () => readRows('/contracts'),
  offlineCopy: () => ({ key: 'contracts_list', seconds: 3600 }),
  created: { row: (body: Partial<Contract>) => ({ status: 'draft', ...body }) },
  applyWriteFor: () => withWaitingContract,
}

/** Applies a write to contracts. `client_name` isn't sent, so it comes from the write's `about`. */
export function withWaitingContract(rows: Waiting<Contract>[], write: UnseenWrite) {
  if (!write.path.startsWith(contractKind.path)) return rows
  const body = { ...(write.body as object), ...(write.about as object) }
  return withWaitingWrite(contractKind)(rows, { ...write, body })
}

/** All contracts that the person may see, in one read. */
export const useContracts = (options?: { enabled: boolean }) =>
  useRecordList(contractKind, {}, options)

type Entered = Partial<Contract>

const aboutClient = (client_name: Entered['client_name']) =>
  client_name === undefined ? {} : { about: { client_name } }

const storedIn = (id: string) => ({ table: 'contracts', id, path: '/contracts' })

type Edit = { contract: Pick<Contract, 'id' | 'signed_at'>; changes: OnlyChanges<Entered> }

export const SIGNED_MEANWHILE =
  'وُقّع العقد منذ عُرض عليك، فلم تُحفظ تعديلاتك. راجع العقد الموقّع قبل أن تعدّله.'

/** Changes a contract. Refused if it has been signed since the person opened it. */
const useContractChange = (fallback: string) =>
  useWrite(
    ({ contract: { id, signed_at }, changes: { client_name, ...changes } }: Edit) =>
      apiPatch(
        `/contracts/${id}`,
        { ...changes, ...(!signed_at && { signed_at: onlyWhile([null], SIGNED_MEANWHILE) }) },
        { storedIn: storedIn(id), ...aboutClient(client_name) },
      ),
    { record: ({ contract }) => contract.id, fallback },
  )

/** A contract as the screen shows it, and its next status. */
type Step = { contract: Contract; next: string }

/** A contract becomes active when it is signed, so that step also sets `signed_at`. */
const takeStep = ({ contract: { id, status }, next }: Step, queue = true) =>
  apiPatch(
    `/contracts/${id}`,
    {
      status: ownStep([status], next, CONTRACT_STATUS_LABELS),
      ...(next === 'active' && { signed_at: new Date().toISOString() }),
    },
    { storedIn: storedIn(id), queue },
  )

/** Signs a contract if its terms are as shown. Never waits, because signing can't be undone. */
async function sign(contract: Contract) {
  const stored = await newestRecord<Contract>(storedIn(contract.id))
  if (stored && termsOf(stored) !== termsOf(contract))
    throw new Error('تغيّرت بنود العقد منذ عُرضت عليك، فلم يُوقَّع. راجعها قبل أن توقّعه.')
  return takeStep({ contract, next: 'active' }, false)
}

export function useContractWrites() {
  const creation = useWrite(
    ({ client_name, value, ...values }: Entered) =>
      apiPost<Contract>(
        '/contracts',
        { ...values, value: value || null, branch_id: null, assigned_to: null, farm_id: null },
        aboutClient(client_name),
      ),
    { fallback: 'فشل إنشاء العقد' },
  )
  const edit = useContractChange('فشل تحديث العقد')
  const assignment = useContractChange('فشل إسناد العقد')
  const fallback = 'فشل تحديث الحالة'
  const move = useWrite((step: Step) => takeStep(step), {
    record: ({ contract }) => contract.id,
    fallback,
  })
  const signing = useWrite(sign, { record: ({ id }) => id, fallback })
  return {
    createContract: creation.run,
    updateContract: (contract: Contract, changes: OnlyChanges<Entered>) =>
      edit.run({ contract, changes }),
    assignContractClient: (contract: Contract, client_id: string, client_name: string) =>
      assignment.run({ contract, changes: { client_id, client_name } }),
    updateContractStatus: (contract: Contract, next: string) => move.run({ contract, next }),
    signContract: signing.run,
    isMoving: (id: string) => move.isRunning(id) || signing.isRunning(id),
  }
}
