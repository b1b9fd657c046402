import { SERVICE_STATUS_CONFIG } from '@/features/services'
import { grouped } from '@/lib/grouped'
import type { Waiting } from '@/lib/records'
import type { IconName } from '@/ui/icon'
import { labelsOf } from '@/ui/status-badge'

/** A record with a date, as both calendars show it. */
export type CalendarEvent = Waiting<{
  id: string
  type: string
  title: string
  /** YYYY-MM-DD */
  date: string
  status?: string | null
  farm_id?: string | null
  farm_name?: string | null
}>

/** How the events of one kind look. */
export type EventType = { label: string; color: string; icon: IconName }

export type EventTypes = Record<string, EventType>

const STATUS_LABELS: Record<string, string> = {
  ...labelsOf(SERVICE_STATUS_CONFIG),
  draft: 'مسودة',
  pending_signature: 'بانتظار التوقيع',
  active: 'نشط',
  new: 'جديدة',
  contacted: 'تم التواصل',
  in_discussion: 'قيد النقاش',
  proposal_sent: 'تم إرسال عرض',
  negotiating: 'تفاوض',
  on_hold: 'متوقفة',
}

/** Empty for a status without a label. */
export const statusLabelOf = ({ status }: CalendarEvent) => STATUS_LABELS[status ?? ''] ?? ''

export const groupByDay = (events: readonly CalendarEvent[]) => grouped(events, ({ date }) => date)
