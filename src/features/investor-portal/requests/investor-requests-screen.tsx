/*
 * Lists a person's own requests with their status and any reply, and lets them file a new one or
 * withdraw one that is still open. Reading and withdrawing use two record kinds, because the
 * server takes them at different paths. The button in the title and the one in the empty list open
 * the same sheet. In support mode none of this is shown and the list is not read.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useRecordList, useRecordWrites, type Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Column, Row, Screen } from '@/ui/layout'
import { NotInSupportMode } from '@/ui/states/not-in-support-mode'
import { CardTitle, Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { timeAgo } from '@/ui/time-ago'
import { NewRequestSheet } from './new-request-sheet'
import { ownRequestKind, withdrawalKind } from './own-requests'
import {
  type InvestorRequest,
  isOpenRequest,
  REQUEST_STATUS_BADGES,
  REQUEST_TYPE_LABELS,
  requestTypeOf,
} from './request'
import { AttachmentLink, DeleteLink, preferredDayOf } from './request-parts'

export function InvestorRequestsScreen() {
  const { isSupportMode } = useSupportMode()
  // The hook must run before the return for support mode below, so it is switched off by `enabled`
  // instead of being skipped.
  const list = useRecordList(ownRequestKind, {}, { enabled: !isSupportMode })
  // Archiving through `ownRequestKind` would go to the path of creation, so the withdrawal kind
  // has its own writes.
  const { archive } = useRecordWrites(withdrawalKind)
  const [isWriting, setWriting] = useState(false)
  // Serves as the sheet's `key`. Saving moves it from 0 to 1, which mounts a fresh, empty sheet,
  // while merely closing leaves it alone and so keeps a half-written request.
  const [filed, setFiled] = useState(0)
  const write = () => setWriting(true)
  const askToWithdraw = (id: string) =>
    platformConfirm(
      'حذف الطلب',
      'هل تريد حذف هذا الطلب؟',
      () => reportFailure(archive(id), 'فشل حذف الطلب'),
      'حذف',
      true,
    )

  if (isSupportMode) return <NotInSupportMode />
  return (
    <Screen>
      <ScreenTitle title="طلباتي">
        <Button
          size="sm"
          label="طلب جديد"
          icon={<Icon name="plus" size={16} color="primaryForeground" />}
          onPress={write}
        />
      </ScreenTitle>
      <RecordList
        list={list}
        empty={{
          title: 'لا توجد طلبات بعد',
          description: 'يمكنك إرسال طلبات زيارة، خدمات، استفسارات هندسية أو مالية من هنا',
          actionLabel: 'إرسال طلب',
          onAction: write,
        }}
        card={(request) => (
          <RequestCard request={request} onWithdraw={() => askToWithdraw(request.id)} />
        )}
      />
      <NewRequestSheet
        key={filed}
        visible={isWriting}
        onClose={() => setWriting(false)}
        onSaved={() => setFiled(filed + 1)}
      />
    </Screen>
  )
}

type RequestCardProps = { request: Waiting<InvestorRequest>; onWithdraw: () => void }

/**
 * The request may still be waiting to be sent, which the card is told through `waiting`. Once a
 * request is no longer open its footer goes, and with it the way to withdraw it.
 */
function RequestCard({ request, onWithdraw }: RequestCardProps) {
  const { label, icon } = requestTypeOf(REQUEST_TYPE_LABELS, request.request_type)
  // A status without a badge here is shown as pending. `Object.hasOwn` looks at the badges' own
  // keys, so a word such as "constructor" does not pass for a status.
  const status = Object.hasOwn(REQUEST_STATUS_BADGES, request.status) ? request.status : 'pending'
  // A request about no farm has an empty second part, which the filter below drops, so the age
  // stands without a dot after it.
  const note = [timeAgo(request.created_at, { rough: true }), request.farms?.name]
  return (
    <RecordCard
      label={request.notes}
      waiting={request.waiting}
      footer={isOpenRequest(request) && <DeleteLink label="حذف الطلب" onPress={onWithdraw} />}
    >
      <Row gap={12}>
        <Icon name={icon} size={22} color="primary" />
        <Column grow>
          <CardTitle title={label} note={note.filter(Boolean).join(' • ')} />
        </Column>
        <StatusBadge of={REQUEST_STATUS_BADGES} status={status} />
      </Row>
      <Text numberOfLines={3}>{withNumbersInOrder(request.notes)}</Text>
      <Facts facts={[preferredDayOf(request)]} />
      <AttachmentLink url={request.attachment_url} />
      {request.admin_notes ? (
        <Column gap={2} style={styles.reply}>
          <Facts facts={[{ icon: 'message-circle', text: 'رد الإدارة', color: 'success' }]} />
          <Text>{withNumbersInOrder(request.admin_notes)}</Text>
        </Column>
      ) : null}
    </RecordCard>
  )
}

const styles = StyleSheet.create({
  reply: { padding: 10, borderRadius: Colors.radius, backgroundColor: Colors.light.successLight },
})
