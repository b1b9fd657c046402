import { apiPatch, apiPost } from '@/lib/api'
import type { Changes } from '@/lib/own-changes'
import { type RecordKind, useWrite } from '@/lib/records'
import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'

/** Somebody who buys the company's services, invests in its farms or subscribes to its app. */
export type Customer = {
  id: string
  customer_code: string
  full_name: string
  /** Optional for those who were added on the subscriptions screen. */
  phone: string | null
  email: string | null
  country: string | null
  city: string | null
  type: string
  status: string
  service_type: string | null
  service_status: string | null
  branch_id: string | null
  assigned_employee_id: string | null
  source: string
  last_contact_date: string | null
  notes: string | null
  /** The linked login account. */
  user_id: string | null
  created_by?: string
  created_at?: string
  updated_at?: string
}

export const customerKind: RecordKind<Customer> = {
  path: '/customers',
  searched: ['full_name', 'customer_code', 'phone'],
  offlineCopy: (filters) =>
    Object.keys(filters).length === 0 ? { key: 'customers_list_p0', seconds: 3600 } : undefined,
  fallbacks: { archive: 'فشل أرشفة العميل' },
}

type Edit = { customer: Customer; changes: Changes<Customer> }

/** A change of the linked login never waits on the phone, because it changes what the login may see. */
export function useCustomerWrites() {
  const { path } = customerKind
  const creation = useWrite(
    (values: Partial<Customer>) => apiPost(path, values, { queue: !values.user_id }),
    { fallback: 'فشل إنشاء العميل' },
  )
  const patch = ({ customer: { id, customer_code }, changes }: Edit) => {
    // The stored record is read from the list, because the table hides `notes`. The search also finds
    // longer codes, such as CLT-10 for CLT-1, so a short page could lack this customer.
    const listed = `${path}?${new URLSearchParams({ limit: '500', search: customer_code })}`
    const options = { queue: !('user_id' in changes), storedIn: { path: listed, id } }
    return apiPatch(`${path}/${id}`, changes, options)
  }
  const change = useWrite(patch, {
    record: ({ customer }) => customer.id,
    fallback: 'فشل تحديث العميل',
  })
  const link = useWrite(patch, { fallback: 'فشل ربط الحساب' })
  return {
    createCustomer: creation.run,
    updateCustomer: (customer: Customer, changes: Edit['changes']) =>
      change.run({ customer, changes }),
    linkAccount: (customer: Customer, user_id: string) =>
      link.run({ customer, changes: { user_id } }),
    linking: link.running,
  }
}

/** The badges of customers and investors differ only in colour. */
export const CUSTOMER_TYPES: StatusTable = {
  customer: { label: 'عميل / مستثمر' },
  investor: { label: 'عميل / مستثمر', variant: 'accent' },
  subscriber: { label: 'مشترك' },
}

export const CUSTOMER_STATUS_LABELS = {
  prospect: 'عميل محتمل',
  active: 'نشط',
  inactive: 'غير نشط',
  vip: 'مميز',
}

export const CUSTOMER_STATUSES: StatusTable = {
  active: { label: 'نشط', variant: 'success' },
  vip: { label: 'مميز', variant: 'accent' },
  prospect: { label: 'محتمل', variant: 'warning' },
  inactive: { label: 'غير نشط' },
}

export const CUSTOMER_SERVICE_TYPE_LABELS = {
  farm_establishment: 'تأسيس مزرعة',
  farm_management: 'إدارة مزرعة',
  engineering_supervision: 'إشراف هندسي',
  feasibility_study: 'دراسة جدوى',
  livestock_project: 'مشروع ثروة حيوانية',
  apiary_project: 'مشروع منحل',
  integrated_agricultural_project: 'مشروع زراعي متكامل',
  other: 'أخرى',
}

const services = CUSTOMER_SERVICE_TYPE_LABELS

export const SERVICE_TYPE_BADGES: StatusTable = {
  farm_establishment: { label: services.farm_establishment, color: HUES.blue },
  farm_management: { label: services.farm_management, color: HUES.green },
  engineering_supervision: { label: services.engineering_supervision, color: HUES.amber },
  feasibility_study: { label: services.feasibility_study, color: HUES.violet },
  livestock_project: { label: services.livestock_project, color: HUES.darkAmber },
  apiary_project: { label: services.apiary_project, color: HUES.brightAmber },
  integrated_agricultural_project: { label: 'مزرعة متكاملة', color: HUES.cyan },
  other: { label: services.other, color: HUES.grey },
}

export const CUSTOMER_SERVICE_STATUS_LABELS = {
  in_progress: 'قيد التنفيذ',
  completed: 'مكتملة',
  paused: 'متوقفة',
}

export const SERVICE_STATUS_BADGES: StatusTable = {
  in_progress: { label: CUSTOMER_SERVICE_STATUS_LABELS.in_progress, color: HUES.amber },
  completed: { label: CUSTOMER_SERVICE_STATUS_LABELS.completed, color: HUES.green },
  paused: { label: CUSTOMER_SERVICE_STATUS_LABELS.paused, color: HUES.grey },
}

export const CUSTOMER_SOURCE_LABELS = {
  referral: 'توصية',
  direct: 'مباشر',
  website: 'الموقع الإلكتروني',
  social_media: 'وسائل التواصل الاجتماعي',
  exhibition: 'معرض',
  other: 'أخرى',
}
