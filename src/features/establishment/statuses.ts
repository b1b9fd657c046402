import type { StatusTable } from '@/ui/status-badge'

export const GREEN = '#16a34a'
export const AMBER = '#d97706'
const GREY = '#6b7280'
const RED = '#dc2626'

/** The checklist of a farm that is being established. */
export const INFRA_STATUS: StatusTable = {
  pending: { label: 'غير مكتمل', color: GREY },
  in_progress: { label: 'قيد التنفيذ', color: AMBER },
  completed: { label: 'مكتمل', color: GREEN },
}

/** On a managed farm the same keys tell the state of what is there. */
export const INFRA_STATUS_MANAGE: StatusTable = {
  completed: { label: 'موجود', color: GREEN },
  in_progress: { label: 'مضاف لاحقاً', color: '#2563eb' },
  pending: { label: 'يحتاج صيانة', color: AMBER },
  not_present: { label: 'غير موجود', color: RED },
}

/** Phases beside the checklist, on the establishment's own page. */
export const PHASE_STATUS: StatusTable = {
  ...INFRA_STATUS,
  cancelled: { label: 'ملغي', color: RED },
}

/** Phases in the tab of a farm's page. */
export const PHASE_STATUS_LABELS: StatusTable = {
  pending: { label: 'معلقة', color: GREY, icon: 'circle' },
  in_progress: { label: 'جارية', color: AMBER, icon: 'clock' },
  completed: { label: 'مكتملة', color: GREEN, icon: 'check-circle' },
  cancelled: { label: 'ملغية', color: RED, icon: 'circle' },
}

/** A status that its table lacks reads as the table's first one. */
export const shownStatus = (table: StatusTable, status: string | undefined) =>
  (status && Object.hasOwn(table, status) ? table[status] : Object.values(table)[0])!
