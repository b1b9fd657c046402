/*
 * Shows one branch with its particulars, its permanent employees and the number of its daily
 * workers. The id from the route goes through `useRecord` to `readBranch`, and the result is
 * either handed to `BranchPage` or replaced by a message that says why there is nothing to show.
 * Writes that touch the branch or its employees are merged into the loaded record by `applyWrite`,
 * so the page can show them without another read. The employee's modal is driven by an id kept in
 * `BranchPage`, which is looked up in the current rows.
 */
import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import {
  type Employee,
  EMPLOYEE_STATUSES,
  EmployeeDetailModal,
  employeeKind,
} from '@/features/employees'
import { pagedSelect } from '@/lib/tables'
import { leftToRight } from '@/lib/text/left-to-right'
import {
  isOnServer,
  useRecord,
  type Waiting,
  withWaitingChange,
  withWaitingWrite,
} from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import { useSupportMode } from '@/lib/support-mode'
import { answerOf } from '@/lib/tables/answer-of'
import { Card } from '@/ui/card'
import { DetailCard } from '@/ui/detail-row'
import { ErrorState } from '@/ui/states/error-state'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatNumber } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { Column, Row, Screen } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { NotInSupportMode } from '@/ui/states/not-in-support-mode'
import { NotesCard } from '@/ui/notes-card'
import { CardTitle, Facts, WaitingBadge } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { TitleBar } from '@/ui/bars/title-bar'
import { TitledCard } from '@/ui/titled-card'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { type Branch, BRANCH_STATUSES, branchKind } from './branch'

/**
 * Daily workers are only counted, so their rows are not part of the record. The employees can
 * carry a `waiting` mark, which decides whether their card can be opened.
 */
type BranchDetail = { branch: Branch; employees: Waiting<Employee>[]; workerCount: number }

/** Null if there is no such branch. An archived one is still shown. */
async function readBranch(id: string): Promise<BranchDetail | null> {
  // Builds a new query on each call, limited to this branch and to rows that are not archived.
  // Both tables of people go through it, so the list and the count follow the same rule.
  const people = (table: string, options?: { count: 'exact'; head: true }) =>
    getSupabase().from(table).select('*', options).eq('branch_id', id).is('archived_at', null)
  // No read needs the result of another, so they run side by side; if one fails, the whole read
  // fails. `maybeSingle` yields null for a missing row where `single` would report an error, and
  // `head` with an exact count asks for the number without the rows.
  const [{ data: branch }, employees, { count }] = await Promise.all([
    answerOf(getSupabase().from('branches').select('*').eq('id', id).maybeSingle<Branch>()),
    pagedSelect<Employee>(() => people('permanent_employees').order('full_name')),
    answerOf(people('daily_workers', { count: 'exact', head: true })),
  ])
  // A missing branch makes the whole result null, whatever the other two reads returned. A count
  // of null becomes 0.
  return branch && { branch, employees, workerCount: count ?? 0 }
}

export function BranchDetailScreen() {
  // The route may carry the id under either name, and `branchId` wins; the list of branches uses
  // that one. With neither, the id is an empty string, which keeps the read switched off.
  const params = useLocalSearchParams<{ branchId?: string; id?: string }>()
  const id = params.branchId ?? params.id ?? ''
  const { isSupportMode } = useSupportMode()
  // The id is part of the key, so each branch has a record of its own. The read is off in support
  // mode and without an id, the same two cases that `content` answers before it looks at the
  // record.
  const detail = useRecord({
    key: ['branch', id],
    read: () => readBranch(id),
    enabled: id !== '' && !isSupportMode,
    // A record that is null or not there yet is passed through as it is. One write is offered to
    // both the branch and the employees, while `workerCount` keeps the number last read.
    applyWrite: (detail, write) =>
      detail && {
        ...detail,
        branch: withWaitingChange(branchKind.path, detail.branch, write),
        employees: withWaitingWrite(employeeKind, { branch_id: id })(detail.employees, write),
      },
  })

  // The order matters: in the first two cases nothing is read, so `Loaded` would have no result to
  // show. A failure of any kind is shown with one fixed sentence. A read that succeeds with null
  // means that the branch does not exist, and still offers a retry.
  const content = () => {
    if (isSupportMode) return <NotInSupportMode />
    if (!id) return <ErrorState description="معرّف الفرع مفقود" />
    const error = detail.error && 'فشل تحميل بيانات الفرع. يرجى المحاولة مجدداً.'
    return (
      <Loaded record={{ ...detail, error }}>
        {(found) =>
          found ? (
            <BranchPage key={id} {...found} />
          ) : (
            <ErrorState description="الفرع غير موجود" onRetry={detail.refresh} />
          )
        }
      </Loaded>
    )
  }
  return (
    <Screen>
      <TitleBar title={detail.data?.branch.name ?? 'تفاصيل الفرع'} />
      {content()}
    </Screen>
  )
}

