/*
 * Shows one subscriber company in a sheet with tabs, and lets the operator delete it, restore it
 * or browse it in support mode. The tapped row gives `AccountSheet` something to draw at once, and
 * `useSubscription` replaces it with the server's account, which the summary and the tabs share.
 * Deleting, restoring and entering each ask for confirmation before their write runs. Entering is
 * the longest path: a session is requested, the sheet closes, the route changes and only then does
 * support mode begin.
 */
import { router } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { PausesScreenBelow } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { getRoleDefaultRoute } from '@/shell/navigation/landing-routes'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { reportOutcome } from '@/ui/sheets/confirm-write'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Column, Row } from '@/ui/layout'
import { type Fact, Facts } from '@/ui/record-card'
import { RecordSheet } from '@/ui/sheets/record-sheet'
import { Text } from '@/ui/text'
import { useLastOpened } from '@/ui/sheets/use-opening-key'
import {
  subscriberNumber,
  type SubscriberAccount,
  useSubscription,
  useSubscriptionWrites,
} from './subscriber-account'
import { SubscriptionAccountTab } from './tabs/account-tab'
import { SubscriptionFarmsTab } from './tabs/farms-tab'
import { InfoTab } from './tabs/info-tab'
import { EMPLOYEES, INVESTORS, PeopleTab } from './tabs/people-tab'
import { SubscriptionSectionsTab } from './tabs/sections-tab'

/**
 * The ids must match the cases in `content`. One without a case there would show the info tab.
 */
const TABS = [
  { id: 'info', label: 'المعلومات' },
  { id: 'farms', label: 'المزارع' },
  { id: 'employees', label: 'الموظفون' },
  { id: 'investors', label: 'المستثمرون' },
  { id: 'sections', label: 'الأقسام' },
  { id: 'account', label: 'إدارة الحساب' },
]

export const DeletionBadge = () => <Badge size="sm" variant="danger" label="طلب حذف الحساب" />

type SubscriptionDetailModalProps = {
  /** The row that was tapped; without one the sheet is closed. */
  subscription: SubscriberAccount | undefined
  onClose: () => void
}

export function SubscriptionDetailModal({ subscription, onClose }: SubscriptionDetailModalProps) {
  // As the key of the sheet, `opening` makes React build it anew when it changes, which puts the
  // selected tab back to the first one.
  const { shown, opening } = useLastOpened(subscription)
  // Taken from the prop and not from `shown`, so the sheet can be told to close while it still has
  // an account to draw.
  const visible = !!subscription
  return shown ? (
    <PausesScreenBelow visible={visible}>
      <AccountSheet key={opening} listed={shown} visible={visible} onClose={onClose} />
    </PausesScreenBelow>
  ) : null
}

type AccountSheetProps = { listed: SubscriberAccount; visible: boolean; onClose: () => void }

function AccountSheet({ listed, visible, onClose }: AccountSheetProps) {
  // From here on `account` is used instead of `listed`, so a change made in a tab shows in the
  // summary too.
  const account = useSubscription(listed)
  const { id } = account
  const { remove } = useSubscriptionWrites(id)
  const [tab, setTab] = useState('info')
  // A ref, because the content of a closed sheet is not drawn again and would keep the old value.
  const isOpen = useRef(visible)
  useEffect(() => {
    isOpen.current = visible
  }, [visible])

  const askToDelete = () =>
    platformConfirm(
      'حذف نهائي من الأساس',
      'سيتم حذف هذا الاشتراك وكل البيانات المرتبطة والحساب من الأساس نهائياً، ولا يمكن التراجع عن هذا الإجراء. هل أنت متأكد؟',
      async () => {
        // The sheet closes only if `reportFailure` gives a truthy result. Otherwise it stays open
        // on the same account.
        if (await reportFailure(remove.run(), 'فشل الحذف')) onClose()
      },
      'حذف نهائي',
      true,
    )

  // The sheet passes in the tab to draw, so this doesn't read `tab` itself.
  const content = (shown: string) => {
    switch (shown) {
      case 'farms':
        return <SubscriptionFarmsTab subscriptionId={id} />
      case 'employees':
        return <PeopleTab of={EMPLOYEES} subscriptionId={id} />
      case 'investors':
        return <PeopleTab of={INVESTORS} subscriptionId={id} />
      case 'sections':
        return <SubscriptionSectionsTab subscriptionId={id} />
      case 'account':
        return <SubscriptionAccountTab account={account} />
      default:
        return <InfoTab account={account} />
    }
  }

  return (
    <RecordSheet
      visible={visible}
      onClose={onClose}
      title="تفاصيل الاشتراك"
      actions={[
        { icon: 'trash-2', label: 'حذف الاشتراك', busy: remove.running, onPress: askToDelete },
      ]}
      summary={<Summary account={account} onClose={onClose} isOpen={() => isOpen.current} />}
      tabs={TABS}
      selectedTab={tab}
      onSelectTab={setTab}
    >
      {content}
    </RecordSheet>
  )
}

