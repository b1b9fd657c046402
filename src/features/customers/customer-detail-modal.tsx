/*
 * Shows everything about one customer in a sheet: contact, account and service details, notes and
 * dates. The sheet is open while it has a customer, and its contents are mounted just for that
 * time, so the employee's name is looked up only for a customer on view. Those who may manage
 * customers also get the edit and delete buttons and the login link card. The parent keeps the
 * chosen customer and handles each action.
 */
import { useEmployeeChoices } from '@/lib/choices'
import { readNames } from '@/lib/tables'
import { labelOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { useRecord, type Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { ActionButton } from '@/ui/action-button'
import { DetailCard } from '@/ui/detail-row'
import { formatDate } from '@/ui/format'
import { Row } from '@/ui/layout'
import { NotesCard } from '@/ui/notes-card'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import {
  type Customer,
  CUSTOMER_SERVICE_STATUS_LABELS,
  CUSTOMER_SERVICE_TYPE_LABELS,
  CUSTOMER_SOURCE_LABELS,
  CUSTOMER_STATUSES,
  CUSTOMER_TYPES,
} from './customer'
import { LoginLinkCard } from './login-link-card'

/**
 * The three callbacks come together or not at all, so a single check of `manage` covers both the
 * footer and the login link card.
 */
type Manage = Record<'onEdit' | 'onArchive' | 'onLinked', (customer: Customer) => void>

type CustomerDetailModalProps = {
  /**
   * Undefined closes the sheet.
   */
  customer: Waiting<Customer> | undefined
  branchName?: string
  onClose: () => void
  /** For those who may manage customers. */
  manage?: Manage
}

/**
 * `shown` keeps branchName and manage together so they can be passed on to Particulars as they
 * are.
 */
export function CustomerDetailModal({ customer, onClose, ...shown }: CustomerDetailModalProps) {
  const { manage } = shown
  return (
    <PageSheet
      visible={!!customer}
      onClose={onClose}
      title={customer?.full_name}
      subtitle={customer?.customer_code}
      footer={
        customer && manage ? (
          <Row>
            <ActionButton icon="edit-2" label="تعديل" onPress={() => manage.onEdit(customer)} />
            <ActionButton
              icon="trash-2"
              color="danger"
              label="حذف"
              onPress={() => manage.onArchive(customer)}
            />
          </Row>
        ) : null
      }
    >
      {customer ? <Particulars customer={customer} {...shown} /> : null}
    </PageSheet>
  )
}

/** Reads only this name from the table, or all employees' names if the table doesn't give it. */
function useEmployeeName(id: string | null) {
  // Support mode skips the read of the single name and goes straight to the list of employees.
  const { isSupportMode } = useSupportMode()
  // `name` has three meanings: undefined while there is no answer, null when the table gave no
  // name for this id, and otherwise the name itself.
  const { data: name } = useRecord({
    key: ['employee-name', id],
    read: async () => {
      type Named = { id: string; full_name: string }
      const named = await readNames<Named>('permanent_employees', 'id, full_name', [id])
      // Must end in null rather than undefined, because null is what starts the read of all
      // employees below.
      return named.get(id ?? '')?.full_name ?? null
    },
    enabled: !!id && !isSupportMode,
  })
  // The strict comparison with null matters: a looser check would also read every employee while
  // the single name is still loading. Without an assigned employee neither read runs.
  const { options } = useEmployeeChoices({ enabled: !!id && (isSupportMode || name === null) })
  // Gives undefined when neither source knows the employee, and also until one of them has
  // answered.
  return name ?? options.find(({ value }) => value === id)?.label
}

type ParticularsProps = { customer: Waiting<Customer>; branchName?: string; manage?: Manage }

/**
 * Kept apart from the modal because it calls a hook that needs a customer, and the modal is also
 * rendered without one.
 */
function Particulars({ customer, branchName, manage }: ParticularsProps) {
  // Optional values are tested before they are formatted or labelled, so a missing one reaches its
  // row as it is and not as a made-up text.
  const { phone, source, service_type, service_status, last_contact_date, notes } = customer
  const employeeName = useEmployeeName(customer.assigned_employee_id)
  // The service card appears if either the type or the status is present, so one of its two rows
  // may have no value. The waiting badge tells that a change to this customer hasn't been
  // confirmed yet.
  return (
    <>
      <Row wrap>
        <StatusBadge of={CUSTOMER_STATUSES} status={customer.status} />
        <StatusBadge of={CUSTOMER_TYPES} status={customer.type} />
        {customer.waiting ? <WaitingBadge /> : null}
      </Row>
      <DetailCard
        title="معلومات التواصل"
        rows={[
          { icon: 'phone', label: 'الجوال', value: phone && leftToRight(phone) },
          { icon: 'mail', label: 'البريد الإلكتروني', value: customer.email },
          { icon: 'map-pin', label: 'المدينة', value: customer.city },
          { icon: 'globe', label: 'الدولة', value: customer.country },
        ]}
      />
      <DetailCard
        title="معلومات الحساب"
        rows={[
          {
            icon: 'compass',
            label: 'مصدر العميل / المستثمر',
            value: source && labelOf(CUSTOMER_SOURCE_LABELS, source),
          },
          { icon: 'git-branch', label: 'الفرع', value: branchName },
          { icon: 'user', label: 'الموظف المسؤول', value: employeeName },
          {
            icon: 'calendar',
            label: 'آخر تواصل',
            value: last_contact_date && formatDate(last_contact_date),
          },
        ]}
      />
      {service_type || service_status ? (
        <DetailCard
          title="معلومات الخدمة"
          rows={[
            {
              icon: 'briefcase',
              label: 'نوع الخدمة',
              value: service_type && labelOf(CUSTOMER_SERVICE_TYPE_LABELS, service_type),
            },
            {
              icon: 'activity',
              label: 'حالة الخدمة',
              value: service_status && labelOf(CUSTOMER_SERVICE_STATUS_LABELS, service_status),
            },
          ]}
        />
      ) : null}
      {manage ? <LoginLinkCard customer={customer} onLinked={manage.onLinked} /> : null}
      <NotesCard notes={notes} />
      <Facts
        facts={[
          { text: `آخر تحديث: ${formatDate(customer.updated_at)}` },
          { text: `تاريخ الإضافة: ${formatDate(customer.created_at)}` },
        ]}
      />
    </>
  )
}
