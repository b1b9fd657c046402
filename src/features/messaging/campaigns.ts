import { compareDates } from '@/lib/dates'
import { pagedSelect } from '@/lib/tables'
import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'

/** An e-mail that the server has tried to deliver. */
export type LogRow = {
  id: string
  subject: string
  status: string
  error_message: string | null
  sent_at: string | null
}

type WaitingRow = { id: string; subject: string; created_at: string }

/** The e-mails of one subject within one hour. */
export type EmailCampaign = {
  id: string
  subject: string
  /** When its newest e-mail was logged, or entered if all are waiting. */
  refAt: string
  sent: number
  failed: number
  pending: number
  total: number
  lastError: string | null
}

const NOTHING_COUNTED = { sent: 0, failed: 0, pending: 0, total: 0, lastError: null }

const hourOf = (time: string) => time.slice(0, 13)

/** Groups e-mails into campaigns. The rows and the campaigns begin with the newest. */
export function buildCampaigns(logs: readonly LogRow[], waiting: readonly WaitingRow[]) {
  const now = new Date().toISOString()
  const campaigns = new Map<string, EmailCampaign>()
  function count(subject: string, refAt: string, state: 'sent' | 'failed' | 'pending') {
    const id = `${hourOf(refAt)} ${subject}`
    const campaign = campaigns.get(id) ?? { id, subject, refAt, ...NOTHING_COUNTED }
    campaigns.set(id, campaign)
    campaign[state] += 1
    campaign.total += 1
    return campaign
  }

  for (const { subject, status, error_message, sent_at } of logs) {
    const campaign = count(subject, sent_at || now, status === 'sent' ? 'sent' : 'failed')
    if (status !== 'sent') campaign.lastError ??= error_message || null
  }
  for (const { subject, created_at } of waiting) count(subject, created_at, 'pending')
  return [...campaigns.values()].sort((one, other) => compareDates(other.refAt, one.refAt))
}

const NEWEST_LOGS = 500
const HOUR_MS = 3_600_000

const logTable = () =>
  getSupabase()
    .from('email_logs')
    .select('id, subject, status, error_message, sent_at')
    .eq('notification_type', 'bulk_email')

/** Oldest first, so that an e-mail which is logged meanwhile doesn't shift the pages. */
function logsOfHour(time: string | null) {
  if (!time) return logTable().is('sent_at', null)
  const start = Math.floor(Date.parse(time) / HOUR_MS) * HOUR_MS
  return logTable()
    .gte('sent_at', new Date(start).toISOString())
    .lt('sent_at', new Date(start + HOUR_MS).toISOString())
    .order('sent_at')
}

/** The newest rows, and all others of the last one's hour, so that its campaign is complete. */
async function readLogs(): Promise<LogRow[]> {
  const { data: newest } = await answerOf(
    logTable().order('sent_at', { ascending: false, nullsFirst: false }).limit(NEWEST_LOGS),
    'email_logs',
  )
  const last = newest[NEWEST_LOGS - 1]
  if (!last) return newest
  const hour = await pagedSelect(() => logsOfHour(last.sent_at), { label: 'email_logs' })
  const ofHour = new Set(hour.map(({ id }) => id))
  return [...newest.filter(({ id }) => !ofHour.has(id)), ...hour.reverse()]
}

const readWaiting = () =>
  pagedSelect<WaitingRow>(
    () =>
      getSupabase()
        .from('pending_emails')
        .select('id, subject, created_at')
        .eq('notification_type', 'bulk_email')
        .in('status', ['pending', 'sending'])
        .order('created_at', { ascending: false }),
    { label: 'pending_emails' },
  )

export const readCampaigns = async () =>
  buildCampaigns(...(await Promise.all([readLogs(), readWaiting()])))
