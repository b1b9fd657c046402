/*
 * Shows whether a customer is linked to a login and lets the user choose another account. The
 * button opens a picker, a choice there asks for confirmation, and only a confirmed choice is
 * written. After a successful write the parent receives the updated customer through `onLinked`;
 * this card keeps no copy of the link itself.
 */
import { useState } from 'react'
import { useUsers } from '@/features/users'
import type { Option } from '@/lib/labels'
import { isCustomerRole } from '@/lib/roles'
import { ActionButton } from '@/ui/action-button'
import { DetailCard } from '@/ui/detail-row'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { OptionSheet } from '@/ui/fields/option-sheet'
import { type Customer, useCustomerWrites } from './customer'

type LoginLinkCardProps = { customer: Customer; onLinked: (customer: Customer) => void }

/** Says whether a customer has a login account, and links them to an existing one. */
export function LoginLinkCard({ customer, onLinked }: LoginLinkCardProps) {
  const { full_name, user_id } = customer
  const [picking, setPicking] = useState(false)
  // Accounts are requested only while the picker is open. Until they arrive the list is empty, and
  // `loading` selects the text that says so.
  const { data: accounts = [], loading, error } = useUsers({ enabled: picking })
  const { linkAccount, linking } = useCustomerWrites()

  const askToLink = ({ value, label, detail }: Option) =>
    platformConfirm(
      'ربط الحساب',
      `هل تريد ربط "${full_name}" بحساب "${label}"؟\n${detail}`,
      async () => {
        // A failed link is reported and stops here, so the parent never shows a link that wasn't
        // stored. On success it gets a copy with the new `user_id`, which replaces any earlier
        // one.
        if (await reportFailure(linkAccount(customer, value)))
          onLinked({ ...customer, user_id: value })
      },
      'ربط',
    )

  return (
    <DetailCard
      title="حساب التطبيق"
      rows={[
        {
          icon: 'link',
          label: 'حالة الربط',
          value: user_id ? 'مرتبط' : 'غير مرتبط',
          color: user_id ? 'success' : 'mutedForeground',
        },
      ]}
    >
      <ActionButton
        icon={user_id ? 'refresh-cw' : 'link'}
        label={user_id ? 'تغيير الحساب المرتبط' : 'ربط بحساب التطبيق'}
        loading={linking}
        onPress={() => setPicking(true)}
      />
      <OptionSheet
        visible={picking}
        onClose={() => setPicking(false)}
        title="اختر حساب المستخدم"
        emptyText={loading ? 'جاري التحميل...' : 'لا يوجد مستخدمون بدور عميل / مستثمر'}
        failure={error}
        options={accounts
          .filter(({ role }) => isCustomerRole(role))
          .map(({ id, full_name, email }) => ({
            value: id,
            label: full_name || email,
            detail: email,
          }))}
        value=""
        onChoose={askToLink}
      />
    </DetailCard>
  )
}
