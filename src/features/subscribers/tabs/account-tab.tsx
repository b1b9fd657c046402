import { TabPage } from '@/ui/bars/tab-page'
import type { SubscriberAccount } from '../subscriber-account'
import { LinkedLoginForms } from './linked-login'
import { WaysToLink } from './ways-to-link'

/** The one login through which a subscriber company's own manager signs in. */
export function SubscriptionAccountTab({ account }: { account: SubscriberAccount }) {
  const { id, linked_user_id, linked_user_info: login } = account
  return (
    <TabPage key={linked_user_id}>
      {linked_user_id && login ? (
        <LinkedLoginForms subscriptionId={id} login={login} />
      ) : (
        <WaysToLink subscriptionId={id} />
      )}
    </TabPage>
  )
}
