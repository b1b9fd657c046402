/*
 * Shows a searchable list of subscriber accounts with two sheets over it, one that adds a
 * subscription and one that shows the details of an account. The typed text is trimmed and
 * debounced before it reaches the query, and that settled value also keys the list and picks the
 * wording of the empty state. Pressing a card stores its account, which opens the detail sheet;
 * closing the sheet or losing focus clears it. A save in the form clears the search and gives the
 * list a new time stamp.
 */
import { useIsFocused } from 'expo-router'
import { useState } from 'react'
import { labelOf } from '@/lib/labels'
import { atLineStart } from '@/lib/text/left-to-right'
import { useRecordList } from '@/lib/records'
import { ROLE_LABELS } from '@/lib/roles'
import { useDebounced } from '@/lib/async/use-debounced'
import { useSupportMode } from '@/lib/support-mode'
import { Avatar } from '@/ui/avatar'
import { Card } from '@/ui/card'
import { Icon } from '@/ui/icon'
import { Column, Row, Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { subscriberNumber, type SubscriberAccount, subscriberKind } from './subscriber-account'
import { DeletionBadge, SubscriptionDetailModal } from './subscription-detail-modal'
import { SubscriptionFormModal } from './subscription-form-modal'

/** The operator's register of the companies that subscribe to the system. */
export function SubscriptionsScreen() {
  const [search, setSearch] = useState('')
  // The time of the last save in the form, or 0 before the first. RecordList gets it with the
  // list, so another save reaches it as a changed value.
  const [addedAt, setAddedAt] = useState(0)
  const [adding, setAdding] = useState(false)
  // Holds the pressed account itself and not its id, so the sheet keeps its content when a new
  // search drops that row from the list.
  const [opened, setOpened] = useState<SubscriberAccount>()
  // Trimming comes first, so a space typed before or after a word leaves the query unchanged.
  const wanted = useDebounced(search.trim())
  // Support mode starts while this screen is still open, and would read the list as the subscriber.
  const { isSupportMode } = useSupportMode()
  // While support mode is on, the query is disabled and the list below is marked as loading, so
  // the empty state doesn't claim that there are no subscriptions.
  const list = useRecordList(subscriberKind, { search: wanted }, { enabled: !isSupportMode })

  // When a farm in this sheet opens another screen, the sheet closes, because it would cover that.
  if (!useIsFocused() && opened) setOpened(undefined)

  // A new subscription might not match the current search, so the search is cleared along with the
  // stamp. The query follows once the debounced value has caught up.
  const showNew = () => {
    setSearch('')
    setAddedAt(Date.now())
  }

  return (
    <Screen>
      <ScreenTitle title="إدارة الاشتراكات" />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في الاشتراكات..."
        addLabel="جديد"
        onAdd={() => setAdding(true)}
      />
      <RecordList
        filterKey={wanted}
        list={{ ...list, addedAt, loading: list.loading || isSupportMode }}
        empty={{
          icon: 'credit-card',
          title: 'لا توجد اشتراكات',
          description: wanted ? 'لا توجد اشتراكات تطابق بحثك' : 'لم يتم إضافة أي اشتراكات بعد',
        }}
        card={(account) => <AccountCard account={account} onPress={() => setOpened(account)} />}
      />
      <SubscriptionFormModal visible={adding} onClose={() => setAdding(false)} onSaved={showNew} />
      <SubscriptionDetailModal subscription={opened} onClose={() => setOpened(undefined)} />
    </Screen>
  )
}

function AccountCard({ account, onPress }: { account: SubscriberAccount; onPress: () => void }) {
  const { linked_user_info: login, customer_info: customer } = account
  // The fallbacks use || so that an empty name is passed over like a missing one. The avatar
  // spreads the name before taking its first element, which keeps a character made of two UTF-16
  // units whole.
  const name = login?.full_name || customer?.full_name || 'مشترك'
  const contact = login?.email || customer?.phone
  // Carries its own separator, so nothing dangles when there is no role. It is appended to the
  // contact and is left out together with it.
  const role = login?.role ? ` · ${labelOf(ROLE_LABELS, login.role)}` : ''
  return (
    <Card padding={12} onPress={onPress}>
      <Row gap={12}>
        <Avatar name={[...name.trim()][0]} size={44} />
        <Column grow gap={2}>
          <Text weight="bold" size={15} numberOfLines={1}>
            {name}
          </Text>
          {account.deletion_requested_at ? <DeletionBadge /> : null}
          <Facts
            facts={[
              { icon: login ? 'mail' : 'phone', text: contact && atLineStart(contact) + role },
            ]}
          />
          <Text size={12} color="mutedForeground">
            {subscriberNumber(account)}
          </Text>
        </Column>
        <Icon name="chevron-left" size={18} color="mutedForeground" />
      </Row>
    </Card>
  )
}
