/*
 * Shows super admins a form for a new bulk e-mail and, below it, the campaigns sent so far. The
 * form and the history share no state. The history reads its campaigns when it is shown, and each
 * card can have its failed e-mails sent again, after which the list is read anew.
 */
import { Redirect } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { apiPost } from '@/lib/api'
import { useRecord, useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { Colors } from '@/ui/colors'
import { platformAlert, reportFailure } from '@/ui/sheets/dialogs'
import { EmptyState } from '@/ui/states/empty-state'
import { Heading } from '@/ui/heading'
import { Loaded } from '@/ui/states/loaded'
import { NotInSupportMode } from '@/ui/states/not-in-support-mode'
import { CampaignCard } from './campaign-card'
import { type EmailCampaign, readCampaigns } from './campaigns'
import { ComposePage } from './compose-page'
import { EmailForm } from './email-form'

export function EmailCenterScreen() {
  const { role } = useAuth()
  const { isSupportMode } = useSupportMode()
  // This return has to follow the hooks, since React needs them to run in the same order on every
  // render.
  if (role !== 'super_admin') return <Redirect href="/(app)/more" />
  return (
    <ComposePage icon="mail" title="مركز البريد">
      <Heading title="إرسال بريد جديد" color="primary" />
      <EmailForm />
      <View style={styles.divider} />
      <Heading title="سجل الإرساليات" color="primary" />
      {isSupportMode ? <NotInSupportMode /> : <History />}
    </ComposePage>
  )
}

/**
 * Being a component of its own, it starts reading only when it is rendered, so neither other roles
 * nor support mode cause a read.
 */
function History() {
  const history = useRecord({ key: ['email-campaigns'], read: readCampaigns, everyVisit: true })

  const retry = useWrite(
    async ({ subject, refAt }: EmailCampaign) => {
      // The campaign's `id` is put together in `buildCampaigns` from the hour and the subject, so
      // the request names the campaign by its subject and time instead.
      const body = { subject, ref_date: refAt }
      await apiPost('/notifications/email-broadcast/retry', body, { queue: false })
      // Otherwise the card would offer to send the same failures again.
      await history.refresh()
    },
    { record: ({ id }) => id, fallback: 'فشلت إعادة المحاولة' },
  )
  async function handleRetryCampaign(campaign: EmailCampaign) {
    // `campaign` is the object the card was drawn with, so the message gives the number of
    // failures from before the refresh.
    if (await reportFailure(retry.run(campaign))) {
      platformAlert('تم', `تمت إعادة جدولة ${campaign.failed} بريد فاشل`)
    }
  }

  // Runs are recorded by campaign id, so only the card being retried shows as busy.
  const card = (campaign: EmailCampaign) => (
    <CampaignCard
      key={campaign.id}
      campaign={campaign}
      retrying={retry.isRunning(campaign.id)}
      onRetry={() => handleRetryCampaign(campaign)}
    />
  )
  return (
    <Loaded inline record={history}>
      {(campaigns) =>
        campaigns.length > 0 ? campaigns.map(card) : <EmptyState title="لا توجد إرساليات بعد" />
      }
    </Loaded>
  )
}

const styles = StyleSheet.create({
  divider: { height: 1, marginVertical: 4, backgroundColor: Colors.light.border },
})