/**
 * Goes from the most telling fact to the least. A login with an empty name shows its email, an id
 * without login details shows its first eight characters, and an account with neither is said to
 * have no login.
 */
function loginFact({ linked_user_id: id, linked_user_info: login }: SubscriberAccount): Fact {
  if (login) return { icon: 'user-check', text: login.full_name || login.email, color: 'primary' }
  if (id) return { icon: 'user', text: leftToRight(`ID: ${id.slice(0, 8)}`) }
  return { icon: 'user-x', text: 'بدون حساب مرتبط' }
}

type SummaryProps = { account: SubscriberAccount; isOpen: () => boolean; onClose: () => void }

/** The account's login, with buttons to undo a requested deletion and to enter support mode. */
function Summary({ account, isOpen, onClose }: SummaryProps) {
  const { role } = useAuth()
  const { enterSupportMode } = useSupportMode()
  const { restore, startSupport } = useSubscriptionWrites(account.id)
  const isDeletionRequested = !!account.deletion_requested_at
  // Support mode needs a login to browse as, so a super admin sees no button on an account without
  // one. The id decides this, even if the login's details are missing.
  const mayEnter = role === 'super_admin' && !!account.linked_user_id

  // The sheet stays open afterwards. The badge and the button go away once the account has no
  // `deletion_requested_at`, which the answer to the restore can bring through `useSubscription`.
  const askToRestore = () =>
    platformConfirm(
      'استعادة الحساب',
      'سيتم إلغاء طلب الحذف واستعادة هذا الحساب وإعادة تفعيل الدخول، مع الحفاظ على جميع البيانات. متابعة؟',
      () => reportOutcome(restore.run(), 'تمت استعادة الحساب بنجاح', 'فشل استعادة الحساب'),
      'استعادة',
    )

  // Runs after the confirmation. The order counts: the check for a closed sheet comes before the
  // error too, so a late failure raises no alert over another screen.
  const enter = async () => {
    // The sheet may be closed during this wait. That is why `isOpen` is a function: a plain
    // boolean would still hold the value from the moment of the tap.
    const { data: session, error } = await startSupport.run()
    // Somebody who has closed the sheet does something else, which this would interrupt.
    if (!isOpen()) return
    // Past this line there is a session, and the steps below use it without another check.
    if (error !== null) return platformAlert('خطأ', error)
    onClose()
    // The landing route is that of the subscriber's role, not of the operator's. `replace` puts it
    // in place of the current screen, so going back doesn't return there.
    router.replace(getRoleDefaultRoute(session.targetUser.role))
    enterSupportMode(session)
  }
  // The text falls back to a general word for the subscriber if the login has no name or its
  // details are missing.
  const askToEnter = () =>
    platformConfirm(
      'دخول كمشترك',
      `ستتصفح حساب "${account.linked_user_info?.full_name || 'المشترك'}" بصلاحيات القراءة فقط. سيتم تسجيل هذا الوصول.`,
      enter,
      'دخول',
    )

  return (
    <Column style={styles.summary}>
      <Row wrap style={styles.identity}>
        <Text weight="bold">{subscriberNumber(account)}</Text>
        <Facts facts={[loginFact(account)]} />
      </Row>
      {isDeletionRequested ? <DeletionBadge /> : null}
      {isDeletionRequested || mayEnter ? (
        <Row>
          {isDeletionRequested ? (
            <ActionButton
              icon="rotate-ccw"
              label="استعادة الحساب"
              loading={restore.running}
              onPress={askToRestore}
            />
          ) : null}
          {mayEnter ? (
            <ActionButton
              icon="eye"
              color="warning"
              label="دخول كمشترك"
              loading={startSupport.running}
              onPress={askToEnter}
            />
          ) : null}
        </Row>
      ) : null}
    </Column>
  )
}

const styles = StyleSheet.create({
  summary: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 4 },
  identity: { justifyContent: 'space-between' },
})
