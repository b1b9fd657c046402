/*
 * Shows one employee in a sheet with a profile tab and a tasks tab. `EmployeeDetailModal` decides
 * whether there is anything to show, and a keyed `OpenedEmployee` holds the state of a single
 * opening: the selected tab and an account link made here. On the profile tab, figures read from
 * the employee's summary stand above details taken from the row the caller passed in, so the
 * details do not wait for the summary. Editing, archiving and account linking are offered when the
 * caller passes `manage`.
 */
import { useState } from 'react'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { useRecord } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { DetailCard } from '@/ui/detail-row'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatMoney } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { NotesCard } from '@/ui/notes-card'
import { Facts } from '@/ui/record-card'
import { RecordSheet } from '@/ui/sheets/record-sheet'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { useLastOpened } from '@/ui/sheets/use-opening-key'
import { AccountLinkCard } from './account-link-card'
import {
  CONTRACT_TYPE_LABELS,
  daysOfService,
  type Employee,
  EMPLOYEE_STATUSES,
  serviceLength,
  summaryFigures,
  summaryOptions,
} from './employee'
import { EmployeeTasks } from './employee-tasks'

type EmployeeDetailModalProps = {
  /** The sheet is open while this is given. */
  employee: Employee | undefined
  /**
   * Has to clear `employee` in the caller, because the sheet's visibility is derived from that
   * prop and there is no open flag here.
   */
  onClose: () => void
  /** Left out for those who may only read. */
  manage?: Record<'onEdit' | 'onArchive', (employee: Employee) => void>
}

export function EmployeeDetailModal({ employee, ...sheet }: EmployeeDetailModalProps) {
  // `shown` supplies the content and `employee` the visibility, so the sheet can still have
  // content to draw when `employee` is already undefined.
  const { shown, opening } = useLastOpened(employee)
  // A new `opening` key remounts the child, which puts the tab back to 'profile' and drops the
  // link state. Without the key, one employee's tab and link would carry over to the next.
  return shown && <OpenedEmployee key={opening} {...sheet} listed={shown} visible={!!employee} />
}

/**
 * The employee is required here, so the inner component needs no check for a missing one and can
 * call its hooks freely.
 */
type OpenedEmployeeProps = Omit<EmployeeDetailModalProps, 'employee'> & {
  listed: Employee
  visible: boolean
}

function OpenedEmployee({ listed, visible, onClose, manage }: OpenedEmployeeProps) {
  const [tab, setTab] = useState('profile')
  // An account just linked or unlinked here, until the list has the change too.
  const [link, setLink] = useState<Record<'before' | 'user_id', string | null>>()
  // The local link counts while the list still has the `user_id` it had before the change. With
  // null listed and account 'u1' just linked, `link` is { before: null, user_id: 'u1' } and the
  // sheet shows 'u1'; once the list brings 'u1', `before` no longer matches and the listed row is
  // used as it is. `before` is taken from `listed`, not from `employee`, so a second change made
  // before the list catches up still matches.
  const employee = link?.before === listed.user_id ? { ...listed, user_id: link.user_id } : listed
  // The actions get `employee` with the local link laid over it, not `listed`. The employees
  // screen reads `user_id` after archiving to decide whether to ask about the login, so it needs
  // the link as it is now.
  return (
    <RecordSheet
      visible={visible}
      onClose={onClose}
      title={employee.full_name}
      actions={
        manage && [
          { icon: 'edit-2', label: 'تعديل', onPress: () => manage.onEdit(employee) },
          { icon: 'trash-2', label: 'حذف', onPress: () => manage.onArchive(employee) },
        ]
      }
      summary={
        <Row wrap style={{ paddingHorizontal: 16, paddingTop: 10 }}>
          <StatusBadge of={EMPLOYEE_STATUSES} status={employee.status} />
          {employee.id_verified ? (
            <Badge size="sm" variant="success" icon="shield" label="محقق" />
          ) : null}
          <Facts facts={[{ text: employee.employee_code }, { text: employee.role_title }]} />
        </Row>
      }
      tabs={[
        { id: 'profile', label: 'الملف', icon: 'user' },
        { id: 'tasks', label: 'مهام الموظف', icon: 'check-circle' },
      ]}
      selectedTab={tab}
      onSelectTab={setTab}
    >
      {(id) =>
        id === 'tasks' ? (
          <EmployeeTasks employeeId={employee.id} />
        ) : (
          <TabPage>
            <Performance employeeId={employee.id} />
            {manage ? (
              <AccountLinkCard
                employee={employee}
                onChanged={(user_id) => setLink({ before: listed.user_id, user_id })}
              />
            ) : null}
            <Particulars employee={employee} />
          </TabPage>
        )
      }
    </RecordSheet>
  )
}

