/*
 * Gives an investor's request its shape and the words, icons and badge colours it is shown with.
 * The stored type and status are plain strings that act as keys into the tables here. The inbox
 * has its own variants, built by spreading the shared tables and replacing single entries.
 */
import type { IconName } from '@/ui/icon'
import type { StatusTable } from '@/ui/status-badge'

export type InvestorRequest = {
  id: string
  user_id?: string | null
  request_type: string
  notes: string
  preferred_date?: string | null
  farm_id?: string | null
  farms?: { name: string } | null
  attachment_url?: string | null
  status: string
  /** The administration's reply. */
  admin_notes?: string | null
  created_at: string
  /** The requester; added by the inbox. */
  profiles?: { full_name: string }
}

type RequestType = { label: string; icon: IconName }
type RequestTypes = Record<string, RequestType>

export const REQUEST_TYPE_LABELS: RequestTypes = {
  service_request: { label: 'طلب خدمة', icon: 'tool' },
  project_note: { label: 'ملاحظة على مشروع', icon: 'edit-3' },
  field_visit: { label: 'زيارة ميدانية', icon: 'map-pin' },
  engineering_inquiry: { label: 'استفسار هندسي', icon: 'cpu' },
  financial_inquiry: { label: 'استفسار مالي', icon: 'dollar-sign' },
  question: { label: 'استفسار', icon: 'help-circle' },
  complaint: { label: 'شكوى', icon: 'alert-triangle' },
  report: { label: 'طلب تقرير', icon: 'file-text' },
}

/**
 * The spread has to come first, because a later key wins; after it, the shared wording would
 * return.
 */
export const INBOX_TYPE_LABELS: RequestTypes = {
  ...REQUEST_TYPE_LABELS,
  project_note: { label: 'ملاحظة مشروع', icon: 'edit-3' },
}

/**
 * A subset of the labelled types: question, complaint and report are left out here but keep their
 * labels, so requests stored with them remain readable.
 */
export const OFFERED_REQUEST_TYPES = [
  'service_request',
  'project_note',
  'field_visit',
  'engineering_inquiry',
  'financial_inquiry',
] as const

/**
 * Looks at own keys only, so a type such as "constructor" does not find something inherited from
 * Object. An unknown key becomes its own label.
 */
export const requestTypeOf = (types: RequestTypes, key: string): RequestType =>
  Object.hasOwn(types, key) ? types[key]! : { label: key, icon: 'help-circle' }

export const REQUEST_STATUS_BADGES: StatusTable = {
  new: { label: 'جديد', variant: 'info' },
  pending: { label: 'بانتظار المراجعة', variant: 'warning' },
  under_review: { label: 'قيد المراجعة', variant: 'info' },
  in_review: { label: 'قيد المراجعة', variant: 'info' },
  in_progress: { label: 'قيد التنفيذ', variant: 'warning' },
  resolved: { label: 'تمت المعالجة', variant: 'success' },
  completed: { label: 'مكتمل', variant: 'success' },
  cancelled: { label: 'ملغى', variant: 'danger' },
  closed: { label: 'مغلق', variant: 'default' },
}

export const INBOX_STATUS_BADGES: StatusTable = {
  ...REQUEST_STATUS_BADGES,
  pending: { label: 'معلق', variant: 'warning' },
}

/** Nobody has taken it up yet, so it can still be withdrawn. */
export const isOpenRequest = ({ status }: { status: string }) =>
  status === 'new' || status === 'pending'
