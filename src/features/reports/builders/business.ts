/*
 * Builds the contracts, offers-and-invoices and sales-opportunities reports. Each builder reads
 * unarchived rows within the request's dates through `readAll`, newest created first, then works
 * out its cards and its table from that same array, so both cover the same rows. Contracts are
 * bounded by `start_date`, the other two by creation time. Only the opportunities need a second
 * read, for branch and customer names, and it has to wait for the rows that supply the ids.
 */
import { type Contract, CONTRACT_STATUS_LABELS } from '@/features/contracts'
import { isPending, type Offer } from '@/features/offers'
import type { SalesOpportunity } from '@/features/sales'
import { countWithStatus } from '@/features/work'
import { sumOf } from '@/lib/amount'
import { DEFAULT_CURRENCY } from '@/lib/currencies'
import { readNames } from '@/lib/tables'
import { grouped } from '@/lib/grouped'
import { formatFigure } from '@/ui/format'
import { type ReportRequest, card, type ReportResult, tableOf } from '../report'
import { currencyOf, labelInCurrency } from './figures'
import { between, createdBetween, NEWEST_FIRST, readAll, unarchived } from './reads'
import {
  REPORT_CURRENCY_NAMES,
  REPORT_OFFER_STATUS_LABELS,
  REPORT_OPPORTUNITY_STATUS_LABELS,
  statusWord,
  wordOf,
} from './words'

export async function buildContractsReport(request: ReportRequest): Promise<ReportResult> {
  // The dates bound `start_date`, both ends included, while the order goes by `created_at`. A
  // contract with no `start_date` drops out as soon as either bound is set, since a comparison
  // with null matches no row.
  const contracts = await readAll(request, 'contracts', () =>
    between(
      unarchived<Contract>('contracts', 'id, contract_number, title, status, value, currency'),
      'start_date',
      request,
    ).order('created_at', NEWEST_FIRST),
  )
  // Amounts in different currencies are never added together. `currencyOf` puts `usd` and `USD` in
  // one group, and a group whose sum isn't above zero gives an empty array, which `flatMap` drops:
  // contracts of 100 USD, 50 usd and 0 SAR make a single card of 150.
  const totals = [...grouped(contracts, currencyOf)].flatMap(([currency, own]) => {
    const total = sumOf(own, ({ value }) => value)
    const label = labelInCurrency('الإجمالي', currency)
    return total > 0 ? card(label, formatFigure(total), 'primary') : []
  })
  return {
    exportTitle: 'تقرير العقود',
    summary: [
      card('إجمالي العقود', contracts.length),
      card('العقود الفعالة', countWithStatus(contracts, 'active'), 'success'),
      ...totals,
    ],
    ...tableOf(contracts, {
      'رقم العقد': ({ contract_number }) => contract_number,
      العنوان: ({ title }) => title,
      الحالة: ({ status }) => statusWord(status, CONTRACT_STATUS_LABELS),
      القيمة: ({ value }) => formatFigure(value),
      // `||` rather than `??`, so that an empty string falls back to the default currency as null
      // does.
      العملة: ({ currency }) => wordOf(REPORT_CURRENCY_NAMES, currency || DEFAULT_CURRENCY),
    }),
  }
}

/**
 * Only two types are listed: the table gives any other type the word for a receipt.
 */
const DOCUMENT_WORDS: Record<string, string> = { offer: 'عرض سعر', invoice: 'فاتورة' }

/** Receipts don't count: each is for the payment of an invoice. */
const isCollected = ({ type, status, paid_at }: Offer) =>
  type === 'invoice' && status !== 'cancelled' && !!paid_at

/**
 * One read brings all document types, and the cards filter it. Invoices and receipts share a
 * count, but only invoices enter the collected sum: a paid invoice of 300 with its receipt of 300
 * counts as 2 documents and 300 collected. No currency column is read; the labels carry the dollar
 * sign.
 */
export async function buildOffersReport(request: ReportRequest): Promise<ReportResult> {
  const documents = await readAll(request, 'offers', () =>
    createdBetween(
      unarchived<Offer>('offers', 'id, offer_number, type, status, total, paid_at'),
      request,
    ).order('created_at', NEWEST_FIRST),
  )
  const ofType = (...types: string[]) => documents.filter(({ type }) => types.includes(type))
  const worth = (some: Offer[]) => formatFigure(sumOf(some, ({ total }) => total))
  return {
    exportTitle: 'تقرير العروض والفواتير',
    summary: [
      card('عروض أسعار', ofType('offer').length),
      card('فواتير', ofType('invoice', 'receipt').length),
      card('مُحصَّل ($)', worth(documents.filter(isCollected)), 'success'),
      card('عروض معلقة ($)', worth(ofType('offer').filter(isPending)), 'warning'),
    ],
    ...tableOf(documents, {
      'رقم الوثيقة': ({ offer_number }) => offer_number,
      النوع: ({ type }) => DOCUMENT_WORDS[type] ?? 'إيصال',
      الحالة: ({ status }) => wordOf(REPORT_OFFER_STATUS_LABELS, status),
      'الإجمالي ($)': ({ total }) => formatFigure(total),
    }),
  }
}

export async function buildSalesOpportunitiesReport(request: ReportRequest): Promise<ReportResult> {
  const opportunities = await readAll(request, 'sales_opportunities', () =>
    createdBetween(
      unarchived<SalesOpportunity>(
        'sales_opportunities',
        'id, opportunity_code, request_type, estimated_value, status, branch_id, customer_id',
      ),
      request,
    ).order('created_at', NEWEST_FIRST),
  )
  // The list may hold nulls and repeated ids, one entry for each opportunity.
  const idsIn = (column: 'branch_id' | 'customer_id') => opportunities.map((one) => one[column])
  // The two lookups don't depend on each other, so they run together. Both get the request's
  // signal, so that a cancelled report can stop them too.
  const [branches, customers] = await Promise.all([
    readNames<{ id: string; name: string }>(
      'branches',
      'id, name',
      idsIn('branch_id'),
      request.signal,
    ),
    readNames<{ id: string; full_name: string }>(
      'customers',
      'id, full_name',
      idsIn('customer_id'),
      request.signal,
    ),
  ])
  // Covers every opportunity that was read, whatever its status, so lost ones count as well.
  const expected = sumOf(opportunities, ({ estimated_value }) => estimated_value)
  return {
    exportTitle: 'تقرير فرص المبيعات',
    summary: [
      card('إجمالي الفرص', opportunities.length),
      card('جديدة', countWithStatus(opportunities, 'new'), 'info'),
      card('قيد التفاوض', countWithStatus(opportunities, 'negotiating'), 'warning'),
      card('مكتملة', countWithStatus(opportunities, 'won'), 'success'),
      card('إجمالي القيمة المتوقعة (USD)', formatFigure(expected), 'primary'),
    ],
    ...tableOf(opportunities, {
      'رقم الفرصة': ({ opportunity_code }) => opportunity_code,
      النوع: ({ request_type }) => request_type,
      الحالة: ({ status }) => wordOf(REPORT_OPPORTUNITY_STATUS_LABELS, status),
      // An opportunity without a branch skips the lookup, and an id that has no entry in the map
      // gives an undefined cell instead of an error. The customer column works the same way.
      الفرع: ({ branch_id }) => branch_id && branches.get(branch_id)?.name,
      العميل: ({ customer_id }) => customer_id && customers.get(customer_id)?.full_name,
      'القيمة المتوقعة': ({ estimated_value }) => formatFigure(estimated_value),
    }),
  }
}
