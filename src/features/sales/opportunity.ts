import type { Amount } from '@/lib/amount'
import { isPast } from '@/lib/dates'
import type { RecordKind } from '@/lib/records'
import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'

/** A possible deal, or a sale that was recorded afterwards. Its amounts are dollars. */
export type SalesOpportunity = {
  id: string
  /** Given by the server: an opportunity that waits on the phone has none yet. */
  opportunity_code?: string
  /** Stored as its Arabic label. */
  request_type: string
  estimated_value?: Amount
  status: string
  closing_probability?: number | null
  /** For a manual sale, the day of the sale. */
  last_contact?: string | null
  next_followup?: string | null
  notes?: string | null
  customer_id?: string | null
  customer_name?: string | null
  branch_id?: string | null
  created_at: string
}

export const opportunityKind: RecordKind<SalesOpportunity> = {
  path: '/sales',
  fallbacks: { archive: 'فشل الحذف' },
  changesInRow: (body) => ('customer_id' in body ? { ...body, customer_name: null } : body),
}

export const OPPORTUNITY_REQUEST_TYPES = [
  'زراعة مزرعة',
  'إدارة مزرعة',
  'خدمة زراعية',
  'دراسة جدوى',
  'استشارة',
  'توريد معدات',
  'وساطة عقارية',
  'تسويق منتجات',
  'أخرى',
] as const

export const OPPORTUNITY_STATUSES: StatusTable = {
  new: { label: 'جديدة', variant: 'muted' },
  contacted: { label: 'تم التواصل', variant: 'info' },
  in_discussion: { label: 'قيد النقاش', variant: 'info' },
  proposal_sent: { label: 'تم إرسال عرض', variant: 'warning' },
  negotiating: { label: 'تفاوض', variant: 'warning' },
  won: { label: 'مكتسبة', variant: 'success' },
  lost: { label: 'خسرناها', variant: 'danger' },
  on_hold: { label: 'متوقفة' },
}

/** The colour of the dot beside the badge, because some stages have badges of the same colour. */
export const STAGE_COLORS: Record<string, string> = {
  new: HUES.grey,
  contacted: HUES.azure,
  in_discussion: HUES.violet,
  proposal_sent: HUES.gold,
  negotiating: HUES.orange,
  won: 'primary',
  lost: HUES.red,
  on_hold: '#9ca3af',
}

export const isOpen = ({ status }: Pick<SalesOpportunity, 'status'>) =>
  status !== 'won' && status !== 'lost'

export const isOverdue = (opportunity: SalesOpportunity) =>
  isOpen(opportunity) && isPast(opportunity.next_followup)

/** The `request_type` of a manual sale. Nothing else sets it apart from an opportunity. */
export const MANUAL_SALE = 'مبيعة يدوية'

export const isManualSale = ({ request_type }: { request_type?: string | null }) =>
  request_type === MANUAL_SALE

/** What a manual sale's stored `notes` contain: its service type, and the notes themselves. */
export type SaleNotes = { service_type: string; notes: string | null }

const [USUAL_SERVICE] = OPPORTUNITY_REQUEST_TYPES
const SEPARATOR = ' — '

/** Puts the service type before the notes; the usual type is left out. */
export const writeSaleNotes = ({ service_type, notes }: SaleNotes) =>
  [service_type !== USUAL_SERVICE && service_type, notes].filter(Boolean).join(SEPARATOR) || null

export function readSaleNotes(notes: string | null | undefined): SaleNotes {
  const [head, ...rest] = (notes ?? '').split(SEPARATOR)
  const service_type = OPPORTUNITY_REQUEST_TYPES.find((type) => type === head)
  return service_type
    ? { service_type, notes: rest.join(SEPARATOR) || null }
    : { service_type: USUAL_SERVICE, notes: notes || null }
}
