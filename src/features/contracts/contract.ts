import { type Amount, sumOf } from '@/lib/amount'
import { daysBetween, today } from '@/lib/dates'
import { DEFAULT_CURRENCY, getCurrencySymbol } from '@/lib/currencies'
import { formatDate, formatFigure } from '@/ui/format'
import type { StatusTable } from '@/ui/status-badge'

export type Contract = {
  id: string
  /** Given by the server: a contract that waits on the phone has none yet. */
  contract_number?: string
  title: string
  type: string
  status: string
  start_date: string | null
  end_date: string | null
  value: Amount
  currency: string | null
  notes: string | null
  client_id: string | null
  client_name?: string | null
  branch_id: string | null
  branch_name?: string | null
  assigned_to: string | null
  farm_id: string | null
  signed_at?: string | null
  created_at: string
  archived_at?: string | null
}

/** The form offers them in this order. */
export const CONTRACT_TYPE_LABELS = {
  service: 'خدمة زراعية',
  farm_management: 'إدارة مزرعة',
  supply: 'توريد',
  consulting: 'استشارات',
  farm_establishment: 'تأسيس مزرعة',
  engineering_supervision: 'إشراف هندسي',
  feasibility_study: 'دراسة جدوى',
  other: 'أخرى',
}

export const CONTRACT_STATUS_LABELS = {
  draft: 'مسودة',
  pending_signature: 'بانتظار التوقيع',
  active: 'ساري',
  expired: 'منتهي',
  cancelled: 'ملغى',
}

export const CONTRACT_STATUSES: StatusTable = {
  draft: { label: CONTRACT_STATUS_LABELS.draft, variant: 'muted' },
  pending_signature: { label: CONTRACT_STATUS_LABELS.pending_signature, variant: 'warning' },
  active: { label: CONTRACT_STATUS_LABELS.active, variant: 'success' },
  expired: { label: CONTRACT_STATUS_LABELS.expired, variant: 'danger' },
  cancelled: { label: CONTRACT_STATUS_LABELS.cancelled, variant: 'danger' },
}

type Valued = Pick<Contract, 'value' | 'currency'>

/** The sum of the contracts' values in each currency, the largest first; without sums of 0. */
function valuesByCurrency(contracts: readonly Valued[]) {
  const currencyOf = ({ currency }: Valued) => currency || DEFAULT_CURRENCY
  return [...new Set(contracts.map(currencyOf))]
    .map((currency) => ({
      currency,
      value: sumOf(contracts, (one) => currencyOf(one) === currency && one.value),
    }))
    .filter(({ value }) => value !== 0)
    .sort((one, other) => other.value - one.value)
}

/** «180,000 ر.س» and «1,500 $»; only «0 $» if there is nothing to add up. */
export function valueTexts(contracts: readonly Valued[]) {
  const sums = valuesByCurrency(contracts)
  return (sums.length > 0 ? sums : [{ currency: null, value: 0 }]).map(({ currency, value }) =>
    amountThenCurrency({ currency }, value),
  )
}

/** The days until an active contract ends; undefined if it isn't active or has no end date. */
export function timeLeft({ status, end_date }: Pick<Contract, 'status' | 'end_date'>) {
  if (status !== 'active' || !end_date) return undefined
  const days = daysBetween(today(), end_date)
  return { days, isShort: days < 30 }
}

/** «180,000 ر.س», with up to three decimals, because dinars have them. */
export const amountThenCurrency = ({ currency }: Pick<Contract, 'currency'>, amount: unknown) =>
  `${formatFigure(amount)} ${getCurrencySymbol(currency)}`

/** «ر.س 180,000»: an amount of a contract as its card and its sheet show it. */
export const currencyThenAmount = ({ currency }: Pick<Contract, 'currency'>, amount: unknown) =>
  `${getCurrencySymbol(currency)} ${formatFigure(amount)}`

/** All terms that a client reads before signing, as one text that changes with any of them. */
export const termsOf = (contract: Contract) =>
  [
    contract.title,
    contract.type,
    currencyThenAmount(contract, contract.value),
    formatDate(contract.start_date),
    formatDate(contract.end_date),
    contract.notes ?? '',
  ].join('\n')