/**
 * Has no entry for a low level, because the lookup in `Performance` falls back to `LOW_ACTIVITY`.
 */
const ACTIVITY_LEVELS: StatusTable = {
  high: { label: 'عالي', color: HUES.brightGreen },
  medium: { label: 'متوسط', color: HUES.brightAmber },
}
/**
 * Also stands for a level that the summary lacks or that the table does not know, so a summary
 * that has been read gets a label in every case.
 */
const LOW_ACTIVITY = { label: 'منخفض', color: 'mutedForeground' }

function Performance({ employeeId }: { employeeId: string }) {
  const { data: summary } = useRecord(summaryOptions(employeeId))
  const { farms, completed, customers, establish, manage, inProgress } = summaryFigures(summary)
  // Undefined until the summary is read, which the badge shows as a dash. After that 'high' and
  // 'medium' come from the table, and any other value, or none, reads as low.
  const level = summary && (ACTIVITY_LEVELS[summary.activity_level ?? ''] ?? LOW_ACTIVITY)
  // A summary without a rate reads "0%", while an unread one gives a dash, so a zero is not shown
  // before there is an answer. The text is marked left to right to keep the number and its percent
  // sign in order within the Arabic label.
  const rate = summary ? leftToRight(`${summary.completion_rate ?? 0}%`) : '—'
  return (
    <Column>
      <FigureTiles figures={[farms, completed, customers]} />
      <FigureTiles figures={[establish, manage, inProgress]} />
      <Badge
        icon="activity"
        color={level?.color}
        label={`مستوى النشاط: ${level?.label ?? '—'} • معدل الإنجاز: ${rate}`}
        style={{ alignSelf: 'stretch', paddingVertical: 8 }}
      />
    </Column>
  )
}

function Particulars({ employee }: { employee: Employee }) {
  const { salary, contract_type, join_date, phone } = employee
  // Compared with null below instead of being tested for truth, because 0 is a valid result:
  // someone who joins today has 0 days and reads "0 شهر".
  const days = daysOfService(join_date)
  // A row without data passes null, false or an empty string as its value instead of formatted
  // text. A salary that amounts to 0 is treated as not given. The phone number is marked left to
  // right, since a leading plus sign could otherwise move to the other end in Arabic text.
  return (
    <>
      <DetailCard
        title="معلومات التوظيف"
        rows={[
          { icon: 'briefcase', label: 'المسمى الوظيفي', value: employee.role_title },
          { icon: 'layers', label: 'القسم', value: employee.department },
          { icon: 'git-branch', label: 'الفرع', value: employee.branch?.name },
          { icon: 'calendar', label: 'تاريخ الالتحاق', value: join_date && formatDate(join_date) },
          { icon: 'clock', label: 'مدة الخدمة', value: days !== null && serviceLength(days) },
          {
            icon: 'dollar-sign',
            label: 'الراتب الأساسي',
            value: amountOf(salary) !== 0 && formatMoney(salary, CURRENCY_LABEL),
          },
          {
            icon: 'file-text',
            label: 'نوع العقد',
            value: contract_type && labelOf(CONTRACT_TYPE_LABELS, contract_type),
          },
        ]}
      />
      <DetailCard
        title="معلومات التواصل"
        rows={[
          { icon: 'phone', label: 'الهاتف', value: phone && leftToRight(phone) },
          { icon: 'mail', label: 'البريد الإلكتروني', value: employee.email },
        ]}
      />
      <DetailCard
        title="الهوية والوثائق"
        rows={[{ icon: 'credit-card', label: 'رقم الهوية', value: employee.national_id }]}
      />
      <NotesCard notes={employee.notes} />
      <Text
        size={12}
        color="mutedForeground"
      >{`آخر تحديث: ${formatDate(employee.updated_at)}`}</Text>
    </>
  )
}
