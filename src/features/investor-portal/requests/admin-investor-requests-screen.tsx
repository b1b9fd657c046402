/*
 * Shows administrators the requests of clients and investors, filtered by status, and lets them
 * open or delete one. The chosen chip is both the list's filter and its `filterKey`, so changing
 * it changes what is read. Pressing a card puts its request into state, which opens the handling
 * sheet over the list. Deleting goes through a confirmation first and then through the list's own
 * `archive`.
 */
import { useState } from 'react'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useOnComingIntoView, useRecordList } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { Badge } from '@/ui/badge'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { Icon } from '@/ui/icon'
import { Column, Row, Screen } from '@/ui/layout'
import { NotAllowed } from '@/ui/states/not-allowed'
import { CardTitle, Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { timeAgo } from '@/ui/time-ago'
import { HandlingSheet, REQUEST_STATUS_OPTIONS } from './handling-sheet'
import { inboxKind } from './inbox'
import {
  INBOX_STATUS_BADGES,
  INBOX_TYPE_LABELS,
  type InvestorRequest,
  isOpenRequest,
  requestTypeOf,
} from './request'
import { DeleteLink, preferredDayOf } from './request-parts'

/**
 * Takes the first four statuses by position: new, under review, in progress and completed. Closed
 * and cancelled requests have no chip of their own, so reordering the options in the handling
 * sheet changes this row.
 */
const REQUEST_FILTERS = [{ value: 'all', label: 'الكل' }, ...REQUEST_STATUS_OPTIONS.slice(0, 4)]

/**
 * `Inbox` is mounted only for an admin-like role, so for others its hooks do not run and no
 * request is read.
 */
export const AdminInvestorRequestsScreen = () =>
  isAdminLike(useAuth().role) ? <Inbox /> : <NotAllowed description="هذه الشاشة للإدارة فقط" />

function Inbox() {
  const [status, setStatus] = useState('all')
  // `archive` is taken out for the delete link, and the remaining fields go to `RecordList` as
  // they are.
  const { archive, ...list } = useRecordList(inboxKind, { status })
  // A notification may open this screen about a request that is not loaded yet.
  useOnComingIntoView(list.refresh)
  // The whole request, not its id: so a reply being typed stays if the request leaves the list.
  const [opened, setOpened] = useState<{ request: InvestorRequest; visible: boolean }>()
  const mayManage = useMayManage()
  // Counts the rows read for the chosen filter, not the whole inbox, so the badge can change with
  // the chip.
  const untouched = list.rows.filter(isOpenRequest).length

  // The archive starts only inside the callback, once the person confirms, and a failure is then
  // reported in a dialog.
  const askToDelete = ({ id, request_type }: InvestorRequest) =>
    platformConfirm(
      'حذف الطلب',
      `هل تريد حذف طلب "${requestTypeOf(INBOX_TYPE_LABELS, request_type).label}"؟`,
      () => reportFailure(archive(id), 'فشل حذف الطلب'),
      'حذف',
      true,
    )

  // Closing the sheet only sets `visible` to false and keeps the request, so the sheet stays
  // mounted. The next press replaces both. The delete link needs the right to manage, but the card
  // opens without it, because the sheet has a form for reading only.
  return (
    <Screen>
      <ScreenTitle title="طلبات العملاء / المستثمرين">
        {untouched > 0 ? <Badge label={String(untouched)} variant="warning" /> : null}
      </ScreenTitle>
      <Text size={13} color="mutedForeground" style={{ paddingHorizontal: 16 }}>
        {list.loading || list.error ? ' ' : `${list.rows.length} طلب إجمالي`}
      </Text>
      <FilterChips options={REQUEST_FILTERS} value={status} onChange={setStatus} />
      <RecordList
        filterKey={status}
        list={list}
        empty={{ title: 'لا توجد طلبات', description: 'ستظهر هنا طلبات العملاء / المستثمرين' }}
        card={(request) => (
          <RecordCard
            label={request.notes}
            onPress={() => setOpened({ request, visible: true })}
            footer={mayManage && <DeleteLink label="حذف" onPress={() => askToDelete(request)} />}
          >
            <RequestBrief request={request} />
          </RecordCard>
        )}
      />
      {opened ? (
        <HandlingSheet {...opened} onClose={() => setOpened({ ...opened, visible: false })} />
      ) : null}
    </Screen>
  )
}

function RequestBrief({ request }: { request: InvestorRequest }) {
  const { label, icon } = requestTypeOf(INBOX_TYPE_LABELS, request.request_type)
  const from = [request.profiles?.full_name ?? 'عميل / مستثمر', request.farms?.name]
  return (
    <>
      <Row gap={12}>
        <Icon name={icon} size={22} color="primary" />
        <Column grow>
          <CardTitle title={label} note={from.filter(Boolean).join(' — ')} />
        </Column>
        <Column gap={2}>
          <StatusBadge of={INBOX_STATUS_BADGES} status={request.status} />
          <Text size={11} color="mutedForeground">
            {timeAgo(request.created_at, { rough: true })}
          </Text>
        </Column>
      </Row>
      <Text numberOfLines={2}>{withNumbersInOrder(request.notes)}</Text>
      <Facts
        facts={[
          preferredDayOf(request),
          { icon: 'check', text: request.admin_notes && 'تم الرد', color: 'success' },
        ]}
      />
    </>
  )
}
