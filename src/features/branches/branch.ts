/*
 * Describes branches for the list, the form and the detail page: the shape of a row, where it is
 * stored and searched, and how its statuses look.
 */
import type { RecordKind } from '@/lib/records'
import type { StatusTable } from '@/ui/status-badge'

export type Branch = {
  id: string
  code: string
  name: string
  country: string
  city: string
  address: string | null
  manager_name: string | null
  phone: string | null
  email: string | null
  status: string
  opening_date: string | null
  notes: string | null
  created_by?: string
  updated_at?: string
}

export const branchKind: RecordKind<Branch> = {
  path: '/branches',
  table: { name: 'branches' },
  searched: ['name', 'code', 'city'],
  fallbacks: {
    read: 'فشل تحميل الفروع',
    create: 'فشل إنشاء الفرع',
    update: 'فشل تحديث الفرع',
    archive: 'فشل أرشفة الفرع',
  },
}

/**
 * The keys are the values found in a branch's `status`, and also the filter chips and the form's
 * options.
 */
export const BRANCH_STATUSES: StatusTable = {
  active: { label: 'نشط', variant: 'success' },
  inactive: { label: 'غير نشط' },
}
