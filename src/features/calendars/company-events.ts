import { CARE_TASK_TYPE_LABELS, isDeleted } from '@/features/work'
import { getSupportToken } from '@/lib/api'
import { pagedSelect, readEach, readNames } from '@/lib/tables'
import { labelOf } from '@/lib/labels'
import { readRows } from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/tables/table-or-server'
import { HUES } from '@/ui/colors'
import type { CalendarEvent, EventType } from './calendar-event'
import { liesIn, type Period } from './period'
import type { EventRecords } from './waiting-events'

/** A row of any table. The `records` of its source name the columns of its title and date. */
type DatedRow = Record<string, string | null | undefined> & {
  id: string
  status?: string | null
}

type EventSource = EventType & {
  /** The label of the chip that filters by this kind. */
  plural: string
  /** Stands before the record's own title. */
  prefix?: string
  records: EventRecords
  table: string
  columns: string
  /** The path that support mode reads, if not that of the `records`. */
  listPath?: string
  /** Records with these statuses don't show. */
  hiddenStatuses?: readonly string[]
}

export const CALENDAR_EVENT_TYPES: Record<string, EventSource> = {
  care_task: {
    label: 'رعاية',
    plural: 'رعاية',
    prefix: 'رعاية: ',
    color: HUES.green,
    icon: 'activity',
    records: { path: '/care-tasks', title: 'title', date: 'scheduled_date' },
    table: 'monthly_care_tasks',
    columns: 'id, title, task_type, scheduled_date, status, farm_id, archived_at',
    listPath: '/care-tasks/pending',
  },
  general_task: {
    label: 'مهمة',
    plural: 'مهام',
    color: HUES.azure,
    icon: 'check-square',
    records: { path: '/general-tasks', title: 'title', date: 'due_date' },
    table: 'general_tasks',
    columns: 'id, title, due_date, status, farm_id, archived_at',
  },
  service: {
    label: 'خدمة',
    plural: 'خدمات',
    prefix: 'خدمة: ',
    color: HUES.cyan,
    icon: 'tool',
    records: { path: '/services', title: 'title', date: 'scheduled_date' },
    table: 'agricultural_services',
    columns: 'id, title, scheduled_date, status, farm_id, archived_at',
  },
  contract: {
    label: 'عقد',
    plural: 'عقود',
    prefix: 'عقد رقم ',
    color: HUES.amber,
    icon: 'file-text',
    records: { path: '/contracts', title: 'contract_number', date: 'end_date' },
    table: 'contracts',
    columns: 'id, contract_number, end_date, status, archived_at',
    hiddenStatuses: ['cancelled', 'expired'],
  },
  asset: {
    label: 'صيانة',
    plural: 'أصول',
    prefix: 'صيانة: ',
    color: HUES.violet,
    icon: 'settings',
    records: { path: '/assets', title: 'name', date: 'next_maintenance' },
    table: 'assets',
    columns: 'id, name, next_maintenance, archived_at',
  },
  sales_followup: {
    label: 'متابعة',
    plural: 'متابعات',
    prefix: 'متابعة: ',
    color: HUES.pink,
    icon: 'phone',
    records: { path: '/sales', title: 'request_type', date: 'next_followup' },
    table: 'sales_opportunities',
    columns: 'id, request_type, next_followup, status, archived_at',
    hiddenStatuses: ['won', 'lost'],
  },
}

function readSource({ table, columns, records, listPath }: EventSource, period: Period) {
  const rows = () => getSupabase().from(table).select<string, DatedRow>(columns)
  return tableOrServer(
    () =>
      pagedSelect<DatedRow>(() =>
        rows().gte(records.date, period.from).lte(records.date, period.to),
      ),
    async () => (await readRows<DatedRow>(listPath ?? records.path)).rows,
  )
}

async function readEvents(type: string, source: EventSource, period: Period) {
  const { title, date } = source.records
  return (await readSource(source, period))
    .filter((row) => !isDeleted(type, row))
    .map((row) => ({
      id: row.id,
      type,
      title: row[title] ?? labelOf(CARE_TASK_TYPE_LABELS, row.task_type),
      date: row[date] ?? '',
      status: row.status,
      farm_id: row.farm_id,
      farm_name: row.farm_name,
    }))
}

type FarmName = { id: string; name: string; archived_at: string | null }

/** These are hidden when their farm is archived. */
const HIDDEN_WITH_FARM = ['care_task', 'service']

async function attachFarmName(events: CalendarEvent[]) {
  if (getSupportToken()) return events
  const ids = events.map(({ farm_id }) => farm_id)
  const farms = await readNames<FarmName>('farms', 'id, name, archived_at', ids)
  return events.flatMap((event) => {
    const farm = farms.get(event.farm_id ?? '')
    return farm?.archived_at && HIDDEN_WITH_FARM.includes(event.type)
      ? []
      : { ...event, farm_name: farm?.name }
  })
}

/**
 * The company's dated records for a period, and the kinds that could not be read. Support mode
 * reads records of other dates too.
 */
export async function readCompanyEvents(period: Period) {
  const { rows, failed } = await readEach<CalendarEvent>(
    Object.entries(CALENDAR_EVENT_TYPES).map(([type, source]) => ({
      name: source.plural,
      read: () => readEvents(type, source, period),
    })),
  )
  return { events: await attachFarmName(rows), failed }
}

/** The events that the calendar shows for the period, with their full titles. */
export const shownEvents = (events: readonly CalendarEvent[], period: Period) =>
  events.flatMap((event): CalendarEvent | [] => {
    const { type, title, date, status, farm_id, farm_name } = event
    const { prefix = '', hiddenStatuses } = CALENDAR_EVENT_TYPES[type]!
    if (!liesIn(period, date) || hiddenStatuses?.includes(status ?? '')) return []
    return {
      ...event,
      title: [prefix + title, farm_name].filter(Boolean).join(' — '),
      status: type === 'asset' ? null : status,
      // If its name is missing, the farm could not be read, so a tap doesn't open it.
      farm_id: farm_name ? farm_id : null,
    }
  })