/**
 * The tile counts the rows of the list below it, waiting ones included, so the two agree. The
 * daily workers have no list here; their card is left out when there are 0.
 */
function BranchPage({ branch, employees, workerCount }: BranchDetail) {
  // Holds the id and not the row, so the modal follows the employee as `employees` changes. A row
  // that is not on the server yet gets no press handler, so its id does not end up here. The page
  // is keyed by the branch, so another branch starts with nothing opened.
  const [openedId, setOpenedId] = useState<string | null>(null)
  return (
    <>
      <RecordList
        list={{ rows: employees }}
        header={
          <Column gap={12} style={{ marginBottom: 12 }}>
            <Particulars branch={branch} />
            <FigureTiles
              figures={[
                { icon: 'users', label: 'موظف دائم', value: formatNumber(employees.length) },
                { icon: 'clock', label: 'عامل يومي', value: formatNumber(workerCount) },
              ]}
            />
            <Heading title="الموظفون الدائمون" />
          </Column>
        }
        empty={{ icon: 'users', title: 'لا يوجد موظفون دائمون في هذا الفرع' }}
        card={({ id, full_name, role_title, department, status, waiting }) => (
          <Card padding={12} onPress={isOnServer({ waiting }) ? () => setOpenedId(id) : undefined}>
            <Row>
              <Column grow>
                <CardTitle
                  title={full_name}
                  note={[role_title, department].filter(Boolean).join(' · ')}
                />
                {waiting ? <WaitingBadge /> : null}
              </Column>
              <StatusBadge of={EMPLOYEE_STATUSES} status={status} style={{ alignSelf: 'center' }} />
              {isOnServer({ waiting }) ? (
                <Icon name="chevron-left" color="mutedForeground" />
              ) : null}
            </Row>
          </Card>
        )}
        footer={
          <Column gap={12} style={{ marginTop: 12 }}>
            {workerCount > 0 ? (
              <TitledCard title="العمال اليوميون" icon="clock">
                <Text>{`${workerCount} عامل يومي مسجّل في هذا الفرع`}</Text>
              </TitledCard>
            ) : null}
            <Facts facts={[{ text: `آخر تحديث: ${formatDate(branch.updated_at)}` }]} />
          </Column>
        }
      />
      <EmployeeDetailModal
        employee={useOpenRow(employees, openedId)}
        onClose={() => setOpenedId(null)}
      />
    </>
  )
}

/**
 * The optional values are tested before they are formatted, so a null phone or date reaches its
 * row as null and not as formatted text.
 */
function Particulars({ branch }: { branch: Branch }) {
  const { phone, opening_date } = branch
  return (
    <>
      <Row>
        <StatusBadge of={BRANCH_STATUSES} status={branch.status} />
        <Text color="mutedForeground">{branch.code}</Text>
      </Row>
      <DetailCard
        title="معلومات الموقع"
        rows={[
          { icon: 'map-pin', label: 'المدينة', value: branch.city },
          { icon: 'globe', label: 'الدولة', value: branch.country },
          { icon: 'map', label: 'العنوان', value: branch.address },
        ]}
      />
      <DetailCard
        title="معلومات التواصل"
        rows={[
          { icon: 'phone', label: 'الهاتف', value: phone && leftToRight(phone) },
          { icon: 'mail', label: 'البريد الإلكتروني', value: branch.email },
        ]}
      />
      <DetailCard
        title="معلومات الإدارة"
        rows={[
          { icon: 'user', label: 'مدير الفرع', value: branch.manager_name },
          {
            icon: 'calendar',
            label: 'تاريخ الافتتاح',
            value: opening_date && formatDate(opening_date),
          },
        ]}
      />
      <NotesCard notes={branch.notes} />
    </>
  )
}
