/*
 * Describes daily workers as records: their type, where they are read and written, which fields
 * are searched, the messages for failures and their possible statuses. The forms for daily workers
 * build on these definitions.
 */
import type { Amount } from '@/lib/amount'
import type { RecordKind } from '@/lib/records'
import type { StatusTable } from '@/ui/status-badge'
import { type Person, withBranches, withoutFormerBranch } from './employee'

/** Somebody who is paid by the day, and has neither a code nor a login account. */
export type DailyWorker = Person & { daily_rate: Amount }

/**
 * Names both a server path and a table. Branch names are joined through `withBranches`, shared
 * with employees.
 */
export const dailyWorkerKind: RecordKind<DailyWorker> = {
  path: '/daily-workers',
  table: { name: 'daily_workers', withNames: withBranches, filtersByCompany: true },
  searched: ['full_name', 'phone'],
  changesInRow: withoutFormerBranch,
  fallbacks: {
    read: 'فشل تحميل العمال اليوميين',
    create: 'فشل إنشاء العامل اليومي',
    update: 'فشل تحديث العامل اليومي',
    archive: 'فشل أرشفة العامل اليومي',
  },
}

/**
 * The keys are the stored values and also fill the status field of the worker form. `active` must
 * stay, because new workers start with it.
 */
export const WORKER_STATUSES: StatusTable = {
  active: { label: 'نشط', variant: 'success' },
  inactive: { label: 'غير نشط' },
}
