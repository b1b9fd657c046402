import { CARE_TASK_TYPE_LABELS } from '@/features/care'
import { isOpen, readEach } from '@/features/work'
import { getSupportToken } from '@/lib/api'
import { pagedSelect } from '@/lib/fetch'
import { labelOf } from '@/lib/labels'
import { readRows } from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import type { CalendarEvent, EventType } from './calendar-event'
import type { Period } from './period'

type DateColumn = 'scheduled_date' | 'due_date' | 'end_date' | 'next_maintenance' | 'next_followup'
type TextColumn = 'title' | 'task_type' | 'contract_number' | 'name' | 'request_type' | 'farm_name'

/** A row of any of the tables, as far as the calendar reads it. */
type DatedRow = Partial<
  Record<DateColumn | TextColumn | 'status' | 'archived_at', string | null>
> & {
  id: string
  farm_id?: string | null
  farm?: { name: string; archived_at: string | null } | null
  archived_with_month?: boolean
}

type EventSource = EventType & {
  /** Names the kind's chip. */
  plural: string
  table: string
  columns: string
  date: DateColumn
  /** Is read in support mode, where the table answers for the operator. */
  path: string
  title: (row: DatedRow) => string
  /** Which rows are events; when left out, all that are not deleted. */
  counts?: (row: DatedRow) => boolean
}

const FARM = 'farm_id, farm:farms(name, archived_at)'

const isLive = (row: DatedRow) => !row.archived_at

const isLiveBut =
  (...statuses: string[]) =>
  (row: DatedRow) =>
    isLive(row) && !statuses.includes(row.status ?? '')

/** Finished work is put away with its month, and has happened all the same. */
const isCare = (row: DatedRow) =>
  !row.farm?.archived_at && (isLive(row) || (row.archived_with_month ?? !isOpen(row)))

export const COMPANY_EVENT_TYPES: Record<string, EventSource> = {
  care_task: {
    label: 'رعاية',
    plural: 'رعاية',
    color: '#16a34a',
    icon: 'activity',
    table: 'monthly_care_tasks',
    // Not every server has the column `archived_with_month`, so it can't be asked for by name.
    columns: '*, farm:farms(name, archived_at)',
    date: 'scheduled_date',
    path: '/care-tasks/pending',
    title: (row) => `رعاية: ${row.title ?? labelOf(CARE_TASK_TYPE_LABELS, row.task_type)}`,
    counts: isCare,
  },
  general_task: {
    label: 'مهمة',
    plural: 'مهام',
    color: '#2563eb',
    icon: 'check-square',
    table: 'general_tasks',
    columns: `id, title, due_date, status, archived_at, ${FARM}`,
    date: 'due_date',
    path: '/general-tasks',
    title: (row) => row.title ?? '',
  },
  service: {
    label: 'خدمة',
    plural: 'خدمات',
    color: '#0891b2',
    icon: 'tool',
    table: 'agricultural_services',
    columns: `id, title, scheduled_date, status, archived_at, ${FARM}`,
    date: 'scheduled_date',
    path: '/services',
    title: (row) => `خدمة: ${row.title}`,
  },
  contract: {
    label: 'عقد',
    plural: 'عقود',
    color: '#d97706',
    icon: 'file-text',
    table: 'contracts',
    columns: 'id, contract_number, end_date, status, archived_at',
    date: 'end_date',
    path: '/contracts',
    title: (row) => `عقد رقم ${row.contract_number}`,
    counts: isLiveBut('cancelled', 'expired'),
  },
  asset: {
    label: 'صيانة',
    plural: 'أصول',
    color: '#7c3aed',
    icon: 'settings',
    table: 'assets',
    columns: 'id, name, next_maintenance, archived_at',
    date: 'next_maintenance',
    path: '/assets',
    title: (row) => `صيانة: ${row.name}`,
  },
  sales_followup: {
    label: 'متابعة',
    plural: 'متابعات',
    color: '#db2777',
    icon: 'phone',
    table: 'sales_opportunities',
    columns: 'id, request_type, next_followup, status, archived_at',
    date: 'next_followup',
    path: '/sales',
    title: (row) => `متابعة: ${row.request_type}`,
    counts: isLiveBut('won', 'lost'),
  },
}

async function readSource({ table, columns, date, path }: EventSource, { from, to }: Period) {
  if (getSupportToken()) {
    const { rows } = await readRows<DatedRow>(path)
    return rows.filter(({ [date]: day }) => day && day >= from && day <= to)
  }
  return pagedSelect<DatedRow>(() =>
    getSupabase().from(table).select<string, DatedRow>(columns).gte(date, from).lte(date, to),
  )
}

function toEvent(type: string, source: EventSource, row: DatedRow): CalendarEvent {
  const farmName = row.farm?.name ?? row.farm_name
  return {
    id: row.id,
    type,
    title: [source.title(row), farmName].filter(Boolean).join(' — '),
    date: row[source.date]!,
    status: type === 'asset' ? null : row.status,
    // A farm whose name the person can't read is none that they could open.
    farm_id: farmName ? row.farm_id : null,
  }
}

/** Everything of the company that has a date in the period, and the kinds that could not be read. */
export const readCompanyEvents = (period: Period) =>
  readEach(
    Object.entries(COMPANY_EVENT_TYPES).map(([type, source]) => ({
      name: source.plural,
      read: async () =>
        (await readSource(source, period))
          .filter(source.counts ?? isLive)
          .map((row) => toEvent(type, source, row)),
    })),
  )
