/*
 * Reads a contract's installments and writes changes to them, and shows writes on the list before
 * a fresh read contains them. Reads and waiting writes share one path per contract, by which a
 * write is matched to its list. Edits and payments carry conditions on the stored installment, so
 * they are refused if it has changed in a way that matters.
 */
import { amountOf } from '@/lib/amount'
import { apiDelete, apiGet, apiPatch, apiPost } from '@/lib/api'
import { onlyWhile, type OnlyChanges } from '@/lib/own-changes'
import {
  createdRow,
  readNow,
  useRecord,
  useWrite,
  type Waiting,
  type UnseenWrite,
  withChange,
} from '@/lib/records'
import type { ContractInstallment } from './installment'

type Installments = Waiting<ContractInstallment>[]
type Entered = Partial<ContractInstallment>

const pathOf = (contractId: string) => `/contracts/${contractId}/installments`

const withWaitingInstallment =
  (contractId: string) =>
  (rows: Installments, write: UnseenWrite): Installments => {
    const path = pathOf(contractId)
    if (!write.path.startsWith(path)) return rows
    const body = write.body as Entered
    // A write to the list's own path is a creation. It starts as pending unless its body gives a
    // status.
    if (write.path === path) {
      return [...rows, ...createdRow(rows, write, { status: 'pending', ...body })]
    }
    // For contract 42, '/contracts/42/installments/7/pay' gives id '7' and step 'pay'. An edit's
    // path ends after the id, so `step` is undefined and the body itself is applied.
    const [id, step] = write.path.slice(`${path}/`.length).split('/')
    if (write.method === 'DELETE') return rows.filter((row) => row.id !== id)
    // The body of a payment holds a condition in `amount`, so the row is built here instead of
    // from the body. A payment date already on the row is kept.
    const payment = (row: ContractInstallment) => ({
      status: 'paid',
      paid_at: row.paid_at ?? new Date(write.queuedAt).toISOString(),
    })
    return rows.map((row) =>
      row.id === id ? withChange(row, write, step === 'pay' ? payment(row) : body) : row,
    )
  }

/**
 * Shared by the hook and readInstallmentsNow, so both apply waiting writes in the same way.
 */
const installmentOptions = (contractId: string) => ({
  read: async () => {
    const answer = await apiGet<Installments | null>(pathOf(contractId))
    return Array.isArray(answer) ? answer : []
  },
  applyWrite: withWaitingInstallment(contractId),
})

export const useInstallments = (contractId: string) =>
  useRecord<Installments>({
    ...installmentOptions(contractId),
    key: [pathOf(contractId)],
    everyVisit: true,
    offlineCopy: { key: `contract:${contractId}:installments`, seconds: 3600 },
  })

export const readInstallmentsNow = (contractId: string, lastKnown: Installments) =>
  readNow(lastKnown, installmentOptions(contractId))

/** Refuses an edit once the installment is paid, because its amount is in the accounts by then. */
const stillUnpaid = onlyWhile(['pending', 'overdue', 'cancelled'], 'لا يمكن تعديل دفعة مدفوعة')

const AMOUNT_CHANGED = 'تغيّر مبلغ الدفعة منذ عُرض عليك، فلم يُؤكد دفعها. راجع المبلغ ثم أكّده.'

export function useInstallmentWrites(contractId: string) {
  const path = pathOf(contractId)
  const creation = useWrite(
    ({ notes, ...values }: Entered) => apiPost(path, { ...values, ...(notes && { notes }) }),
    { fallback: 'فشل إضافة الدفعة' },
  )
  // The condition on `status` comes after the changes, so no status among them can replace it.
  const edit = useWrite(
    ({ id, changes }: { id: string; changes: OnlyChanges<Entered> }) =>
      apiPatch(`${path}/${id}`, { ...changes, status: stillUnpaid }, { storedIn: { path, id } }),
    { fallback: 'فشل تعديل الدفعة' },
  )
  const payment = useWrite(
    ({ id, amount }: Pick<ContractInstallment, 'id' | 'amount'>) => {
      // Binds the payment to the amount the person saw: if they confirmed 5000 and the stored
      // amount is now 6000, the payment is refused.
      const confirmed = onlyWhile([amountOf(amount)], AMOUNT_CHANGED)
      // The moment of the press, because the write may wait on the phone for days.
      const body = { paid_at: new Date().toISOString(), amount: confirmed }
      return apiPatch(`${path}/${id}/pay`, body, { storedIn: { path, id } })
    },
    { record: ({ id }) => id, fallback: 'فشل تأكيد الدفع' },
  )
  // Not queued, so a deletion can't be left waiting and run later against an installment that has
  // changed.
  const deletion = useWrite(
    (id: string) => apiDelete(`${path}/${id}`, undefined, { queue: false }),
    { record: (id) => id, fallback: 'فشل حذف الدفعة' },
  )
  return {
    createInstallment: creation.run,
    updateInstallment: (id: string, changes: OnlyChanges<Entered>) => edit.run({ id, changes }),
    confirmInstallmentPayment: payment.run,
    deleteInstallment: deletion.run,
    isPaying: payment.isRunning,
  }
}
