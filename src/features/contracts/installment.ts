import { type Amount, amountOf, roundQuantity, sumOf } from '@/lib/amount'
import { isPast } from '@/lib/dates'
import type { Contract } from './contract'

export type ContractInstallment = {
  id: string
  contract_id?: string
  name: string
  amount: Amount
  due_date: string | null
  /** Set by the server: `pending`, `overdue`, `paid` or `cancelled`. */
  status: string
  paid_at?: string | null
  notes?: string | null
}

/** The due date decides whether an open installment is overdue: `status` may be outdated. */
export function stateOf({ status, due_date }: Pick<ContractInstallment, 'status' | 'due_date'>) {
  if (status === 'paid' || status === 'cancelled') return status
  return isPast(due_date) ? 'overdue' : 'pending'
}

/** A contract's total, and how much is paid. Without a `value`, its installments make the total. */
export function contractBalance(
  { value }: Pick<Contract, 'value'>,
  installments: readonly Pick<ContractInstallment, 'amount' | 'status'>[],
) {
  const scheduled = sumOf(installments, ({ status, amount }) => status !== 'cancelled' && amount)
  const paid = sumOf(installments, ({ status, amount }) => status === 'paid' && amount)
  const total = amountOf(value) > 0 ? amountOf(value) : scheduled
  return { total, paid, remaining: roundQuantity(total - paid) }
}
