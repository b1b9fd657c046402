import { currentUserId } from '@/lib/account'
import { apiGet, assertWritable } from '@/lib/api'
import { readNames } from '@/lib/tables'
import { mergeWithStored } from '@/lib/offline/stored-record'
import { sendToTable } from '@/lib/offline/write-steps'
import { ownStep, type OnlyChanges } from '@/lib/own-changes'
import type { RecordKind } from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'
import { labelsOf } from '@/ui/status-badge'
import { INBOX_STATUS_BADGES, type InvestorRequest } from './request'

const path = '/admin/investor-requests'
const TABLE = 'investor_requests'

export const inboxKind: RecordKind<InvestorRequest> = {
  path,
  fallbacks: { read: 'فشل تحميل الطلبات', archive: 'فشل حذف الطلب' },
  readPage: async (_, filters) => {
    const { requests = [] } = await apiGet<{ requests?: InvestorRequest[] }>(
      `${path}?${new URLSearchParams({ page: '0', ...filters })}`,
    )
    const people = await readNames<{ id: string; full_name: string | null }>(
      'profiles',
      'id, full_name',
      requests.map(({ user_id }) => user_id),
    )
    const withName = (request: InvestorRequest) =>
      request.user_id
        ? { ...request, profiles: { full_name: people.get(request.user_id)?.full_name ?? '' } }
        : request
    return { rows: requests.map(withName), hasMore: false }
  },
}

type Handled = Pick<InvestorRequest, 'status' | 'admin_notes'>
type Handling = { request: InvestorRequest; changes: OnlyChanges<Partial<Handled>> }

/**
 * Stores status and reply, then sends the requester the stored reply, if there is one. Refused if a
 * colleague has changed what it would replace.
 */
export async function handleRequest({ request, changes }: Handling) {
  assertWritable()
  const { id, user_id } = request
  const { status, admin_notes } = changes
  const { body } = await mergeWithStored({
    body: {
      ...(status !== undefined && {
        status: ownStep([request.status], status, labelsOf(INBOX_STATUS_BADGES)),
      }),
      ...(admin_notes !== undefined && {
        admin_notes: ownStep([request.admin_notes], admin_notes),
      }),
    },
    storedIn: { table: TABLE, id },
    account: currentUserId(),
  })
  const { admin_notes: reply } = await sendToTable(`${path}/${id}`, async () => {
    const { data } = await answerOf(
      getSupabase()
        .from(TABLE)
        .update(body as object)
        .eq('id', id)
        .select<string, Handled>('status, admin_notes'),
    )
    // The table reports no error if it has no such row.
    if (!data[0]) throw new Error('لم يعد هذا الطلب موجوداً، وربما حذفه صاحبه.')
    return data[0]
  })
  if (!reply || !user_id) return
  // The reply stays if this fails. No `select`, because nobody may read another's notification.
  await getSupabase()
    .from('notifications')
    .insert({
      user_id,
      type: 'request_update',
      title: 'تحديث على طلبك',
      // The database refuses a text that ends in half an emoji.
      body: reply.slice(0, 100).replace(/[\uD800-\uDBFF]$/, ''),
      related_id: id,
      is_read: false,
    })
}
