/*
 * Shows who the subscriber is and edits the notes on the account. A linked login takes precedence,
 * so the customer's own data appears only without one, and with neither the tab holds just the
 * notes.
 */
import { leftToRight } from '@/lib/text/left-to-right'
import { Button } from '@/ui/button'
import { DetailCard } from '@/ui/detail-row'
import { reportOutcome } from '@/ui/sheets/confirm-write'
import { FormField } from '@/ui/fields/form-field'
import { TabPage } from '@/ui/bars/tab-page'
import { useTypedOver } from '@/ui/fields/use-typed-over'
import { type SubscriberAccount, useSubscriptionWrites } from '../subscriber-account'
import { LoginCard } from './linked-login'

export function InfoTab({ account }: { account: SubscriberAccount }) {
  const { linked_user_info: login, customer_info: customer } = account
  const { saveNotes } = useSubscriptionWrites(account.id)
  // Missing notes are edited as an empty string, and an emptied field is saved as null, so both
  // forms of "no notes" look the same here. The save button stays disabled until isChanged is
  // true.
  const notes = useTypedOver(account.notes ?? '')

  return (
    <TabPage>
      {login ? <LoginCard login={login} /> : null}
      {!login && customer ? (
        <DetailCard
          title="بيانات المشترك"
          icon="briefcase"
          rows={[
            { label: 'الاسم', value: customer.full_name },
            { label: 'رقم الجوال', value: customer.phone && leftToRight(customer.phone) },
            { label: 'الرمز', value: customer.customer_code },
          ]}
        />
      ) : null}
      <FormField
        label="ملاحظات"
        placeholder="ملاحظات..."
        multiline
        value={notes.text}
        onChangeText={notes.type}
      />
      <Button
        label="حفظ التغييرات"
        loading={saveNotes.running}
        disabled={!notes.isChanged}
        onPress={() =>
          reportOutcome(saveNotes.run(notes.text || null), 'تم حفظ التغييرات', 'فشل حفظ التغييرات')
        }
      />
    </TabPage>
  )
}
