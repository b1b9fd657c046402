/*
 * Reads, creates and withdraws the signed-in person's requests, and supplies the farms and the
 * upload that a new request needs. Lists come straight from the tables, narrowed to the account,
 * while writes go to the paths of the two record kinds. Both lists keep an offline copy for a
 * week. These reads expect a signed-in account, as the `!` after its id shows.
 */
import { currentUserId } from '@/lib/account'
import type { Choices } from '@/lib/choices'
import { pagedSelect } from '@/lib/tables'
import { type RecordKind, useRecord, WEEK, withWaitingWrite } from '@/lib/records'
import { storedName } from '@/lib/text/stored-files'
import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'
import { uploadFile } from '@/lib/uploads'
import type { FileOfPhone } from '@/ui/fields/attachment-field'
import type { InvestorRequest } from './request'

const COLUMNS = `id, request_type, notes, preferred_date, status, admin_notes, created_at, farm_id,
  attachment_url, farms(name)`

/** A request is withdrawn at another path than that of its creation. */
export const withdrawalKind: RecordKind<InvestorRequest> = {
  path: '/investor-requests',
  fallbacks: { archive: 'فشل حذف الطلب' },
}

export const ownRequestKind: RecordKind<InvestorRequest> = {
  path: '/investor/requests',
  fallbacks: { read: 'فشل تحميل الطلبات', save: 'تعذّر إرسال الطلب' },
  readPage: async () => ({
    rows: await pagedSelect<InvestorRequest>(() =>
      getSupabase()
        .from('investor_requests')
        .select<string, InvestorRequest>(COLUMNS)
        .eq('user_id', currentUserId()!)
        .order('created_at', { ascending: false }),
    ),
    hasMore: false,
  }),
  offlineCopy: () => ({ key: 'own_investor_requests', seconds: WEEK }),
  created: { row: (body: InvestorRequest) => ({ ...body, status: 'new' }) },
  // A waiting write may be a creation or a withdrawal, each known by its own path. The creation is
  // applied to the rows first and the withdrawal to the result, so the list reflects both kinds.
  applyWriteFor: () => (rows, write) =>
    withWaitingWrite(withdrawalKind)(withWaitingWrite(ownRequestKind)(rows, write), write),
}

/**
 * Farms point to a customer, not to an account, so the account's customers are looked up first.
 * With none, the farms are not queried. Archived farms are left out.
 */
async function readOwnFarms() {
  const customers = getSupabase().from('customers').select('id').eq('user_id', currentUserId()!)
  const ids = (await answerOf(customers)).data.map(({ id }) => id)
  if (ids.length === 0) return []
  return pagedSelect<{ id: string; name: string }>(() =>
    getSupabase()
      .from('farms')
      .select('id, name')
      .in('investor_id', ids)
      .is('archived_at', null)
      .order('name'),
  )
}

/** The farms that a request may be about: the person's own, not all that they may read. */
export function useOwnFarmChoices(): Choices {
  const {
    data = [],
    loading,
    error,
  } = useRecord({
    key: ['own-farms'],
    read: readOwnFarms,
    offlineCopy: { key: 'own_farms', seconds: WEEK },
  })
  return {
    options: data.map(({ id, name }) => ({ value: id, label: name })),
    loading,
    failure: error,
  }
}

/**
 * Files are put in a folder named by the account. The public address returned is what the request
 * stores as its `attachment_url`.
 */
export async function uploadAttachment({ uri, name, mimeType }: FileOfPhone) {
  const path = `attachments/${currentUserId()}/${storedName(name)}`
  return (await uploadFile(uri, 'request-attachments', path, mimeType)).publicUrl
}
