import { apiPatch, apiPost } from '@/lib/api'
import { pagedSelect } from '@/lib/fetch'
import { newestRecord } from '@/lib/offline/stored-record'
import { readRows, useRecord, useWrite, type Waiting, withWaitingWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/table-or-server'
import {
  opportunityKind,
  readSaleNotes,
  type SaleNotes,
  type SalesOpportunity,
  writeSaleNotes,
} from './opportunity'

const TABLE = 'sales_opportunities'

/** Every live row, the newest first. Beyond the cap the read fails: no total is made of a cut list. */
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

/** All opportunities and manual sales. */
export const useSales = () =>
  useRecord<Waiting<SalesOpportunity>[]>({
    key: ['sales', 'opportunities'],
    read: () =>
      tableOrServer(
        () => readWholeTable<SalesOpportunity>(TABLE, '*'),
        async () => (await readRows<SalesOpportunity>('/sales?')).rows,
      ),
    fallback: 'خطأ في تحميل الفرص',
    offlineCopy: { key: 'sales_list', seconds: 1800 },
    waiting: withWaitingWrite(opportunityKind),
  })

type Fields = Partial<SalesOpportunity>

type Change = {
  opportunity: Waiting<SalesOpportunity>
  changes: Fields
  notes?: Partial<SaleNotes>
}

async function newestNotes({ id, notes, waiting }: Change['opportunity']) {
  // The server's would lack the change that still waits.
  if (waiting) return notes
  const stored = await newestRecord<SalesOpportunity>({
    table: TABLE,
    id,
    path: opportunityKind.path,
  })
  return stored ? stored.notes : notes
}

/** Service type and description share one field, of which a colleague may have changed the other half. */
async function change({ opportunity, changes, notes = {} }: Change) {
  const path = `${opportunityKind.path}/${opportunity.id}`
  if (Object.keys(notes).length === 0) return apiPatch(path, changes)
  const stored = readSaleNotes(await newestNotes(opportunity))
  return apiPatch(path, { ...changes, notes: writeSaleNotes({ ...stored, ...notes }) })
}

/** A new record belongs to the branch of whoever enters it, and stays there whoever edits it. */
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
