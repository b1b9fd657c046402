import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'

/** What an employee tells or asks the management. */
export type EmployeeNote = {
  id: string
  type: string
  title: string
  body: string
  attachment_url?: string | null
  /** Missing while the note waits on the phone. */
  status?: string
  response?: string | null
  created_at: string
  /** The author; sent only to those who answer. */
  permanent_employees?: { full_name: string; employee_code?: string | null } | null
}

export const NOTE_TYPE_META: StatusTable = {
  note: { label: 'ملاحظة', icon: 'file-text', color: '#6366f1' },
  request: { label: 'طلب', icon: 'send', color: HUES.brightOrange },
}

export const NOTE_STATUS_META: StatusTable = {
  pending: { label: 'بانتظار الرد', variant: 'warning' },
  seen: { label: 'تمت المراجعة', variant: 'accent' },
  resolved: { label: 'تمت الاستجابة', variant: 'success' },
}
