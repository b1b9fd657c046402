/*
 * Opens the privacy policy and, unless the card is read-only, lets people end their own account.
 * Pressing the delete row first works out which ending applies to the person, then shows the
 * warning for that ending, and only a confirmed answer sends the request. One `Ending` value
 * travels from the question through the request to the closing message, so all three speak of the
 * same thing. Signing out is the last step and follows only a request that succeeded.
 */
import { StyleSheet } from 'react-native'
import { API_BASE } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { openPageInApp } from '@/platform/links'
import { Card } from '@/ui/card'
import { platformAlert, platformConfirm } from '@/ui/sheets/dialogs'
import { MenuRow } from '../more/menu-row'
import { deleteOwnAccount, type Ending, endingOf } from './own-account'

const goOn = 'هل تريد المتابعة؟'
/**
 * The Record type demands a text for each `Ending`, so a new ending without a warning does not
 * compile.
 */
const warnings: Record<Ending, string> = {
  account: `تنبيه: سيتم حذف حسابك نهائياً ولن تتمكن من تسجيل الدخول مرة أخرى. ${goOn}`,
  login: `تنبيه: سيتم إيقاف حسابك فوراً، ولن تتمكن من تسجيل الدخول بعد ذلك. تبقى البيانات محفوظة لدى الإدارة ويمكن استعادتها. ${goOn}`,
  subscription: `تنبيه: سيتم إيقاف حسابك فوراً مع حساب الشركة المشتركة، ولن تتمكن من تسجيل الدخول بعد ذلك. تبقى البيانات محفوظة لدى الإدارة ويمكن استعادتها. ${goOn}`,
}

export function AccountCard({ readOnly }: { readOnly: boolean }) {
  const { profile, signOut } = useAuth()
  const deletion = useWrite(deleteOwnAccount, {
    fallback: 'تعذّر تنفيذ الحذف. حاول مجدداً أو تواصل مع الإدارة.',
  })

  const deleteAccount = async (ending: Ending) => {
    const { error } = await deletion.run(ending)
    // A failure arrives here as a message. Returning at once keeps the person signed in and able
    // to try again.
    if (error) {
      platformAlert('خطأ', error)
      return
    }
    if (ending === 'account') {
      platformAlert('تم حذف الحساب', 'تم حذف حسابك بنجاح. سيتم تسجيل خروجك الآن.')
    } else {
      // Only 'login' and 'subscription' get here. The words about the subscription are added for
      // 'subscription' alone.
      platformAlert(
        'تم استلام طلب الحذف',
        `تم إيقاف حسابك${ending === 'login' ? '' : ' وإلغاء الاشتراك'}. سيتم تسجيل خروجك الآن. للاستعادة تواصل مع إدارة ترفيو.`,
      )
    }
    await signOut({ source: 'user_action', reason: 'account_deletion_request' })
  }

  // The question may wait for the server. `useWrite` makes sure that it is asked once.
  const question = useWrite(
    async () => {
      // Without a profile the role is undefined, and `endingOf` answers 'account' without asking
      // the server.
      const ending = await endingOf(profile ?? {})
      // The answer is not awaited, so this run can end before the person confirms. That is why the
      // row is also disabled while `deletion` runs.
      platformConfirm(
        'حذف الحساب',
        warnings[ending],
        () => void deleteAccount(ending),
        'تأكيد الحذف',
        true,
      )
    },
    { quiet: true },
  )

  return (
    <Card padding={0} style={styles.card}>
      <MenuRow
        accessibilityRole="button"
        icon="shield"
        label="سياسة الخصوصية"
        last={readOnly}
        onPress={() => void openPageInApp(`${API_BASE}/privacy`).catch(() => {})}
      />
      {!readOnly && (
        <MenuRow
          accessibilityRole="button"
          icon="trash-2"
          label="حذف الحساب"
          color="destructive"
          last
          disabled={question.running || deletion.running}
          onPress={() => void question.run()}
        />
      )}
    </Card>
  )
}

const styles = StyleSheet.create({ card: { overflow: 'hidden' } })
