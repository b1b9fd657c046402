import { ownWork, type Progress, WORK_STATUS_LABELS } from '@/features/work'
import type { Amount } from '@/lib/amount'
import { useFarmChoices } from '@/lib/choices'
import { today } from '@/lib/dates'
import {
  readRows,
  type RecordKind,
  useRecordList,
  useRecordWrites,
  type Waiting,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import type { StatusTable } from '@/ui/status-badge'

export type AgriculturalService = {
  id: string
  branch_id?: string | null
  service_type: string | null
  title: string
  description?: string | null
  location?: string | null
  scheduled_date: string | null
  completion_date?: string | null
  /** In the currency of its farm; in dollars without one. */
  cost?: Amount
  notes?: string | null
  status: string
  /** The id of a login account or an employee's record. */
  assigned_to?: string | null
  farm_id?: string | null
  images?: string[] | null
  completion_notes?: string | null
  farm_name?: string | null
  owner_name?: string | null
  /** The farm's currency, if it is known. */
  currency?: string | null
  assigned_name?: string | null
}

export const SERVICE_STATUS_CONFIG = {
  pending: { label: WORK_STATUS_LABELS.pending, variant: 'warning' },
  /** Set by the server alone; like a pending service, it waits to be started. */
  scheduled: { label: 'مجدول' },
  in_progress: { label: WORK_STATUS_LABELS.in_progress, variant: 'info' },
  completed: { label: WORK_STATUS_LABELS.completed, variant: 'success' },
  cancelled: { label: WORK_STATUS_LABELS.cancelled, variant: 'danger' },
} satisfies StatusTable

export const serviceKind: RecordKind<AgriculturalService> = {
  path: '/services',
  searched: ['title', 'description', 'location'],
  fallbacks: {
    read: 'خطأ في تحميل الخدمات',
    create: 'فشل إنشاء الخدمة',
    update: 'فشل تحديث الخدمة',
    archive: 'فشل حذف الخدمة',
  },
  readPage: async (_, { mine, ...filters }) => {
    const query = new URLSearchParams(filters as Record<string, string>)
    const answer = await readRows<AgriculturalService>(`/services?${query}`)
    return mine ? ownWork(answer, { includeUnassigned: false }) : answer
  },
  storedIn: (id) => ({ table: 'agricultural_services', id, path: '/services' }),
  changesInRow: (service) => ({
    ...service,
    ...('farm_id' in service && { farm_name: null, owner_name: null }),
    ...('assigned_to' in service && { assigned_name: null }),
  }),
  offlineCopy: ({ mine, ...narrowing }) =>
    Object.keys(narrowing).length === 0
      ? { key: `services_${mine ? 'mine' : 'list'}`, seconds: mine ? WEEK : 1800 }
      : undefined,
}

/** Applies a waiting change or deletion to a person's own services. */
export const withWaitingService = withWaitingWrite(serviceKind, { mine: 'true' })

type ServiceFilters = Partial<Record<'service_type' | 'status' | 'farm_id' | 'search', string>>

/** The services that match the filters, with what is known of their farms; with `mine`, the person's own. */
export function useServices({ mine, ...filters }: ServiceFilters & { mine?: boolean } = {}) {
  const list = useRecordList(serviceKind, { ...filters, mine: mine ? 'true' : undefined })
  const farms = useFarmChoices().options
  const withFarm = (service: Waiting<AgriculturalService>) => {
    const farm = farms.find(({ value }) => value === service.farm_id)
    if (!farm) return service
    const { label: farm_name, owner: owner_name, currency } = farm
    return { ...service, farm_name, owner_name, currency }
  }
  return { ...list, rows: list.rows.map(withFarm) }
}

export function useServiceWrites() {
  const writes = useRecordWrites(serviceKind)
  return {
    ...writes,
    /** Changes a service's status. Only a completion sends a date (today), notes and photos. */
    report: (id: string, { status, notes, images }: Progress) =>
      writes.update(id, {
        status,
        ...(status.to === 'completed' && {
          completion_date: today(),
          completion_notes: notes,
          images,
        }),
      }),
  }
}

/** For every sheet that completes a service. It edits `completion_notes`, not the plan's `notes`. */
export const completionSheetOf = (service: AgriculturalService | null | undefined) => ({
  work: service ? { ...service, notes: service.completion_notes } : null,
  notes: { label: 'ملاحظات الإتمام', placeholder: 'ملاحظات الإتمام (اختياري)' },
  photos: {
    folder: `services/${service?.id ?? 'general'}`,
    label: 'صور إثبات الإنجاز (اختياري)',
  },
  keptAs: 'service',
})
