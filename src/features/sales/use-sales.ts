import { apiPatch, apiPost } from '@/lib/api'
import { pagedSelect, readNames } from '@/lib/tables'
import { newestRecord } from '@/lib/offline/stored-record'
import { applyChanges, type Changes, ownNotes } from '@/lib/own-changes'
import { readRows, useRecord, useWrite, type Waiting, withWaitingWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/tables/table-or-server'
import {
  isManualSale,
  opportunityKind,
  readSaleNotes,
  type SaleNotes,
  type SalesOpportunity,
  writeSaleNotes,
} from './opportunity'

const TABLE = 'sales_opportunities'

/** All live rows, the newest first. Fails at `hardCap`, because totals would lack the rest. */
export const readWholeTable = <Row>(table: string, columns: string) =>
  pagedSelect<Row>(
    () =>
      getSupabase()
        .from(table)
        .select<string, never>(columns)
        .is('archived_at', null)
        .order('created_at', { ascending: false }),
    { hardCap: 50_000, label: `sales:${table}` },
  )

async function readOpportunities() {
  const opportunities = await readWholeTable<SalesOpportunity>(TABLE, '*')
  const customers = await readNames<{ id: string; full_name: string }>(
    'customers',
    'id, full_name',
    opportunities.map(({ customer_id }) => customer_id),
  )
  return opportunities.map((one) => ({
    ...one,
    customer_name: customers.get(one.customer_id ?? '')?.full_name,
  }))
}

/** All opportunities and manual sales, in support mode without their customers' names. */
export const useSales = () =>
  useRecord<Waiting<SalesOpportunity>[]>({
    key: ['sales', 'opportunities'],
    read: () =>
      tableOrServer<Promise<SalesOpportunity[]>>(
        readOpportunities,
        async () => (await readRows<SalesOpportunity>('/sales?')).rows,
      ),
    fallback: 'خطأ في تحميل الفرص',
    offlineCopy: { key: 'sales_list', seconds: 1800 },
    applyWrite: withWaitingWrite(opportunityKind),
  })

type Fields = Partial<SalesOpportunity>

type Change = {
  opportunity: Waiting<SalesOpportunity>
  /** For a manual sale also its service type. */
  changes: Changes<SalesOpportunity & SaleNotes>
}

const storedIn = (id: string) => ({ table: TABLE, id, path: opportunityKind.path })

/** A manual sale's `notes` contain its service type too. What wasn't edited stays as stored. */
async function changedSaleNotes(
  { id, notes, waiting }: Change['opportunity'],
  changes: Change['changes'],
) {
  // The server's notes would lack a change that still waits on the phone.
  const newest = waiting ? null : await newestRecord<SalesOpportunity>(storedIn(id))
  const text = newest ? newest.notes : notes
  const stored = readSaleNotes(text)
  const sale = { ...stored, ...applyChanges(changes, stored, false) }
  return ownNotes(text, writeSaleNotes(sale))
}

async function change({ opportunity, changes }: Change) {
  const { id } = opportunity
  const { service_type, ...body } = changes
  if (isManualSale(opportunity) && (service_type || body.notes))
    body.notes = await changedSaleNotes(opportunity, changes)
  return apiPatch(`${opportunityKind.path}/${id}`, body, { storedIn: storedIn(id) })
}

/** A new record belongs to the branch of the person who enters it; an edit doesn't move it. */
export function useSalesWrites() {
  const { profile } = useAuth()
  const creation = useWrite(
    (fields: Fields) =>
      apiPost(opportunityKind.path, {
        branch_id: profile?.branch_id ?? '',
        ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null)),
      }),
    { fallback: 'فشل الإنشاء' },
  )
  const changing = useWrite(change, {
    record: ({ opportunity }) => opportunity.id,
    fallback: 'فشل التحديث',
  })
  return { create: creation.run, update: changing.run }
}
