import { type Contract, withWaitingContract } from '@/features/contracts'
import { type Offer, offerKind } from '@/features/offers'
import { useAllStock } from '@/features/stock'
import { type Amount, sumOf } from '@/lib/amount'
import { readNames } from '@/lib/tables'
import { readRows, useRecord, type Waiting, withWaitingWrite } from '@/lib/records'
import { tableOrServer } from '@/lib/tables/table-or-server'
import type { SalesContractRow } from './sales-figures'
import { readWholeTable, useSales } from './use-sales'

const CONTRACT_COLUMNS =
  'id, contract_number, title, type, status, value, currency, start_date, created_at, client_id, ' +
  'farm_id, farms(name), contract_installments!contract_id(amount, status)'

const OFFER_COLUMNS =
  'id, offer_number, type, status, total, valid_until, created_at, client_name, client_id'

type StoredContract = Contract & {
  farms: { name: string } | null
  contract_installments: { amount: Amount; status: string }[] | null
}

async function readContracts() {
  const contracts = await readWholeTable<StoredContract>('contracts', CONTRACT_COLUMNS)
  const clients = await readNames<{ id: string; full_name: string }>(
    'customers',
    'id, full_name',
    contracts.map(({ client_id }) => client_id),
  )
  return contracts.map(({ farms, contract_installments, ...contract }) => ({
    ...contract,
    client_name: clients.get(contract.client_id ?? '')?.full_name ?? null,
    farm_name: farms?.name ?? null,
    paid_amount: sumOf(
      contract_installments ?? [],
      ({ status, amount }) => status === 'paid' && amount,
    ),
  }))
}

/** One of the lists on the sales screen. */
type SalesSource<Row> = {
  name: string
  /** The rows to show: the last answer, with the writes that wait on the phone. */
  rows: Row[]
  /** The same, but undefined without an answer, because the figures need all rows. */
  counted: Row[] | undefined
  loading: boolean
  retrying: boolean
  /** Why the list could not be read; null if an earlier answer is shown instead. */
  error: string | null
  /** The newest read failed, even if an earlier answer is shown. */
  failed: boolean
  refresh: () => unknown
}

function sourceOf<Row>(
  name: string,
  record: ReturnType<typeof useRecord<Row[]>>,
): SalesSource<Row> {
  const { data: counted, loading, refreshing: retrying, error, refresh } = record
  const rows = counted ?? record.applyWritesTo([])
  const failed = !!error || record.isOutdated
  return { name, rows, counted, loading, retrying, error, failed, refresh }
}

/**
 * The four lists of the sales screen; each can fail without the others. In support mode they come
 * from REST paths, which don't send the contracts' installments.
 */
export function useSalesSources() {
  const opportunities = useSales()
  const contracts = useRecord<Waiting<Contract & SalesContractRow>[]>({
    key: ['sales', 'contracts'],
    read: () =>
      tableOrServer<Promise<Contract[]>>(
        readContracts,
        async () => (await readRows<Contract>('/contracts')).rows,
      ),
    applyWrite: withWaitingContract,
  })
  const offers = useRecord<Waiting<Offer>[]>({
    key: ['sales', 'offers'],
    read: () =>
      tableOrServer(
        () => readWholeTable<Offer>('offers', OFFER_COLUMNS),
        async () => (await readRows<Offer>('/offers')).rows,
      ),
    applyWrite: withWaitingWrite(offerKind),
  })
  const stock = useAllStock()
  return {
    opportunities: sourceOf('الفرص والمبيعات اليدوية', opportunities),
    contracts: sourceOf('العقود', contracts),
    offers: sourceOf('العروض', offers),
    stock: sourceOf('المخزون', stock),
  }
}
